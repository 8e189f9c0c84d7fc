import type { ProductTabProps } from '../ProductDetailMainBloc.ts';

/** The stock of each variant of a product. It isn't built yet. */
export const ProductVariantStockWidget = (_props: ProductTabProps) => null;
