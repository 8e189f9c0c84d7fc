/*
 * Lists the options of one attribute and lets them be opened, added and put in order. The bloc
 * loads and reorders through the repo, and ListView draws its items; a tap on a row or the add
 * button leads to the editor page. The screen has no frame of its own and gets its main bloc from
 * the caller.
 */
import { ListBloc } from '../../base/ListBloc.ts';
import type { ListMainBloc } from '../../base/ListMainBloc.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { ListRow } from '../../widget/ListRow.tsx';
import { ListView } from '../../widget/ListView.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import { AddProductAttributeOptionPage } from './AddProductAttributeOptionPage.tsx';
import type { AttributeDetails } from './Attribute.ts';
import { OptionColor } from './OptionColor.tsx';
import { ProductAttributesRepo } from './ProductAttributesRepo.ts';

type Props = { storeData: StoreData; attribute: AttributeDetails; main: ListMainBloc<object> };

/** What customers can choose from. */
export function StoreProductAttributeOptionsPage({ storeData, attribute, main }: Props) {
  const { translate, navigate } = useBaseState();
  const bloc = useBloc((login) => {
    // Both requests need the store and the attribute, but the list supplies only the page or the
    // new order. The scope is fixed when the bloc is built and merged into each request.
    const scope = { ...storeVariables(storeData), attributeId: attribute.id };
    const { getProductAttributeOptions, reorderAttributeOption } = login.get(ProductAttributesRepo);
    return new ListBloc(login, {
      main,
      kind: 'ATTRIBUTE_OPTION',
      load: (request) => getProductAttributeOptions({ ...scope, ...request }),
      reorder: (order) => reorderAttributeOption({ ...scope, ...order }),
    });
  });
  // In a palette the value is a colour, so it is drawn as a disc and the label serves as the
  // title. For other attributes the value itself is the title.
  const isColor = attribute.uiElement === 'color-palette';
  return (
    <ListView
      bloc={bloc}
      row={({ label, value }, { onEdit }) => (
        <ListRow
          leading={isColor && <OptionColor value={value} size={40} />}
          title={isColor ? label : value}
          onTap={onEdit}
        />
      )}
      opensAlways
      openEditor={(option) => navigate(AddProductAttributeOptionPage, { storeData, attribute, option })}
      missing={translate('options')}
      addLabel={translate('add_option')}
    />
  );
}
