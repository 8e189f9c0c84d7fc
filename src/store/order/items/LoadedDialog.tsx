import { Box } from '@mui/material';
import type { ReactNode } from 'react';
import { forkJoin, type Observable } from 'rxjs';
import type { LoginModule } from '../../../base/AppModule.ts';
import { useKept } from '../../../base/BaseBloc.ts';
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
  children: (data: T, order: OrderDetailsData, products: readonly OrderProduct[]) => ReactNode;
};

/** Stands for a dialog until what that needs is there, with the order and its lines as they are by then. */
export function LoadedDialog<T>({ title, order, load, onClose, children }: Props<T>) {
  const loaded = useKept((login) => forkJoin([load(login), login.get(OrderRepo).getOrderItemProducts(order)]));
  const state = useStream(loaded.state);
  if (state.state === 'completed') {
    const [data, held] = state.data;
    return children(data, held.order, held.products);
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
