/*
 * Holds form fields that work with any form of `Details`, not just that of a product. The price
 * fields follow two values of the form and work out the discount from them while the user types;
 * the discount is shown but never written back to the form.
 */
import { Box } from '@mui/material';
import type { FormOf } from '../../base/FormBloc.ts';
import { useTranslate } from '../../base/useTranslate.ts';
import { useStream } from '../../toolkit/streams.ts';
import { CustomFormTextField } from '../../widget/CustomFormTextField.tsx';
import { HelpButton } from '../../widget/HelpButton.tsx';
import type { Store } from '../Store.ts';
import { discountOf, type Details } from './details.ts';

type Props = { form: FormOf<Details> };

/** What customers usually pay and what they pay now, with the difference. */
export function PriceFields({ form, store }: Props & { store: Store }) {
  const translate = useTranslate();
  const price = useStream(form.values, (values) => values.price);
  const regularPrice = useStream(form.values, (values) => values.regularPrice);
  // Derived anew at each render, so it can't fall behind the fields. It appears only above 0 and
  // with two decimals: 12.5 reads "12.50%".
  const discount = discountOf({ price, regularPrice });
  // Shared by both fields, so that the two amounts keep the same decimals and currency symbol.
  const amount = { form, decimals: 2, suffix: store.currency.symbol };
  return (
    <>
      <CustomFormTextField {...amount} name="regularPrice" label="regular_price" isOptional />
      <div>
        <CustomFormTextField
          {...amount}
          name="price"
          label="selling_price"
          beside={<HelpButton title="selling_price" text="product_hint_sale_price" />}
        />
        {discount > 0 && (
          <Box sx={{ mt: '4px', fontSize: 14 }}>
            {translate('discount_percentage')}:{' '}
            <span style={{ color: 'var(--accent-dark)' }}>{discount.toFixed(2)}%</span>
          </Box>
        )}
      </div>
    </>
  );
}

/**
 * The label is put together from two translations and therefore goes in as finished `text`, where
 * the other fields pass a bare key.
 */
export function SkuField({ form }: Props) {
  const translate = useTranslate();
  return (
    <CustomFormTextField
      form={form}
      name="sku"
      label={{ text: `${translate('sku')} (${translate('stock_keeping_unit')})` }}
      isOptional
      beside={<HelpButton title="sku" text="product_text_sku_dialog" />}
    />
  );
}
