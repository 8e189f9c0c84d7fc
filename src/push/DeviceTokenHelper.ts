import { defer, firstValueFrom, timeout } from 'rxjs';
import { done, numberText, record } from '../base/records.ts';
import { SharedPreferenceManager } from '../base/SharedPreferenceManager.ts';
import { GraphQlSource } from '../graphql/GraphQlSource.ts';

/** How long a logout waits for the server. */
const PATIENCE = 5000;

/** Tells the server which phone the user's notifications go to. */
export class DeviceTokenHelper extends GraphQlSource {
  readonly #addUserDevice = this.sends(
    'upsertUserDevice',
    { input: { onesignalPlayerId: 'String!', deviceType: '= "android"', deviceVersion: 'String!' } },
    record({ id: numberText }),
    { isQuiet: true },
  );
  readonly #deleteUserDevice = this.sends('deleteUserDevice', { onesignalPlayerId: 'String!' }, done, {
    isQuiet: true,
  });
  readonly #preferences = this.login.app.get(SharedPreferenceManager);
  #registered = Promise.resolve(false);

  /** Gives false when the push service doesn't know this phone yet, or the server can't be told. */
  updateTokenIfRequired = () => {
    this.#registered = this.#registered.then(() => this.#register()).catch(() => false);
    return this.#registered;
  };

  /** Does that once more, unless it has worked. */
  askAgain = async () => {
    if (!(await this.#registered)) void this.updateTokenIfRequired();
  };

  /** Never fails: a logout doesn't depend on it. */
  async deleteUserToken() {
    await firstValueFrom(defer(() => this.#remove()).pipe(timeout(PATIENCE))).catch(() => {});
  }

  async #register() {
    const { phone } = this.login.app.config;
    const onesignalPlayerId = await phone.push.playerId();
    if (!onesignalPlayerId) return false;
    const { osVersion } = await phone.device();
    await firstValueFrom(this.#addUserDevice({ input: { onesignalPlayerId, deviceVersion: osVersion } }));
    await this.#preferences.set('onesignal_player_id', onesignalPlayerId);
    return true;
  }

  async #remove() {
    await this.#registered; // else it would outlive the login
    const onesignalPlayerId = await this.#preferences.get('onesignal_player_id');
    if (onesignalPlayerId) await firstValueFrom(this.#deleteUserDevice({ onesignalPlayerId }));
  }
}
