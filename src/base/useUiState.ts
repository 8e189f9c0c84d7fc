import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { Observable } from 'rxjs';
import { hideKeyboard } from '../toolkit/keyboard.ts';
import { useInFront, useRoute } from '../toolkit/NavigatorView.tsx';
import type { TextKey } from './AppLocalizations.ts';
import type { ActionState } from './BaseUiState.ts';
import { useLogin } from './useLogin.ts';
import { useTranslate } from './useTranslate.ts';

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
  const say = ({ error = translate(failure) }: ActionState<T> & { state: 'error' }) =>
    navigator.showError(error, !isInFront());
  /** What takes back the errors that were said, once another attempt at the same thing has worked. */
  const said = useRef(new Map<unknown, () => void>());
  const follow = useEffectEvent((state: ActionState<T>) => {
    if (state.state === 'loading') hideKeyboard();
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
  /** What goes on to follow states that were left before their end. */
  const late = useRef<{ states: Observable<unknown>; end: () => void }>(null);
  useEffect(() => {
    if (late.current?.states === states) late.current.end(); // they are followed again: see StrictMode
    const { number } = login;
    let running = 0; // there may be several, such as switches that are tapped quickly
    let isLeft = false;
    const subscription = states.subscribe((state) => {
      running = Math.max(0, running + (state.state === 'loading' ? 1 : -1));
      if (!isLeft) {
        setLoading(running > 0);
        follow(state);
      } else if (login.number === number) followLate(state);
      if (isLeft) queueMicrotask(() => running || subscription.unsubscribe()); // the next one may begin at once
    });
    return () => {
      isLeft = true;
      late.current = { states, end: () => subscription.unsubscribe() };
      if (!running) late.current.end();
    };
  }, [states, login]);
  return isLoading;
}
