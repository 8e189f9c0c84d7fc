import { useLayoutEffect, useRef, useState } from 'react';
import { filter, fromEvent, type Observable } from 'rxjs';
import { focusFirstError } from '../toolkit/keyboard.ts';
import { usePlace } from '../toolkit/place.ts';
import type { LoginModule } from './AppModule.ts';
import { BaseBloc, type Action, type InvalidatedBy } from './BaseBloc.ts';
import { FormBloc } from './FormBloc.ts';
import type { Loaded } from './Loaded.ts';
import { useLogin } from './useLogin.ts';

/** Makes a page's own bloc. It lives as long as the page, dialog, sheet or tab. */
export function useBloc<Bloc extends BaseBloc>(make: (login: LoginModule) => Bloc): Bloc {
  const login = useLogin();
  const { inSight, closed } = usePlace();
  const [bloc] = useState(() => make(login));
  // What the page loads is asked for before the page is drawn.
  useLayoutEffect(() => {
    bloc.begin(inSight);
    void closed.then(() => bloc.dispose());
  }, [bloc, inSight, closed]);
  useLayoutEffect(() => {
    if (!(bloc instanceof FormBloc)) return;
    const subscription = bloc.rejected.subscribe(focusFirstError);
    // A browser asks before it closes or reloads a page on which something would be lost.
    const unloads = fromEvent(window, 'beforeunload').pipe(filter(bloc.isEdited));
    subscription.add(unloads.subscribe((event) => event.preventDefault()));
    return () => subscription.unsubscribe();
  }, [bloc]);
  return bloc;
}

/** Gives what calls the newest of the functions that a component was drawn with. */
function useNewest<Given extends unknown[], Result>(act: (...given: Given) => Result) {
  const newest = useRef(act);
  useLayoutEffect(() => void (newest.current = act));
  return (...given: Given) => newest.current(...given);
}

class ActionBloc<Request, T> extends BaseBloc {
  readonly action: Action<Request, T>;

  constructor(login: LoginModule, ...does: Parameters<typeof useAction<Request, T>>) {
    super(login);
    this.action = this.does(...does);
  }
}

/** Lets a component do something, when nothing else is done with it. */
export function useAction<Request = void, T = unknown>(
  run: (request: Request) => Observable<T>,
  onCompleted: (data: T, request: Request) => void = () => {},
): Action<Request, T> {
  const [newestRun, onNewestCompleted] = [useNewest(run), useNewest(onCompleted)];
  return useBloc((login) => new ActionBloc(login, newestRun, onNewestCompleted)).action;
}

class LoadBloc<T> extends BaseBloc {
  readonly loaded: Loaded<T>;

  constructor(login: LoginModule, load: (login: LoginModule) => Observable<T>, options: InvalidatedBy) {
    super(login);
    this.loaded = this.keepsFresh(() => load(login), options);
  }
}

/** Loads something for as long as the component's page or tab is there, when nothing else is done with it. */
export const useLoaded = <T>(load: (login: LoginModule) => Observable<T>): Loaded<T> =>
  useQuery(load, { invalidatedBy: null });

/** The same for a query that is refetched when it is stale. To ask for something else, the component needs another `key`. */
export function useQuery<T>(load: (login: LoginModule) => Observable<T>, options: InvalidatedBy = {}): Loaded<T> {
  const newestLoad = useNewest(load);
  return useBloc((login) => new LoadBloc(login, newestLoad, options)).loaded;
}
