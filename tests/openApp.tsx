import { flushSync } from 'react-dom';
import { expect, onTestFailed, onTestFinished, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { page } from 'vitest/browser';
import en from '../assets/localization/en.json';
import { createService } from '../service/service.ts';
import type { AppConfig } from '../src/base/AppConfig.ts';
import type { LoginModule } from '../src/base/AppModule.ts';
import { useLogin } from '../src/base/useLogin.ts';
import { createApp } from '../src/createApp.tsx';
import { HomePage } from '../src/home/HomePage.tsx';
import { phone as browser } from '../src/phone/facilities.ts';
import { keptIn } from '../src/phone/keptAddressBook.ts';
import type { Phone, PushData } from '../src/phone/Phone.ts';
import { SplashPage } from '../src/splash/SplashPage.tsx';
import type { ArgumentsOf, Page } from '../src/toolkit/Navigator.ts';

export { delay, drop, lose, refuse, reply } from '../service/faults.ts';

type Service = ReturnType<typeof createService>;

/** What every service has at first. It is only read: tests find in it what they need, whatever its id is. */
export const { data: demo } = createService();

/** The id of the first row with this name. */
export const idOf = ({ rows }: { rows: { id: number; name?: string | null }[] }, name: string) =>
  rows.find((row) => row.name === name)!.id;

/** The ids of the first business's rows. */
export const idsOf = ({ rows }: { rows: { id: number; campaignId?: number }[] }) =>
  rows.flatMap(({ id, campaignId }) => (campaignId === 1 ? [id] : []));

/** A phone of its own for each test, which remembers what it was told. */
function createPhone(events: unknown[]) {
  const keyValues = new Map<string, string>();
  const files = new Map<string, string>();
  const note =
    (name: string) =>
    async (...told: unknown[]) =>
      void events.push([name, ...told]);
  const silent = async () => {};
  const texts: Phone['files'] = {
    read: async (path) => files.get(path) ?? null,
    write: async (path, text) => void files.set(path, text),
  };
  const phone: Phone = {
    ...browser,
    preferences: {
      get: async (key) => keyValues.get(key) ?? null,
      set: async (key, value) => void keyValues.set(key, value),
      remove: async (key) => void keyValues.delete(key),
      keys: async () => [...keyValues.keys()],
      changedElsewhere: browser.preferences.changedElsewhere,
    },
    restart: note('restart'),
    files: texts,
    addressBook: keptIn(texts),
    device: async () => ({ model: 'Model 1', manufacturer: 'Maker', osVersion: '13', appVersion: '2.0.0' }),
    simCountry: async () => 'in',
    openUrl: async (url) => {
      events.push(['openUrl', url]);
      return true;
    },
    hasStoreListing: true,
    clearBadge: silent,
    clearCache: note('clear cache'),
    push: {
      start: silent,
      login: note('push login'),
      logout: note('push logout'),
      sendTags: silent,
      playerId: async () => null,
      onPlayerId: () => {},
      onReceived: () => {},
      onOpened: () => {},
      onMessageClicked: () => {},
    },
    screens: {
      setCurrentScreen: async (name) => void events.push(name),
      startTrace: async () => () => {},
    },
    events: {
      start: silent,
      identify: note('identify'),
      group: note('group'),
      track: note('track'),
      screen: note('screen'),
      reset: silent,
    },
    recording: { start: silent, setUser: silent, tagScreen: silent, hideScreen: silent },
    social: { setUserId: silent, logCompletedRegistration: note('registration') },
  };
  return { phone, keyValues, files };
}

/** What a phone keeps of a login of the given account. */
function sessionOf({ data, logIn }: Service, email: string) {
  const token = logIn(email);
  const { userId } = data.sessions.get(token)!;
  const { campaignId } = data.members.rows.find((member) => member.userId === userId)!;
  return JSON.stringify({ token, user: { id: userId, email }, business: { id: campaignId } });
}

/** A picture such as one from the phone's camera, red on its left half and blue on its right half. */
export async function drawPhoto(width = 400, height = 300, name = `${width}.png`) {
  const canvas = new OffscreenCanvas(width, height);
  const context = canvas.getContext('2d')!;
  for (const [place, color] of ['red', 'blue'].entries()) {
    context.fillStyle = color;
    context.fillRect((place * width) / 2, 0, width / 2, height);
  }
  return new File([await canvas.convertToBlob()], name, { type: 'image/png' });
}

/** The real one, also while a test has put another in its place. */
const { setTimeout } = globalThis;

/** Each answer takes so many milliseconds, as on a network: a test that doesn't wait for it fails every time. */
const ON_ITS_WAY = 20;

/** What stands between the application and the service. */
function createNetwork(fetch: Service['fetch']) {
  const answers: Response[] = [];
  const network = {
    /** How many answers are on their way. */
    waiting: 0,
    fetch: async (...request: Parameters<Service['fetch']>) => {
      network.waiting++;
      const arrival = new Promise((arrive) => setTimeout(arrive, ON_ITS_WAY));
      try {
        const answer = await fetch(...request);
        answers.push(answer.clone());
        return answer;
      } finally {
        await arrival;
        setTimeout(() => network.waiting--, ON_ITS_WAY); // by then, what follows from the answer is asked for
      }
    },
    /** What the service has said to all that it refused. */
    refusals: async () => {
      const texts = await Promise.all(answers.map((answer) => answer.text()));
      return texts.filter((text, place) => !answers[place]!.ok || text.includes('"errors":')).join('\n');
    },
  };
  return network;
}

/** What a test may change before the application opens. */
export type Setup = {
  service: Service;
  config: AppConfig;
  keyValues: Map<string, string>;
  files: Map<string, string>;
};

type Options = {
  /** Who is logged in; nobody when it is null. */
  user?: string | null;
  prepare?: (setup: Setup) => void;
};

/** Opens the whole application at one page, on a phone and over a service of its own. */
export async function openApp<Home extends Page>(
  { user = 'maya@castova.example', prepare }: Options,
  home: Home,
  ...args: ArgumentsOf<Home>
) {
  const service = createService();
  const network = createNetwork(service.fetch);
  onTestFailed(async ({ task }) => {
    const refusals = (await network.refusals()) || 'nothing';
    const shown = document.body.innerText.replaceAll(/\n+/g, ' | ');
    task.result!.errors![0]!.message += `\n\nRefused by the service: ${refusals}\n\nOn the page: ${shown}`;
  });
  /** Reported screens and what outside services were told, in their order. */
  const events: unknown[] = [];
  const { phone, keyValues, files } = createPhone(events);
  const config: AppConfig = {
    appName: 'Castova',
    texts: (home as Page) === SplashPage ? {} : en, // the splash page sees to them itself
    flavor: 'dev',
    graphQlUrl: '/graphql',
    openGraphQlUrl: '/graphql/open',
    surveyUrl: '/survey/graphql/open',
    translationUrl: '',
    webFontsUrl: '/webfonts/v1/webfonts?key=',
    webSiteUrl: 'https://www.castova.example/',
    webAppUrl: 'https://app.castova.example/',
    webDomain: 'castova.example',
    developmentHost: 'dev.example',
    storeHostUrl: 'https://shop.castova.example/',
    supportNumber: '+15555550100',
    supportEmail: 'support@castova.example',
    rolesHelpUrl: 'https://help.example/roles',
    pushAppId: '',
    eventsUrl: '',
    eventsKey: '',
    recordingKey: '',
    socialUserId: '',
    fetch: network.fetch,
    now: () => new Date(),
    phone,
  };
  if (user) keyValues.set('session', sessionOf(service, user));
  onTestFinished(() => void (config.fetch = () => new Promise(() => {}))); // what goes on stays out of the next test
  const app = { service, config, keyValues, files };
  history.pushState(null, ''); // else the back button of the first page would leave the tests
  prepare?.(app);
  const screen = await render(createApp(config, home, ...args));
  const button = (name: string | RegExp) => screen.getByRole('button', { name, exact: true });
  const field = (label: string) => screen.getByLabelText(label, { exact: true });
  return Object.assign(app, {
    events,
    screen,
    button,
    press: vi.defineHelper((name: string | RegExp) => button(name).click()),
    /** Answers what a dialog asks. */
    confirm: vi.defineHelper((name: string) =>
      screen.getByRole('dialog').getByRole('button', { name, exact: true }).click(),
    ),
    pressInMenu: vi.defineHelper(async (name: string) => {
      await button('Menu').click();
      await screen.getByRole('menuitem', { name }).click();
    }),
    openTab: vi.defineHelper((name: string) => screen.getByRole('tab', { name, exact: true }).click()),
    toggle: (name: string) => screen.getByRole('switch', { name, exact: true }),
    field,
    /** A field for text, and not the button that explains it. */
    input: (label: string) => screen.getByRole('textbox', { name: label, exact: true }),
    type: vi.defineHelper((label: string, text: string) => field(label).fill(text)),
    has: vi.defineHelper((label: string, value: string) => expect.element(field(label)).toHaveValue(value)),
    /** Chooses an item of a field that drops down. */
    choose: vi.defineHelper(async (label: string, item: string) => {
      await screen.getByRole('combobox', { name: label }).click();
      await page.getByRole('option', { name: item, exact: true }).click();
    }),
    isAt: vi.defineHelper((heading: string | RegExp) =>
      expect.element(screen.getByRole('heading', { name: heading, exact: true, level: 1 })).toBeVisible(),
    ),
    says: vi.defineHelper((text: string | RegExp) => expect.element(screen.getByText(text)).toBeVisible()),
    /** What the product analytics were told, each event by its name. */
    tracked: (about = /^/) =>
      events.flatMap((event) =>
        Array.isArray(event) && event[0] === 'track' && about.test(event[1]) ? [event.slice(1)] : [],
      ),
    /** Waits until the service has answered all that it was asked. */
    answered: vi.defineHelper(() => expect.poll(() => network.waiting).toBe(0)),
    /** The variables of all requests for an operation. */
    sent: (operation: string) =>
      service.received.flatMap((request) => (request.operation === operation ? [request.variables] : [])),
  });
}

/** Expects these errors in the console, where any other fails the test. */
export function expectErrors(...messages: string[]) {
  const log = vi.spyOn(console, 'error').mockReturnValue();
  onTestFinished(() => {
    const told = new Set(log.mock.calls.map(String));
    log.mockRestore();
    expect([...told]).toEqual(messages.map((message) => expect.stringContaining(message)));
  });
}

export const openHome = (prepare?: (setup: Setup) => void, user?: string) =>
  openApp({ prepare, user }, HomePage, { isFromLogin: false });

/** The application with nothing but a login. */
export async function logIn(prepare?: (setup: Setup) => void) {
  let login: LoginModule | undefined;
  const app = await openApp({ prepare }, () => void (login = useLogin()));
  return { ...app, login: login! };
}

/** Lets a test do what the phone does when something enters from outside. */
export function createOutside() {
  const outside = {
    link: (_address: string) => {},
    tap: (_id: string) => {},
    order: (_json: string) => {},
    opened: (_data: PushData) => {},
    received: (_data: PushData) => {},
  };
  const prepare = ({ config }: Setup) => {
    const { phone } = config;
    config.phone = {
      ...phone,
      onLink: (handler) => (outside.link = handler),
      onOrderEvent: (handler) => (outside.order = handler),
      quickActions: { ...phone.quickActions, onTapped: (handler) => (outside.tap = handler) },
      push: {
        ...phone.push,
        onOpened: (handler) => (outside.opened = handler),
        onReceived: (handler) => (outside.received = handler),
      },
    };
  };
  return { outside, prepare };
}

/** Starts something that gets no answer, and waits as long as the user is kept there for it. */
export async function outwait(start: () => Promise<unknown>) {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  await start();
  flushSync(() => vi.advanceTimersByTime(10_000));
  vi.useRealTimers();
}

/** What the list in front is scrolled in. */
export const scroller = () => document.querySelector('main [role=list]:not([inert] *)')!.parentElement!;

/** Draws a finger over an element, to the left, and so far down and up again on its way. */
export function swipe(element: Element, detour = 0) {
  const touch = (type: string, clientX: number, clientY = 200) => {
    const finger = new Touch({ identifier: 1, target: element, clientX, clientY });
    const touches = type === 'touchend' ? [] : [finger];
    element.dispatchEvent(new TouchEvent(type, { bubbles: true, touches, changedTouches: [finger] }));
  };
  touch('touchstart', 300);
  touch('touchmove', 250, 200 + detour);
  touch('touchend', 100);
}

/** Presses the phone's back button. */
export const pressBack = () =>
  new Promise((pressed) => {
    addEventListener('popstate', pressed, { once: true });
    history.back();
  });

/** Whether the browser reloads or closes the page without a question. */
export const mayUnload = () => dispatchEvent(new Event('beforeunload', { cancelable: true }));

/** Lets so many minutes pass on the clock, at once. */
export function wait(minutes: number) {
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + minutes * 60_000 });
  onTestFinished(() => void vi.useRealTimers());
}

/** Goes elsewhere for some minutes, and comes back. */
export function leaveFor(minutes: number) {
  const show = (isHidden: boolean) => {
    Object.defineProperty(document, 'hidden', { configurable: true, get: () => isHidden });
    document.dispatchEvent(new Event('visibilitychange'));
  };
  show(true);
  wait(minutes);
  show(false);
}
