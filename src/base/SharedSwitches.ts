import { BehaviorSubject, catchError, of, Subject, switchMap, tap, type Observable } from 'rxjs';
import { LoginSingleton } from './AppModule.ts';
import { uiStates, type ActionState } from './BaseUiState.ts';
import type { Identified } from './ListRequest.ts';
import { News } from './News.ts';

type Save<Item> = (item: Item) => Observable<unknown>;
/** Refetches an item, where it isn't known by itself how that is done. */
type Load<Item> = (item: Item) => Observable<Item>;

/**
 * Optimistic updates: for what a single tap changes, such as a switch in a row. It is saved at once. Changes of one item are saved one after the
 * other, also when the page is left meanwhile. What is refused is taken back, and nothing else.
 */
export class Switches<Item extends Identified> {
  readonly states = new Subject<ActionState<unknown>>();
  /** Emits an item as the service has it now. */
  readonly saved = new Subject<Item>();
  /** What the user wants of each item until that is known to be saved. It is laid over what is drawn, not over what was loaded. */
  readonly wanted = new BehaviorSubject<ReadonlyMap<string, Partial<Item>>>(new Map());
  readonly #news: News;
  readonly #save: Save<Item>;
  readonly #load: Load<Item>;

  constructor(news: News, save: Save<Item>, load: Load<Item> = news.upToDate) {
    this.#news = news;
    this.#save = save;
    this.#load = load;
  }

  /** Changes something in an item, which is given as it was loaded. */
  change = (item: Item, changes: Partial<Item>) => {
    const running = this.wanted.value.get(item.id);
    this.#want(item.id, { ...running, ...changes });
    if (!running) this.#run(item, this.#news.timestamp());
  };

  #want(id: string, changes: Partial<Item>) {
    const others = [...this.wanted.value].filter(([other]) => other !== id);
    this.wanted.next(new Map(Object.keys(changes).length ? [...others, [id, changes]] : others));
  }

  /** `since` is when the user has changed something first. */
  #run(item: Item, since: number) {
    const { id } = item;
    const sent = this.wanted.value.get(id)!;
    const about = [id, ...Object.keys(sent)].join();
    let known = item;
    /** All of the item is sent: what the user has left alone is as the service has it. */
    const save = (now: Item) => {
      known = now;
      return this.#save({ ...now, ...sent });
    };
    const saving = uiStates(() => this.#news.upToDate(item).pipe(switchMap(save)))();
    this.#news.follow(saving, since).subscribe((next) => {
      if (next.state === 'completed') {
        known = this.#news.patched(known, sent);
        this.saved.next(known);
        this.#goOn(known, sent, since);
      } else if (next.state === 'error' && next.isUnknown) {
        // It stays as the user wants it until it is loaded again, which tells whether it was saved.
        const loaded = this.#load(known).pipe(tap((now) => this.saved.next(now)));
        loaded.pipe(catchError(() => of(known))).subscribe((now) => this.#goOn(now, sent, since));
      } else if (next.state === 'error') this.#goOn(known, sent, since);
      this.states.next({ ...next, about });
    });
  }

  /** Saves what was changed since something was sent, if anything. */
  #goOn(item: Item, sent: Partial<Item>, since: number) {
    const wanted = Object.entries(this.wanted.value.get(item.id)!) as [keyof Item, unknown][];
    const later = wanted.filter(([name, value]) => value !== sent[name] && value !== item[name]);
    this.#want(item.id, Object.fromEntries(later) as Partial<Item>);
    if (later.length) this.#run(item, since);
  }
}

/** Gives all pages about one thing the same switches: also the page that is opened while they are still being saved. */
export class SharedSwitches extends LoginSingleton {
  readonly #all = new Map<string, Switches<any>>();

  of<Item extends Identified>(thing: string, save: Save<Item>, load?: Load<Item>): Switches<Item> {
    const switches = this.#all.get(thing) ?? new Switches(this.login.get(News), save, load);
    this.#all.set(thing, switches);
    return switches;
  }
}
