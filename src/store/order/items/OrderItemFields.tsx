/*
 * Draws the two pieces shared by forms about one order item: a header with picture, name and
 * details, and the fields for price, quantity and recalculating the shipping charge. The fields
 * hold no state of their own; they read and write the bloc passed as form, so the dialog around
 * them must create it and do the saving.
 */
import { Stack } from '@mui/material';
import { CustomFormTextField } from '../../../widget/CustomFormTextField.tsx';
import { ProductPicture } from '../../product/ProductItemWidget.tsx';
import type { Product } from '../../product/Product.ts';
import type { OrderItemBloc } from './OrderItemBloc.ts';
import { RecalculateField } from './UpdateAmountDialogs.tsx';

/**
 * Only media is asked of the product, so whatever has that much fits here, whether it's a whole
 * product or not.
 */
type HeaderProps = { product: Pick<Product, 'media'>; name: string; details?: string };

/** Which item a form is about. */
export const OrderItemHeader = ({ product, name, details }: HeaderProps) => (
  <Stack direction="row" spacing="12px" sx={{ alignItems: 'center', overflowWrap: 'anywhere' }}>
    <ProductPicture product={product} width={56} />
    <div style={{ minWidth: 0 }}>
      <div style={{ fontWeight: 500 }}>{name}</div>
      <div style={{ fontSize: 12, color: 'var(--text-secondary)' }}>{details}</div>
    </div>
  </Stack>
);

/** How many are ordered, and for how much each. */
export const OrderItemFields = ({ form, currencySymbol }: { form: OrderItemBloc; currencySymbol: string }) => (
  <>
    <CustomFormTextField form={form} name="unitPrice" label="unit_price" decimals={2} suffix={currencySymbol} />
    <CustomFormTextField form={form} name="qty" label="quantity" decimals={0} />
    <RecalculateField form={form} name="recalculateShippingCharge" />
  </>
);
