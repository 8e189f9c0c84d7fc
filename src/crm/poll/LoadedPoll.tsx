import type { ComponentProps } from 'react';
import { useStream } from '../../toolkit/streams.ts';
import { UiStateWidget } from '../../widget/UiStateWidget.tsx';
import type { Poll } from './Poll.ts';
import type { PollDetailBloc } from './PollDetailBloc.ts';

type Props = Omit<ComponentProps<typeof UiStateWidget<Poll>>, 'loaded'> & { bloc: PollDetailBloc };

/** Shows the poll as it was loaded last, also while it is loaded again. */
export function LoadedPoll({ bloc, ...shown }: Props) {
  const poll = useStream(bloc.poll);
  return poll ? shown.children(poll) : <UiStateWidget loaded={bloc.details} {...shown} />;
}
