/*
 * Shows the credits page of the web application and joins it to the phone's store through one
 * channel. A 'credit-add' request from the web page starts a purchase in the shared
 * CreditPurchases. Its results come back over the ends stream and are told to the web page. While
 * a payment is still to come, a dialog waits on that same stream.
 */
import { CircularProgress } from '@mui/material';
import { useState } from 'react';
import type { Observable } from 'rxjs';
import { useBaseState } from '../base/useBaseState.ts';
import { useShared } from '../base/useLogin.ts';
import type { Session } from '../session/SessionRepo.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { useListen } from '../toolkit/streams.ts';
import { AppDialog } from '../widget/AppDialog.tsx';
import { DravikAppBar } from '../widget/DravikAppBar.tsx';
import { CardShimmerWidget } from '../widget/states.tsx';
import { CreditPurchases } from './CreditPurchases.ts';
import { WebAppChannel } from '../widget/WebAppChannel.ts';
import { WebAppView } from '../widget/WebAppView.tsx';

/** The message credits of the business: a page of the web application, for which this one takes the money. */
export function CreditsUIPage({ session }: { session: Session }) {
  const { translate, showDialog } = useBaseState({ name: 'credits', className: 'CreditsPage', recordedAs: 'Credits' });
  const purchases = useShared(CreditPurchases);
  // Made once, by the initializer of useState. A new channel on a later render would leave the web
  // view and the listeners on different ones.
  const [channel] = useState(() => new WebAppChannel(session.token));
  useListen(channel.requests, async ({ action, payload }) => {
    if (action !== 'credit-add') return;
    // Only a 'pending' purchase gives true and opens the dialog. One that was paid at once, or
    // failed, is told through ends alone.
    if (await purchases.buy(String(payload.productId))) void showDialog(PendingDialog, { ends: purchases.ends });
  });
  // The stream also carries purchases that CreditPurchases reports when it asks the store again,
  // so a late payment reaches the web page without a new request from it.
  useListen(purchases.ends, ({ state }) => {
    if (state === 'completed') channel.tell('credit-buy-success', 'credit-buy-success');
    else channel.tell('credit-buy-error', 'Something went wrong, Please try again');
  });
  return (
    <>
      <DravikAppBar title={translate('credits')} />
      {session.token && (
        <WebAppView
          title={translate('credits')}
          path="/credits"
          channel={channel}
          placeholder={<CardShimmerWidget height={110} />}
        />
      )}
    </>
  );
}

/** Shown until a payment has come. As that may take days, it can be left. */
function PendingDialog({ ends, close }: { ends: Observable<unknown>; close: Close<undefined> }) {
  const { translate } = useBaseState();
  // The first end closes the dialog, an error as well as a success.
  useListen(ends, () => close());
  return (
    <AppDialog title={translate('please_wait')} close={() => close()}>
      <CircularProgress sx={{ display: 'block', mx: 'auto' }} />
    </AppDialog>
  );
}
