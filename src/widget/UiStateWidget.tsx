import { CircularProgress } from '@mui/material';
import type { ReactNode } from 'react';
import type { Loaded } from '../base/Loaded.ts';
import { useStream } from '../toolkit/streams.ts';
import { ErrorPage } from './states.tsx';

type Props<T> = {
  loaded: Pick<Loaded<T>, 'state' | 'reload'>;
  /** What is shown until the data are there. */
  placeholder?: ReactNode;
  children: (data: T) => ReactNode;
};

/** Something that is loaded before it can be shown; a failed load can be tried again. */
export function UiStateWidget<T>({ loaded, placeholder, children }: Props<T>) {
  const state = useStream(loaded.state);
  if (state.state === 'loading') return placeholder ?? <CircularProgress sx={{ m: 'auto' }} />;
  if (state.state === 'error') return <ErrorPage error={state.error} onRetry={loaded.reload} />;
  return children(state.data);
}
