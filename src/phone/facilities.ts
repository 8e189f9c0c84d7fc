import { Capacitor } from '@capacitor/core';
import { fromEvent } from 'rxjs';
import type { Phone } from './Phone.ts';
import { presence } from './presence.ts';

const onDevice = Capacitor.isNativePlatform();

const push = () => (onDevice ? import('./oneSignal.ts') : import('./silentPush.ts'));
const addressBook = () => (onDevice ? import('./AddressBookChannel.ts') : import('./keptAddressBook.ts'));
const screens = () => (onDevice ? import('./firebase.ts') : import('./silentScreens.ts'));
const purchases = () => (onDevice ? import('./purchases.ts') : import('./noPurchases.ts'));

if (onDevice) void import('./backButton.ts');

/** The phone's facilities. The code of each is loaded when it is first used. */
export const phone: Phone = {
  presence,
  preferences: {
    get: async (key) => (await import('./preferences.ts')).get(key),
    set: async (key, value) => (await import('./preferences.ts')).set(key, value),
    remove: async (key) => (await import('./preferences.ts')).remove(key),
    keys: async () => (await import('./preferences.ts')).keys(),
    changedElsewhere: fromEvent(window, 'storage'),
  },
  restart: () => location.reload(),
  files: {
    read: async (path) => (await import('./files.ts')).read(path),
    write: async (path, text) => (await import('./files.ts')).write(path, text),
  },
  device: async () => (await import('./device.ts')).device(),
  simCountry: async () => (await import('./ShareChannel.ts')).simCountry(),
  openUrl: async (url) => (await import('./openUrl.ts')).openUrl(url),
  canOpenUrl: async (url) => (await import('./openUrl.ts')).canOpenUrl(url),
  openInside: async (url) => (await import('./openInside.ts')).openInside(url),
  openInBrowser: async (url) => (await import('./openInside.ts')).openInBrowser(url),
  onLink: async (handler) => (await import('./links.ts')).onLink(handler),
  onOrderEvent: async (handler) => (await import('./OrderChannel.ts')).onOrderEvent(handler),
  quickActions: {
    set: async (actions) => (await import('./quickActions.ts')).set(actions),
    onTapped: async (handler) => (await import('./quickActions.ts')).onTapped(handler),
  },
  setBadge: async (count) => (await import('./badge.ts')).setBadge(count),
  clearBadge: async () => (await import('./badge.ts')).setBadge(0),
  download: async (...request) => (await import('./documents.ts')).download(...request),
  saveDocument: async (name, content) => (await import('./documents.ts')).saveDocument(name, content),
  fetchFile: async (...request) => (await import('./fetchFile.ts')).fetchFile(...request),
  clearCache: async () => (await import('./temporaryFile.ts')).clearCache(),
  readFile: async ({ uri }) => (await fetch(Capacitor.convertFileSrc(uri))).blob(),
  pickFiles: async (options) => (await import('./pickFiles.ts')).pickFiles(options),
  shareText: async (text) => (await import('./share.ts')).shareText(text),
  shareFiles: async (files, text) => (await import('./share.ts')).shareFiles(files, text),
  shareImageOnWhatsApp: async (text, file, number) =>
    (await import('./ShareChannel.ts')).shareImageOnWhatsApp(text, file, number),
  copy: async (text) => (await import('./copy.ts')).copy(text),
  askPermission: async (permission) => (await import('./permissions.ts')).askPermission(permission),
  openSettings: async () => (await import('./openUrl.ts')).openSettings(),
  findContact: async (number) => (await addressBook()).findContact(number),
  addressBook: {
    getEntries: async () => (await addressBook()).getEntries(),
    add: async (entries) => (await addressBook()).add(entries),
    update: async (entries) => (await addressBook()).update(entries),
  },
  hasStoreListing: onDevice,
  reviewStore: async () => (await import('./review.ts')).reviewStore(),
  openStoreListing: async () => (await import('./review.ts')).openStoreListing(),
  store: {
    sells: async (productId) => (await purchases()).store.sells(productId),
    buy: async (productId, buyer) => (await purchases()).store.buy(productId, buyer),
    getPurchases: async (buyer) => (await purchases()).store.getPurchases(buyer),
    consume: async (token) => (await purchases()).store.consume(token),
  },
  fullScreen: {
    isAllowed: async () => (await import('./ShareChannel.ts')).checkFullScreenPermission(),
    askPermission: async () => (await import('./ShareChannel.ts')).requestFullScreenPermission(),
    openSettings: async () => (await import('./ShareChannel.ts')).requestToSettingScreen(),
    isMiASeries: async () => (await import('./ShareChannel.ts')).checkMiASeries(),
    dismiss: async (isFromClick) => (await import('./ShareChannel.ts')).dismissFullScreen(isFromClick),
  },
  push: {
    start: async (appId) => (await push()).start(appId),
    login: async (userId, email) => (await push()).login(userId, email),
    logout: async () => (await push()).logout(),
    sendTags: async (tags) => (await push()).sendTags(tags),
    playerId: async () => (await push()).playerId(),
    onPlayerId: async (handler) => (await push()).onPlayerId(handler),
    onReceived: async (handler) => (await push()).onReceived(handler),
    onOpened: async (handler) => (await push()).onOpened(handler),
    onMessageClicked: async (handler) => (await push()).onMessageClicked(handler),
  },
  screens: {
    setCurrentScreen: async (name, className) => (await screens()).setCurrentScreen(name, className),
    startTrace: async (name) => (await screens()).startTrace(name),
  },
  events: {
    start: async (url, writeKey) => (await import('./events.ts')).start(url, writeKey),
    identify: async (userId, traits) => (await import('./events.ts')).identify(userId, traits),
    group: async (groupId, traits) => (await import('./events.ts')).group(groupId, traits),
    track: async (event, properties) => (await import('./events.ts')).track(event, properties),
    screen: async (name, properties) => (await import('./events.ts')).screen(name, properties),
    reset: async () => (await import('./events.ts')).reset(),
  },
  recording: {
    start: async (key) => (await import('./RecordingChannel.ts')).start(key),
    setUser: async (name, email) => (await import('./RecordingChannel.ts')).setUser(name, email),
    tagScreen: async (name) => (await import('./RecordingChannel.ts')).tagScreen(name),
    hideScreen: async (isHidden) => (await import('./RecordingChannel.ts')).hideScreen(isHidden),
  },
  social: {
    setUserId: async (id) => (await import('./SocialChannel.ts')).setUserId(id),
    logCompletedRegistration: async () => (await import('./SocialChannel.ts')).logCompletedRegistration(),
  },
};
