/*
 * Gathers the checkout settings of a store in one page of six tabs, from the minimum order to the
 * confirmation of mobile numbers. Each tab gets the same store data and names its own screen. The
 * add-ons tab differs in also having a sort icon, which stands outside the list and reaches it
 * through shared list state.
 */
import { useState } from 'react';
import { ListMainBloc } from '../../base/ListMainBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { SortIconWidget } from '../../widget/SortIconWidget.tsx';
import { TabbedPage } from '../../widget/TabbedPage.tsx';
import type { StoreData } from '../Store.ts';
import { AddOnsListPage } from './AddOnsListPage.tsx';
import { CheckoutFormDataWidget } from './CheckoutFormDataWidget.tsx';
import { CheckoutOtpWidget } from './CheckoutOtpWidget.tsx';
import { CheckoutSettingsWidget } from './CheckoutSettingsWidget.tsx';
import { MinOrderWidget } from './MinOrderWidget.tsx';
import { WhatsAppCheckoutWidget } from './WhatsAppCheckoutWidget.tsx';

/**
 * Builds the screen description for the tabs that don't use one from `ScreenConstants`. `as const`
 * keeps the module as the literal 'CHECKOUT_SETTINGS', not just a string.
 */
const settings = (name: string, className: string) => ({ name, className, module: 'CHECKOUT_SETTINGS' }) as const;

/** What a store asks of its customers at the checkout, and what it offers them there. */
export function CheckoutMainPage({ storeData }: { storeData: StoreData }) {
  useBaseState({ name: 'checkout-main-page', className: 'CheckoutMain' });
  // Lives here and not in the add-ons tab, because the list and the sort icon are siblings and
  // need the same instance. The initialiser runs for the first render only, so later renders keep
  // that instance.
  const [addons] = useState(() => new ListMainBloc({}));
  return (
    <TabbedPage
      title="checkout"
      maySend
      isPinned
      tabs={[
        {
          label: 'min_order',
          screen: ScreenConstants.MIN_ORDER_WIDGET,
          page: <MinOrderWidget storeData={storeData} />,
        },
        {
          label: 'addons',
          screen: ScreenConstants.CHECKOUT_ADDON_LIST_PAGE,
          page: <AddOnsListPage storeData={storeData} main={addons} />,
          actions: <SortIconWidget main={addons} />,
        },
        {
          label: 'address',
          screen: settings('checkout-form-data-widget', 'CheckoutFormDataWidget'),
          page: <CheckoutFormDataWidget storeData={storeData} />,
        },
        {
          label: 'settings',
          screen: ScreenConstants.CHECKOUT_SETTINGS_WIDGET,
          page: <CheckoutSettingsWidget storeData={storeData} />,
        },
        {
          label: 'whatsapp',
          screen: settings('wh-checkout-widget', 'WhatsAppCheckoutWidget'),
          page: <WhatsAppCheckoutWidget storeData={storeData} />,
        },
        {
          label: 'otp',
          screen: settings('checkout-otp-widget', 'CheckoutOtpWidget'),
          page: <CheckoutOtpWidget storeData={storeData} />,
        },
      ]}
    />
  );
}
