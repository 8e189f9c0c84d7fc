/*
 * Offers the pictures of one product as a list and closes with the tapped one. The bloc asks the
 * repo for a page of media, takes the videos out and hands on the rest, so the rows and `open`
 * deal with pictures alone. Nothing is changed on the product itself.
 */
import { map } from 'rxjs';
import { ListBloc } from '../../base/ListBloc.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { useTranslate } from '../../base/useTranslate.ts';
import type { Media } from '../../common/Media.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { CustomCardWidget } from '../../widget/cards.tsx';
import { CustomImage } from '../../widget/CustomImage.tsx';
import { ListPage } from '../../widget/ListPage.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import { isVideo, type Product } from './Product.ts';
import { ProductRepo } from './ProductRepo.ts';

type Props = { product: Product; storeData: StoreData; close: Close<Media> };

/** Lets the user choose among the pictures of a product. */
export function SelectProductImages({ product, storeData, close }: Props) {
  const { translate } = useBaseState({ name: 'select-product-images', className: 'SelectProductImages' });
  const bloc = useBloc((login) => {
    const { getProductImages } = login.get(ProductRepo);
    const ofProduct = { ...storeVariables(storeData), productId: product.id };
    // Videos are dropped only after a page has arrived, and its other fields are passed on
    // untouched. A page of 10 with 3 videos thus brings 7 rows, and one with nothing but videos
    // brings none.
    return new ListBloc(login, {
      load: (request) =>
        getProductImages({ ...ofProduct, ...request }).pipe(
          map(({ items, ...page }) => ({ ...page, items: items.filter((media) => !isVideo(media)) })),
        ),
    });
  });
  return (
    <ListPage
      title={translate('select_image')}
      hasSearch={false}
      bloc={bloc}
      row={(media, { onTap }) => <SelectProductImageListItemWidget media={media} onTap={onTap} />}
      open={close}
      empty={translate('no_images_found')}
    />
  );
}

/**
 * The translated label gives the button a name for screen readers, since it holds nothing but a
 * picture.
 */
function SelectProductImageListItemWidget({ media, onTap }: { media: Media; onTap?: () => void }) {
  const translate = useTranslate();
  return (
    <CustomCardWidget>
      <button aria-label={translate('image')} onClick={onTap} style={pictureStyle}>
        <CustomImage media={media} width={200} size="size500x500" />
      </button>
    </CustomCardWidget>
  );
}

/**
 * Takes away the browser's own look of a button, so that just the picture is seen.
 */
const pictureStyle = { display: 'block', margin: 'auto', padding: 0, border: 0, background: 'none' };
