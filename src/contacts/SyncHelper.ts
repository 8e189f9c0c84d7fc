import {
  bufferCount,
  concat,
  concatMap,
  defer,
  EMPTY,
  expand,
  forkJoin,
  from,
  map,
  reduce,
  scan,
  startWith,
  switchMap,
} from 'rxjs';
import { LoginSingleton } from '../base/AppModule.ts';
import { addressBookChanges } from './addressBookChanges.ts';
import type { AppliedContactFilter, ContactProfile } from './ContactProfile.ts';
import { ContactsRepo } from './ContactsRepo.ts';

/** How many contacts are asked for at a time, and how many entries are written together. */
const PER_PAGE = 1500;
const TOGETHER = 100;

/** How many entries are written, of all that have to be. */
export type SyncProgress = { readonly synced: number; readonly total: number };

/** Writes the business's contacts into the phone's address book, so that WhatsApp shows their names. */
export class SyncHelper extends LoginSingleton {
  readonly #repo = this.login.get(ContactsRepo);
  readonly #addressBook = this.login.app.config.phone.addressBook;
  /** The last part that was handed to the address book: it is written even when the user stops. */
  #written: Promise<unknown> = Promise.resolve();

  /** Completes when everything is written. When nobody listens any more, what is still to be written isn't. */
  sync = (filters: AppliedContactFilter, prefix: string) =>
    forkJoin([
      defer(() => this.#written.catch(() => {}).then(this.#addressBook.getEntries)),
      this.#getAll(filters),
    ]).pipe(
      switchMap(([entries, contacts]) => {
        const { added, changed } = addressBookChanges(entries, contacts, prefix);
        const total = added.length + changed.length;
        return concat(this.#write(added, this.#addressBook.add), this.#write(changed, this.#addressBook.update)).pipe(
          scan((synced, count) => synced + count, 0),
          startWith(0),
          map((synced): SyncProgress => ({ synced, total })),
        );
      }),
    );

  /** Tells after each part how many entries were in it. */
  #write = <Entry>(entries: readonly Entry[], save: (part: readonly Entry[]) => Promise<void>) =>
    from(entries).pipe(
      bufferCount(TOGETHER),
      concatMap((part) => (this.#written = save(part)).then(() => part.length)),
    );

  #getAll(filters: AppliedContactFilter) {
    const getPage = (page: number) =>
      this.#repo
        .getContacts({ page, perPage: PER_PAGE, search: null, filters })
        .pipe(map(({ items }) => ({ page, items })));
    return getPage(1).pipe(
      expand(({ page, items }) => (items.length ? getPage(page + 1) : EMPTY)),
      reduce((all: readonly ContactProfile[], { items }) => [...all, ...items], []),
    );
  }
}
