import type { Observable } from 'rxjs';

/** Facts about the device and the installed application. */
export type DeviceFacts = {
  readonly model: string;
  readonly manufacturer: string;
  /** The release of the operating system, such as "13". */
  readonly osVersion: string;
  readonly appVersion: string;
};

type EventValue = string | number | boolean | null | undefined;
export type Tags = Readonly<Record<string, EventValue>>;
export type EventProperties = Readonly<Record<string, EventValue | readonly (EventValue | Tags)[]>>;

/** What a push notification carries besides its title and text. */
export type PushData = Readonly<Record<string, unknown>>;

/** What a file is to be called, or what makes that of the type that the server tells. On the device none is told. */
export type FileName = string | ((type: string) => string);

/** A file that the phone holds. Its address can be shown, shared and handed to other applications. */
export type SavedFile = { readonly name: string; readonly uri: string };

/**
 * Brings a file from the web; gives null when that fails or was cancelled. The progress goes from 0 to 1, and stays 0
 * while the length is unknown.
 */
export type FetchFile = (
  url: string,
  name: FileName,
  onProgress?: (progress: number) => void,
  signal?: AbortSignal,
) => Promise<SavedFile | null>;

/**
 * Where there is nothing to share with, the text was copied and the files are among the user's downloads. A browser
 * shares only shortly after a tap: when it is too late, nothing was done yet.
 */
export type Shared = 'shared' | 'copied' | 'too late' | 'failed';

export type Permission = 'camera' | 'photo' | 'storage' | 'contacts';
/** After "permanentlyDenied" only the phone's settings can grant the permission. */
export type PermissionAnswer = 'granted' | 'denied' | 'permanentlyDenied';

/** Whom the address book knows by a number. The picture is the address of one; both may be empty. */
export type PhoneContact = { readonly name: string; readonly picture: string };

/** One of a person's numbers or e-mail addresses. One that has an id keeps it when it changes. */
type Detail = { readonly id?: string; readonly value: string };

/** An entry of the address book. */
export type AddressBookEntry = {
  readonly id: string;
  readonly name: string;
  readonly company: string;
  readonly emails: readonly Detail[];
  readonly phones: readonly Detail[];
};
export type NewEntry = Omit<AddressBookEntry, 'id'>;
/** What isn't given of an entry stays as it is. */
export type ChangedEntry = Pick<AddressBookEntry, 'id'> & Partial<NewEntry>;

/** An entry of the menu that a long press on the application's icon opens. Its icon is the address of a picture. */
export type QuickAction = { readonly id: string; readonly title: string; readonly icon?: string };

/** What the user has paid in the phone's store. The token proves it. */
export type Purchase = { readonly productId: string; readonly token: string; readonly orderId: string };

/** How it ended that the user was asked to buy something. "owned": it was paid before, and not consumed since. */
export type Bought =
  | { readonly state: 'purchased'; readonly purchase: Purchase }
  | { readonly state: 'pending' | 'canceled' | 'owned' }
  | { readonly state: 'error'; readonly code: string; readonly message: string };

/**
 * What the phone itself can do. Each facility has a device side and a browser side; a facility that the browser lacks
 * answers at once that there is none. Of several handlers of one event, the newest is called.
 */
export type Phone = {
  /** Whether anybody looks at the application, and whether there is a network. Some phones notice late that there is. */
  presence: {
    isInFront: () => boolean;
    cameToFront: Observable<unknown>;
    isOnline: () => boolean;
    cameOnline: Observable<unknown>;
  };
  /** Small texts under a key, kept until the application is removed. */
  preferences: {
    get: (key: string) => Promise<string | null>;
    set: (key: string, value: string) => Promise<void>;
    remove: (key: string) => Promise<void>;
    keys: () => Promise<string[]>;
    /** Emits when another tab of the browser has changed some: they share them all. */
    changedElsewhere: Observable<unknown>;
  };
  /** Loads the application anew. */
  restart: () => void;
  /** Text files in the application's own folder. A file is replaced as a whole or not at all. */
  files: {
    read: (path: string) => Promise<string | null>;
    write: (path: string, text: string) => Promise<void>;
  };
  device: () => Promise<DeviceFacts>;
  /** The two-letter country code of the SIM card; empty without one. */
  simCountry: () => Promise<string>;
  /** Opens an address in the application that it belongs to; gives whether there is one. */
  openUrl: (url: string) => Promise<boolean>;
  /** Whether there is an application for such an address. */
  canOpenUrl: (url: string) => Promise<boolean>;
  /** Shows a web page over the application; gives false where a page of the application must show it. */
  openInside: (url: string) => Promise<boolean>;
  /**
   * Opens a web page in the phone's browser, even if its address belongs to this application. Gives false where `openUrl`
   * does that.
   */
  openInBrowser: (url: string) => Promise<boolean>;
  /** Calls back with the link that has started the application, if any, and with each later one. */
  onLink: (handler: (link: string) => void) => void;
  /** Text of the native side's order notification: JSON that names an order. */
  onOrderEvent: (handler: (json: string) => void) => void;
  quickActions: {
    set: (actions: readonly QuickAction[]) => Promise<void>;
    /** Calls back with the id of the action that has started the application, if any, and of each later one. */
    onTapped: (handler: (id: string) => void) => void;
  };
  /** The number on the application's icon. */
  setBadge: (count: number) => Promise<void>;
  clearBadge: () => Promise<void>;
  /** Saves a file from the web among the user's documents. */
  download: FetchFile;
  /** Saves a file among the user's documents; gives null when that fails. */
  saveDocument: (name: string, content: Blob | Uint8Array<ArrayBuffer>) => Promise<SavedFile | null>;
  /** Brings a file from the web to share it. The phone forgets it when it needs the space. */
  fetchFile: FetchFile;
  /** Removes all files that were made to be shown or shared. The user's documents stay. */
  clearCache: () => Promise<void>;
  readFile: (file: SavedFile) => Promise<Blob>;
  /** Lets the user take a picture or choose files; gives none when the user backs out. */
  pickFiles: (options?: { accept?: string; capture?: boolean; multiple?: boolean }) => Promise<File[]>;
  /** Lets the user hand something to another application. Backing out counts as shared. */
  shareText: (text: string) => Promise<Shared>;
  shareFiles: (files: readonly (File | SavedFile)[], text?: string) => Promise<Shared>;
  /** Gives false when there is no WhatsApp, or no native side that knows how. Without a number the user picks one. */
  shareImageOnWhatsApp: (text: string, file: SavedFile, phone?: string) => Promise<boolean>;
  copy: (text: string) => Promise<boolean>;
  /** Asks the user where the phone wants it: to send what was chosen or taken with the camera, and to save documents. */
  askPermission: (permission: Permission) => Promise<PermissionAnswer>;
  openSettings: () => Promise<boolean>;
  /** Whom the address book has under a number; null when there is nobody, or when it may not be read. */
  findContact: (number: string) => Promise<PhoneContact | null>;
  /** Fails when it may not be read or written. */
  addressBook: {
    getEntries: () => Promise<readonly AddressBookEntry[]>;
    add: (entries: readonly NewEntry[]) => Promise<void>;
    update: (entries: readonly ChangedEntry[]) => Promise<void>;
  };
  /** Whether the application stands in a store, where users can rate it. */
  hasStoreListing: boolean;
  /** Lets the store ask for a review; gives false when it doesn't. */
  reviewStore: () => Promise<boolean>;
  openStoreListing: () => Promise<boolean>;
  /** What is sold in the application. A buyer is known by up to 64 characters that don't tell who it is. */
  store: {
    /** Whether there is a store, and it has this product. */
    sells: (productId: string) => Promise<boolean>;
    buy: (productId: string, buyer: string) => Promise<Bought>;
    /** What the buyer has paid and is still to get. A payment that was pending is found here in the end. */
    getPurchases: (buyer: string) => Promise<readonly Purchase[]>;
    /** Ends a purchase for which the buyer has got everything. Without this the money goes back after some days. */
    consume: (token: string) => Promise<void>;
  };
  /** New orders that light up the whole screen. Where the native side is missing, a question has no answer. */
  fullScreen: {
    isAllowed: () => Promise<boolean | null>;
    askPermission: () => Promise<boolean>;
    openSettings: () => Promise<boolean>;
    /** Whether this is one of its maker's phones that need no further setting. */
    isMiASeries: () => Promise<boolean | null>;
    dismiss: (isFromNotificationClick: boolean) => Promise<boolean>;
  };
  push: {
    start: (appId: string) => Promise<void>;
    /** Says whose phone this is, and lets notifications come. */
    login: (userId: string, email: string) => Promise<void>;
    /** Ends both, and takes away what has come. Without a network, the push service learns of it later. */
    logout: () => Promise<void>;
    sendTags: (tags: Tags) => Promise<void>;
    /** The id by which the push service knows this installation; there is none until it has registered. */
    playerId: () => Promise<string | null>;
    /** Calls back when it has got such an id, or another one. */
    onPlayerId: (handler: (id: string) => void) => void;
    onReceived: (handler: (data: PushData) => void) => void;
    onOpened: (handler: (data: PushData) => void) => void;
    onMessageClicked: (handler: (name: string) => void) => void;
  };
  /** Which page is in front, and how long the service takes to answer. */
  screens: {
    setCurrentScreen: (name: string, className: string) => Promise<void>;
    /** Gives the function that ends the measurement. */
    startTrace: (name: string) => Promise<() => void>;
  };
  /** Who uses the application, and what they do. */
  events: {
    start: (url: string, writeKey: string) => Promise<void>;
    identify: (userId: string, traits: EventProperties) => Promise<void>;
    group: (groupId: string, traits: EventProperties) => Promise<void>;
    track: (event: string, properties: EventProperties) => Promise<void>;
    screen: (name: string, properties: EventProperties) => Promise<void>;
    reset: () => Promise<void>;
  };
  recording: {
    start: (key: string) => Promise<void>;
    setUser: (name: string, email: string) => Promise<void>;
    tagScreen: (name: string) => Promise<void>;
    /** Leaves the screen out of the recording, until each one who has hidden it shows it again. */
    hideScreen: (isHidden: boolean) => Promise<void>;
  };
  social: {
    setUserId: (id: string) => Promise<void>;
    logCompletedRegistration: () => Promise<void>;
  };
};
