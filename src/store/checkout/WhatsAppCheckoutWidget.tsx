/*
 * Shows the switch for WhatsApp ordering and, while it is on, a card for each channel that can
 * receive the orders. All parts work on one WhatsAppCheckoutBloc: they read its streams to draw
 * themselves and write the choices back to it. The card for the business's own number also holds
 * the list of numbers and the button that leads to where they are added. What a user may do there
 * depends on one permission, upsert on CAMPAIGN_MOBILE.
 */
import { Box, Button, CircularProgress, Stack } from '@mui/material';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { useShared } from '../../base/useLogin.ts';
import { RolePermissions } from '../../role_permission/RolePermissions.ts';
import { useStream } from '../../toolkit/streams.ts';
import { BaseWhatsAppCheckoutWidget } from '../../widget/cards.tsx';
import { CommonStatusWidget } from '../../widget/CommonStatusWidget.tsx';
import { DropDownField } from '../../widget/DropDownField.tsx';
import { EditorTab } from '../../widget/EditorView.tsx';
import { ErrorRowWidget } from '../../widget/states.tsx';
import { statusColors, StatusWidget } from '../../widget/StatusWidget.tsx';
import { useRolePermission } from '../../widget/useRolePermission.ts';
import type { StoreData } from '../Store.ts';
import { WhatsAppCheckoutBloc } from './WhatsAppCheckoutBloc.ts';

/** Whether customers order on WhatsApp, and which number receives that. */
export function WhatsAppCheckoutWidget({ storeData }: { storeData: StoreData }) {
  const bloc = useBloc((login) => new WhatsAppCheckoutBloc(login, storeData));
  return (
    <EditorTab bloc={bloc} title="whatsapp_checkout" hint="category_hint_status">
      <CommonStatusWidget form={bloc} name="status" hasWord={false} />
      <ChannelField form={bloc} />
    </EditorTab>
  );
}

type FieldProps = { form: WhatsAppCheckoutBloc };

/**
 * Each id is written to the form's channel as it stands, and WhatsAppCheckoutBloc compares against
 * 'dravik' in its check, so an id can't be changed here alone. The titles, advice and hints are
 * translation keys.
 */
const channels = [
  {
    id: 'dravik',
    title: 'castova_official_number',
    advice: 'recommended',
    color: statusColors.good,
    hint: 'store_hint_castova',
  },
  {
    id: 'customer',
    title: 'your_whatsapp_number',
    advice: 'not_recommended',
    color: 'var(--error-600)',
    hint: 'checkout_hint_whatsapp_message_receive',
  },
] as const;

/**
 * Draws the cards from the list of channels and marks the one whose id equals the form's channel.
 * An empty channel marks none. The number field is given only to the 'customer' card, as the other
 * channel needs no number of the business.
 */
function ChannelField({ form }: FieldProps) {
  const { translate } = useBaseState();
  const { status, channel } = useStream(form.values);
  // Switching the status off only hides the cards; the channel and number stay in the form. The
  // return has to come after the hooks, since React needs the same hooks to run each time.
  if (!status) return null;
  return (
    <Stack spacing="12px" sx={{ fontSize: 14 }}>
      <Box sx={{ color: 'text.secondary' }}>{translate('receive_orders_on')}</Box>
      {channels.map(({ id, title, advice, color, hint }) => (
        <BaseWhatsAppCheckoutWidget
          key={id}
          title={translate(title)}
          isSelected={channel === id}
          onTap={() => form.set('channel', id)}
          details={id === 'customer' && <NumberField form={form} />}
        >
          <Box sx={{ my: 0.5 }}>
            <StatusWidget color={color}>{translate(advice)}</StatusWidget>
          </Box>
          <Box sx={{ color: 'text.secondary' }}>{translate(hint)}</Box>
        </BaseWhatsAppCheckoutWidget>
      ))}
    </Stack>
  );
}

/** One of the business's numbers. Whoever may not change these can't choose one either. */
function NumberField({ form }: FieldProps) {
  const { translate, navigateNamed } = useBaseState();
  const ifAllowed = useRolePermission();
  const roles = useShared(RolePermissions);
  // The permission is computed from the stream of permissions, so the field appears or goes when
  // they change, without a new visit to the page.
  const mayChoose = useStream(roles.permissions, () => roles.isAllowed('upsert', 'CAMPAIGN_MOBILE'));
  // Used only for the progress ring and the error row with its retry. The drop-down stays in place
  // in both cases, with the numbers known so far.
  const numbers = useStream(form.numbers.state);
  // Subscribing matters beyond the items: form.offered reads the current numbers without a
  // subscription of its own, so this line is what draws the list again when they arrive. A stored
  // number that is on offer but not among the items has no formatted text and is shown as it is.
  const { items } = useStream(form.mobiles);

  // Shown to everyone, even to those who can't choose a number; its click handler goes through
  // ifAllowed with the same permission.
  const add = () => void navigateNamed('/bizContacts');
  return (
    <Stack spacing={1} sx={{ mt: 2 }}>
      {mayChoose && (
        <DropDownField form={form} name="whatsappCustomerNumber" label="biz_tab_numbers" items={form.offered()}>
          {(number) => items.find(({ mobile }) => mobile === number)?.internationalFormat || number}
        </DropDownField>
      )}
      {mayChoose && numbers.state === 'error' && <ErrorRowWidget error={numbers.error} onRetry={form.numbers.reload} />}
      <Button
        color="secondary"
        variant="contained"
        onClick={ifAllowed('upsert', add, 'CAMPAIGN_MOBILE')}
        endIcon={mayChoose && numbers.state === 'loading' && <CircularProgress size={16} color="inherit" />}
      >
        {`+ ${translate('add_number')}`}
      </Button>
    </Stack>
  );
}
