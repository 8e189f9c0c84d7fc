import { defer, firstValueFrom, timeout } from 'rxjs';
import { LoginSingleton } from '../base/AppModule.ts';
import { done, numberText, record } from '../base/records.ts';
import { SharedPreferenceManager } from '../base/SharedPreferenceManager.ts';
import { GraphQlSource } from '../graphql/GraphQlSource.ts';

/** How long a logout waits for the server. */
const PATIENCE = 5000;

class DeviceGraphQlSource extends GraphQlSource {
  addUserDevice = (device: { oneSignalPlayerId: string; deviceType: string; deviceVersion: string }) =>
    this.mutate(
      `mutation AddUserDevice($oneSignalPlayerId: String!, $deviceType: String!, $deviceVersion: String!) {
        upsertUserDevice(input: { onesignalPlayerId: $oneSignalPlayerId, deviceType: $deviceType,
                                  deviceVersion: $deviceVersion }) { id }
      }`,
      device,
      record({ id: numberText }),
      { isQuiet: true },
    );
  deleteUserDevice = (oneSignalPlayerId: string) =>
    this.mutate(
      `mutation DeleteUserDevice($oneSignalPlayerId: String!) {
        deleteUserDevice(onesignalPlayerId: $oneSignalPlayerId)
      }`,
      { oneSignalPlayerId },
      done,
      { isQuiet: true },
    );
}

/** Tells the server which phone the user's notifications go to. */
export class DeviceTokenHelper extends LoginSingleton {
  readonly #source = this.login.get(DeviceGraphQlSource);
  readonly #preferences = this.login.app.get(SharedPreferenceManager);
  #registered = Promise.resolve(false);

  /** Gives false when the push service doesn't know this phone yet, or the server can't be told. */
  updateTokenIfRequired() {
    this.#registered = this.#register().catch(() => false);
    return this.#registered;
  }

  /** Never fails: a logout doesn't depend on it. */
  async deleteUserToken() {
    await firstValueFrom(defer(() => this.#remove()).pipe(timeout(PATIENCE))).catch(() => {});
  }

  async #register() {
    const { phone } = this.login.app.config;
    const oneSignalPlayerId = await phone.push.playerId();
    if (!oneSignalPlayerId) return false;
    const { osVersion } = await phone.device();
    const device = { oneSignalPlayerId, deviceType: 'android', deviceVersion: osVersion };
    await firstValueFrom(this.#source.addUserDevice(device));
    await this.#preferences.set('onesignal_player_id', oneSignalPlayerId);
    return true;
  }

  async #remove() {
    await this.#registered; // else it would outlive the login
    const id = await this.#preferences.get('onesignal_player_id');
    if (id) await firstValueFrom(this.#source.deleteUserDevice(id));
  }
}
