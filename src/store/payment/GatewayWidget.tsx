/*
 * Renders the settings of one payment provider on a form that all its parts share. The switch for
 * isEnabled opens everything beneath it, and isTestMode opens a second set of credentials in the
 * same way. Which inputs appear is decided by form.credentials, so a provider with other keys
 * needs no markup of its own here. The polipay mode goes without the webhook and the test switch.
 */
import Copy from '@mui/icons-material/ContentCopy';
import ErrorIcon from '@mui/icons-material/ErrorOutlineOutlined';
import { Box, Button } from '@mui/material';
import type { CSSProperties } from 'react';
import { useBaseState } from '../../base/useBaseState.ts';
import { useStream } from '../../toolkit/streams.ts';
import { ProCardWidget } from '../../widget/cards.tsx';
import { CommonStatusWidget } from '../../widget/CommonStatusWidget.tsx';
import { CustomFormTextField, FieldLabel } from '../../widget/CustomFormTextField.tsx';
import { DropDownField } from '../../widget/DropDownField.tsx';
import { CustomTextField } from '../../widget/fields.tsx';
import { useCopy } from '../../widget/useCopy.ts';
import { useUnrecorded } from '../../widget/useUnrecorded.ts';
import type { AddPaymentBloc } from './AddPaymentBloc.ts';
import { NameFields } from './PayLaterWidget.tsx';
import { merchantCurrencies } from './PaymentRepo.ts';

type Props = { form: AddPaymentBloc };

/** What a provider of payments needs to know the store. While it is switched off, nothing has to be complete. */
export function GatewayWidget({ form }: Props) {
  // Once this is true, form.item must be there: the webhook and the list of currencies read it
  // through a non-null assertion.
  const isEnabled = useStream(form.values, (values) => values.isEnabled);
  useUnrecorded();
  return (
    <>
      <CommonStatusWidget form={form} name="isEnabled" label="enabled" hasWord={false} />
      {isEnabled && (
        <>
          <NameFields form={form} />
          <CredentialFields form={form} isTest={false} />
          {form.mode !== 'polipay' && (
            <>
              <WebhookField webhook={form.item!.webhook} />
              <TestMode form={form} />
            </>
          )}
        </>
      )}
    </>
  );
}

/** No browser or keyboard keeps what is typed here, and no password manager takes it for a login. */
const unkept = { autoComplete: 'off', autoCorrect: 'off', autoCapitalize: 'none', spellCheck: false };
/**
 * Only the drawing changes: the characters show as discs while the form holds the plain text. The
 * style property is non-standard, which is why the object is cast.
 */
const secret = { ...unkept, style: { WebkitTextSecurity: 'disc' } as CSSProperties };

/**
 * Called once for live and once for test credentials. The currency list joins AUD and NZD with the
 * stored code: a stored NZD adds nothing because the Set drops the duplicate, an empty code is
 * filtered out, and a stored USD becomes a third item that is shown as its bare code.
 */
const CredentialFields = ({ form, isTest }: Props & { isTest: boolean }) =>
  form.credentials
    .filter((credential) => credential.isTest === isTest)
    .map(({ name, label, isSecret }) =>
      name === 'merchantCurrencyCode' ? (
        <DropDownField
          key={name}
          form={form}
          name={name}
          label={label}
          items={[...new Set([...Object.keys(merchantCurrencies), form.item![name]])].filter(Boolean)}
        >
          {(code) => merchantCurrencies[code as keyof typeof merchantCurrencies] ?? code}
        </DropDownField>
      ) : (
        <CustomFormTextField key={name} form={form} name={name} label={label} input={isSecret ? secret : unkept} />
      ),
    );

/** The address to which the provider reports payments. The owner takes it there. */
function WebhookField({ webhook }: { webhook: string }) {
  // With an empty webhook the field and its explanation stay, but there is no button, as there is
  // nothing to copy.
  const { translate } = useBaseState();
  const copy = useCopy();
  return (
    <div>
      <FieldLabel>{translate('webhook')}</FieldLabel>
      <CustomTextField isReadOnly lines={3} label={translate('webhook')} value={webhook} onChanged={() => {}} />
      <Box sx={{ my: 1, fontSize: 12, color: 'accent.dark' }}>{translate('payment_text_webhook')}</Box>
      {webhook && (
        <Button
          color="secondary"
          variant="contained"
          startIcon={<Copy />}
          onClick={() => void copy(webhook, translate('text_copied'))}
        >
          {translate('copy')}
        </Button>
      )}
    </div>
  );
}

/** Payments can be tried out with credentials of their own. */
function TestMode({ form }: Props) {
  const { translate } = useBaseState();
  // One value governs both the notice above the switch and the fields below it, so they come and
  // go together. The live credentials stay in view in test mode, since GatewayWidget renders them
  // regardless.
  const isTestMode = useStream(form.values, (values) => values.isTestMode);
  return (
    <>
      {isTestMode && (
        <ProCardWidget title={translate('test_mode_is_on')} icon={<ErrorIcon />}>
          {translate('payment_text_test_mode_on')}
        </ProCardWidget>
      )}
      <CommonStatusWidget
        form={form}
        name="isTestMode"
        label="test_mode"
        note="payment_text_test_mode"
        hasWord={false}
      />
      {isTestMode && <CredentialFields form={form} isTest />}
    </>
  );
}
