import { firstValueFrom, from, type Observable } from 'rxjs';
import type { LoginModule } from '../base/AppModule.ts';
import type { Action } from '../base/BaseBloc.ts';
import { ListBloc } from '../base/ListBloc.ts';
import { DeepLinkHelper } from '../common/DeepLinkHelper.ts';
import { HandleOrderCountBloc } from '../store/order/HandleOrderCountBloc.ts';
import type { Notifications } from './Notifications.ts';
import { NotificationsRepo } from './NotificationsRepo.ts';

/** The user's inbox. Whenever its list begins anew, the unread notifications are counted too. */
export class NotificationsBloc extends ListBloc<Notifications, object> {
  readonly markingAll: Action<void, true>;
  readonly #repo: NotificationsRepo;
  readonly #links: DeepLinkHelper;
  readonly #counts: HandleOrderCountBloc;

  constructor(login: LoginModule) {
    super(login, { load: login.get(NotificationsRepo).getNotificationsList });
    this.#repo = login.get(NotificationsRepo);
    this.#links = login.app.get(DeepLinkHelper);
    this.#counts = login.get(HandleOrderCountBloc);
    this.listen(this.begins, this.#counts.getNotificationList);
    this.markingAll = this.does(() => from(this.#mark(this.#repo.updateNotifications({}))));
  }

  /** Follows the link of a notification, if it has one, while it is marked as read. */
  open = ({ id, redirectionUrl }: Notifications) => {
    if (redirectionUrl) this.#links.handleCastovaDeepLink(redirectionUrl);
    this.#mark(this.#repo.updateNotification({ id })).catch(() => {});
  };

  /** The service knows what is read only when it has answered. */
  #mark = (change: Observable<true>) => firstValueFrom(change).finally(this.#counts.getNotificationList);
}
