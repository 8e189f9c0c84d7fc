import { forkJoin, map, type Observable } from 'rxjs';
import type { Translate } from '../base/AppLocalizations.ts';
import type { LoginModule } from '../base/AppModule.ts';
import type { Action } from '../base/BaseBloc.ts';
import { FormBloc, required } from '../base/FormBloc.ts';
import type { Loaded } from '../base/Loaded.ts';
import type { Business } from '../business/Business.ts';
import type { QuickReply } from '../crm/quick_reply/QuickReply.ts';
import { QuickReplyRepo } from '../crm/quick_reply/QuickReplyRepo.ts';

/** The message with which a business shares its store. */
export class EditShareMessageBloc extends FormBloc<{ message: string }> {
  /** There is none until the user has written one. */
  readonly shareReply: Loaded<QuickReply | undefined>;
  readonly saving: Action<void, QuickReply>;
  /** Gives the message and the business as they are now. */
  readonly finding: Action<Observable<Business>, readonly [QuickReply | undefined, Business]>;

  constructor(login: LoginModule, defaultMessage: string) {
    super({ message: '' }, { message: required('common_validation_message') }, { untrimmed: ['message'] });
    const { getQuickReply, addQuickReply, changes } = login.get(QuickReplyRepo);
    const load = () =>
      getQuickReply({ page: 1, filters: { archived: false, type: 'share' } }).pipe(map(({ items }) => items[0]));
    let stored: QuickReply | undefined;
    this.shareReply = this.keeps(load, {
      onCompleted: (reply) => {
        stored = reply;
        this.fill({ message: reply?.message ?? defaultMessage });
      },
      isTouchedBy: changes.areThose,
    });
    this.finding = this.does((business) => forkJoin([this.shareReply.upToDate(), business]));
    const save = ({ message }: { message: string }) =>
      addQuickReply({ id: stored?.id, input: { name: stored?.name ?? 'Hello', message, type: 'share' } });
    // A business has one such message: others may have just written it.
    const renew = () => {
      this.shareReply.renew();
      return this.shareReply.upToDate();
    };
    this.saving = this.submits(save, undefined, renew);
  }
}

/** What is shared as long as the user has written nothing else. The address stands apart, else it can't be opened. */
export const defaultMessage = (translate: Translate, { url }: Business) =>
  [url, translate('thank_you')].reduce(
    (text, next) => (/\s$/.test(text) || /^\s/.test(next) ? text + next : `${text} ${next}`),
    translate('common_text_business_prefix'),
  );
