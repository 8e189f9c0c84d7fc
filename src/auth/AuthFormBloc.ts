import { skip, takeUntil, type Observable } from 'rxjs';
import type { Action } from '../base/BaseBloc.ts';
import { FormBloc } from '../base/FormBloc.ts';

/** A form that leads into an account, unless the user has gone elsewhere or typed something else meanwhile. */
export abstract class AuthFormBloc<Values extends object> extends FormBloc<Values> {
  /**
   * Whoever has left the page, if only for the one on which an account is made, still hears of a failure; whoever changes a
   * field gives up the running attempt.
   */
  protected attempts<T>(
    run: (values: Values, isAwaited: () => boolean) => Observable<T>,
    onCompleted: (data: T, values: Values) => void,
  ): Action<void, T> {
    const changed = this.values.pipe(skip(1));
    const isAwaited = () => this.isOpen() && this.sight.value;
    return this.submits((values) => run(values, isAwaited).pipe(takeUntil(changed)), onCompleted);
  }
}
