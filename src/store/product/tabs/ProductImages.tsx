import type { ProductTabProps } from '../ProductDetailMainBloc.ts';

/** The pictures and videos of a product. It isn't built yet. */
export const ProductImages = (_props: ProductTabProps) => null;
