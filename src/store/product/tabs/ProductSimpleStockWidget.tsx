import type { ProductTabProps } from '../ProductDetailMainBloc.ts';

/** The stock of a product without variants. It isn't built yet. */
export const ProductSimpleStockWidget = (_props: ProductTabProps) => null;
