import { map } from 'rxjs';
import { useTranslate } from '../../base/AppLocalizations.ts';
import type { LoginModule } from '../../base/AppModule.ts';
import { useBloc } from '../../base/BaseBloc.ts';
import { useBaseState } from '../../base/BaseState.ts';
import { ListBloc } from '../../base/ListBloc.ts';
import { ListMainBloc } from '../../base/ListMainBloc.ts';
import type { Media } from '../../common/Media.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { CustomCardWidget } from '../../widget/cards.tsx';
import { CustomImage } from '../../widget/CustomImage.tsx';
import { ListPage } from '../../widget/ListPage.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import { isVideo, type Product } from './Product.ts';
import { ProductRepo } from './ProductRepo.ts';

type Props = { product: Product; storeData: StoreData; close: Close<Media> };

/** The pictures of a product, but not its videos. */
class ProductPicturesBloc extends ListBloc<Media, object> {
  constructor(login: LoginModule, { product, storeData }: Props) {
    const { getProductImages } = login.get(ProductRepo);
    const ofProduct = { ...storeVariables(storeData), productId: product.id };
    super(new ListMainBloc({}), {
      load: (request) =>
        getProductImages({ ...ofProduct, ...request }).pipe(
          map(({ items, ...page }) => ({ ...page, items: items.filter((media) => !isVideo(media)) })),
        ),
    });
  }
}

/** Lets the user choose among the pictures of a product. */
export function SelectProductImages(props: Props) {
  const { translate } = useBaseState({ name: 'select-product-images', className: 'SelectProductImages' });
  const bloc = useBloc((login) => new ProductPicturesBloc(login, props));
  return (
    <ListPage
      title={translate('select_image')}
      hasSearch={false}
      bloc={bloc}
      row={(media, { onTap }) => <SelectProductImageListItemWidget media={media} onTap={onTap} />}
      open={props.close}
      empty={translate('no_images_found')}
    />
  );
}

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

const pictureStyle = { display: 'block', margin: 'auto', padding: 0, border: 0, background: 'none' };
