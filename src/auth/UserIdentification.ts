import { concatMap, delay, from, Subscription, switchMap, tap, timer } from 'rxjs';
import type { AnalyticsEvent } from '../base/AnalyticsEventHelper.ts';
import { AnalyticsHelper } from '../base/AnalyticsHelper.ts';
import { LoginSingleton } from '../base/AppModule.ts';
import { CheckListRepo } from '../checklist/CheckListRepo.ts';
import type { EventProperties } from '../phone/Phone.ts';
import type { User } from '../user/User.ts';
import { UserRepo } from '../user/UserRepo.ts';
import type { AuthData } from './AuthRepo.ts';

/** An event, the milliseconds before it, and what it says about the user. */
type LoginEvent = readonly [wait: number, event: AnalyticsEvent, about?: (user: User) => EventProperties];

/** Tells the outside services who has logged in. This goes on after the login page has closed, until the logout. */
export class UserIdentification extends LoginSingleton {
  readonly #running = new Subscription();

  /** The services need the user before any event, and the events apart from each other. */
  identifyUser({ user, businesses }: AuthData, loginEvents: readonly LoginEvent[]) {
    const analytics = this.login.app.get(AnalyticsHelper);
    void this.login.app.config.phone.push.login(user.id, user.email).catch(() => {});
    const identified = this.login.get(UserRepo).getUserFullData({
      useCache: false,
      triggerSegmentIdentify: true,
      isEarly: true,
    });
    this.login.get(CheckListRepo).preload();
    const opened = () => {
      analytics.track('APP_OPEN', { campaign_id: businesses[0]?.id });
      analytics.replaceUser(user);
    };
    const events = identified.pipe(
      delay(1000),
      tap(opened),
      switchMap((data) =>
        from(loginEvents).pipe(
          concatMap(([wait, event, about]) =>
            timer(wait).pipe(tap(() => analytics.track(event, { ...about?.(data.user), user_id: user.id }))),
          ),
        ),
      ),
    );
    this.#running.add(events.subscribe({ error: () => {} }));
  }

  dispose() {
    this.#running.unsubscribe();
  }
}
