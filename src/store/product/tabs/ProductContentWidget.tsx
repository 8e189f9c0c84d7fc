/*
 * Lists the contents of a digital product, each with its picture, its name and a button that opens
 * its file. A ListBloc loads the rows, and tapping one hands it to the page that also adds new
 * contents. That editor gets the product and store data along with the content.
 */
import OpenInNew from '@mui/icons-material/OpenInNew';
import { ListBloc } from '../../../base/ListBloc.ts';
import { useBaseState } from '../../../base/useBaseState.ts';
import { useBloc } from '../../../base/useBloc.ts';
import { useTranslate } from '../../../base/useTranslate.ts';
import { CustomImage } from '../../../widget/CustomImage.tsx';
import { ListRow } from '../../../widget/ListRow.tsx';
import { ListView } from '../../../widget/ListView.tsx';
import { useLaunchURL } from '../../../widget/useLaunchURL.ts';
import { storeVariables } from '../../Store.ts';
import { AddProductContentPage } from '../media/AddProductContentPage.tsx';
import type { ProductContent } from '../Product.ts';
import type { ProductTabProps } from './ProductTabProps.ts';
import { ProductRepo } from '../ProductRepo.ts';

/** What the buyers of a digital product get. */
export function ProductContentWidget({ product, storeData }: ProductTabProps) {
  const { translate, navigate } = useBaseState();
  const bloc = useBloc((login) => {
    const { getProductContents } = login.get(ProductRepo);
    return new ListBloc(login, {
      kind: 'PRODUCT_CONTENT',
      // The list's request is spread last, so its keys win if they share a name with the store's
      // or the product's.
      load: (request) => getProductContents({ ...storeVariables(storeData), productId: product.id, ...request }),
    });
  });
  const launchURL = useLaunchURL();
  return (
    <ListView
      bloc={bloc}
      row={(content, { onEdit }) => (
        <ProductContentItemWidget content={content} onTap={onEdit} onView={() => void launchURL(content.file.url)} />
      )}
      openEditor={(content) => navigate(AddProductContentPage, { storeData, product, content })}
      missing={translate('content')}
      addLabel={translate('add_content')}
    />
  );
}

/**
 * `onTap` may be left out, since the list decides whether a row can be edited. `onView` is
 * required: a file can be opened either way.
 */
type ItemProps = { content: ProductContent; onTap?: () => void; onView: () => void };

/**
 * Editing and viewing are separate actions: the row takes `onTap`, while the button in its
 * trailing slot takes `onView`. The button's spoken label includes the content's name, as the
 * visible word is the same in each row.
 */
function ProductContentItemWidget({ content: { name, thumb }, onTap, onView }: ItemProps) {
  const translate = useTranslate();
  return (
    <ListRow
      leading={<CustomImage media={thumb} size="size100x100" width={48} />}
      title={name}
      trailing={
        <button
          className="list-row-button"
          aria-label={`${translate('view')} ${name}`}
          onClick={onView}
          style={viewStyle}
        >
          <OpenInNew />
          {translate('view')}
        </button>
      }
      onTap={onTap}
    />
  );
}

/**
 * Inline styles win over the rules of the `list-row-button` class unless those are marked
 * important. The automatic width makes room for a word beside the icon.
 */
const viewStyle = {
  width: 'auto',
  padding: '0 12px',
  gap: 6,
  borderRadius: 20,
  fontSize: 12,
  color: 'var(--grey-600)',
};
