import { FormHelperText, Stack } from '@mui/material';
import { useRef, useState } from 'react';
import type { TextKey } from '../../../base/AppLocalizations.ts';
import { useBloc } from '../../../base/useBloc.ts';
import { useTranslate } from '../../../base/useTranslate.ts';
import { decimalText } from '../../../toolkit/formats.ts';
import type { Close } from '../../../toolkit/Navigator.ts';
import { useListen, useStream } from '../../../toolkit/streams.ts';
import { CustomFormTextField } from '../../../widget/CustomFormTextField.tsx';
import { SaveDialog } from '../../../widget/SaveDialog.tsx';
import { OptionDropDown } from '../../attributes/OptionDropDown.tsx';
import type { Product, ProductDetail } from '../../product/Product.ts';
import { ProductRepo } from '../../product/ProductRepo.ts';
import { storeVariables } from '../../Store.ts';
import type { ChangedOrder, OrderDetailsData } from '../Order.ts';
import { LoadedDialog, type Held } from './LoadedDialog.tsx';
import { OrderItemBloc, type Add } from './OrderItemBloc.ts';
import { OrderItemFields, OrderItemHeader } from './OrderItemFields.tsx';

type Props = {
  product: Product;
  order: OrderDetailsData;
  /** Adds some of an item to those that the order has by then. */
  add: Add;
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

/** The ids of the chosen options, by those of their attributes: others may change which of these the product has. */
type Chosen = Readonly<Record<string, string>>;

/** What is chosen of each attribute. */
const choicesOf = ({ attributes }: ProductDetail, chosen: Chosen) =>
  attributes.map(({ attribute, options }) => options.find(({ id }) => id === chosen[attribute.id]));

/** The first variant that has all that is chosen; there is none while a choice is missing, or without any attribute. */
function variantOf(detail: ProductDetail, chosen: Chosen) {
  const choices = choicesOf(detail, chosen);
  if (!choices.length) return undefined;
  return detail.variants.find(({ attributes }) =>
    choices.every((choice) => attributes.some(({ option }) => option.id === choice?.id)),
  );
}

function AddOrderItemWidget(props: Props & Held<ProductDetail> & { detail: ProductDetail }) {
  const { product, order, getLines, upToDate, state, add, detail, close } = props;
  const translate = useTranslate();
  const isVariable = !['simple', 'digital'].includes(product.type);
  const lineOf = (id: string) => getLines().find(({ productId }) => productId === id);
  /** What is in the order already keeps its price. */
  const priceOf = ({ id, price }: { id: string; price: number }) => decimalText(lineOf(id)?.unitPrice ?? price);
  const bloc = useBloc((login) => {
    const getItem = () => ({ productId: isVariable ? '' : product.id, unitPrice: priceOf(detail), qty: '' });
    return new OrderItemBloc(login, { order, upToDate }, getItem, add);
  });
  /** The price that was offered last. Whoever has typed another one keeps that. */
  const offered = useRef(bloc.values.value.unitPrice);
  const offerPrice = (item: { id: string; price: number }) => {
    offered.current = priceOf(item);
    bloc.set('unitPrice', offered.current);
  };
  /** Takes the variant that is chosen of a product, or the product where that has none. Gives what has the price. */
  const take = (latest: ProductDetail, options: Chosen) => {
    const item = isVariable ? variantOf(latest, options) : latest;
    bloc.set('productId', item?.id ?? '');
    return item ?? latest;
  };
  const [chosen, setChosen] = useState<Chosen>({});
  useListen(state, (now) => {
    if (now.state !== 'completed') return;
    const item = take(now.data[0], chosen);
    if (bloc.values.value.unitPrice === offered.current) offerPrice(item);
  });
  const choose = (attribute: string, option: string) => {
    const options = { ...chosen, [attribute]: option };
    setChosen(options);
    if (detail.variants.length && choicesOf(detail, options).every(Boolean)) offerPrice(take(detail, options));
  };
  const isIncomplete = useStream(bloc.values, ({ productId }) => !productId);

  const choices = choicesOf(detail, chosen);
  const variant = variantOf(detail, chosen);
  const isMissing = isVariable && choices.every(Boolean) && !variant && (!choices.length || detail.variants.length > 0);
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
        {detail.attributes.map(({ attribute, options }) => (
          <OptionDropDown
            key={attribute.id}
            attribute={attribute}
            options={options}
            chosenId={chosen[attribute.id]}
            onChosen={(id) => choose(attribute.id, id)}
          />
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
