import type { ProductTabProps } from '../ProductDetailMainBloc.ts';

/** What a product comes in several kinds of. It isn't built yet. */
export const ProductAttributes = (_props: ProductTabProps) => null;
