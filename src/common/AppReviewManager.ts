import { AppSingleton } from '../base/AppModule.ts';
import { SharedPreferenceManager } from '../base/SharedPreferenceManager.ts';

export type RateAction = 'rate' | 'maybe_later' | 'no_thanks';

/** Asks for a review in the store: at the fifth start with a login, and at every tenth one after it. */
export class AppReviewManager extends AppSingleton {
  readonly #preferences = this.app.get(SharedPreferenceManager);
  #increased: Promise<unknown> = Promise.resolve();

  /** Never fails, and nobody needs to wait: no start depends on it. */
  increaseAppOpenCount() {
    this.#increased = this.#count()
      .then((count) => this.#preferences.set('key_app_open_count', count + 1))
      .catch(() => {});
    return this.#increased;
  }

  /** Where the store doesn't ask by itself, `ask` does, unless the user has refused for good. */
  async requestReviewIfRequired(ask: () => Promise<RateAction | undefined>) {
    const { hasStoreListing, reviewStore, openStoreListing } = this.app.config.phone;
    if (!hasStoreListing) return;
    await this.#increased;
    const count = await this.#count();
    if (count % 10 !== 5 || count === (await this.#preferences.get('key_last_app_open_count'))) return;
    await this.#preferences.set('key_last_app_open_count', count);
    if ((await reviewStore()) || (await this.#preferences.get('key_show_rate_dialog')) === false) return;
    const action = await ask();
    if (action === 'rate') await openStoreListing();
    if (action === 'no_thanks') await this.#preferences.set('key_show_rate_dialog', false);
  }

  #count = async () => (await this.#preferences.get('key_app_open_count')) ?? 0;
}
