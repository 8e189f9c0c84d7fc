import { tap, type Observable } from 'rxjs';
import type { LoginModule } from '../../../base/AppModule.ts';
import type { Action } from '../../../base/BaseBloc.ts';
import { FormBloc, type Checks } from '../../../base/FormBloc.ts';
import type { OrderDetailsData } from '../Order.ts';

type Differences<Values, Saved> = {
  order: OrderDetailsData;
  /** Gives the order as it is when something of it is sent, where its page doesn't tell that of the order itself. */
  upToDate?: () => Observable<OrderDetailsData>;
  /** `recalculates` is how the switch about the shipping charge stands until the user taps it. */
  values: (order: OrderDetailsData, recalculates: boolean) => Values;
  checks?: Checks<NoInfer<Values>>;
  untrimmed?: readonly (keyof Values & string)[];
  together?: readonly (readonly (keyof Values & string)[])[];
  send: (values: Values) => Observable<Saved>;
  onSaved?: (saved: Saved, values: Values) => void;
};

/** Changes one thing about an order. What becomes known of that meanwhile is in the form, except what was typed. */
export class OrderFormBloc<Values extends object, Saved> extends FormBloc<Values> {
  readonly saving: Action<void, Saved>;

  constructor(login: LoginModule, differences: Differences<Values, Saved>) {
    const { order, upToDate, values, checks, send, onSaved, ...options } = differences;
    // What becomes known of the order doesn't turn it: that would write over the very charge that others have just set.
    const recalculates = order.shippingCharge !== null;
    super(login, values(order, recalculates), checks, options);
    let latest = order;
    const show = (now: OrderDetailsData) => {
      latest = now;
      this.fill(values(now, recalculates));
    };
    this.hears('ORDER', ({ ids, now }) => ids.includes(order.id) && show(this.news.patched(latest, now)));
    this.saving = this.submits(send, onSaved, () => (upToDate?.() ?? this.news.upToDate(latest)).pipe(tap(show)));
  }
}
