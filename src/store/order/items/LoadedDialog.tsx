import type { ReactNode } from 'react';
import type { Loaded } from '../../../base/BaseBloc.ts';
import { useStream } from '../../../toolkit/streams.ts';
import { AppDialog } from '../../../widget/AppDialog.tsx';
import { FormWidgetShimmer } from '../../../widget/states.tsx';
import { UiStateWidget } from '../../../widget/UiStateWidget.tsx';

type Props<T> = {
  title: string;
  loaded: Loaded<T>;
  onClose: () => void;
  /** The dialog itself. */
  children: (data: T) => ReactNode;
};

/** Stands for a dialog until what that needs is there. */
export function LoadedDialog<T>({ title, loaded, onClose, children }: Props<T>) {
  const state = useStream(loaded.state);
  if (state.state === 'completed') return children(state.data);
  return (
    <AppDialog title={title} close={() => onClose()}>
      <UiStateWidget loaded={loaded} placeholder={<FormWidgetShimmer />}>
        {() => null}
      </UiStateWidget>
    </AppDialog>
  );
}
