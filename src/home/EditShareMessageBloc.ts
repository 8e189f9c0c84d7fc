import {
  defer,
  distinctUntilChanged,
  EMPTY,
  filter,
  forkJoin,
  map,
  merge,
  retry,
  skip,
  switchMap,
  tap,
  type Observable,
} from 'rxjs';
import { RefusalException } from '../base/AppException.ts';
import type { Translate } from '../base/AppLocalizations.ts';
import type { LoginModule } from '../base/AppModule.ts';
import { Backoff } from '../base/Backoff.ts';
import type { Action } from '../base/BaseBloc.ts';
import { FormBloc, required } from '../base/FormBloc.ts';
import type { Loaded } from '../base/Loaded.ts';
import type { Business } from '../business/Business.ts';
import type { QuickReply } from '../crm/quick_reply/QuickReply.ts';
import { QuickReplyRepo } from '../crm/quick_reply/QuickReplyRepo.ts';
import { RolePermissions } from '../role_permission/RolePermissions.ts';

/** The message with which a business shares its store. */
export class EditShareMessageBloc extends FormBloc<{ message: string }> {
  /** There is none until the user has written one. */
  readonly shareReply: Loaded<QuickReply | undefined>;
  readonly saving: Action<void, QuickReply>;
  /** Gives the message, if there is one, and the business as they are now. */
  readonly finding: Action<Observable<Business>, readonly [string, Business]>;

  /** A message that names the store goes on doing so at each of the `addresses` that it gets. */
  constructor(login: LoginModule, defaultMessage: string, addresses: Observable<string> = EMPTY) {
    super(login, { message: '' }, { message: required('common_validation_message') }, { untrimmed: ['message'] });
    const { getQuickReply, addQuickReply, changes } = login.get(QuickReplyRepo);
    const load = () =>
      getQuickReply({ page: 1, search: '', filters: { archived: false, type: 'share' } }).pipe(
        map(({ items }) => items[0]),
      );
    let stored: QuickReply | undefined;
    this.shareReply = this.keepsFresh<QuickReply | undefined>(load, {
      onCompleted: (reply) => {
        stored = reply;
        this.fill({ message: reply?.message ?? defaultMessage });
      },
      invalidatedBy: changes.includes,
    });
    /** Where the store has been, and last where it is. */
    let known: readonly string[] = [];
    this.finding = this.does((business) =>
      forkJoin([this.shareReply.upToDate(), business]).pipe(
        // What is stored may not have followed yet.
        map(([reply, latest]) => [atLast(known, reply?.message ?? ''), latest] as const),
      ),
    );
    const save = ({ message }: { message: string }) =>
      addQuickReply({ id: stored?.id, input: { name: stored?.name || 'Hello', message, type: 'share' } });
    // A business has one such message: others may have just written it.
    const renew = () => {
      this.shareReply.refetch();
      return this.shareReply.upToDate();
    };
    this.saving = this.submits(save, undefined, renew);
    const moves = addresses.pipe(
      distinctUntilChanged(),
      tap((url) => (known = [...known.filter((old) => old !== url), url])),
      skip(1),
    );
    /** Whoever was writing while the store moved may have brought the old address back. */
    const outdated = this.shareReply.state.pipe(
      map((now) => (now.state === 'completed' && now.data?.message) || ''),
      distinctUntilChanged(),
      filter((text) => atLast(known, text) !== text),
    );
    const follow = defer(renew).pipe(
      switchMap((reply) => {
        const before = reply?.message ?? '';
        const message = atLast(known, before);
        return message === before ? EMPTY : save({ message });
      }),
      retry({ delay: (error) => (error instanceof RefusalException ? EMPTY : login.app.get(Backoff).mayWork) }),
    );
    // Nobody looks at the message after a move, and it would go on leading customers to the old address.
    const isDue = merge(moves, outdated).pipe(
      filter(() => login.get(RolePermissions).isAllowed('upsert', 'QUICK_REPLY')),
    );
    this.listen(isDue.pipe(switchMap(() => follow)), () => {});
  }
}

const bare = (url: string) => url.replace(/^https?:\/\/|\/+$/gi, '');

/** Finds an address, also where a path follows, but not within a longer name or an e-mail. */
const patternOf = (url: string) =>
  new RegExp(
    String.raw`(https?://|(?<![a-z\d@./-]))${bare(url).replace(/\W/g, String.raw`\$&`)}(?![a-z\d@-]|\.[a-z\d]|_[a-z\d])`,
    'gi',
  );

/** The text with the last address in place of the newest that it names. Whoever names an older one beside that means it. */
function atLast(addresses: readonly string[], text: string) {
  const last = addresses.at(-1);
  const named = addresses.findLast((url) => patternOf(url).test(text));
  if (!last || !named || named === last) return text;
  return text.replace(patternOf(named), (_found, scheme: string) => scheme + bare(last));
}

/** What is shared as long as the user has written nothing else. The address stands apart, else it can't be opened. */
export const defaultMessage = (translate: Translate, { url }: Business) =>
  [url, translate('thank_you')].reduce(
    (text, next) => (/\s$/.test(text) || /^\s/.test(next) ? text + next : `${text} ${next}`),
    translate('common_text_business_prefix'),
  );
