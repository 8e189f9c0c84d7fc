/*
 * Offers the choices by which a product list is narrowed; the sheet supplies the form, and the
 * fields only bind to it by name.
 */
import { firstCapital } from '../../toolkit/formats.ts';
import { CommonStatusWidget } from '../../widget/CommonStatusWidget.tsx';
import { DropDownField } from '../../widget/DropDownField.tsx';
import { FilterSheet, type FilterProps } from '../../widget/FilterBottomSheet.tsx';
import type { AppliedProductFilter } from './Product.ts';

/**
 * The keys are the values the filter stores. The order of the choices comes from `items`, since
 * JavaScript puts number-like keys first: 0, 1, all.
 */
const stocks: Record<string, string> = { all: 'All', 0: 'Available', 1: 'Out of Stock' };

/** Narrows a list of products. */
export const ProductFilterPage = (props: FilterProps<AppliedProductFilter>) => (
  <FilterSheet {...props}>
    {(form) => (
      <>
        <CommonStatusWidget form={form} name="archived" label="show_archived_items" hasWord={false} />
        <DropDownField form={form} name="status" label="status" items={['all', 'active', 'inactive']}>
          {firstCapital}
        </DropDownField>
        <DropDownField form={form} name="stock" label="stock" items={['all', '0', '1']}>
          {(stock) => stocks[stock]}
        </DropDownField>
      </>
    )}
  </FilterSheet>
);
