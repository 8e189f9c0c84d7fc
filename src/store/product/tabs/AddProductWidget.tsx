import type { Changed } from '../../../base/EditorBloc.ts';
import type { Close } from '../../../toolkit/Navigator.ts';
import type { Product } from '../Product.ts';
import type { ProductTabProps } from '../ProductDetailMainBloc.ts';

/** The product itself. It isn't built yet. */
export const AddProductWidget = (_props: ProductTabProps & { close: Close<Changed<Product>> }) => null;
