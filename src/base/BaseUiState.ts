import { catchError, defaultIfEmpty, map, of, startWith, type Observable } from 'rxjs';
import { AppException, NoAnswerException } from './AppException.ts';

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
