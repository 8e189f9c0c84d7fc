import { distinctUntilChanged, filter, type Observable } from 'rxjs';
import type { Checks } from '../../base/FormBloc.ts';
import { decimalText } from '../../toolkit/formats.ts';
import type { Product, Variants } from './Product.ts';

/** What is typed of a product and of each of its variants alike. */
export const detailsOf = (item?: Partial<Product | Variants>) => ({
  regularPrice: decimalText(item?.regularPrice),
  price: decimalText(item?.price),
  sku: item?.sku ?? '',
  isOutOfStock: item?.isOutOfStock ?? false,
  manageInventory: item?.manageInventory ?? false,
  status: item?.status || 'active',
});
export type Details = ReturnType<typeof detailsOf>;

/** The same as it is once it is saved. */
export const savedDetails = ({ price, regularPrice, sku, isOutOfStock, manageInventory, status }: Details) => ({
  price: Number(price),
  regularPrice: Number(regularPrice) || null,
  sku,
  isOutOfStock,
  manageInventory,
  status,
});

type Prices = Pick<Details, 'price' | 'regularPrice'>;

/** How much less than usual is paid, in percent. It is 0 when there are no two prices to compare. */
export function discountOf({ price, regularPrice }: Prices) {
  const [asked, usual] = [Number(price), Number(regularPrice)];
  return asked > 0 && usual > 0 ? ((usual - asked) / usual) * 100 : 0;
}

/** Emits when the price has to be looked at: it may be wrong only because the regular one was changed. */
export const changedPrices = (values: Observable<Prices>) =>
  values.pipe(
    filter(({ price }) => !!price),
    distinctUntilChanged((one, other) => one.price === other.price && one.regularPrice === other.regularPrice),
  );

export const detailChecks: Checks<Prices> = {
  price: (price, prices) => {
    if (!(Number(price) > 0)) return 'product_validation_price';
    if (discountOf(prices) >= 0) return undefined;
    const usual = decimalText(Number(prices.regularPrice));
    return (translate) => translate('product_validation_selling_price') + usual + translate('or_less');
  },
};
