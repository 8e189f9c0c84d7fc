/*
 * Gathers the four theme editors as tabs of one page. Fonts, branding and product view work on
 * `storeData` and have their own forms; the colour tab takes the session instead, because its web
 * view needs the token. Each tab carries its own screen entry besides the one of the page as a
 * whole.
 */
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import type { Session } from '../../session/SessionRepo.ts';
import type { StoreData } from '../../store/Store.ts';
import { TabbedPage } from '../../widget/TabbedPage.tsx';
import { BrandingPage } from './BrandingPage.tsx';
import { ColorPage } from './ColorPage.tsx';
import { FontPage } from './FontPage.tsx';
import { ProductViewPage } from './ProductViewPage.tsx';

/** How the store looks to its customers. */
export function ThemePage({ storeData, session }: { storeData: StoreData; session: Session }) {
  // Called only for the page's own screen name; nothing it returns is needed here.
  useBaseState({ name: 'theme-page', className: 'ThemePage' });
  return (
    <TabbedPage
      title="theme"
      maySend
      tabs={[
        { label: 'fonts', screen: ScreenConstants.ADD_STORE_FONT_PAGE, page: <FontPage storeData={storeData} /> },
        {
          label: 'branding',
          screen: ScreenConstants.STORE_BRANDING_PAGE,
          page: <BrandingPage storeData={storeData} />,
        },
        {
          label: 'color',
          screen: { name: 'color-page', className: 'ColorPage' },
          page: <ColorPage session={session} />,
        },
        {
          label: 'view',
          screen: ScreenConstants.STORE_PRODUCT_VIEW_PAGE,
          page: <ProductViewPage storeData={storeData} />,
        },
      ]}
    />
  );
}
