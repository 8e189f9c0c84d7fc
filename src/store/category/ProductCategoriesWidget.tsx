/*
 * Shows a store's product categories as a list page, one row per category with its picture, status
 * and four product counts. The bloc made from the store data supplies the page, which calls back
 * with a category and its edit callback for each row. Opening the editor navigates to the category
 * page with the same store data, so the edit applies to the store that is listed.
 */
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { useTranslate } from '../../base/useTranslate.ts';
import { CustomTitleDescWidget } from '../../widget/cards.tsx';
import { CustomImage } from '../../widget/CustomImage.tsx';
import { ArchiveFilterSheet } from '../../widget/FilterBottomSheet.tsx';
import { ListPage } from '../../widget/ListPage.tsx';
import { ListRow } from '../../widget/ListRow.tsx';
import { ActiveStatusWidget } from '../../widget/StatusWidget.tsx';
import type { StoreData } from '../Store.ts';
import { AddProductCategoryPage } from './AddProductCategoryPage.tsx';
import { ProductCategoriesBloc } from './ProductCategoriesBloc.ts';
import type { ProductCategory } from './ProductCategory.ts';

/** The categories of a store. */
export function ProductCategoriesWidget({ storeData }: { storeData: StoreData }) {
  const { translate, navigate } = useBaseState(ScreenConstants.PRODUCT_CATEGORY_PAGE);
  // The store data is captured when the bloc is made; the request for each load is built on it.
  const bloc = useBloc((login) => new ProductCategoriesBloc(login, storeData));
  return (
    <ListPage
      title={translate('categories')}
      filterPage={ArchiveFilterSheet}
      bloc={bloc}
      row={(category, { onEdit }) => <ProductCategoryItem category={category} onTap={onEdit} />}
      openEditor={(category) => navigate(AddProductCategoryPage, { storeData, category })}
      missing={translate('categories')}
      addLabel={translate('add_category')}
      rowHeight={110}
    />
  );
}

/** A category with its picture, and with how many products are in it. */
function ProductCategoryItem({ category, onTap }: { category: ProductCategory; onTap?: () => void }) {
  const translate = useTranslate();
  // The counts are read without a null check on the object around them, so a category must come
  // with its statistics; only a single count may be null.
  const { name, media, status, categoryStatistics: counts } = category;
  // Label keys are limited to what `translate` accepts, as the type is taken from its first
  // parameter. A null count is shown as 0, so it can't be told apart from a real zero: null gives
  // "0", and 12 gives "12".
  const count = (label: Parameters<typeof translate>[0], value: number | null) => (
    <div>
      <CustomTitleDescWidget title={translate(label)} description={String(value ?? 0)} />
    </div>
  );
  return (
    <ListRow
      onTap={onTap}
      leading={<CustomImage media={media} width={85} size="size200x200" />}
      title={
        <div style={{ display: 'flex', alignItems: 'center', gap: 8 }}>
          <span style={{ flex: 1 }}>{name}</span>
          <ActiveStatusWidget status={status} />
        </div>
      }
      subtitle={
        <div style={countsStyle}>
          {count('products', counts.productCount)}
          {count('active_products', counts.activeProductCount)}
          {count('inactive_products', counts.inactiveProductCount)}
          {count('out_of_stock_products', counts.outOfStockProductCount)}
        </div>
      }
    />
  );
}

/** Where four of them don't fit, the last one stands below. */
const countsStyle = {
  display: 'flex',
  flexWrap: 'wrap',
  justifyContent: 'space-between',
  gap: 6,
  marginTop: 12,
  color: 'var(--text)',
} as const;
