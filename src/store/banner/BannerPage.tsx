/*
 * Lists a store's banners as wide pictures that can be opened and reordered. BannerBloc adds the
 * store to each request of the list and reports a finished reordering to the analytics, with the
 * pictures in their new order. The page draws the rows and sends the user to the editor by its
 * route, with the banner to edit or with none for a new one.
 */
import { tap } from 'rxjs';
import { AnalyticsHelper } from '../../base/AnalyticsHelper.ts';
import type { LoginModule } from '../../base/AppModule.ts';
import { ListBloc } from '../../base/ListBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { CustomCardWidget } from '../../widget/cards.tsx';
import { CustomImage } from '../../widget/CustomImage.tsx';
import { ListPage } from '../../widget/ListPage.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import { BannerRepo, type StoreBanner } from './BannerRepo.ts';

class BannerBloc extends ListBloc<StoreBanner, object> {
  constructor(login: LoginModule, storeData: StoreData) {
    const store = storeVariables(storeData);
    const { getBanners, reorderBanners } = login.get(BannerRepo);
    // Defined before super but run after a reordering, when this exists. Calling it any earlier in
    // the constructor would throw.
    const track = (ids: readonly number[]) => {
      // The order holds numbers while the items' ids are text, so the map is keyed by text and
      // each id is converted for the lookup: 12 finds "12". An id that isn't among the loaded
      // items is reported without an image.
      const pictures = new Map(this.state.value.items.map(({ id, media }) => [id, media.thumbnail.size700x394]));
      const images = ids.map((id) => ({ id: String(id), image: pictures.get(String(id)) }));
      login.app.get(AnalyticsHelper).track('STORE_BANNER_REORDERED', { 'Store Banner Images': images });
    };
    super(login, {
      kind: 'STORE_BANNER',
      load: (request) => getBanners({ ...store, ...request }),
      // The tap runs when the service has answered, so a reordering that fails is not reported.
      reorder: (order) => reorderBanners({ ...store, ...order }).pipe(tap(() => track(order.ids))),
    });
  }
}

/** The banners of a store, in the order in which customers see them. */
export function BannerPage({ storeData }: { storeData: StoreData }) {
  const { translate, navigateNamed } = useBaseState(ScreenConstants.BANNER_PAGE);
  const bloc = useBloc((login) => new BannerBloc(login, storeData));
  return (
    <ListPage
      title={translate('banners')}
      hasSearch={false}
      bloc={bloc}
      row={({ media, url }, { onEdit }) => (
        <CustomCardWidget>
          <button
            disabled={!onEdit}
            aria-label={`${translate('edit_banner')} ${url}`}
            onClick={onEdit}
            style={buttonStyle}
          >
            <CustomImage media={media} width="100%" size="size700x394" style={pictureStyle} />
          </button>
        </CustomCardWidget>
      )}
      opensAlways
      openEditor={(banner) => navigateNamed('/addBanner', { storeData, banner })}
      missing={translate('banners')}
      addLabel={translate('add_banner')}
      rowHeight={0.23 * innerHeight}
    />
  );
}

const buttonStyle = { width: '100%', padding: 0, border: 0 };
/**
 * The 23vh is the same share of the window as the rowHeight of 0.23 * innerHeight given to the
 * list: 230 pixels in a window 1000 high. Change both together.
 */
const pictureStyle = { height: '23vh', aspectRatio: 'auto', borderRadius: 4 };
