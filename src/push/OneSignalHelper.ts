import { BehaviorSubject, Subject } from 'rxjs';
import { AppSingleton } from '../base/AppModule.ts';
import type { Json } from '../base/records.ts';
import { getScreenName } from '../common/AppUtils.ts';
import { DeepLinkHelper } from '../common/DeepLinkHelper.ts';
import { pathPieces } from '../common/links.ts';
import type { PushData } from '../phone/Phone.ts';
import { getRedirectWidget, textOf, type RedirectData } from './PushNotificationHandler.ts';

/** Listens to the push service from the start of the application on, so that no opened notification is missed. */
export class OneSignalHelper extends AppSingleton {
  /** Emits when a notification about orders arrives while the application is in front. */
  readonly ordersChanged = new Subject<void>();
  /** What the last opened notification leads to, until somebody has followed it and puts null in its place. */
  readonly notificationOpened = new BehaviorSubject<RedirectData | null>(null);
  /** Emits when the push service knows this phone under another id than before. At first it knows none. */
  readonly playerIdChanged = new Subject<void>();
  readonly #links = this.app.get(DeepLinkHelper);
  #isStarted = false;

  begin() {
    const { phone } = this.app.config;
    phone.push.onMessageClicked((link) => this.#links.handleCastovaDeepLink(link));
    phone.push.onPlayerId(() => this.playerIdChanged.next());
    phone.push.onReceived((received) => {
      if (this.#isAboutOrders(textOf(dataOf(received).redirection_url))) this.ordersChanged.next();
    });
    phone.push.onOpened((opened) => {
      void phone.fullScreen.dismiss(true).catch(() => {});
      this.#open(dataOf(opened));
    });
    phone.onOrderEvent((json) => this.#follow({ ...orderOf(json), screen: 'order_details' }));
  }

  /** Comes once the first page has all its data: the phone answers nothing else until the push service is ready. */
  start() {
    const { phone, pushAppId } = this.app.config;
    if (!this.#isStarted) void phone.push.start(pushAppId).catch(() => {});
    this.#isStarted = true;
  }

  #open(data: Json) {
    const link = textOf(data.redirection_url);
    if (link) this.#links.handleCastovaDeepLink(link);
    else this.#follow(data);
  }

  #follow(data: Json) {
    const target = getRedirectWidget(data, this.app.config.webSiteUrl);
    if (target) this.notificationOpened.next(target);
  }

  /** Links to the orders come with and without a store: "/#/store/orders" and "/shop/orders/57". */
  #isAboutOrders(link: string) {
    const { config } = this.app;
    return getScreenName(config, link) === 'orders' || pathPieces(config, link)[2] === 'orders';
  }
}

/** The service's own data may stand under a key of their own. */
function dataOf(received: PushData): Json {
  const data = 'data' in received ? received.data : received;
  return typeof data === 'object' && data ? (data as Json) : {};
}

/** What the native side says about an order; nothing when it can't be read. */
function orderOf(json: string): Json {
  try {
    return dataOf(JSON.parse(json).additionalData);
  } catch {
    return {};
  }
}
