import { catchError, concatMap, map, of, throwError, type Observable } from 'rxjs';

/**
 * For what the service can only switch to the opposite. What the product has is asked before, so that nothing is undone
 * that is done already, and asked again after an error: the answer alone may have been lost.
 */
export const switchTo = (isDone: () => Observable<boolean>, toggle: () => Observable<unknown>) => {
  const unlessDone = (next: () => Observable<unknown>) =>
    isDone().pipe(
      concatMap((done) => (done ? of(true) : next())),
      map(() => true as const),
    );
  const toggled = () =>
    toggle().pipe(
      catchError((error: unknown) => {
        const refused = () => throwError(() => error);
        return unlessDone(refused).pipe(catchError(refused));
      }),
    );
  return unlessDone(toggled);
};
