/*
 * Plays random visits against a simulated service, in fake time, to show that edits, retries and
 * colleagues' changes never undo each other. Each visit builds its own service, login, list and
 * editors; a seeded generator chooses what the network and the user do. Requests pass through a
 * fake fetch that may delay, refuse or lose them, while the service checks each save against what
 * was typed in its editor. After 25 steps the network turns good, and the list must match the
 * service and requests must cease. The test gathers the stories of failed visits and shows the
 * shortest.
 */
import { BehaviorSubject, filter, map, NEVER, of, skip } from 'rxjs';
import { expect, test, vi } from 'vitest';
import en from '../assets/localization/en.json';
import type { AppConfig } from '../src/base/AppConfig.ts';
import { AppModule, LoginModule } from '../src/base/AppModule.ts';
import { BaseBloc } from '../src/base/BaseBloc.ts';
import { EditorBloc } from '../src/base/EditorBloc.ts';
import { ListBloc } from '../src/base/ListBloc.ts';
import { done, needed, numberText, pagedRecord, record, text } from '../src/base/records.ts';
import { GraphQlSource } from '../src/graphql/GraphQlSource.ts';
import { PAGE } from '../src/graphql/operations.ts';
import type { Phone } from '../src/phone/Phone.ts';

/** How many visits are played. Each follows from its number, so that one that fails can be played again alone. */
const VISITS = 5000;

const SECOND = 1000;
const MINUTE = 60 * SECOND;
const FIELDS = ['title', 'url', 'description'] as const;

/**
 * The same name stands for the reader of the service's answers and for the type of what it gives.
 */
const Link = record({ id: numberText, title: text, url: text, description: text });
type Link = ReturnType<typeof Link.fromJson>;

/**
 * The operation names must match the keys of `operations` in `visit`, since the fake fetch finds
 * its handler by the name in the query.
 */
class LinksRepo extends GraphQlSource {
  getLinks = this.asks('links', PAGE, pagedRecord(Link));
  /** `by` is the editor that saves it. */
  saveLink = this.sends(
    'saveLink',
    { input: { id: 'Int', by: 'Int', title: 'String', url: 'String', description: 'String' } },
    needed(Link),
  );
  upload = this.sends('upload', {}, done, { isQuiet: true });
}

/** A list that comes page by page. */
function pagedList(login: LoginModule) {
  const { getLinks } = login.get(LinksRepo);
  const bloc = new ListBloc(login, { kind: 'LINK', load: getLinks });
  // Both kinds of list give these same three members, so that `visit` can play either. The
  // functions read the state anew at each call.
  return { bloc, rows: () => bloc.state.value.items, state: () => bloc.state.value.state };
}

/** A page that loads all links at once. */
class LinksBloc extends BaseBloc {
  readonly links;

  constructor(login: LoginModule) {
    super(login);
    const { getLinks } = login.get(LinksRepo);
    // One page is enough, because the service in `visit` always answers that there are no more.
    this.links = this.keepsFresh(() => getLinks({ page: 1 }).pipe(map(({ items }) => items)));
    this.hears<Link>('LINK', ({ ids, now }) =>
      this.links.change((all) => all.map((link) => (ids.includes(link.id) ? { ...link, ...now } : link))),
    );
  }
}

function wholeList(login: LoginModule) {
  const bloc = new LinksBloc(login);
  const { state, latest } = bloc.links;
  return {
    bloc,
    // Until the links are loaded there are no rows, and so the user in `visit` can't open an
    // editor.
    rows: () => (state.value.state === 'completed' ? state.value.data : []),
    state: () => latest.value.state,
  };
}

/** Gives numbers from 0 to 1, always the same ones for the same seed. */
const randomFrom = (seed: number) => () => {
  // The seed is kept between calls, and `| 0` holds it within 32 bits.
  seed = (seed + 0x6d2b79f5) | 0;
  let mixed = Math.imul(seed ^ (seed >>> 15), 1 | seed);
  mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
  // `>>> 0` makes the number unsigned, so the quotient is at least 0 and always below 1. `among`
  // relies on that: its index never reaches the length of the list.
  return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
};

/** Lets all go on that waits for no time. */
async function goOn() {
  // Promises aren't faked, so each turn lets the callbacks run that are queued by then. Forty
  // turns leave room for long chains of them.
  for (let turn = 0; turn < 40; turn++) await Promise.resolve();
}

/**
 * Goes from timer to timer instead of leaping over the whole time, so that a promise that
 * continues after one timer can set the next at the right moment. Its own timer ensures that there
 * is one to advance to.
 */
async function pass(time: number) {
  let isOver = false;
  setTimeout(() => (isOver = true), time);
  while (!isOver) {
    await goOn();
    vi.advanceTimersToNextTimer();
  }
  await goOn();
}

/** Plays one visit to two links that colleagues change, too. Gives what happened when something went wrong. */
async function visit(seed: number) {
  // The choices below are all drawn from this one sequence. A draw that is added, left out or
  // moved changes what a seed plays from there on.
  const random = randomFrom(seed);
  const among = <T>(all: readonly T[]) => all[Math.floor(random() * all.length)]!;
  const begun = Date.now();
  const story = [`Visit ${seed}`];
  const tell = (what: string) => story.push(`${((Date.now() - begun) / SECOND).toFixed(1)} s: ${what}`);
  const faults: string[] = [];
  // Each visit has a network of its own: up to half of the travels are slow, and up to a quarter
  // of the requests fail.
  const [slow, bad] = [random() / 2, random() / 4];
  let isEnding = false;
  // Numbers every word, so that no two writers ever put the same text into a field.
  let words = 0;

  // The service, and the network before it. What is done there is done within eight seconds; the answer may take longer.
  let links: readonly Link[] = ['1', '2'].map((id) => ({ id, title: 't', url: 'u', description: 'd' }));
  // Makes a new array instead of changing the old one. An answer that is still travelling
  // therefore shows the links as they were when its request was done.
  const change = (id: string, now: Partial<Link>) =>
    (links = links.map((link) => (link.id === id ? { ...link, ...now } : link)));
  // What was typed last in each field, by the number of the editor. Editors go on writing into
  // these objects after they are added.
  const typedIn: Partial<Link>[] = [];
  let requests = 0;
  let waiting = 0;

  function saveLink({ id, by, ...sent }: Link & { by: number }) {
    // A link that a colleague has deleted is answered with null, and isn't created again.
    const before = links.find((link) => link.id === String(id));
    if (!before) return null;
    // A value may differ from the service's only if it was typed in that editor. Say a colleague
    // changes the title from "t" to "colleague 3" while the user types just a new url: a save that
    // still sends "t" is a fault.
    for (const field of FIELDS)
      if (sent[field] !== before[field] && sent[field] !== typedIn[by]![field])
        faults.push(
          `Editor ${by} has put "${sent[field]}" in place of "${before[field]}", which nobody had typed there`,
        );
    return change(before.id, sent).find((link) => link.id === before.id);
  }
  const operations: Record<string, (variables: any) => unknown> = {
    links: () => ({ data: links, pagination: { hasMorePages: false, total: links.length } }),
    saveLink,
    upload: () => true,
  };
  const travel = (limit = MINUTE, isSlow = random() < slow) => {
    // A slow travel takes from 1 to 51 seconds, more often a short one: a draw of 0.5 gives 13.5
    // seconds. The limit then cuts it, so a request arrives after 8 seconds at the latest.
    const time = isSlow && !isEnding ? SECOND * (1 + 50 * random() ** 2) : 100;
    return new Promise((arrive) => setTimeout(arrive, Math.min(time, limit)));
  };
  const fetch: AppConfig['fetch'] = async (_url, { body }) => {
    const { query, variables } = JSON.parse(body as string);
    const [, operation] = /{ (\w+)/.exec(query)!;
    const name = `${++requests}, ${operation} ${JSON.stringify(variables)}`;
    const end =
      !isEnding && random() < bad ? among(['refused', 'lost on its way', 'done, but the answer lost']) : 'done';
    tell(`Request ${name}, is sent; it will be ${end}`);
    waiting++;
    await travel(8 * SECOND);
    // When only the answer is lost, the change has been made all the same. A repeated save then
    // finds its own values there, which is no fault.
    const data = end.startsWith('done') ? { [operation!]: operations[operation!]!(variables) } : null;
    // Answers to uploads are always slow until the ending. For the others, undefined rather than
    // false lets `travel` draw by its default.
    await travel(MINUTE, operation === 'upload' || undefined);
    waiting--;
    tell(`Request ${name}, has ended`);
    const answer = end === 'refused' ? { errors: [{ message: 'No' }] } : { data };
    const isLost = end.includes('lost');
    return { ok: !isLost, status: isLost ? 504 : 200, text: async () => JSON.stringify(answer) } as Response;
  };

  // The user, with a phone that has only what is needed here.
  const isInFront = new BehaviorSubject(true);
  // `skip(1)` drops the value that a BehaviorSubject gives at once, so subscribing doesn't count
  // as coming to the front.
  const presence: Phone['presence'] = {
    isInFront: () => isInFront.value,
    cameToFront: isInFront.pipe(skip(1), filter(Boolean)),
    isOnline: () => true,
    cameOnline: NEVER,
  };
  const session = JSON.stringify({ token: 'secret', user: { id: 1 }, business: { id: 1 } });
  const phone = {
    presence,
    preferences: { get: async () => session, changedElsewhere: NEVER },
    screens: { startTrace: async () => () => {} },
  };
  const login = new LoginModule(new AppModule({ texts: en, fetch, phone } as unknown as AppConfig));
  const repo = login.get(LinksRepo);
  const isListSeen = new BehaviorSubject(true);
  const makeList = among([pagedList, wholeList]);
  const openList = () => {
    tell('The list is opened');
    const opened = makeList(login);
    opened.bloc.begin(isListSeen);
    return opened;
  };

  function openEditor(item: Link) {
    const typed: Partial<Link> = {};
    // `push` gives the new length, so one less is the index of this editor in `typedIn`.
    const by = typedIn.push(typed) - 1;
    tell(`Editor ${by} is opened with ${JSON.stringify(item)}`);
    const hasPicture = random() < 0.3;
    const bloc = new EditorBloc(login, {
      item,
      values: (link = item) => ({ title: link.title, url: link.url, description: link.description }),
      prepares: () => (hasPicture ? repo.upload({}) : of(null)),
      save: (values, link) => repo.saveLink({ input: { ...values, by, id: link?.id } }),
      kind: 'LINK',
    });
    const editor = { isOpen: true, isSaving: false, heldUntil: 0, leave: () => {} };
    // Runs again at the end of the visit even if the editor was left before; the story tells it
    // just once.
    editor.leave = () => {
      if (editor.isOpen) tell(`Editor ${by} is left`);
      editor.isOpen = false;
      bloc.dispose();
      isListSeen.next(true);
    };
    bloc.saving.states.subscribe(({ state }) => (editor.isSaving = state === 'loading'));
    bloc.outcomes.subscribe(() => editor.isOpen && editor.leave());
    isListSeen.next(false);
    bloc.begin(new BehaviorSubject(true));
    const type = () => {
      const field = among(FIELDS);
      const word = `${field} ${++words}`;
      tell(`"${word}" is typed in editor ${by}`);
      Object.assign(typed, { [field]: word });
      bloc.set(field, word);
    };
    const save = () => {
      tell(`Editor ${by} is saved`);
      // The user waits ten seconds for a save. If it is still going on after that, the next step
      // leaves the editor.
      editor.heldUntil = Date.now() + 10 * SECOND;
      bloc.save();
    };
    return Object.assign(editor, { type, save, isEdited: bloc.isEdited });
  }

  async function rest() {
    const isElsewhere = random() < 0.5;
    tell(isElsewhere ? 'The user goes away' : 'The phone lies open');
    isInFront.next(!isElsewhere);
    if (random() < 0.5) await pass(MINUTE / 2);
    else {
      // Colleagues write only while no request is under way. Otherwise a save already sent would
      // be blamed for a change that it couldn't know.
      while (waiting) await pass(SECOND);
      const { id } = among(links);
      const now = { [among(FIELDS)]: `colleague ${++words}` };
      // The last link is never deleted, so `among(links)` always has something to choose from.
      const isDeleted = links.length > 1 && random() < 0.2;
      tell(`A colleague ${isDeleted ? 'deletes' : `writes ${JSON.stringify(now)} into`} link ${id}`);
      if (isDeleted) links = links.filter((link) => link.id !== id);
      else change(id, now);
      await pass(4 * MINUTE);
    }
    tell('The user is back');
    isInFront.next(true);
  }

  let list = openList();
  let editor: ReturnType<typeof openEditor> | undefined;
  for (let step = 0; step < 25; step++) {
    await pass(among([0.2, 0.2, 1, 4, 11]) * SECOND);
    const choice = random();
    if (choice < 0.08) await rest();
    else if (editor?.isOpen) {
      if (editor.isSaving && Date.now() < editor.heldUntil) continue;
      if (editor.isSaving) editor.leave();
      else if (choice < 0.45 || !editor.isEdited()) editor.type();
      else if (choice < 0.85) editor.save();
      else editor.leave();
    } else if (choice < 0.4) {
      list.bloc.dispose();
      list = openList();
    } else if (list.rows().length) editor = openEditor(among(list.rows()));
  }

  // In the end the network is good, and the user has come back to the list.
  isEnding = true;
  await pass(10 * SECOND);
  editor?.leave();
  // Outlasts what was slow before the ending: at most 8 seconds there and 51 back.
  await pass(3 * MINUTE);
  isInFront.next(false);
  isInFront.next(true);
  await pass(MINUTE);
  // After a minute of quiet, ten more must pass without a single request.
  const asked = requests;
  await pass(10 * MINUTE);
  if (requests > asked) faults.push('It never stops asking');
  if (list.state() !== 'completed') faults.push(`The list is ${list.state()}`);
  // Compared as JSON, the order of the links counts as well as their content.
  const [shown, there] = [list.rows(), links].map((all) => JSON.stringify(all));
  if (shown !== there) faults.push(`The list shows ${shown}, the service has ${there}`);
  list.bloc.dispose();
  login.logout();
  return faults.length ? [...story, ...faults].join('\n') : [];
}

test('no save undoes another, whatever the network, the user and colleagues do', async () => {
  // Only timers and the date are faked. `goOn` needs real promises.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] });
  const failed: string[] = [];
  // `flat` drops the empty array of a visit that went well and keeps a story as one entry.
  for (let seed = 1; seed <= VISITS; seed++) failed.push(...[await visit(seed)].flat());
  vi.useRealTimers();
  const [shortest = ''] = failed.toSorted((one, other) => one.length - other.length);
  expect(`${failed.length} visits failed. ${shortest}`).toBe('0 visits failed. ');
});
