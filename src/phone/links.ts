import { App } from '@capacitor/app';
import { Capacitor } from '@capacitor/core';
import { fromWindow, newest } from './newest.ts';

/** The device keeps the link that has started the application until somebody listens. */
export const onLink = newest<string>((pass) => {
  if (Capacitor.isNativePlatform()) {
    void App.addListener('appUrlOpen', ({ url }) => pass(url));
    return;
  }
  fromWindow<string>('castova-link')(pass);
  const link = new URLSearchParams(location.search).get('link');
  if (!link) return;
  // It is followed once, also when the page is loaded again, and no outside service reads it there.
  history.replaceState(history.state, '', location.pathname);
  pass(link);
});
