import type { ProductTabProps } from '../ProductDetailMainBloc.ts';

/** The badges that a product has. It isn't built yet. */
export const ProductBadgesWidget = (_props: ProductTabProps) => null;
