import { Clipboard } from '@capacitor/clipboard';
import { Capacitor } from '@capacitor/core';
import { isDone } from './isDone.ts';

/** On the device at any time, in a browser only shortly after a tap. */
export const copy = async (text: string) =>
  Capacitor.isNativePlatform() ? isDone(Clipboard.write({ string: text })) : copyInBrowser(text);

async function copyInBrowser(text: string) {
  try {
    await navigator.clipboard.writeText(text);
    return true;
  } catch {
    return copyTheOldWay(text);
  }
}

/** Some devices allow only this. It needs no selected text, and so takes the focus from nobody. */
function copyTheOldWay(text: string) {
  let isCopied = false;
  const onCopy = (event: ClipboardEvent) => {
    event.preventDefault();
    event.stopPropagation();
    event.clipboardData?.setData('text/plain', text);
    isCopied = true;
  };
  addEventListener('copy', onCopy, { capture: true, once: true });
  document.execCommand('copy');
  removeEventListener('copy', onCopy, { capture: true });
  return isCopied;
}
