import type { LoginModule } from './AppModule.ts';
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

export function reportScreen(login: LoginModule, { name, className, recordedAs }: ScreenData) {
  if (name === 'ignore') return;
  const { screens, recording } = login.app.config.phone;
  void screens.setCurrentScreen(name, className).catch(() => {});
  if (recordedAs) void recording.tagScreen(recordedAs).catch(() => {});
}
