import { EMPTY, of, Subject, switchMap, type Observable } from 'rxjs';
import type { EventProperties } from '../phone/Phone.ts';
import type { AnalyticsEvent } from './AnalyticsEventHelper.ts';
import { AnalyticsHelper } from './AnalyticsHelper.ts';
import type { LoginModule } from './AppModule.ts';
import type { Action } from './BaseBloc.ts';
import { FormBloc, type Checks } from './FormBloc.ts';
import type { Loaded } from './Loaded.ts';
import type { Update, ItemAction, Kind } from './News.ts';

const DONE = { archive: 'ARCHIVED', unarchive: 'UNARCHIVED', delete: 'DELETED' } as const;

/** What became of an item. */
export type Outcome<Item> = { readonly item: Item; readonly done: 'saved' | ItemAction };

/** What a feature's editor does in its own way. */
type Differences<Item, Values, Saved extends Item> = {
  /** What is edited, as its list has it. A new item has neither this nor a `load`. */
  item?: Item;
  /** Loads what is edited, where its list can't. That takes the place of the `item`, without which the page waits for it. */
  load?: () => Observable<Item | undefined>;
  /** Refetches a new item when it may be stale, where that is edited further though no list has it. */
  find?: (added: Item) => Observable<Item>;
  values: (item?: Item) => Values;
  checks?: Checks<Values>;
  /** The texts that are sent with the blanks around them. */
  untrimmed?: readonly (keyof Values & string)[];
  /** The groups of values that mean something only together, such as an amount and its unit. */
  together?: readonly (readonly (keyof Values & string)[])[];
  /** Does what may take long, such as sending a new picture, before it is decided what is saved with that. */
  prepares?: (values: Values, item?: Item) => Observable<unknown>;
  save: (values: Values, item?: Item) => Observable<Saved>;
  /** What a saved item has besides the service's answer, where that doesn't tell all: it has what was sent. */
  sent?: (values: Values) => Partial<Item>;
  /** Archives it, takes it back from there, or deletes it: the service calls all that moving. */
  move?: (item: Item, action: ItemAction) => Observable<unknown>;
  /** What is edited, as its list calls it. */
  kind?: Kind;
  /** What the product analytics are told about it, if they are to know. */
  properties?: (item: Saved, isSaved: boolean) => EventProperties;
  /** What they call the saving of a setting, where that has a name of its own. */
  event?: AnalyticsEvent;
};

/**
 * Makes a new item, or changes, archives and deletes an existing one. What it does is known at once to all lists and other
 * editors of that kind; what was typed in those stays. A setting may tell more of itself when it is saved than when it is
 * loaded.
 */
export class EditorBloc<
  Item extends object,
  Values extends object,
  Saved extends Item = Item,
> extends FormBloc<Values> {
  /** What is edited, as it was loaded last; there is none while a new item is made. */
  item: Item | undefined;
  readonly details: Loaded<Item | undefined>;
  readonly saving: Action<void, Saved>;
  readonly moving: Action<ItemAction, unknown>;
  /** What was done, each time. */
  readonly outcomes = new Subject<Outcome<Item>>();
  readonly #values: (item?: Item) => Values;

  constructor(login: LoginModule, differences: Differences<Item, Values, Saved>) {
    const { item, load, find, values, checks, untrimmed, together, prepares, save, sent, move, kind } = differences;
    super(login, values(item), checks, { untrimmed, together });
    const { app } = login;
    this.item = item;
    this.#values = values;
    const track = (done: string, changed: Saved, isSaved: boolean) => {
      const { event = `${kind}_${done}` as AnalyticsEvent, properties } = differences;
      if (properties) app.get(AnalyticsHelper).track(event, properties(changed, isSaved));
    };

    const { news } = this;
    const idOf = (one?: Item) => (one as { id?: string } | undefined)?.id ?? '';
    const tell = (one: Item, done: Update['done'], now?: object) =>
      kind && this.tell({ kind, ids: [idOf(one)], done, now });
    this.hears(kind, ({ ids, done, now }) => {
      if (!this.item || !idOf(this.item) || !ids.includes(idOf(this.item))) return;
      if (done === 'delete') this.outcomes.next({ item: this.item, done });
      else if (now) this.#show(news.patched(this.item, now));
    });

    // A page that was left hears of nothing any more.
    const isUpToDate = () => !this.item || (news.maySend(this.item) && this.isOpen());
    let refetch = load ?? (item && news.refetcherOf(item));
    // A row that is up to date needs no request.
    this.details = this.keepsFresh<Item | undefined>(
      () => (refetch && (load || !isUpToDate()) ? refetch() : of(this.item)),
      {
        onCompleted: (loaded) => loaded === this.item || this.#take(loaded), // else what was offered since stays
        given: item,
      },
    );
    this.saving = this.submits(
      (entered) => news.stamped(save(entered, this.item), refetch ?? find),
      (saved, entered) => {
        track(this.item ? 'UPDATED' : 'CREATED', saved, true);
        const now = news.patched(saved, { ...sent?.(entered), ...saved });
        // The answer to a later change may have come before: then only the service knows what it has now.
        tell(now, 'saved', news.isStale(now) ? undefined : now);
        refetch ??= news.refetcherOf(now);
        this.outcomes.next({ item: now, done: 'saved' });
      },
      () =>
        (prepares?.(this.values.value, this.item) ?? of(null)).pipe(
          switchMap(() => (isUpToDate() ? of(null) : this.details.upToDate())),
        ),
    );
    this.moving = this.does(
      (action: ItemAction) => (this.item && move ? move(this.item, action) : EMPTY),
      (_done, action) => {
        if (!this.item) return;
        track(DONE[action], this.item as Saved, false);
        tell(this.item, action, { archivedAt: action === 'archive' ? String(app.config.now()) : '' });
        this.outcomes.next({ item: this.item, done: action });
      },
    );
  }

  save = () => this.saving.start();

  /** Shows what is different in the item, except in the fields that the user has changed. */
  #show(item: Item) {
    this.#take(item);
    this.details.change(() => item);
  }

  #take(item?: Item) {
    this.item = item;
    this.fill(this.#values(item));
  }

  /** Goes on with the item as it was saved, in a page that stays open. */
  goOn(saved: Item) {
    this.item = saved;
    this.reset(this.#values(saved));
  }
}
