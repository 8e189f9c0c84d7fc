import type { LoginModule } from '../../base/AppModule.ts';
import { useBloc } from '../../base/BaseBloc.ts';
import { useBaseState } from '../../base/BaseState.ts';
import { ListBloc } from '../../base/ListBloc.ts';
import { ListMainBloc } from '../../base/ListMainBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { firstCapital } from '../../toolkit/formats.ts';
import { ListPage } from '../../widget/ListPage.tsx';
import { ListRow } from '../../widget/ListRow.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import { AddAttributePage } from './AddAttributePage.tsx';
import { AddStoreProductAttributesListDialog } from './AddStoreProductAttributesListDialog.tsx';
import type { Attribute, AttributeDetails } from './Attribute.ts';
import { StoreProductAttributesUiStateManager } from './ProductAttributesRepo.ts';

class AttributesBloc extends ListBloc<Attribute, object> {
  constructor(login: LoginModule, storeData: StoreData) {
    const { getProductAttribute } = login.get(StoreProductAttributesUiStateManager);
    super(new ListMainBloc({}), {
      load: (request) => getProductAttribute({ ...storeVariables(storeData), ...request }),
    });
  }
}

/** The attributes of a store, from which products take theirs. */
export function AttributesPage({ storeData }: { storeData: StoreData }) {
  const { translate, navigate, showDialog } = useBaseState(ScreenConstants.STORE_PRODUCT_ATTRIBUTES);
  const bloc = useBloc((login) => new AttributesBloc(login, storeData));
  const openEditor = async (attribute?: Attribute) => {
    if (attribute) return navigate(AddAttributePage, { storeData, attribute });
    const added = await showDialog(AddStoreProductAttributesListDialog, { storeData });
    if (added) void addOptions(added.item);
    return added;
  };
  /** A new attribute is of use only with options. */
  const addOptions = async (attribute: AttributeDetails) => {
    const changed = await navigate(AddAttributePage, { storeData, attribute, initial: 'options' });
    if (changed) bloc.follow(changed);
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
      openEditor={openEditor}
      missing={translate('attribute')}
      addLabel={translate('add_attribute')}
    />
  );
}
