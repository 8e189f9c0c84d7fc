import type { ReactNode } from 'react';
import { useStream } from '../../toolkit/streams.ts';
import { UiStateWidget } from '../../widget/UiStateWidget.tsx';
import type { Poll } from './Poll.ts';
import type { PollDetailBloc } from './PollDetailBloc.ts';

/** Shows the poll as it was loaded last, also while it is loaded again. */
export function LoadedPoll({ bloc, children }: { bloc: PollDetailBloc; children: (poll: Poll) => ReactNode }) {
  const poll = useStream(bloc.poll);
  return poll ? children(poll) : <UiStateWidget loaded={bloc.details}>{children}</UiStateWidget>;
}
