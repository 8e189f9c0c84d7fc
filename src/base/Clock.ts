import { BehaviorSubject } from 'rxjs';
import { AppSingleton } from './AppModule.ts';

/** What is drawn goes by this time. It goes on by a minute when a list is loaded, and when the user comes back. */
export class Clock extends AppSingleton {
  readonly now = new BehaviorSubject(this.app.config.now());

  begin() {
    this.app.config.phone.presence.cameToFront.subscribe(this.tick);
  }

  tick = () => {
    const now = this.app.config.now();
    if (Math.abs(+now - +this.now.value) >= 60_000) this.now.next(now);
  };
}
