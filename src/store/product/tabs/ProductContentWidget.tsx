import type { ProductTabProps } from '../ProductDetailMainBloc.ts';

/** What the buyers of a digital product get. It isn't built yet. */
export const ProductContentWidget = (_props: ProductTabProps) => null;
