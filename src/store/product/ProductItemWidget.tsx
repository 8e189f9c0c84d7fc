/*
 * Draws a product for lists: as a full card with state, badges and prices, or as a short row to
 * choose from. Both share one picture component, which takes the first medium that is neither a
 * video nor without an address, and passes on none if there is no such medium. The card keeps no
 * state; what it shows follows from the product and the store's currency. Tapping and sharing are
 * offered only when the caller gives a handler.
 */
import icDigital from '../../../assets/images/ic_digital.svg';
import icShare from '../../../assets/images/ic_share.svg';
import icVariants from '../../../assets/images/ic_variants.svg';
import { useTranslate } from '../../base/useTranslate.ts';
import { isBlank } from '../../common/Media.ts';
import { decimalText } from '../../toolkit/formats.ts';
import { CustomImage } from '../../widget/CustomImage.tsx';
import { IconWidget } from '../../widget/IconWidget.tsx';
import { lines } from '../../widget/lines.ts';
import { ListRow } from '../../widget/ListRow.tsx';
import { ActiveStatusWidget } from '../../widget/StatusWidget.tsx';
import { BadgeChip } from '../badges/BadgeChip.tsx';
import type { Store } from '../Store.ts';
import { isVideo, type Product } from './Product.ts';
import './ProductItemWidget.css';

/**
 * Only types that need pointing out have an icon. A simple product finds no entry, and its picture
 * stays without a mark.
 */
const typeIcons: Record<string, string> = { variable: icVariants, digital: icDigital };

/** How high a usual card is, in pixels. */
export const CARD_HEIGHT = 139;
/**
 * Made once for all cards rather than at each render.
 */
const twoLines = lines(2);

type Props = { product: Product; store: Store; onTap?: () => void; onShare?: (product: Product) => void };

/** A product as a card. It is plain HTML with a style sheet, since cards are made while the list is scrolled. */
export function ProductItemWidget({ product, store, onTap, onShare }: Props) {
  const translate = useTranslate();
  const { name, status, type, badges, variants, allowQty, measurementWithUnit } = product;
  const { symbol } = store.currency;
  const typeIcon = typeIcons[type];
  // Without a handler the card is a plain `div`, so the keyboard doesn't stop at something that
  // does nothing. As it may be a button, its own markup uses spans, and the share button stands
  // beside it, because HTML allows no button inside another.
  const Main = onTap ? 'button' : 'div';
  // The out-of-stock mark wins over the count: a marked product with 12 left shows the mark, not
  // the 12. A count of 0 is shown as 0, and only an unknown one as "N/A". The struck-out price
  // relies on `regularPrice` being null when there is none, which the mapper sees to; a 0 would be
  // printed by React as a stray "0".
  return (
    <div className="product">
      <Main className="product-main" onClick={onTap}>
        <span className="product-picture">
          <ProductPicture product={product} width={96} />
          {typeIcon && (
            <span className="product-type">
              <IconWidget src={typeIcon} size={14} />
            </span>
          )}
        </span>
        <span className="product-texts">
          <span className="product-head">
            <span className="product-name" style={twoLines}>
              {name}
            </span>
            <ActiveStatusWidget status={status} />
          </span>
          {product.isOutOfStock ? (
            <span className="product-missing">{translate('marked_as_out_of_stock')}</span>
          ) : (
            <span>
              {translate('stock')}: <b>{product.stock ?? 'N/A'}</b>
            </span>
          )}
          {type === 'variable' && !variants.length && (
            <span className="product-missing">{translate('product_text_empty_variant_count')}</span>
          )}
          {badges.length > 0 && (
            <span className="product-badges">
              {badges.map((badge) => (
                <BadgeChip key={badge.name} badge={badge} padding="2px 8px" />
              ))}
            </span>
          )}
          <span className="product-prices">
            {type === 'variable' && <span>{translate('starting_from')}</span>}
            <span className="product-price">{symbol + decimalText(product.price)}</span>
            {product.regularPrice && <s>{symbol + decimalText(product.regularPrice)}</s>}
            {type === 'simple' && allowQty && measurementWithUnit && <span>{measurementWithUnit}</span>}
          </span>
        </span>
      </Main>
      {onShare && (
        <button className="product-share" aria-label={`${translate('share')} ${name}`} onClick={() => onShare(product)}>
          <IconWidget src={icShare} size={20} />
        </button>
      )}
    </div>
  );
}

/** A product among those from which one is chosen. */
export const SelectProductItemWidget = ({ product, onTap }: { product: Product; onTap?: () => void }) => (
  <ListRow leading={<ProductPicture product={product} width={56} />} title={product.name} onTap={onTap} />
);

/** The first picture: a video has none, nor an address where its type isn't known. */
export const ProductPicture = ({ product, width }: { product: Pick<Product, 'media'>; width: number }) => (
  <CustomImage
    media={product.media.find((media) => !isVideo(media) && !isBlank(media))}
    size="size200x200"
    width={width}
  />
);
