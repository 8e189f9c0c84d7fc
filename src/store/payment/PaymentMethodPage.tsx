import { Box } from '@mui/material';
import { AnalyticsHelper } from '../../base/AnalyticsHelper.ts';
import { useLogin } from '../../base/AppModule.ts';
import { useKept, type Loaded } from '../../base/BaseBloc.ts';
import { useBaseState } from '../../base/BaseState.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { useBack } from '../../toolkit/NavigatorView.tsx';
import { DravikAppBar } from '../../widget/DravikAppBar.tsx';
import { CardShimmerWidget } from '../../widget/states.tsx';
import { UiStateWidget } from '../../widget/UiStateWidget.tsx';
import { WebViewPage } from '../../widget/WebViewPage.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import { AddPaymentPage } from './AddPaymentPage.tsx';
import { PaymentMethodItemWidget } from './PaymentMethodItemWidget.tsx';
import { PaymentRepo, type KnownPayment, type Payment, type ProviderId } from './PaymentRepo.ts';

const PAY_LATER = 6 satisfies ProviderId;

/** Whether the step "set up payments" may be open. */
function isStepOpen({ state: { value } }: Loaded<readonly Payment[]>) {
  const payments = value.state === 'completed' ? value.data : [];
  return !payments.some(({ isEnabled, providerId }) => isEnabled && providerId !== PAY_LATER);
}

/** How customers can pay. Closes with whether the steps of the home page may have changed. */
export function PaymentMethodPage({ storeData, close }: { storeData: StoreData; close: Close<boolean> }) {
  const { translate, navigate } = useBaseState(ScreenConstants.PAYMENT_LIST_PAGE);
  const analytics = useLogin().app.get(AnalyticsHelper);
  const loaded = useKept((login) => login.get(PaymentRepo).getPaymentList(storeVariables(storeData)));
  useBack(() => close(isStepOpen(loaded)));

  const openSettings = async (payment: KnownPayment) => {
    const saved = await navigate(AddPaymentPage, { storeData, payment });
    if (!saved) return;
    const { isEnabled } = saved;
    const changed = { ...payment, isEnabled, isConfigured: payment.isConfigured || isEnabled };
    loaded.change((all) => all.map((one) => (one.providerId === changed.providerId ? changed : one)));
  };
  const openHelp = ({ name, more }: Payment) => {
    analytics.track('CLICKED_HELP_WIDGET', { 'Help Clicked': `${name} Help`, 'Page URL': more });
    void navigate(WebViewPage, { title: translate('help'), url: more });
  };
  return (
    <>
      <DravikAppBar title={translate('payments')} />
      <UiStateWidget loaded={loaded} placeholder={<CardShimmerWidget count={2} height={220} />}>
        {(payments) => (
          <Box sx={{ flex: 1, overflowY: 'auto', p: '12px', bgcolor: '#F3F4F6' }}>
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
