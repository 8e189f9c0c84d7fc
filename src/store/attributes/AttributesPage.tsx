/*
 * Lists a store's attributes, each with the number of its options and the way they are shown.
 * Tapping a row opens that attribute for editing, while adding goes through the dialog of
 * suggestions and then straight on to the options of what was made.
 */
import { ListBloc } from '../../base/ListBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { firstCapital } from '../../toolkit/formats.ts';
import { ListPage } from '../../widget/ListPage.tsx';
import { ListRow } from '../../widget/ListRow.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import { AddAttributePage } from './AddAttributePage.tsx';
import { AddStoreProductAttributesListDialog } from './AddStoreProductAttributesListDialog.tsx';
import { ProductAttributesRepo } from './ProductAttributesRepo.ts';

/** The attributes of a store, from which products take theirs. */
export function AttributesPage({ storeData }: { storeData: StoreData }) {
  const { translate, navigate, showDialog } = useBaseState(ScreenConstants.STORE_PRODUCT_ATTRIBUTES);
  const bloc = useBloc((login) => {
    const { getProductAttribute } = login.get(ProductAttributesRepo);
    return new ListBloc(login, {
      kind: 'ATTRIBUTE',
      // The request is spread last, so its fields would win over store variables of the same name.
      load: (request) => getProductAttribute({ ...storeVariables(storeData), ...request }),
    });
  });
  /** A new attribute is of use only with options. */
  const add = async () => {
    // Closing the dialog without an attribute gives nothing, and no page opens. The second page is
    // not awaited: `add` ends as soon as the attribute exists, not when its options are done.
    const attribute = await showDialog(AddStoreProductAttributesListDialog, { storeData });
    if (attribute) void navigate(AddAttributePage, { storeData, attribute, initial: 'options' });
  };
  return (
    <ListPage
      title={translate('attributes')}
      hasSearch={false}
      bloc={bloc}
      row={({ name, options, uiElement }, { onEdit }) => (
        <ListRow
          title={name}
          subtitle={`${translate('options')}: ${options.length}`}
          detail={firstCapital(uiElement)}
          onTap={onEdit}
        />
      )}
      openEditor={(attribute) => (attribute ? navigate(AddAttributePage, { storeData, attribute }) : add())}
      missing={translate('attribute')}
      addLabel={translate('add_attribute')}
    />
  );
}
