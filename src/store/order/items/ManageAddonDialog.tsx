/*
 * Lets the user pick at most one option for each add-on of a store and saves all picks of an order
 * together. The add-ons are collected page by page while a loading dialog stands in, then the form
 * opens with the order as it was loaded along with them. Picks live in the form's values, by
 * add-on id, with an empty string for none; a separate set remembers the order in which add-ons
 * were chosen. Both are needed to build the list of option ids that is sent and tracked.
 */
import { Box, Checkbox, Stack } from '@mui/material';
import { useState } from 'react';
import { EMPTY, expand, reduce } from 'rxjs';
import { AnalyticsHelper } from '../../../base/AnalyticsHelper.ts';
import { useBloc } from '../../../base/useBloc.ts';
import { useTranslate } from '../../../base/useTranslate.ts';
import type { Close } from '../../../toolkit/Navigator.ts';
import { useListen, useStream } from '../../../toolkit/streams.ts';
import { AppDialog } from '../../../widget/AppDialog.tsx';
import { SaveDialog } from '../../../widget/SaveDialog.tsx';
import { CheckoutAddonRepo, type CheckoutAddonsData } from '../../checkout/CheckoutAddonRepo.ts';
import { storeVariables, type StoreData } from '../../Store.ts';
import { orderVariables, type ChangedOrder, type OrderDetailsData } from '../Order.ts';
import { OrderRepo } from '../OrderRepo.ts';
import { LoadedDialog, type Held } from './LoadedDialog.tsx';
import { OrderFormBloc } from './OrderFormBloc.ts';

/** All add-ons of a store, page after page. */
function getAddons({ getCheckoutAddonsList }: CheckoutAddonRepo, storeData: StoreData) {
  const getPage = (page: number) => getCheckoutAddonsList({ ...storeVariables(storeData), page, perPage: 10 });
  // `expand` counts its results from 0, so the answer with index 0 is page 1 and asks for page 2.
  // This relies on one answer for each request. An empty page ends the loop too, even if the end
  // isn't reported. With 25 add-ons, pages of 10, 10 and 5 become one list, emitted once at the
  // end.
  return getPage(1).pipe(
    expand(({ isEndReached, items }, index) => (isEndReached || !items.length ? EMPTY : getPage(index + 2))),
    reduce((all: readonly CheckoutAddonsData[], { items }) => [...all, ...items], []),
  );
}

type Props = { order: OrderDetailsData; close: Close<ChangedOrder> };

/** Lets the user choose an option, or none, of each of the store's add-ons. */
export function ManageAddonDialog(props: Props) {
  const { order, close } = props;
  const translate = useTranslate();
  const title = translate('manage_addons');
  // `held` is spread after `props`, so the form gets the freshly loaded order instead of the one
  // that the dialog was opened with. A store without add-ons gets a message and nothing to save.
  return (
    <LoadedDialog
      title={title}
      order={order}
      load={(login) => getAddons(login.get(CheckoutAddonRepo), order.storeData)}
      onClose={close}
    >
      {(addons, held) =>
        addons.length ? (
          <ManageAddonWidget {...props} {...held} addons={addons} />
        ) : (
          <AppDialog title={title} close={() => close()}>
            <Box sx={{ textAlign: 'center' }}>{translate('order_text_no_addons_found')}</Box>
          </AppDialog>
        )
      }
    </LoadedDialog>
  );
}

/** The id of the option that is chosen of each add-on, by its id. Each is a choice of its own. */
type Options = Readonly<Record<string, string>>;

function ManageAddonWidget({
  order,
  upToDate,
  state,
  addons,
  close,
}: Props & Held<readonly CheckoutAddonsData[]> & { addons: readonly CheckoutAddonsData[] }) {
  const translate = useTranslate();
  /** The add-ons in the order in which they were chosen: `Options` has them in that of their ids. */
  const [inOrder] = useState(() => new Set(order.checkoutAddon.map(({ id }) => id)));
  // Another option of the same add-on keeps its place in the set, but clearing and choosing again
  // moves it to the end: 7, 3 becomes 3, 7 when 7 is cleared and then chosen anew.
  const choose = (id: string, option: string) => {
    if (option) inOrder.add(id);
    else inOrder.delete(id);
    bloc.set(id, option);
  };
  const bloc = useBloc((login) => {
    const { updateAddonOptions } = login.get(OrderRepo);
    /** The service takes none as a list with one null. */
    const idsOf = (options: Options) => {
      // Add-ons from the set come first, then those that have values without being in it, such as
      // ones that others have added to the order meanwhile. Cleared ones drop out: with 7, 3 in
      // the set and the options 3: '31', 7: '' and 9: '90', the result is 31, 90.
      const ids = [...new Set([...inOrder, ...Object.keys(options)])].flatMap((id) =>
        options[id] ? [Number(options[id])] : [],
      );
      return ids.length ? ids : [null];
    };
    return new OrderFormBloc(login, {
      order,
      upToDate,
      // Runs again whenever more becomes known of the order. The empty strings come first so that
      // an add-on which the order no longer has is cleared instead of missing from the values;
      // what the order has then overwrites them. With add-ons 3 and 7 and an order that has option
      // 71 of 7, this gives 3: '' and 7: '71'.
      values: ({ checkoutAddon }): Options => ({
        ...Object.fromEntries([...addons, ...order.checkoutAddon].map(({ id }) => [id, ''])),
        ...Object.fromEntries(checkoutAddon.map(({ id, option }) => [id, option.id])),
      }),
      // Sends the options of all add-ons, also those that the user hasn't touched.
      send: (options) => updateAddonOptions({ ...orderVariables(order), checkoutAddonOptionId: idsOf(options) }),
      onSaved: (_done, options) =>
        login.app.get(AnalyticsHelper).track('ORDER_ADDON_UPDATED', {
          'Order Id': order.id,
          "Order Addon Selected Option's Ids": idsOf(options),
        }),
    });
  });
  // The add-ons may be loaded again while the form is open, so each value is held against the
  // options offered by then. An add-on that is no longer offered has no options, which leaves only
  // the empty string for it.
  useListen(state, (next) => {
    if (next.state !== 'completed') return;
    const [offered] = next.data;
    const optionsOf = (id: string) => offered.find((addon) => addon.id === id)?.options ?? [];
    for (const id of Object.keys(bloc.values.value)) bloc.keepOffered(id, ['', ...optionsOf(id).map((one) => one.id)]);
  });
  const chosen = useStream(bloc.values);
  // The checkboxes of an add-on share one value, so ticking one unticks the other, and unticking
  // it leaves none. After saving, `close` gets an empty object, as no changed fields are passed on
  // from here.
  return (
    <SaveDialog title={translate('manage_addons')} bloc={bloc} onSaved={() => close({})} onClose={close}>
      <Stack spacing={2}>
        {addons.map(({ id, name, desc, options }) => (
          <Stack key={id} component="section" aria-label={name} spacing={1}>
            <div>
              <div style={{ fontWeight: 600 }}>{name}</div>
              {options.length > 0 && <div style={{ fontSize: 12, color: 'var(--text-secondary)' }}>{desc}</div>}
            </div>
            {options.map((option) => (
              <Box key={option.id} component="label" sx={optionStyle}>
                <Checkbox
                  size="small"
                  checked={chosen[id] === option.id}
                  onChange={(_, isChosen) => choose(id, isChosen ? option.id : '')}
                />
                <Box sx={{ flex: 1 }}>{option.label}</Box>
                {order.storeData.store.currency.symbol}
                {option.rate}
              </Box>
            ))}
          </Stack>
        ))}
      </Stack>
    </SaveDialog>
  );
}

const optionStyle = {
  display: 'flex',
  alignItems: 'center',
  pr: '10px',
  border: '1px solid var(--grey-200)',
  borderRadius: '4px',
  fontSize: 14,
  fontWeight: 500,
};
