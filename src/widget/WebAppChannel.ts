import { Subject } from 'rxjs';
import type { Json } from '../base/records.ts';

type Message = { readonly action: string; readonly payload: Json };

/** The talk with a page of the web application. It can ask for the session, so no other page may take part. */
export class WebAppChannel {
  /** What the page wants besides the session. */
  readonly requests = new Subject<Message>();
  /** Emits when a page has got its end of the channel, and when it asks for the session. */
  readonly opened = new Subject<void>();
  readonly asked = new Subject<void>();
  readonly #token: string;
  #port?: MessagePort;

  constructor(token: string) {
    this.#token = token;
  }

  /** Hands a page that has loaded its end of a new channel; the browser sees to it that it is one of this origin. */
  open(page: Window, origin: string) {
    const { port1, port2 } = new MessageChannel();
    this.#port?.close();
    this.#port = port1;
    port1.onmessage = ({ data }) => this.#receive(data);
    page.postMessage('capturePort', origin, [port2]);
    this.opened.next();
  }

  tell = (action: string, payload: Json | string) => this.#port?.postMessage(JSON.stringify({ action, payload }));

  /** The page gets every text back, whatever it says. */
  #receive(text: string) {
    this.#port?.postMessage(text);
    const message = parse(text);
    if (message?.action === 'get-castova-mobile') {
      this.tell('castova-mobile', { token: this.#token, platform: 'android' });
      this.asked.next();
    } else if (message) this.requests.next(message);
  }
}

/** Nothing when a text is no message. */
function parse(text: string): Message | undefined {
  try {
    const { action, payload } = JSON.parse(text);
    return typeof action === 'string' && payload instanceof Object ? { action, payload } : undefined;
  } catch {
    return undefined;
  }
}
