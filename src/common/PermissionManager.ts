import type { TextKey } from '../base/AppLocalizations.ts';
import { AppSingleton } from '../base/AppModule.ts';
import type { Permission } from '../phone/Phone.ts';

/** What each permission is for. */
const REASONS = {
  contacts: 'Please grant the required permission(s) in order to get contacts',
  photo: 'Please grant the required permission(s) in order to select image',
  camera: 'Please grant the required permission(s) in order to take photo',
  storage: 'Please grant the required permission(s) in order to save files',
} satisfies Partial<Record<Permission, TextKey>>;

export type RuntimePermission = keyof typeof REASONS;

/** Asks the user for permissions, one after the other. */
export class PermissionManager extends AppSingleton {
  readonly #open = new Map<RuntimePermission, Promise<boolean>>();
  #last: Promise<unknown> = Promise.resolve();

  /**
   * Gives whether the permission is granted. After a refusal `explain` says what it is for and gives whether the user
   * agrees; when the phone doesn't ask again, that leads to its settings.
   */
  requestPermission(permission: RuntimePermission, explain: (reason: TextKey) => Promise<boolean>) {
    const open = this.#open.get(permission);
    if (open) return open;
    const answer = this.#last.then(() => this.#ask(permission, explain)).finally(() => this.#open.delete(permission));
    this.#open.set(permission, answer);
    this.#last = answer.catch(() => {});
    return answer;
  }

  async #ask(permission: RuntimePermission, explain: (reason: TextKey) => Promise<boolean>) {
    const { askPermission, openSettings } = this.app.config.phone;
    const answer = await askPermission(permission);
    if (answer === 'granted') return true;
    const isAgreed = await explain(REASONS[permission]);
    if (isAgreed && answer === 'permanentlyDenied') await openSettings();
    return false;
  }
}
