import { lastValueFrom, startWith, Subject, type Subscription } from 'rxjs';
import { AnalyticsHelper } from '../base/AnalyticsHelper.ts';
import { LoginSingleton } from '../base/AppModule.ts';
import { Backoff } from '../base/Backoff.ts';
import { uiStates, type BaseUiState } from '../base/BaseUiState.ts';
import type { Bought, Purchase } from '../phone/Phone.ts';
import { SessionRepo } from '../session/SessionRepo.ts';
import { UserRepo } from '../user/UserRepo.ts';
import { CreditRepo, type Credit } from './CreditRepo.ts';

/**
 * Sees to it that every pack of credits that was paid in the phone's store is credited, once: the service is told of a
 * purchase until it has accepted it, and only then is the purchase ended in the store.
 */
export class CreditPurchases extends LoginSingleton {
  /** How it ended that the service was told of a purchase, or that the user wanted to buy something. */
  readonly ends = new Subject<BaseUiState<true>>();
  readonly #store = this.login.app.config.phone.store;
  readonly #analytics = this.login.app.get(AnalyticsHelper);
  readonly #credits = this.login.get(CreditRepo);
  readonly #users = this.login.get(UserRepo);
  /** How far the purchases have come, by their tokens. */
  readonly #reports = new Map<string, 'running' | 'refused' | 'accepted'>();
  /** The packs that the user wanted to buy since the start, by their ids in the store. */
  readonly #packs = new Map<string, Credit>();
  #isBuying = false;
  #watch?: Subscription;

  /** The store tells of late payments only when it is asked. */
  begin() {
    const moments = this.login.app.get(Backoff).mayWork.pipe(startWith(null));
    this.#watch = moments.subscribe(() => void this.#finish().catch(() => {}));
  }

  dispose() {
    this.#watch?.unsubscribe();
  }

  /** Lets the user buy a pack, one at a time. Gives whether the payment is still to come. */
  async buy(productId: string) {
    this.#analytics.track('ANDROID_CREDIT_PURCHASE_IN', { Message: 'Get Web Msg' });
    if (this.#isBuying) return false;
    this.#isBuying = true;
    const state = await this.#buy(productId).catch(() => 'error' as const);
    this.#isBuying = false;
    if (state === 'error') this.ends.next({ state, fields: {} });
    return state === 'pending';
  }

  async #buy(productId: string): Promise<Bought['state']> {
    const packs = lastValueFrom(this.#credits.getCredits({})).catch(() => []);
    if (!(await this.#store.sells(productId))) return 'error';
    const pack = (await packs).find((other) => other.productId === productId);
    const buyer = await this.#buyer();
    if (!pack || !buyer) return 'error';

    this.#packs.set(productId, pack);
    this.#analytics.track('ANDROID_CREDIT_PURCHASE_INITIATED', this.#propertiesOf(productId));
    const bought = await this.#store.buy(productId, buyer);
    if (bought.state === 'purchased') void this.#report(bought.purchase);
    if (bought.state === 'owned') return (await this.#finish()) ? 'owned' : 'error';
    if (bought.state === 'error') {
      const { Amount } = this.#propertiesOf(productId);
      this.#analytics.track('ANDROID_CREDIT_PURCHASED_ERROR', { Amount, Message: bought.message, Code: bought.code });
    }
    return bought.state;
  }

  /** Reports what the user has paid and not got yet. Gives whether there was anything. */
  async #finish() {
    const buyer = await this.#buyer();
    const purchases = buyer ? await this.#store.getPurchases(buyer) : [];
    const isOwed = purchases.some(({ token }) => this.#reports.get(token) !== 'accepted');
    for (const purchase of purchases) void this.#report(purchase);
    return isOwed;
  }

  async #report({ token, productId, orderId }: Purchase) {
    const before = this.#reports.get(token);
    if (before === 'running') return;
    if (!before) this.#analytics.track('ANDROID_CREDIT_PURCHASED', this.#propertiesOf(productId));
    if (before !== 'accepted') {
      this.#reports.set(token, 'running');
      const receipt = { purchaseToken: token, productId, orderId };
      const end = await lastValueFrom(uiStates(this.#credits.verifyCreditReceiptAndroid)(receipt));
      this.#reports.set(token, end.state === 'completed' ? 'accepted' : 'refused');
      if (end.state === 'completed') this.#users.getUserFullData({ useCache: false }).subscribe();
      this.ends.next(end);
      if (end.state !== 'completed') return;
    }
    await this.#store.consume(token).catch(() => {}); // it is tried again when the store is asked next
  }

  /** By what the store knows the user. */
  async #buyer() {
    const session = await this.login.app.get(SessionRepo).getSession();
    if (!session) return undefined;
    const hash = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(`user ${session.user.id}`));
    return Array.from(new Uint8Array(hash), (byte) => byte.toString(16).padStart(2, '0')).join('');
  }

  #propertiesOf(productId: string) {
    const { price, credit } = this.#packs.get(productId) ?? {};
    return { Amount: decimalText(price), Credit: decimalText(credit), 'Provider Product ID': productId };
  }
}

/** A whole number is written with a decimal, too. */
const decimalText = (value: number | null = null) =>
  value === null ? '' : Number.isInteger(value) ? value.toFixed(1) : String(value);
