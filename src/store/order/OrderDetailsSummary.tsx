/*
 * Renders the details tab: facts about the order, the address, the answers to custom fields, the
 * amounts and a button to delete it. What it shows of the order comes from the `order` prop;
 * `bloc` serves to change the payment mode, to delete, and to notice a reload that has failed.
 * `Section` and `Row` together form a description list, so a `Row` belongs inside a `Section`.
 * `Answer` chooses a display by the type of a field, and `Amounts` puts the currency symbol before
 * the numbers.
 */
import EditOutlined from '@mui/icons-material/EditOutlined';
import { Box, Button, IconButton, Link, Typography } from '@mui/material';
import { parseISO } from 'date-fns/parseISO';
import type { ReactNode } from 'react';
import type { TextKey } from '../../base/AppLocalizations.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useTranslate } from '../../base/useTranslate.ts';
import { decimalText, firstCapital, formatDate, toStringAsFixedAndTrim } from '../../toolkit/formats.ts';
import { useStream } from '../../toolkit/streams.ts';
import { useConfirmationDialog } from '../../widget/AppDialog.tsx';
import { ErrorRowWidget } from '../../widget/states.tsx';
import { useLaunchURL } from '../../widget/useLaunchURL.ts';
import { useRolePermission } from '../../widget/useRolePermission.ts';
import { useRunning } from '../../widget/useRunning.ts';
import type { CustomField, OrderDetailsData } from './Order.ts';
import type { OrderDetailsMainBloc } from './OrderDetailsMainBloc.ts';
import { UpdatePaymentModeDialog } from './UpdateOrderDialogs.tsx';

type Props = { order: OrderDetailsData; bloc: OrderDetailsMainBloc };

/** What was ordered when and by whom, where it goes, and what it comes to. */
export function OrderDetailsSummary({ order, bloc }: Props) {
  const { translate, showDialog } = useBaseState();
  const ifAllowed = useRolePermission();
  const confirm = useConfirmationDialog();
  const isDeleting = useRunning(bloc.deleting.states);
  const askToDelete = async () => {
    // Nothing needs to follow the start: when the deletion has succeeded, the bloc emits
    // `deleted`, and the page around the tabs closes.
    if (await confirm('delete_order', 'order_text_confirm_delete', 'delete_order')) bloc.deleting.start(order);
  };
  const changePaymentMode = () => void bloc.follow(order, showDialog(UpdatePaymentModeDialog, { order }));
  // A reload can fail while an order that was loaded before is still on show. The error then
  // stands above it with a way to retry, and the order stays readable.
  const latest = useStream(bloc.details.latest);

  const { orderPaymentMode, checkoutForm, customFields } = order;
  const { email, customerNote, address } = checkoutForm;
  // The order of these pairs is the order on the screen. Each label is also the React key of its
  // row, so none may occur twice. Email and note come from the checkout form itself, the others
  // from its address.
  const texts: [TextKey, string][] = [
    ['email', email],
    ['customer_note', customerNote],
    ['name', address.name],
    ['address', address.address],
    ['address_line1', address.addressLine1],
    ['address_line2', address.addressLine2],
    ['landmark', address.landmark],
    ['locality', address.locality],
    ['city', address.city],
    ['state', address.state],
    ['country', address.country],
    ['pincode', address.pincode],
    ['gst_number', address.gstNumber],
    ['vat_number', address.taxNumber],
  ];
  // Empty texts are dropped, and when none is left, the section goes with its heading. A text of
  // spaces counts as written.
  const written = texts.filter(([, text]) => text);
  return (
    <Box sx={{ overflowY: 'auto', pb: 3 }}>
      {latest.state === 'error' && <ErrorRowWidget error={latest.error} onRetry={bloc.details.refetch} />}
      <Section title="order">
        <Row label={translate('placed')}>{formatDate(order.placedAt, 'dd/MM/yyyy hh:mm:ss a')}</Row>
        <Row label={translate('order_by')}>{firstCapital(order.orderBy)}</Row>
        <Row label={translate('admin_note')}>{order.adminNote}</Row>
        <Row label={translate('payment_mode')}>
          <Box sx={{ display: 'flex', alignItems: 'center', justifyContent: 'space-between' }}>
            {orderPaymentMode.name}
            <IconButton
              size="small"
              aria-label={translate('update_payment_mode')}
              onClick={ifAllowed('upsert', changePaymentMode, 'ORDER')}
              sx={editStyle}
            >
              <EditOutlined fontSize="small" />
            </IconButton>
          </Box>
        </Row>
        <Row label={translate('ship_to')}>{order.shipping.name}</Row>
      </Section>
      {written.length > 0 && (
        <Section title="address">
          {written.map(([label, text]) => (
            <Row key={label} label={translate(label)}>
              {text}
            </Row>
          ))}
        </Section>
      )}
      {customFields.length > 0 && (
        <Section title="custom_fields">
          {customFields.map((field) => (
            <Row key={field.id} label={field.name}>
              <Answer field={field} />
            </Row>
          ))}
        </Section>
      )}
      <Amounts order={order} />
      <Box sx={{ px: 2 }}>
        <Button
          fullWidth
          color="error"
          loading={isDeleting}
          onClick={ifAllowed('delete', () => void askToDelete(), 'ORDER')}
          sx={{ bgcolor: 'error.50' }}
        >
          {translate('delete_order')}
        </Button>
      </Box>
    </Box>
  );
}

function Section({ title, children }: { title: TextKey; children: ReactNode }) {
  const translate = useTranslate();
  return (
    <Box component="section" sx={{ mb: 2, px: 2 }}>
      <Typography component="h2" sx={{ py: '12px', fontWeight: 600, color: 'primary.main' }}>
        {translate(title)}
      </Typography>
      <dl style={{ margin: 0 }}>{children}</dl>
    </Box>
  );
}

/** A finger hits more than the circle. */
const editStyle = {
  my: '-6px',
  bgcolor: 'primary.200',
  color: 'primary.main',
  '&::before': { content: '""', position: 'absolute', inset: -6 },
};

/** A value beside its name. Texts keep their lines. */
const Row = ({ label, children }: { label: string; children: ReactNode }) => (
  <Box
    sx={{
      display: 'flex',
      gap: 2,
      py: '12px',
      borderTop: '1px solid',
      borderColor: 'divider',
      fontSize: 14,
      overflowWrap: 'anywhere',
    }}
  >
    <Box component="dt" sx={{ width: '40%', color: 'text.secondary', whiteSpace: 'pre-line' }}>
      {label}
    </Box>
    <Box component="dd" sx={{ flex: 1, minWidth: 0, m: 0, whiteSpace: 'pre-wrap' }}>
      {children}
    </Box>
  </Box>
);

/** What a buyer has answered. */
function Answer({ field: { inputType, value, place, selectedOptions } }: { field: CustomField }) {
  // Both hooks stand before the `switch`, because React needs the same hooks in the same order at
  // every render, whatever the type of the field.
  const translate = useTranslate();
  const openUrl = useLaunchURL();
  // The three types with options show the labels of the chosen ones instead of `value`: Red and
  // Blue give `Red,Blue`, and no choice gives an empty text. Types not named here show `value`,
  // which the mapper has already turned into text, so a yes/no answer appears as `true` or
  // `false`.
  switch (inputType) {
    case 'date':
      return dateText(value, 'dd/MM/yyyy');
    case 'datetime':
      return dateText(value, 'dd/MM/yyyy hh:mm a');
    case 'checkbox':
    case 'radio':
    case 'dropdown':
      return selectedOptions.map(({ label }) => label).join(',');
    case 'map':
      // `place` is null unless both coordinates could be read, and then nothing is shown. The test
      // is on the object, not on its numbers, so a latitude or longitude of 0 still gets its link.
      return (
        place && (
          <Link
            component="button"
            onClick={() => void openUrl(`${MAP_URL}${place.lat},${place.lng}`)}
            sx={{ verticalAlign: 'baseline' }}
          >
            {translate('View on Map')}
          </Link>
        )
      );
    default:
      return value;
  }
}

/**
 * Latitude and longitude are appended in this order with a comma between them, such as
 * `12.5,77.6`.
 */
const MAP_URL = 'https://maps.google.com/?q=';

/** A time without a zone is that of the phone. What can't be read stands as it was written. */
function dateText(written: string, pattern: string) {
  // `parseISO` wants hyphens: `2024/03/05` is read as `2024-03-05`, at midnight local time.
  const time = parseISO(written.replaceAll('/', '-'));
  // An unreadable text gives a date whose time is NaN. Then `written` is returned with its slashes
  // untouched, and an empty answer stays empty.
  return Number.isNaN(time.getTime()) ? written : formatDate(time, pattern);
}

function Amounts({ order }: { order: OrderDetailsData }) {
  const translate = useTranslate();
  const { discountType, discountAmount, discountValue, appliedCoupon: coupon, adjustment, storeData } = order;
  // The currency is that of the store where the order was placed, whatever store is open
  // elsewhere.
  const { symbol } = storeData.store.currency;
  const money = (amount: number | null) => `${symbol} ${toStringAsFixedAndTrim(amount)}`;
  // An unknown amount shows the bare symbol, so that it isn't taken for zero.
  const known = (amount: number | null) => (amount === null ? symbol : money(amount));
  /** What is taken off has a minus, unless `size` says that it is nothing. */
  const reduction = (type: string, amount: number | null, value: number | null, size = amount) => {
    // For a percentage of 10 and an amount formatted as 50, with the symbol $, this gives `- $ 50
    // (10%)`; for a fixed amount it gives `-  $ 50`. Both spaces are visible, as `Row` keeps white
    // space. Only a `size` of exactly 0 drops the minus; null keeps it.
    const isPart = type === 'percentage';
    const minus = isPart ? '- ' : '-  ';
    return `${size === 0 ? '' : minus}${money(amount)}${isPart ? ` (${decimalText(value) || 0}%)` : ''}`;
  };
  const { discountType: couponType, discountedAmount, discountValue: couponValue } = coupon;
  // For a percentage, the rate decides about the minus and not the amount: a coupon of 10% that
  // has taken off 0 keeps its minus, while one of 0% has none.
  const couponSize = couponType === 'percentage' ? couponValue : discountedAmount;
  // A negative adjustment is turned positive and gets its minus in front of the symbol: -5 reads
  // `- $ 5`, not `$ -5`. The line break in the coupon's label shows because `Row` sets labels in
  // `pre-line`.
  return (
    <Section title="amount">
      <Row label={translate('sub_total')}>{known(order.subTotal)}</Row>
      <Row label={translate('shipping_charge')}>{known(order.shippingCharge)}</Row>
      <Row label={translate('taxes_and_charges')}>{known(order.additionalCharge)}</Row>
      <Row label={translate('discount')}>{reduction(discountType, discountAmount, discountValue)}</Row>
      {coupon.code && (
        <Row label={`${translate('coupon_discount')}\n(${coupon.code})`}>
          {reduction(couponType, discountedAmount, couponValue, couponSize)}
        </Row>
      )}
      <Row label={translate('adjustment')}>
        {adjustment !== null && adjustment < 0 ? `- ${money(-adjustment)}` : money(adjustment)}
      </Row>
      <Row label={translate('total')}>{known(order.total)}</Row>
    </Section>
  );
}
