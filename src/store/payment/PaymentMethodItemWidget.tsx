/*
 * Draws one way to pay as a card with its logo, state, description and two buttons. The state is
 * worked out from three flags of the payment, and the buttons only hand the payment back to the
 * parent, which decides what opens.
 */
import { Box, Button } from '@mui/material';
import { useState } from 'react';
import type { TextKey } from '../../base/AppLocalizations.ts';
import { useTranslate } from '../../base/useTranslate.ts';
import { statusColors, StatusWidget } from '../../widget/StatusWidget.tsx';
import { isKnown, type KnownPayment, type Payment } from './PaymentRepo.ts';

type Props = {
  payment: Payment;
  /**
   * Takes the narrower type because the settings button is rendered only after isKnown has found
   * the provider among those the application can edit.
   */
  onSettings: (payment: KnownPayment) => void;
  onHelp: (payment: Payment) => void;
};

/** Whether customers can pay in this way; the state as the service knows it is said in English. */
function statusOf({ isCurrencySupported, isConfigured, isEnabled }: Payment): [TextKey | { text: string }, string] {
  const { good, idle, unset } = statusColors;
  // The order of these checks matters: an unsupported currency hides every other state, even for a
  // method that is configured and enabled.
  if (!isCurrencySupported) return ['currency_not_supported', unset];
  if (!isConfigured) return ['not_configured', unset];
  if (isEnabled) return [{ text: 'Enabled' }, good];
  // Null and false read the same but differ in colour: false gives idle, null gives unset.
  return [{ text: 'Disabled' }, isEnabled === null ? unset : idle];
}

/**
 * Settings are offered for a known provider if its currency is supported or it is still enabled,
 * so one that is on can be reached even after the currency no longer fits.
 */
export function PaymentMethodItemWidget({ payment, onSettings, onHelp }: Props) {
  const translate = useTranslate();
  const [status, color] = statusOf(payment);
  return (
    <Box sx={{ p: '20px', mb: '12px', borderRadius: 2, bgcolor: 'background.paper' }}>
      <Logo payment={payment} />
      <Box sx={{ my: '12px' }}>
        <StatusWidget color={color}>{typeof status === 'string' ? translate(status) : status.text}</StatusWidget>
      </Box>
      <Box sx={{ mb: 2, fontSize: 14, color: 'text.secondary' }}>{payment.about}</Box>
      <Box sx={{ display: 'grid', gridTemplateColumns: '1fr 1fr', gap: '10px' }}>
        <Button
          aria-label={`${translate('know_more')} ${payment.name}`}
          color="secondary"
          variant="contained"
          disabled={!payment.more}
          onClick={() => onHelp(payment)}
        >
          {translate('know_more')}
        </Button>
        {isKnown(payment) && (payment.isCurrencySupported || payment.isEnabled) && (
          <Button
            aria-label={`${translate('settings')} ${payment.name}`}
            variant="contained"
            onClick={() => onSettings(payment)}
          >
            {translate('settings')}
          </Button>
        )}
      </Box>
    </Box>
  );
}

/** The picture comes from elsewhere. Until there is one, the name stands for it. */
function Logo({ payment: { name, logoUrl } }: { payment: Payment }) {
  const [isBroken, setBroken] = useState(false);
  // An empty address and a picture that failed to load end alike, with the name as text. The
  // failure is remembered for as long as this logo stays mounted.
  if (!logoUrl || isBroken) return <Box sx={{ fontSize: 25, fontWeight: 800, lineHeight: '25px' }}>{name}</Box>;
  return (
    <img
      src={logoUrl}
      alt={name}
      height={25}
      onError={() => setBroken(true)}
      style={{ display: 'block', maxWidth: '100%' }}
    />
  );
}
