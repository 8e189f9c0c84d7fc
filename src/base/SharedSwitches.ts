import { Subject, switchMap, type Observable } from 'rxjs';
import { LoginSingleton } from './AppModule.ts';
import { uiStates, type ActionState } from './BaseUiState.ts';
import { News } from './News.ts';

type Identified = { readonly id: string };
type Save<Item> = (item: Item) => Observable<unknown>;

/**
 * For what a single tap changes, such as a switch in a row: `change` shows the item as it will be and saves it at once.
 * Changes of one item are saved one after the other, also when the page is left meanwhile. What is refused is taken back,
 * and nothing else: when nobody knows, everything is loaded again.
 */
class Switches<Item extends Identified> {
  readonly states = new Subject<ActionState<unknown>>();
  /** Emits an item that is to be shown anew. */
  readonly shown = new Subject<Item>();
  readonly #news: News;
  readonly #save: Save<Item>;
  /** What is being saved: as the service has it, and as the user wants it. */
  readonly #running = new Map<string, { saved: Item; wanted: Item }>();

  constructor(news: News, save: Save<Item>) {
    this.#news = news;
    this.#save = save;
  }

  change = (from: Item, to: Item) => {
    this.shown.next(to);
    const item = this.#running.get(to.id);
    if (item) item.wanted = to;
    else {
      this.#running.set(to.id, { saved: from, wanted: to });
      this.#run(to.id);
    }
  };

  /** Something that was loaded, as the user wants it: the service may not have been told yet. */
  latest = (loaded: Item): Item => {
    const item = this.#running.get(loaded.id);
    return item ? { ...loaded, ...differences(item.saved, item.wanted) } : loaded;
  };

  #run(id: string) {
    const item = this.#running.get(id)!;
    let sent = item.wanted;
    let about = id;
    /** All of the item is sent: what the user has left alone is as the service has it. */
    const save = (now: Item) => {
      const changes = differences(item.saved, item.wanted);
      about = [id, ...Object.keys(changes)].join();
      sent = { ...now, ...changes };
      Object.assign(item, { saved: now, wanted: sent });
      return this.#save(sent);
    };
    uiStates(() => this.#news.upToDate(item.saved).pipe(switchMap(save)))().subscribe((next) => {
      if (next.state !== 'loading') {
        const isUnknown = next.state === 'error' && next.isUnknown;
        if (next.state === 'completed' || isUnknown) item.saved = sent;
        const later = differences(sent, item.wanted);
        item.wanted = { ...item.saved, ...later };
        this.shown.next(item.wanted);
        if (Object.keys(later).length) this.#run(id);
        else this.#running.delete(id);
      }
      this.states.next({ ...next, about });
    });
  }
}

const differences = <Item extends object>(from: Item, to: Item) =>
  Object.fromEntries(Object.entries(to).filter(([name, value]) => value !== from[name as keyof Item]));

/** Gives all pages about one thing the same changes: also the page that is opened while they are still being saved. */
export class SharedSwitches extends LoginSingleton {
  readonly #all = new Map<string, Switches<any>>();

  of<Item extends Identified>(thing: string, save: Save<Item>): Switches<Item> {
    const changes = this.#all.get(thing) ?? new Switches(this.login.get(News), save);
    this.#all.set(thing, changes);
    return changes;
  }
}
