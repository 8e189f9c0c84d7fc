import type { ProductTabProps } from '../ProductDetailMainBloc.ts';

/** The variants of a product. It isn't built yet. */
export const ProductVariantsWidget = (_props: ProductTabProps) => null;
