import { Subscription, concatMap, from, switchMap, tap, timer } from 'rxjs';
import type { AnalyticsEvent } from '../base/AnalyticsEventHelper.ts';
import { AnalyticsHelper } from '../base/AnalyticsHelper.ts';
import { LoginSingleton } from '../base/AppModule.ts';
import { UserRepo } from '../user/UserRepo.ts';
import type { AuthData } from './AuthRepo.ts';

/** Tells the outside services who has logged in. This goes on after the login page has closed, until the logout. */
export class UserIdentification extends LoginSingleton {
  readonly #running = new Subscription();

  /** The services need the user before any event, and the events apart from each other: `waits` are milliseconds. */
  identifyUser({ user, businesses }: AuthData, waits: readonly (readonly [wait: number, event: AnalyticsEvent])[]) {
    const analytics = this.login.app.get(AnalyticsHelper);
    void this.login.app.config.phone.push.login(user.id, user.email).catch(() => {});
    const identified = this.login.get(UserRepo).getUserFullData({ useCache: false, triggerSegmentIdentify: true });
    const opened = () => {
      analytics.track('APP_OPEN', { campaign_id: businesses[0]?.id });
      analytics.replaceUser(user);
    };
    const events = identified.pipe(
      switchMap(() => timer(1000).pipe(tap(opened))),
      switchMap(() => from(waits)),
      concatMap(([wait, event]) => timer(wait).pipe(tap(() => analytics.track(event, { user_id: user.id })))),
    );
    this.#running.add(events.subscribe({ error: () => {} }));
  }

  dispose() {
    this.#running.unsubscribe();
  }
}
