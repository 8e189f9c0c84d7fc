import { FormHelperText, Stack } from '@mui/material';
import { useRef, useState } from 'react';
import { useTranslate, type TextKey } from '../../../base/AppLocalizations.ts';
import { useBloc } from '../../../base/BaseBloc.ts';
import { decimalText } from '../../../toolkit/formats.ts';
import type { Close } from '../../../toolkit/Navigator.ts';
import { useListen, useStream } from '../../../toolkit/streams.ts';
import { CustomDropDown } from '../../../widget/CustomDropDown.tsx';
import { CustomFormTextField, FieldLabel } from '../../../widget/CustomFormTextField.tsx';
import { SaveDialog } from '../../../widget/SaveDialog.tsx';
import type { AttributeOption } from '../../attributes/Attribute.ts';
import { OptionLabel } from '../../attributes/OptionColor.tsx';
import type { Product, ProductDetail } from '../../product/Product.ts';
import { ProductRepo } from '../../product/ProductRepo.ts';
import { storeVariables } from '../../Store.ts';
import type { ChangedOrder, OrderDetailsData } from '../Order.ts';
import { LoadedDialog, type Held } from './LoadedDialog.tsx';
import { OrderItemBloc } from './OrderItemBloc.ts';
import { OrderItemFields, OrderItemHeader } from './OrderItemFields.tsx';

type Props = {
  product: Product;
  order: OrderDetailsData;
  /** How many of each item the order had before the user first tried to add some. */
  counts: Map<string, number>;
  close: Close<ChangedOrder>;
};

/** Adds a product to an order, in one of its variants if it has some. */
export function AddOrderItemDialog(props: Props) {
  const { product, order, close } = props;
  const translate = useTranslate();
  return (
    <LoadedDialog
      title={translate('new_order_item')}
      order={order}
      load={(login) => login.get(ProductRepo).getProductDetails({ ...storeVariables(order.storeData), id: product.id })}
      onClose={close}
    >
      {(detail, held) => <AddOrderItemWidget {...props} {...held} detail={detail} />}
    </LoadedDialog>
  );
}

type Chosen = readonly (AttributeOption | null)[];

/** The first variant that has all the options; there is none while one is missing. */
const variantOf = ({ variants }: ProductDetail, chosen: Chosen) =>
  variants.find(({ attributes }) =>
    chosen.every((choice) => attributes.some(({ option }) => choice && option.id === choice.id)),
  );

function AddOrderItemWidget(props: Props & Held & { detail: ProductDetail }) {
  const { product, order, getLines, upToDate, renew, counts, detail, close } = props;
  const translate = useTranslate();
  const isVariable = !['simple', 'digital'].includes(product.type);
  const lineOf = (id: string) => getLines().find(({ productId }) => productId === id);
  /** What is in the order already keeps its price. */
  const priceOf = ({ id, price }: { id: string; price: number }) => decimalText(lineOf(id)?.unitPrice ?? price);
  const isFirst = useRef(true);
  const countOf = (id: string) => {
    isFirst.current = !counts.has(id);
    const count = counts.get(id) ?? lineOf(id)?.qty ?? 0;
    counts.set(id, count);
    return count;
  };
  const bloc = useBloc((login) => {
    const getItem = () => ({ productId: isVariable ? '' : product.id, unitPrice: priceOf(detail), qty: '' });
    return new OrderItemBloc(login, { order, upToDate }, getItem, countOf);
  });
  useListen(bloc.saving.states, (state) => {
    if (state.state !== 'error' || state.isUnknown) return;
    // Only what an attempt without an answer may have added must not be added once more.
    if (isFirst.current) counts.delete(bloc.values.value.productId);
    renew();
  });
  const isIncomplete = useStream(bloc.values, ({ productId }) => !productId);

  const [chosen, setChosen] = useState<Chosen>(() => detail.attributes.map(() => null));
  const isChosen = chosen.every(Boolean);
  const variant = isVariable && chosen.length > 0 ? variantOf(detail, chosen) : undefined;
  const choose = (place: number, option: AttributeOption) => {
    const options = chosen.with(place, option);
    setChosen(options);
    if (!isVariable || !options.every(Boolean) || !detail.variants.length) return;
    const found = variantOf(detail, options);
    bloc.set('productId', found?.id ?? '');
    bloc.set('unitPrice', priceOf(found ?? detail));
  };
  const isMissing = isVariable && isChosen && !variant && (!chosen.length || detail.variants.length > 0);
  const notices: [boolean, TextKey][] = [
    [isMissing, 'order_text_variant_not_available'],
    [variant?.status === 'inactive', 'order_text_variant_marked_inactive'],
    [!!variant?.isOutOfStock, 'order_text_variant_marked_out_of_stock'],
  ];
  return (
    <SaveDialog
      title={translate('new_order_item')}
      bloc={bloc}
      isIncomplete={isIncomplete}
      onSaved={close}
      onClose={close}
    >
      <Stack spacing={2}>
        <OrderItemHeader
          product={variant?.media ? { media: [variant.media] } : product}
          name={product.name}
          details={product.categories[0]?.name}
        />
        {detail.attributes.map(({ attribute, options }, place) => (
          <div key={attribute.id}>
            <FieldLabel>{attribute.name}</FieldLabel>
            <CustomDropDown
              items={options}
              idOf={({ id }) => id}
              label={attribute.name}
              value={chosen[place]}
              onChanged={(option) => choose(place, option)}
            >
              {(option) => <OptionLabel attribute={attribute} option={option} />}
            </CustomDropDown>
          </div>
        ))}
        {notices.map(
          ([isShown, text]) =>
            isShown && (
              <FormHelperText key={text} role="status" sx={{ color: '#A16207' }}>
                {translate(text)}
              </FormHelperText>
            ),
        )}
        <OrderItemFields form={bloc} currencySymbol={order.storeData.store.currency.symbol} />
        <CustomFormTextField form={bloc} name="note" label="notes" isOptional lines={5} />
      </Stack>
    </SaveDialog>
  );
}
