import type { ProductTabProps } from '../ProductDetailMainBloc.ts';

/** The charges that a product has. It isn't built yet. */
export const ProductChargesWidget = (_props: ProductTabProps) => null;
