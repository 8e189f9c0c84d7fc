import type { Observable } from 'rxjs';
import type { Action } from '../../../base/BaseBloc.ts';
import { FormBloc, type Checks } from '../../../base/FormBloc.ts';
import type { OrderDetailsData } from '../Order.ts';

type Differences<Values, Saved> = {
  order: OrderDetailsData;
  values: (order: OrderDetailsData) => Values;
  checks?: Checks<NoInfer<Values>>;
  /** The texts that are sent with the blanks around them. */
  untrimmed?: readonly (keyof Values & string)[];
  send: (values: Values) => Observable<Saved>;
  onSaved?: (saved: Saved, values: Values) => void;
};

/** Changes one thing about an order. What becomes known of that meanwhile is in the form, except what was typed. */
export class OrderFormBloc<Values extends object, Saved> extends FormBloc<Values> {
  readonly saving: Action<void, Saved>;

  constructor({ order, values, checks, untrimmed, send, onSaved }: Differences<Values, Saved>) {
    super(values(order), checks, untrimmed);
    let latest = order;
    this.hears('ORDER', ({ ids, now }) => {
      if (!ids.includes(order.id)) return;
      latest = { ...latest, ...now };
      this.fill(values(latest));
    });
    this.saving = this.sends(send, onSaved);
  }
}
