import { Box } from '@mui/material';
import type { ReactNode } from 'react';
import { forkJoin, map, type Observable } from 'rxjs';
import type { LoginModule } from '../../../base/AppModule.ts';
import type { BaseUiState } from '../../../base/BaseUiState.ts';
import { useQuery } from '../../../base/useBloc.ts';
import { useStream } from '../../../toolkit/streams.ts';
import { AppDialog } from '../../../widget/AppDialog.tsx';
import { FormWidgetShimmer } from '../../../widget/states.tsx';
import { UiStateWidget } from '../../../widget/UiStateWidget.tsx';
import type { OrderDetailsData, OrderProduct } from '../Order.ts';
import { OrderRepo } from '../OrderRepo.ts';

type Props<T> = {
  title: string;
  order: OrderDetailsData;
  load: (login: LoginModule) => Observable<T>;
  onClose: () => void;
  /** The dialog itself. */
  children: (data: T, held: Held<T>) => ReactNode;
};

/** An order as it was loaded last. */
export type Held<T = unknown> = {
  readonly order: OrderDetailsData;
  /** Its lines, also when they were loaded again since the dialog was drawn. */
  readonly getLines: () => readonly OrderProduct[];
  /** Gives the order as it is now. */
  readonly upToDate: () => Observable<OrderDetailsData>;
  /** What the dialog needs besides, each time that both were loaded. */
  readonly state: Observable<BaseUiState<readonly [T, unknown]>>;
};

/** Stands for a dialog until what that needs is there, with the order and its lines as they are by then. */
export function LoadedDialog<T>({ title, order, load, onClose, children }: Props<T>) {
  const loaded = useQuery((login) => forkJoin([load(login), login.get(OrderRepo).getOrderItemProducts(order)]));
  const state = useStream(loaded.state);
  if (state.state === 'completed') {
    const [data, { order: now, products }] = state.data;
    const getLines = () => (loaded.state.value.state === 'completed' ? loaded.state.value.data[1].products : products);
    const upToDate = () => loaded.upToDate().pipe(map(([, held]) => held.order));
    return children(data, { order: now, getLines, upToDate, state: loaded.state });
  }
  return (
    <AppDialog title={title} close={() => onClose()}>
      <UiStateWidget
        loaded={loaded}
        placeholder={
          <Box sx={{ m: -2 }}>
            <FormWidgetShimmer />
          </Box>
        }
      >
        {() => null}
      </UiStateWidget>
    </AppDialog>
  );
}
