import { useBaseState } from '../base/useBaseState.ts';
import type { SavedFile } from '../phone/Phone.ts';
import { useConfirmationDialog } from './AppDialog.tsx';

/**
 * Hands a text and files to an application that the user picks. Where there is none, the user is told that the text was
 * copied; a browser itself tells of the files that it saves.
 */
export function useShare() {
  const { config, translate, showSnackBar } = useBaseState();
  const confirm = useConfirmationDialog();
  return async (text: string, files: readonly (File | SavedFile)[] = []) => {
    const share = () => (files.length ? config.phone.shareFiles(files, text) : config.phone.shareText(text));
    let shared = await share();
    if (shared === 'too late' && (await confirm('share', 'common_text_ready_to_share', 'share')))
      shared = await share();
    if (shared === 'copied' && text) showSnackBar(translate('common_text_copied_to_clipboard'));
    if (shared === 'failed') showSnackBar(translate('common_text_generic_error'), { isError: true });
  };
}
