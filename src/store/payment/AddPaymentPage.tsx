/*
 * Shows the editor for one way a store can be paid. The provider's mode decides both the screen
 * constants and the form: payLater has its own widget, all other modes share the gateway widget.
 * The bloc created here holds the values and does the loading and saving, while EditorView shows
 * it and receives close.
 */
import Help from '@mui/icons-material/HelpOutlineOutlined';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { EditorView } from '../../widget/EditorView.tsx';
import { ToolbarButton } from '../../widget/ToolbarButton.tsx';
import { WebViewPage } from '../../widget/WebViewPage.tsx';
import type { StoreData } from '../Store.ts';
import { AddPaymentBloc } from './AddPaymentBloc.ts';
import { GatewayWidget } from './GatewayWidget.tsx';
import { PayLaterWidget } from './PayLaterWidget.tsx';
import { providers, type GetPaymentDetail, type KnownPayment } from './PaymentRepo.ts';

type Props = { storeData: StoreData; payment: KnownPayment; close: Close<GetPaymentDetail> };

const { PAYMENT_PAGE, ADD_POLI_PAYMENT_FORM_PAGE, PAYMENT_FORM_PAGE } = ScreenConstants;

/** Sets up one way to pay. Closes with its settings as they were saved. */
export function AddPaymentPage({ storeData, payment, close }: Props) {
  const { mode } = providers[payment.providerId];
  const isPayLater = mode === 'payLater';
  // There are three sets of constants but only two forms: polipay is named apart here, yet uses
  // the same form as the other gateways.
  const { translate, navigate } = useBaseState(
    isPayLater ? PAYMENT_PAGE : mode === 'polipay' ? ADD_POLI_PAYMENT_FORM_PAGE : PAYMENT_FORM_PAGE,
  );
  const bloc = useBloc((login) => new AddPaymentBloc(login, storeData, payment));
  // The button for this is drawn only when payment.more has a value, so the web page isn't opened
  // with an empty address.
  const openHelp = () => void navigate(WebViewPage, { title: translate('help'), url: payment.more });
  return (
    <EditorView
      bloc={bloc}
      title={<>{payment.name}</>}
      barActions={payment.more && <ToolbarButton label={translate('help')} icon={<Help />} onTap={openHelp} />}
      close={close}
    >
      {isPayLater ? <PayLaterWidget form={bloc} /> : <GatewayWidget form={bloc} />}
    </EditorView>
  );
}
