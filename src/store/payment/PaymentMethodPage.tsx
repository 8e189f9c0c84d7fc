/*
 * Loads the store's ways to pay and shows each as a card that leads to its settings or its help
 * page. What the settings page closes with is written back into the loaded list, so the card shows
 * the new state without another request from here.
 */
import { Box } from '@mui/material';
import { AnalyticsHelper } from '../../base/AnalyticsHelper.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useQuery } from '../../base/useBloc.ts';
import { useLogin } from '../../base/useLogin.ts';
import { DravikAppBar } from '../../widget/DravikAppBar.tsx';
import { CardShimmerWidget } from '../../widget/states.tsx';
import { UiStateWidget } from '../../widget/UiStateWidget.tsx';
import { WebViewPage } from '../../widget/WebViewPage.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import { AddPaymentPage } from './AddPaymentPage.tsx';
import { PaymentMethodItemWidget } from './PaymentMethodItemWidget.tsx';
import { PaymentRepo, type KnownPayment, type Payment } from './PaymentRepo.ts';

/** How customers can pay. */
export function PaymentMethodPage({ storeData }: { storeData: StoreData }) {
  const { translate, navigate } = useBaseState(ScreenConstants.PAYMENT_LIST_PAGE);
  const analytics = useLogin().app.get(AnalyticsHelper);
  const loaded = useQuery((login) => login.get(PaymentRepo).getPaymentList(storeVariables(storeData)));

  const openSettings = async (payment: KnownPayment) => {
    const saved = await navigate(AddPaymentPage, { storeData, payment });
    // Leaving the settings without a result changes nothing in the list.
    if (!saved) return;
    const { isEnabled } = saved;
    // Enabling implies being configured: an unconfigured method saved with isEnabled true becomes
    // both, while one saved as disabled keeps the isConfigured it had.
    const changed = { ...payment, isEnabled, isConfigured: payment.isConfigured || isEnabled };
    // Matching by providerId replaces one entry in place, so the cards keep their order and the
    // others stay the same objects.
    loaded.change((all) => all.map((one) => (one.providerId === changed.providerId ? changed : one)));
  };
  const openHelp = ({ name, more }: Payment) => {
    // A method named Stripe is tracked as "Stripe Help". The card disables its help button when
    // there is no address, so an empty one doesn't get here.
    analytics.track('CLICKED_HELP_WIDGET', { 'Help Clicked': `${name} Help`, 'Page URL': more });
    void navigate(WebViewPage, { title: translate('help'), url: more });
  };
  return (
    <>
      <DravikAppBar title={translate('payments')} />
      <UiStateWidget loaded={loaded} placeholder={<CardShimmerWidget count={2} height={220} />}>
        {(payments) => (
          <Box sx={{ flex: 1, overflowY: 'auto', p: 2, bgcolor: 'grey.100' }}>
            {payments.map((payment) => (
              <PaymentMethodItemWidget
                key={payment.providerId}
                payment={payment}
                onSettings={(known) => void openSettings(known)}
                onHelp={openHelp}
              />
            ))}
          </Box>
        )}
      </UiStateWidget>
    </>
  );
}
