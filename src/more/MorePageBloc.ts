import { BehaviorSubject, from, of } from 'rxjs';
import type { LoginModule } from '../base/AppModule.ts';
import { BaseBloc, type Action } from '../base/BaseBloc.ts';
import { SharedPreferenceManager } from '../base/SharedPreferenceManager.ts';
import type { Phone } from '../phone/Phone.ts';

type SwitchRequest = {
  isOn: boolean;
  /** Asks the user to grant the phone's permission; gives whether the user agrees. */
  explain: () => Promise<boolean>;
};

/** The switch for new orders that fill the screen, and what the More menu says about the phone. */
export class MorePageBloc extends BaseBloc {
  readonly isFullScreen = new BehaviorSubject(false);
  /** Gives where the switch stands now, or null when the phone doesn't allow what the user wanted. */
  readonly switching: Action<SwitchRequest, boolean | null>;
  readonly appVersion = new BehaviorSubject('');
  /** Whether the phone has a setting of its own for that, which nobody but the user can change. */
  readonly hasOwnSetting = new BehaviorSubject(false);
  readonly #phone: Phone;
  readonly #preferences: SharedPreferenceManager;

  constructor(login: LoginModule) {
    super(login);
    const { app } = login;
    this.#phone = app.config.phone;
    this.#preferences = app.get(SharedPreferenceManager);
    this.switching = this.does((request: SwitchRequest) => from(this.#switch(request)));
    this.listen(of(null), () => void this.#askPhone().catch(() => {}));
  }

  async #askPhone() {
    const isAllowed = await this.#phone.fullScreen.isAllowed();
    if (isAllowed !== null)
      this.#settle(isAllowed && (await this.#preferences.get('full_screen_permission_allow')) === true);
    const { appVersion, manufacturer } = await this.#phone.device();
    this.appVersion.next(appVersion);
    const isOther = /^[Xx]iaomi$/.test(manufacturer) && (await this.#phone.fullScreen.isMiASeries()) === false;
    this.hasOwnSetting.next(isOther);
  }

  async #switch({ isOn, explain }: SwitchRequest) {
    const { fullScreen } = this.#phone;
    const isAllowed = !isOn || (await fullScreen.isAllowed());
    if (isAllowed === false && !((await explain()) && (await fullScreen.askPermission()))) return null;
    const isOnNow = isOn && isAllowed !== null;
    this.#settle(isOnNow);
    return isOnNow;
  }

  #settle(isOn: boolean) {
    this.isFullScreen.next(isOn);
    void this.#preferences.set('full_screen_permission_allow', isOn).catch(() => {});
  }
}
