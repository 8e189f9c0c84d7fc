import { Box } from '@mui/material';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { getUserName } from '../../common/CSContact.ts';
import { decimalText } from '../../toolkit/formats.ts';
import { CustomAnimatedScale } from '../../widget/cards.tsx';
import { ProfilePicture } from '../../widget/CustomImage.tsx';
import { lines } from '../../widget/lines.ts';
import { PriceWidget } from '../../widget/PriceWidget.tsx';
import { UiStateWidget } from '../../widget/UiStateWidget.tsx';
import { orderStatuses, paymentStatuses } from '../order/OrderStatus.ts';
import { ProductPicture } from '../product/ProductItemWidget.tsx';
import type { StoreData } from '../Store.ts';
import { DashboardBloc } from './DashboardBloc.ts';
import { DashboardFrame } from './DashboardFrame.tsx';
import {
  DashboardCard,
  DashboardHeading,
  DashboardMainCardWidget,
  DashboardShimmerWidget,
} from './DashboardMainCardWidget.tsx';
import type { TopCustomer, TopProduct } from './StoreDashBoardData.ts';
import { TopFigures, TopListWidget } from './TopListWidget.tsx';

/** How the store sells in a period. */
export function DashboardPage({ storeData }: { storeData: StoreData }) {
  const { translate, navigateNamed } = useBaseState({
    name: 'dashboard-widget-page',
    className: 'DashboardWidget',
    recordedAs: 'Dashboard',
  });
  const bloc = useBloc((login) => new DashboardBloc(login, storeData));
  const { symbol } = storeData.store.currency;
  return (
    <DashboardFrame bloc={bloc}>
      <UiStateWidget loaded={bloc.counters} placeholder={<DashboardShimmerWidget />}>
        {([data, { TimeSeriesChart }]) => (
          <>
            <DashboardMainCardWidget title={translate('analytics')} counters={data.counters} />
            <DashboardMainCardWidget
              title={translate('payment_status')}
              counters={data.orderByPaymentStatus}
              statuses={paymentStatuses}
            />
            <DashboardMainCardWidget
              title={translate('order_status')}
              counters={data.orderByStatus}
              statuses={orderStatuses}
            />
            <TopListWidget title="top_product" loaded={bloc.topProducts} height={180}>
              {(product) => (
                <TopSellingProductItemWidget
                  product={product}
                  symbol={symbol}
                  onTap={() => void navigateNamed('/productDetails', { storeData, product })}
                />
              )}
            </TopListWidget>
            <TopListWidget title="top_customer" loaded={bloc.topCustomers} height={130}>
              {(customer) => <TopCustomerItemWidget customer={customer} symbol={symbol} />}
            </TopListWidget>
            <DashboardHeading title={translate('revenue')} />
            <DashboardCard height={310}>
              <TimeSeriesChart
                height={310}
                dotColor="black"
                points={data.orderRevenueChart}
                describe={(revenue) => `Revenue:${decimalText(revenue)} ${symbol}`}
              />
            </DashboardCard>
            <DashboardHeading title={translate('sales')} />
            <DashboardCard height={310}>
              <TimeSeriesChart height={310} points={data.orderCountChart} describe={(orders) => `Sales:${orders}`} />
            </DashboardCard>
          </>
        )}
      </UiStateWidget>
    </DashboardFrame>
  );
}

type ProductProps = { product: TopProduct; symbol: string; onTap: () => void };

const TopSellingProductItemWidget = ({ product, symbol, onTap }: ProductProps) => (
  <CustomAnimatedScale onTap={onTap}>
    <Box sx={{ p: '12px', textAlign: 'start', fontSize: 14 }}>
      <Box sx={{ display: 'flex', gap: '12px' }}>
        <ProductPicture product={product} width={80} />
        <div style={{ minWidth: 0 }}>
          <div style={{ ...lines(2), marginBottom: 6, fontWeight: 500 }}>{product.name}</div>
          <PriceWidget price={product.price} currencySymbol={symbol} textStyle={priceStyle} />
          {product.measurementWithUnit && (
            <Box component="span" sx={{ color: 'text.secondary' }}>{`/${product.measurementWithUnit}`}</Box>
          )}
        </div>
      </Box>
      <TopFigures label="sales" count={product.sales} revenue={product.revenue} currencySymbol={symbol} />
    </Box>
  </CustomAnimatedScale>
);

const priceStyle = { fontSize: 16, color: 'var(--primary)' };

function TopCustomerItemWidget({ customer, symbol }: { customer: TopCustomer; symbol: string }) {
  const name = getUserName(customer);
  return (
    <Box sx={{ p: '12px', fontSize: 14 }}>
      <Box sx={{ display: 'flex', alignItems: 'center', gap: '12px', fontWeight: 500 }}>
        <ProfilePicture media={customer.picture} name={name} />
        {name}
      </Box>
      <TopFigures label="orders" count={customer.orders} revenue={customer.revenue} currencySymbol={symbol} />
    </Box>
  );
}
