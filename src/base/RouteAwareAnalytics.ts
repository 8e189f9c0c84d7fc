import { AppSingleton } from './AppModule.ts';
import type { PermissionModule } from './PermissionModule.ts';

/** How a page is named in the screen analytics, and the permission module that it belongs to. */
export type ScreenData = {
  /** A page named "ignore" is not reported. */
  readonly name: string;
  readonly className: string;
  readonly module?: PermissionModule;
  /** What the page is called in recorded sessions. */
  readonly recordedAs?: string;
};

/** Reports what comes into sight from the outside in: a page before what stands in it, though that is there first. */
export class RouteAwareAnalytics extends AppSingleton {
  #made = 0;
  readonly #seen: { number: number; screen: ScreenData }[] = [];

  /** To be called while something is made: what is around it has a lower number. */
  takeNumber = () => ++this.#made;

  report = (number: number, screen: ScreenData) => {
    if (this.#seen.push({ number, screen }) > 1) return;
    queueMicrotask(() => {
      for (const next of this.#seen.splice(0).sort((one, other) => one.number - other.number)) this.#tell(next.screen);
    });
  };

  #tell({ name, className, recordedAs }: ScreenData) {
    if (name === 'ignore') return;
    const { screens, recording } = this.app.config.phone;
    void screens.setCurrentScreen(name, className).catch(() => {});
    if (recordedAs) void recording.tagScreen(recordedAs).catch(() => {});
  }
}
