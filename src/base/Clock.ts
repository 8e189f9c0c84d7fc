import { BehaviorSubject } from 'rxjs';
import { AppSingleton } from './AppModule.ts';

/** The minute for which relative times are shown. It goes on when a list is loaded, and when the user comes back. */
export class Clock extends AppSingleton {
  readonly minute = new BehaviorSubject(0);

  constructor(...app: ConstructorParameters<typeof AppSingleton>) {
    super(...app);
    this.app.config.phone.presence.cameToFront.subscribe(this.tick);
  }

  tick = () => this.minute.next(Math.floor(this.app.config.now().getTime() / 60_000));
}
