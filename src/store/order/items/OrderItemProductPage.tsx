import { useState } from 'react';
import noData from '../../../../assets/images/no_products_data.png';
import { useBloc } from '../../../base/useBloc.ts';
import { useBaseState } from '../../../base/useBaseState.ts';
import { ListBloc } from '../../../base/ListBloc.ts';
import type { Close } from '../../../toolkit/Navigator.ts';
import { ListPage } from '../../../widget/ListPage.tsx';
import { useRolePermission } from '../../../widget/useRolePermission.ts';
import type { Product } from '../../product/Product.ts';
import { CARD_HEIGHT, ProductItemWidget } from '../../product/ProductItemWidget.tsx';
import { ProductRepo } from '../../product/ProductRepo.ts';
import { useShareProduct } from '../../product/useShareProduct.ts';
import { storeVariables } from '../../Store.ts';
import type { ChangedOrder, OrderDetailsData } from '../Order.ts';
import { AddOrderItemDialog } from './AddOrderItemDialog.tsx';

type Props = { order: OrderDetailsData; close: Close<ChangedOrder> };

/** Lets the user find what is added to an order. It closes once that is done. */
export function OrderItemProductPage({ order, close }: Props) {
  const { translate, showDialog } = useBaseState({
    name: 'add-order-item-product-widget',
    className: 'AddOrderItemProductWidget',
    module: 'ORDER_ITEM',
  });
  const { storeData } = order;
  const ifAllowed = useRolePermission();
  const bloc = useBloc((login) => {
    const { getOrderProducts, getProductDetail } = login.get(ProductRepo);
    return new ListBloc(login, {
      kind: 'PRODUCT',
      load: (request) => getOrderProducts({ ...storeVariables(storeData), ...request }),
      find: ({ id }) => getProductDetail({ ...storeVariables(storeData), id }),
    });
  });
  const share = useShareProduct();
  // Once an item is added, this page closes. So whoever adds one again here repeats what had no answer.
  const [counts] = useState(() => new Map<string, number[]>());
  const add = async (product: Product) => {
    const changes = await showDialog(AddOrderItemDialog, { product, order, counts });
    if (changes) close(changes);
  };
  return (
    <ListPage
      title={translate('add_order_item')}
      bloc={bloc}
      row={(product, { onTap }) => (
        <ProductItemWidget product={product} store={storeData.store} onTap={onTap} onShare={share} />
      )}
      rowHeight={CARD_HEIGHT}
      open={(product) => ifAllowed('upsert', () => void add(product))()}
      empty={`${translate('common_text_no_products_data_in_category')} ${translate('common_text_add_products')}`}
      picture={noData}
    />
  );
}
