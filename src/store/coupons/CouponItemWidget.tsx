/*
 * Draws one coupon as a list row, with the code, visibility mark and status on top and the
 * discount, usage and expiry below. The component holds no state of its own; the current time and
 * language come from hooks, and a tap is handed to the caller.
 */
import icCheckCircle from '../../../assets/images/ic_check_circle.svg';
import { useNow } from '../../base/useNow.ts';
import { useLanguage, useTranslate } from '../../base/useTranslate.ts';
import { decimalText, getRelativesTime } from '../../toolkit/formats.ts';
import { CustomTitleDescWidget } from '../../widget/cards.tsx';
import { IconWidget } from '../../widget/IconWidget.tsx';
import { ListRow } from '../../widget/ListRow.tsx';
import { ActiveStatusWidget } from '../../widget/StatusWidget.tsx';
import type { Coupons } from './Coupons.ts';

/**
 * The currency is passed in because a coupon holds only the bare discount value.
 */
type Props = { coupon: Coupons; currencySymbol: string; onTap?: () => void };

/** A coupon in the list: its code and state, what it gives, how often it was used and until when it can be. */
export function CouponItemWidget({ coupon, currencySymbol, onTap }: Props) {
  const translate = useTranslate();
  const language = useLanguage();
  // One moment serves both the word "expired" or "expires" and the relative time beside it, so the
  // two can't contradict each other. A coupon that ends exactly now still counts as expiring.
  const now = useNow();
  const { code, status, visibleOnStore, discountType, discountValue, uses, maxUses, expiryDate } = coupon;
  // Only the type 'percentage' gets a percent sign; any other type is shown as money with the
  // currency in front. For the usage, 3 uses without a limit read "3 / ∞", but a limit of 0 reads
  // "3 / 0", because only a missing limit counts as endless.
  const discount = decimalText(discountValue);
  return (
    <ListRow
      onTap={onTap}
      title={
        <div style={{ display: 'flex', alignItems: 'center', gap: 8 }}>
          <span style={{ flex: 1 }}>{code}</span>
          {visibleOnStore && (
            <span role="img" aria-label={translate('visible_on_store')} style={visibleStyle}>
              <IconWidget src={icCheckCircle} size={20} />
            </span>
          )}
          <ActiveStatusWidget status={status} />
        </div>
      }
      subtitle={
        <div style={detailsStyle}>
          <CustomTitleDescWidget
            title={translate('discount')}
            description={discountType === 'percentage' ? `${discount} %` : `${currencySymbol} ${discount}`}
          />
          <CustomTitleDescWidget title={translate('used')} description={`${uses ?? ''} / ${maxUses ?? '∞'}`} />
          {expiryDate && (
            <CustomTitleDescWidget
              title={translate(expiryDate < now ? 'expired' : 'expires')}
              description={getRelativesTime(expiryDate, now, language)}
            />
          )}
        </div>
      }
    />
  );
}

const visibleStyle = { display: 'flex', color: 'var(--success)' };
/**
 * Fixed shares keep the columns aligned from row to row, even where a coupon has no expiry date
 * and the last one is empty. In a row 206 pixels wide, the two gaps take 16 and the columns get
 * 50, 50 and 90.
 */
const detailsStyle = {
  display: 'grid',
  gridTemplateColumns: '5fr 5fr 9fr',
  columnGap: 8,
  marginTop: 8,
  color: 'var(--text)',
};
