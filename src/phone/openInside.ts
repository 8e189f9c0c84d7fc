import { Capacitor } from '@capacitor/core';
import { DefaultWebViewOptions, InAppBrowser } from '@capacitor/inappbrowser';
import { isDone } from './isDone.ts';

const options = {
  ...DefaultWebViewOptions,
  showURL: false,
  closeButtonText: '✕',
  mediaPlaybackRequiresUserAction: true,
  android: { ...DefaultWebViewOptions.android, allowZoom: true },
};

export const openInside = async (url: string) =>
  Capacitor.isNativePlatform() && isDone(InAppBrowser.openInWebView({ url, options }));
