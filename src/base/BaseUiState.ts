import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { catchError, defaultIfEmpty, map, of, startWith, type Observable } from 'rxjs';
import { useInFront, useRoute } from '../toolkit/NavigatorView.tsx';
import { AppException, NoAnswerException } from './AppException.ts';
import { useTranslate, type TextKey } from './AppLocalizations.ts';
import { useLogin } from './AppModule.ts';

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
      /** Whether a change may have been made all the same. */
      readonly isUnknown?: boolean;
      /** What has gone wrong. */
      readonly cause?: unknown;
    };

/** The state of what the user starts, which may also end without a result: there was nothing to do. */
export type ActionState<T> = (BaseUiState<T> | { readonly state: 'ended' }) & {
  /** Tells apart what goes on side by side, such as the switches of several rows. */
  readonly about?: unknown;
};

/** The same object for all, so that nothing is drawn again for another one. */
export const loading = { state: 'loading' } as const;

type Operation<Request extends unknown[], T> = (...request: Request) => Observable<T>;

/** Makes an operation tell how far it has come: first it is loading, then it is completed or has failed. */
export const uiStates =
  <Request extends unknown[], T>(operation: Operation<Request, T>) =>
  (...request: Request): Observable<BaseUiState<T>> =>
    results(operation(...request)).pipe(startWith(loading));

/** The same for what the user starts. */
export const actionStates =
  <Request extends unknown[], T>(operation: Operation<Request, T>) =>
  (...request: Request): Observable<ActionState<T>> =>
    results(operation(...request)).pipe(defaultIfEmpty({ state: 'ended' as const }), startWith(loading));

const results = <T>(operation: Observable<T>): Observable<BaseUiState<T>> =>
  operation.pipe(
    map((data) => ({ state: 'completed' as const, data })),
    catchError((error: unknown) => {
      if (error instanceof AppException) {
        const isUnknown = error instanceof NoAnswerException;
        return of({
          state: 'error' as const,
          error: error.message && String(error),
          fields: error.fields,
          isUnknown,
          cause: error,
        });
      }
      console.error(error);
      return of({ state: 'error' as const, fields: {}, cause: error });
    }),
  );

/**
 * Lets a page act on an operation. An error is shown in a snack bar, unless the page has another place for it; `failure`
 * is said when it has no text of its own. Whoever leaves before the answer, if only for another tab, hears of an error
 * wherever they are by then; after a logout, nobody does. Gives whether it is running.
 */
export function useUiState<T>(
  states: Observable<ActionState<T>>,
  onCompleted?: (data: T) => void,
  onError?: (error?: string) => void,
  failure: TextKey = 'common_text_generic_error',
) {
  const login = useLogin();
  const { navigator } = useRoute();
  const translate = useTranslate();
  const [isLoading, setLoading] = useState(false);
  const isInFront = useInFront();
  const say = ({ error = translate(failure) }: ActionState<T> & { state: 'error' }) => navigator.showError(error);
  /** What takes back the errors that were said, once another attempt at the same thing has worked. */
  const said = useRef(new Map<unknown, () => void>());
  const follow = useEffectEvent((state: ActionState<T>) => {
    setLoading(state.state === 'loading');
    if (state.state === 'completed') {
      said.current.get(state.about)?.();
      onCompleted?.(state.data);
    }
    if (state.state !== 'error') return;
    const isShownHere = isInFront() && (state.isAtFields || !!onError);
    onError?.(state.isAtFields ? undefined : (state.error ?? translate(failure)));
    if (!isShownHere) said.current.set(state.about, say(state));
  });
  const followLate = useEffectEvent((state: ActionState<T>) => {
    if (state.state === 'error') say(state);
  });
  useEffect(() => {
    const { number } = login;
    let running = 0; // there may be several, such as switches that are tapped quickly
    let isLeft = false;
    const subscription = states.subscribe((state) => {
      running = Math.max(0, running + (state.state === 'loading' ? 1 : -1));
      if (!isLeft) follow(state);
      else if (login.number === number) followLate(state);
      if (isLeft) queueMicrotask(() => running || subscription.unsubscribe()); // the next one may begin at once
    });
    return () => {
      isLeft = true;
      if (!running) subscription.unsubscribe();
    };
  }, [states, login]);
  return isLoading;
}
