import { AppSingleton } from './AppModule.ts';

/** What the phone keeps between two starts, with the type of each value. */
export type Preferences = {
  session: unknown;
  /** The language whose texts are shown. */
  user_locale: string;
  /** The language that was picked last, whether or not its texts could be loaded. */
  user_choose_locale: string;
  full_screen_permission_allow: boolean;
  /** The push service's id of this installation, as the server knows it. */
  onesignal_player_id: string;
  key_app_open_count: number;
  key_last_app_open_count: number;
  key_show_rate_dialog: boolean;
  pref_append_sync_prefix: boolean;
  /** Which lists of first steps had open ones when this business was last looked at. */
  [business: `open_steps_${string}`]: Readonly<Record<string, boolean>>;
  /** Whether the user with this e-mail address has taken the survey. */
  [user: `morvath_user_${string}`]: boolean;
};

const KEPT_AT_LOGOUT = new Set(['user_locale', 'full_screen_permission_allow']);

/** The phone's preferences. An unreadable value counts as none. */
export class SharedPreferenceManager extends AppSingleton {
  readonly #store = this.app.config.phone.preferences;

  async get<Key extends keyof Preferences>(key: Key): Promise<Preferences[Key] | null> {
    try {
      return JSON.parse((await this.#store.get(key)) || 'null');
    } catch {
      return null;
    }
  }

  set<Key extends keyof Preferences>(key: Key, value: Preferences[Key]) {
    return this.#store.set(key, JSON.stringify(value));
  }

  remove(key: keyof Preferences) {
    return this.#store.remove(key);
  }

  /** Forgets everything of the user; the language and the full-screen switch belong to the phone. */
  async clear() {
    const keys = await this.#store.keys();
    await Promise.all(keys.filter((key) => !KEPT_AT_LOGOUT.has(key)).map((key) => this.#store.remove(key)));
    const language = await this.get('user_locale');
    if (language) await this.set('user_choose_locale', language);
  }
}
