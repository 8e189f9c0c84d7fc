import { Capacitor } from '@capacitor/core';
import {
  AndroidViewStyle,
  DefaultAndroidSystemBrowserOptions,
  DefaultSystemBrowserOptions,
  DefaultWebViewOptions,
  InAppBrowser,
} from '@capacitor/inappbrowser';
import { isDone } from './isDone.ts';

/** It runs in the application's process, which therefore goes on, and has its cookies, among them the web application's. */
const insideOptions = {
  ...DefaultWebViewOptions,
  clearCache: false,
  clearSessionCache: false,
  showURL: false,
  closeButtonText: '✕',
  mediaPlaybackRequiresUserAction: true,
  android: { ...DefaultWebViewOptions.android, allowZoom: true, isIsolated: false },
};

export const openInside = async (url: string) =>
  Capacitor.isNativePlatform() && isDone(InAppBrowser.openInWebView({ url, options: insideOptions }));

const browserOptions = {
  ...DefaultSystemBrowserOptions,
  android: { ...DefaultAndroidSystemBrowserOptions, viewStyle: AndroidViewStyle.FULL_SCREEN },
};

export const openInBrowser = async (url: string) =>
  Capacitor.isNativePlatform() && isDone(InAppBrowser.openInSystemBrowser({ url, options: browserOptions }));
