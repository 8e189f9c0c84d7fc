/*
 * Loads a product by its id and shows it in tabs chosen by its type. Until the load has completed,
 * a plain app bar with the name known beforehand stands above the placeholder; then the tabbed
 * page takes over with a title of its own. All possible tabs are described in one table, and the
 * layout for the type picks from it and sets the order. The reviews tab has its own list state,
 * which its filter button shares.
 */
import { useState } from 'react';
import { ListMainBloc } from '../../base/ListMainBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useLoaded } from '../../base/useBloc.ts';
import { useKnown } from '../../base/useKnown.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { useStream } from '../../toolkit/streams.ts';
import { DravikAppBar } from '../../widget/DravikAppBar.tsx';
import { FilterButton } from '../../widget/FilterButton.tsx';
import { SortIconWidget } from '../../widget/SortIconWidget.tsx';
import { TabbedPage } from '../../widget/TabbedPage.tsx';
import { UiStateWidget } from '../../widget/UiStateWidget.tsx';
import { FormWidgetShimmer, TabBarShimmer } from '../../widget/states.tsx';
import type { AppliedReviewFilter } from '../reviews/Review.ts';
import { ReviewFilterPage } from '../reviews/ReviewFilterPage.tsx';
import { ReviewsTab } from '../reviews/ReviewListView.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import type { Product } from './Product.ts';
import { ProductRepo } from './ProductRepo.ts';
import { AddProductWidget } from './tabs/AddProductWidget.tsx';
import { ProductAttributes } from './tabs/ProductAttributes.tsx';
import { ProductBadgesWidget } from './tabs/ProductBadgesWidget.tsx';
import { ProductChargesWidget } from './tabs/ProductChargesWidget.tsx';
import { ProductContentWidget } from './tabs/ProductContentWidget.tsx';
import { ProductImages } from './tabs/ProductImages.tsx';
import { ProductSimpleStockWidget } from './tabs/ProductSimpleStockWidget.tsx';
import { ProductVariantsWidget } from './tabs/ProductVariantsWidget.tsx';
import { ProductVariantStockWidget } from './tabs/ProductVariantStockWidget.tsx';

type Props = {
  storeData: StoreData;
  /** What is known of the product; it is loaded anew. */
  product: { readonly id: string; readonly name?: string };
  /**
   * The tab to open first. Each layout below contains 'stock', so it can be asked for whatever the
   * product's type is.
   */
  initial?: 'stock';
  /**
   * Passed on to the edit tab alone; the other tabs aren't given a way to close the page.
   */
  close: Close<Product>;
};

/** A product with all that belongs to it. */
export function ProductDetailsPage({ storeData, product: { id, name }, ...rest }: Props) {
  useBaseState(ScreenConstants.PRODUCT_DETAILS_PAGE);
  const loaded = useLoaded((login) => login.get(ProductRepo).getProductDetail({ ...storeVariables(storeData), id }));
  // Decides only whether the plain app bar is drawn. If loading fails, the bar therefore stays
  // above the error instead of leaving the page without a title.
  const isLoaded = useStream(loaded.state, ({ state }) => state === 'completed');
  const placeholder = (
    <>
      <TabBarShimmer />
      <FormWidgetShimmer />
    </>
  );
  return (
    <>
      {!isLoaded && <DravikAppBar title={name} line={false} />}
      <UiStateWidget loaded={loaded} placeholder={placeholder}>
        {(product) => <ProductTabs product={product} storeData={storeData} {...rest} />}
      </UiStateWidget>
    </>
  );
}

/** The tabs of each type of product. */
const layouts = {
  simple: ['edit', 'media', 'badges', 'charges', 'stock', 'reviews'],
  variable: ['edit', 'media', 'badges', 'attributes', 'variants', 'charges', 'stock', 'reviews'],
  digital: ['edit', 'media', 'badges', 'charges', 'stock', 'content', 'reviews'],
} as const;

function ProductTabs({ product, storeData, initial, close }: Omit<Props, 'product'> & { product: Product }) {
  const [main] = useState(() => new ListMainBloc({}));
  // Made once and kept across renders; made anew each time, it would lose the filter the user has
  // set. It starts out narrowed to this product, and the filter button and the reviews list both
  // use this one object, which is how a chosen filter reaches the list.
  const [reviews] = useState(
    () => new ListMainBloc<AppliedReviewFilter>({ productId: product.id, productName: product.name }),
  );

  // The title and the tabs go by `known`, while the layout and the first reviews filter go by
  // `product` as it was loaded.
  const known = useKnown('PRODUCT', product);
  const tab = { product: known, storeData, main };
  // A type that has no layout is treated as simple. 'variable' gives eight tabs, 'digital' seven,
  // and an unknown word the six of a simple product.
  const layout = layouts[product.type as keyof typeof layouts] ?? layouts.simple;
  // Describes the tabs of all types at once. That costs little, because a React element does
  // nothing until it is rendered: a simple product never mounts its variants page. The stock entry
  // compares the layout rather than the type, so an unknown type gets the simple stock page along
  // with the simple layout.
  const tabs = {
    edit: { screen: ScreenConstants.ADD_PRODUCT_WIDGET, page: <AddProductWidget {...tab} close={close} /> },
    media: {
      screen: ScreenConstants.PRODUCT_IMAGES_PAGE,
      page: <ProductImages {...tab} />,
      actions: <SortIconWidget main={main} />,
    },
    badges: { screen: ScreenConstants.PRODUCT_BADGES_WIDGET, page: <ProductBadgesWidget {...tab} /> },
    attributes: {
      screen: ScreenConstants.PRODUCT_ATTRIBUTE_WIDGET,
      page: <ProductAttributes {...tab} />,
      actions: <SortIconWidget main={main} />,
    },
    variants: { screen: ScreenConstants.PRODUCT_VARIANT_WIDGET, page: <ProductVariantsWidget {...tab} /> },
    charges: { screen: ScreenConstants.PRODUCT_CHARGE_PAGE, page: <ProductChargesWidget {...tab} /> },
    stock:
      layout === layouts.variable
        ? { screen: ScreenConstants.PRODUCT_VARIANT_STOCK_WIDGET, page: <ProductVariantStockWidget {...tab} /> }
        : { screen: ScreenConstants.PRODUCT_STOCK_WIDGET, page: <ProductSimpleStockWidget {...tab} /> },
    content: { screen: ScreenConstants.PRODUCT_CONTENT_WIDGET, page: <ProductContentWidget {...tab} /> },
    reviews: {
      screen: ScreenConstants.PRODUCT_REVIEWS_WIDGET,
      page: <ReviewsTab main={reviews} storeData={storeData} about="product" />,
      actions: (
        <FilterButton main={reviews} filterPage={(sheet) => <ReviewFilterPage {...sheet} storeData={storeData} />} />
      ),
    },
  };
  // Each name in the layout is both the tab's label and its key in `tabs`, so a new tab needs the
  // same word in both places.
  return (
    <TabbedPage
      title={{ text: known.name }}
      isPinned
      initial={initial}
      tabs={layout.map((label) => ({ label, ...tabs[label] }))}
    />
  );
}
