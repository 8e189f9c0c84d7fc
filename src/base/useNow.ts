import { BehaviorSubject } from 'rxjs';
import { cameToFront, useStream } from '../toolkit/streams.ts';
import { AppSingleton, useLogin } from './AppModule.ts';

/** The minute for which relative times are shown. It goes on when a list is loaded, and when the user comes back. */
export class Clock extends AppSingleton {
  readonly minute = new BehaviorSubject(0);

  constructor(...app: ConstructorParameters<typeof AppSingleton>) {
    super(...app);
    cameToFront.subscribe(this.tick);
  }

  tick = () => this.minute.next(Math.floor(this.app.config.now().getTime() / 60_000));
}

/** The present time, for what is shown relative to it, such as "5 minutes ago". */
export function useNow() {
  const { app } = useLogin();
  useStream(app.get(Clock).minute);
  return app.config.now();
}
