import { switchMap, tap } from 'rxjs';
import noData from '../../../../assets/images/no_products_data.png';
import { NoAnswerException } from '../../../base/AppException.ts';
import type { LoginModule } from '../../../base/AppModule.ts';
import { ListBloc } from '../../../base/ListBloc.ts';
import { useBaseState } from '../../../base/useBaseState.ts';
import { useBloc } from '../../../base/useBloc.ts';
import type { Close } from '../../../toolkit/Navigator.ts';
import { ListPage } from '../../../widget/ListPage.tsx';
import { useRolePermission } from '../../../widget/useRolePermission.ts';
import type { Product } from '../../product/Product.ts';
import { CARD_HEIGHT, ProductItemWidget } from '../../product/ProductItemWidget.tsx';
import { ProductRepo } from '../../product/ProductRepo.ts';
import { useShareProduct } from '../../product/useShareProduct.ts';
import { storeVariables } from '../../Store.ts';
import type { ChangedOrder, OrderDetailsData } from '../Order.ts';
import { OrderRepo } from '../OrderRepo.ts';
import { AddOrderItemDialog } from './AddOrderItemDialog.tsx';
import type { Add } from './OrderItemBloc.ts';

/** The products that can be added to an order. */
class OrderItemProductBloc extends ListBloc<Product> {
  /** Adds some to what the order has now, but not to what an attempt without an answer has led to: that is repeated. */
  readonly add: Add;

  constructor(login: LoginModule, order: OrderDetailsData) {
    const { getOrderProducts, getProductDetail } = login.get(ProductRepo);
    const { getOrderItemProducts } = login.get(OrderRepo);
    const store = storeVariables(order.storeData);
    super(login, {
      kind: 'PRODUCT',
      load: (request) => getOrderProducts({ ...store, ...request }),
      find: ({ id }) => getProductDetail({ ...store, id }),
    });
    /**
     * How many of each item the order had before the user added some, then what each attempt may have led to. Once one is
     * added, the page closes: whoever adds it again here repeats what had no answer.
     */
    const counts = new Map<string, number[]>();
    this.add = (id, qty, send) =>
      getOrderItemProducts(order).pipe(
        switchMap(({ products }) => {
          const now = products.find(({ productId }) => productId === id)?.qty ?? 0;
          const known = counts.get(id);
          const own = known?.includes(now) ? known : [now];
          const wanted = own[0]! + qty;
          own.push(wanted);
          counts.set(id, own);
          const forget = () => own.splice(own.lastIndexOf(wanted), 1);
          return send(wanted).pipe(tap({ error: (error) => error instanceof NoAnswerException || forget() }));
        }),
      );
  }
}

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
  const bloc = useBloc((login) => new OrderItemProductBloc(login, order));
  const share = useShareProduct();
  const add = async (product: Product) => {
    const changes = await showDialog(AddOrderItemDialog, { product, order, add: bloc.add });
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
