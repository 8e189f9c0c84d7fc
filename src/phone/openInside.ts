import { Capacitor } from '@capacitor/core';
import {
  AndroidViewStyle,
  DefaultAndroidSystemBrowserOptions,
  DefaultSystemBrowserOptions,
  DefaultWebViewOptions,
  InAppBrowser,
} from '@capacitor/inappbrowser';
import { isDone } from './isDone.ts';

const insideOptions = {
  ...DefaultWebViewOptions,
  showURL: false,
  closeButtonText: '✕',
  mediaPlaybackRequiresUserAction: true,
  android: { ...DefaultWebViewOptions.android, allowZoom: true },
};

export const openInside = async (url: string) =>
  Capacitor.isNativePlatform() && isDone(InAppBrowser.openInWebView({ url, options: insideOptions }));

const browserOptions = {
  ...DefaultSystemBrowserOptions,
  android: { ...DefaultAndroidSystemBrowserOptions, viewStyle: AndroidViewStyle.FULL_SCREEN },
};

export const openInBrowser = async (url: string) =>
  Capacitor.isNativePlatform() && isDone(InAppBrowser.openInSystemBrowser({ url, options: browserOptions }));
