import { Subject } from 'rxjs';
import type { AnalyticsEvent } from './AnalyticsEventHelper.ts';

/** What can be done to an existing item besides saving it. */
export type ItemAction = 'archive' | 'unarchive' | 'delete';

/** The word for which the product analytics have events such as TAG_UPDATED. */
export type Noun = AnalyticsEvent extends infer Event ? (Event extends `${infer Word}_UPDATED` ? Word : never) : never;

/** What things are called by those who tell and hear of them. */
export type Kind = Noun | 'ORDER' | 'PRODUCT_CONTENT' | 'PRODUCT_VARIANT';

/** What is known of some things without asking the service. */
export type Fact = {
  readonly kind: Kind;
  readonly ids: readonly string[];
  /** It is unknown when there was no answer. */
  readonly done: 'saved' | ItemAction | 'unknown';
  /** What they have now. Without it, they have something new that only the service can tell. */
  readonly now?: object;
};

/** A change of the service's data, as far as everybody hears of it. */
export type Change = {
  /** Stands for the data: the changes of the source that says so. */
  readonly data: object;
  /** Whether what can be seen shows it by itself. */
  readonly isShown: boolean;
};

/** By which everything that is open hears what was changed elsewhere, wherever that was. */
export class News {
  /** The service has, or may have, other data than were loaded. Each source says so by itself. */
  readonly changed = new Subject<Change>();
  /** What is shown at once, also where nothing can be loaded. */
  readonly known = new Subject<Fact>();
}
