import type { Observable } from 'rxjs';
import type { Action } from '../../../base/BaseBloc.ts';
import { FormBloc, type Checks } from '../../../base/FormBloc.ts';

type Differences<Values, Saved> = {
  values: Values;
  checks?: Checks<Values>;
  /** The texts that are sent with the blanks around them. */
  untrimmed?: readonly (keyof Values & string)[];
  send: (values: Values) => Observable<Saved>;
  onSaved?: (saved: Saved, values: Values) => void;
};

/** Changes one thing about an order. */
export class OrderFormBloc<Values extends object, Saved> extends FormBloc<Values> {
  readonly saving: Action<void, Saved>;

  constructor({ values, checks, untrimmed, send, onSaved }: Differences<Values, Saved>) {
    super(values, checks, untrimmed);
    this.saving = this.sends(send, onSaved);
  }

  save = () => this.saving.start();
}
