import { FormHelperText, Stack } from '@mui/material';
import { useRef, useState } from 'react';
import { switchMap, tap } from 'rxjs';
import { NoAnswerException } from '../../../base/AppException.ts';
import { useTranslate, type TextKey } from '../../../base/AppLocalizations.ts';
import { useShared } from '../../../base/AppModule.ts';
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
import { OrderRepo } from '../OrderRepo.ts';
import { LoadedDialog, type Held } from './LoadedDialog.tsx';
import { OrderItemBloc, type Add } from './OrderItemBloc.ts';
import { OrderItemFields, OrderItemHeader } from './OrderItemFields.tsx';

type Props = {
  product: Product;
  order: OrderDetailsData;
  /** How many of each item the order had before the user added some, then what each attempt may have led to. */
  counts: Map<string, number[]>;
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

function AddOrderItemWidget(props: Props & Held<ProductDetail> & { detail: ProductDetail }) {
  const { product, order, getLines, upToDate, state, counts, detail, close } = props;
  const translate = useTranslate();
  const { getOrderItemProducts } = useShared(OrderRepo);
  const isVariable = !['simple', 'digital'].includes(product.type);
  const lineOf = (id: string) => getLines().find(({ productId }) => productId === id);
  /** What is in the order already keeps its price. */
  const priceOf = ({ id, price }: { id: string; price: number }) => decimalText(lineOf(id)?.unitPrice ?? price);
  /** Adds some to what the order has now, but not to what an attempt without an answer has led to: that is repeated. */
  const add: Add = (id, qty, send) =>
    getOrderItemProducts(order).pipe(
      switchMap(({ products }) => {
        const now = products.find(({ productId }) => productId === id)?.qty ?? 0;
        const known = counts.get(id);
        const own = known?.includes(now) ? known : [now];
        const wanted = own[0]! + qty;
        own.push(wanted);
        counts.set(id, own);
        const forget = () => own.splice(own.lastIndexOf(wanted), 1);
        return send(wanted).pipe(tap({ error: (error) => error instanceof NoAnswerException || forget() }));
      }),
    );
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
  useListen(state, (now) => {
    if (now.state !== 'completed') return;
    const { productId, unitPrice } = bloc.values.value;
    const [latest] = now.data;
    const item = isVariable ? latest.variants.find(({ id }) => id === productId) : latest;
    if (productId && !item) bloc.set('productId', ''); // somebody has deleted that variant
    if (unitPrice === offered.current) offerPrice(item ?? latest);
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
    offerPrice(found ?? detail);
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
