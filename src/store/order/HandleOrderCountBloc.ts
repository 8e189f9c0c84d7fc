import { BehaviorSubject, Subject, switchMap } from 'rxjs';
import type { LoginModule } from '../../base/AppModule.ts';
import { BaseBloc } from '../../base/BaseBloc.ts';
import { NotificationsUiStateManager } from '../../notifications/NotificationsRepo.ts';

/** How much waits for the user. Several pages show these numbers and ask for them anew; a failure changes none. */
export class HandleOrderCountBloc extends BaseBloc {
  readonly unreadNotifications = new BehaviorSubject(0);
  readonly #requests = new Subject<void>();

  constructor(login: LoginModule) {
    super();
    const { getUnreadCount } = login.get(NotificationsUiStateManager);
    this.listen(this.#requests.pipe(switchMap(getUnreadCount)), (count) => {
      if (count.state === 'completed') this.unreadNotifications.next(count.data);
    });
  }

  /** Counts the unread notifications. */
  getNotificationList = () => this.#requests.next();
}
