import { useState } from 'react';
import { catchError, filter, map, of, startWith, type Observable } from 'rxjs';
import { hideKeyboard } from '../toolkit/keyboard.ts';
import { useRoute } from '../toolkit/NavigatorView.tsx';
import { useListen } from '../toolkit/streams.ts';
import { AppException } from './AppException.ts';
import { useTranslate, type TextKey } from './AppLocalizations.ts';
import type { LoginModule } from './AppModule.ts';

/** How far one operation (a load, a save, a delete) has come. */
export type BaseUiState<T> =
  | { readonly state: 'loading' }
  | { readonly state: 'completed'; readonly data: T }
  | {
      readonly state: 'error';
      /** Fit to show to the user; missing when only a general text can be shown. */
      readonly error?: string;
      readonly fields: Readonly<Record<string, string>>;
      /** Whether all of it stands at the fields of a form, and needn't be said again. */
      readonly isAtFields?: boolean;
    };

type Operation<Request extends unknown[], T> = (...request: Request) => Observable<T>;

/** An operation with another answer, made from the one that it has. */
export const mapped =
  <Request extends unknown[], Answer, Model>(
    operation: Operation<Request, Answer>,
    change: (answer: Answer) => Model,
  ) =>
  (...request: Request): Observable<Model> =>
    operation(...request).pipe(map(change));

/** Makes an operation tell how far it has come: first it is loading, then it is completed or has failed. */
export const uiStates =
  <Request extends unknown[], T>(operation: Operation<Request, T>) =>
  (...request: Request): Observable<BaseUiState<T>> =>
    operation(...request).pipe(
      map((data) => ({ state: 'completed' as const, data })),
      catchError((error: unknown) => {
        if (error instanceof AppException)
          return of({ state: 'error' as const, error: String(error), fields: error.fields });
        console.error(error);
        return of({ state: 'error' as const, fields: {} });
      }),
      startWith({ state: 'loading' as const }),
    );

type UiStatesOf<Repo> = {
  readonly [Name in keyof Repo]: Repo[Name] extends Operation<infer Request, infer T>
    ? Operation<Request, BaseUiState<T>>
    : never;
};

/** The base of a UI-state manager: it has the operations of the repository, which tell how far they have come. */
export const uiStatesOf = <Repo extends object>(Repo: new (login: LoginModule) => Repo) =>
  class {
    constructor(login: LoginModule) {
      for (const [name, operation] of Object.entries(login.get(Repo)))
        if (typeof operation === 'function') Object.assign(this, { [name]: uiStates(operation) });
    }
  } as new (login: LoginModule) => UiStatesOf<Repo>;

/**
 * Lets a page act on an operation: the keyboard closes when it starts, an error is shown in a snack bar unless the page
 * has another place for it. `failure` is said when the error has no text of its own. Gives whether it is running.
 */
export function useUiState<T>(
  states: Observable<BaseUiState<T>>,
  onCompleted?: (data: T) => void,
  onError?: (error?: string) => void,
  failure: TextKey = 'common_text_generic_error',
) {
  const { navigator } = useRoute();
  const translate = useTranslate();
  const [isLoading, setLoading] = useState(false);
  useListen(states, (state) => {
    setLoading(state.state === 'loading');
    if (state.state === 'loading') hideKeyboard();
    if (state.state === 'completed') onCompleted?.(state.data);
    if (state.state !== 'error') return;
    const error = state.isAtFields ? undefined : (state.error ?? translate(failure));
    if (onError) onError(error);
    else if (error) navigator.showSnackBar(error, { isError: true });
  });
  return isLoading;
}

/** Says why something was refused whose page has been left meanwhile. Emits nothing but that it was. */
export function useLateRefusal() {
  const { navigator } = useRoute();
  const translate = useTranslate();
  return (states: Observable<BaseUiState<unknown>>) =>
    states.pipe(
      filter((state) => state.state === 'error'),
      map(({ error }) => {
        navigator.showSnackBar(error ?? translate('common_text_generic_error'), { isError: true });
        return undefined;
      }),
    );
}
