import type { Close } from '../../toolkit/Navigator.ts';
import { CustomButton } from '../../widget/buttons.tsx';
import type { ProductType } from './Product.ts';

/** Asks what kind of product is to be made. It isn't built yet. */
export const ShowProductTypePopup = ({ close }: { close: Close<ProductType> }) => (
  <CustomButton onPressed={() => close('simple')}>Simple</CustomButton>
);
