/*
 * Shows the form for an attribute's name and the way customers pick its options. The bloc holds
 * the two values, fills them from the attribute or the preset, checks them and saves them through
 * the repo. A new attribute gets the form alone; an existing one gets it as the first of two tabs,
 * beside the list of its options.
 */
import { Stack } from '@mui/material';
import { useId, useState } from 'react';
import type { LoginModule } from '../../base/AppModule.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import { required } from '../../base/FormBloc.ts';
import { ListMainBloc } from '../../base/ListMainBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { useField } from '../../base/useField.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { BaseWhatsAppCheckoutWidget } from '../../widget/cards.tsx';
import { CustomFormTextField, FieldLabel } from '../../widget/CustomFormTextField.tsx';
import { EditorTab, EditorView } from '../../widget/EditorView.tsx';
import { ErrorText } from '../../widget/fields.tsx';
import { SortIconWidget } from '../../widget/SortIconWidget.tsx';
import { TabbedPage } from '../../widget/TabbedPage.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import type { AttributeDetails, ProductAttributePresets } from './Attribute.ts';
import { ProductAttributesRepo } from './ProductAttributesRepo.ts';
import { StoreProductAttributeOptionsPage } from './StoreProductAttributeOptionsPage.tsx';

/** How customers choose an option. */
const uiElements = [
  ['radio', 'radio_button', 'attributes_hint_radio_button'],
  ['dropdown', 'drop_down', 'attributes_hint_drop_down'],
  ['color-palette', 'color', 'attributes_hint_color_palette'],
] as const;

type Values = { name: string; uiElement: string };

/**
 * Connects the form to the repo: it says where values begin, what they must satisfy, and which
 * calls save or remove the attribute.
 */
class AddCustomiseAttributeDetailBloc extends EditorBloc<AttributeDetails, Values> {
  constructor(login: LoginModule, { storeData, attribute, preset }: Props) {
    const store = storeVariables(storeData);
    const { upsertProductAttribute, moveAttribute } = login.get(ProductAttributesRepo);
    super(login, {
      item: attribute,
      // Called without an item, this starts from the given attribute, and without that from the
      // preset: one named "Size" with "radio" fills in both fields. `??` passes over null and
      // undefined only, so an attribute whose name is empty keeps the empty name and does not take
      // the preset's.
      values: (edited = attribute) => ({
        name: edited?.name.trim() ?? preset?.name ?? '',
        uiElement: edited?.uiElement.trim() ?? preset?.uiElement ?? '',
      }),
      checks: { name: required('please_provide_valid_name'), uiElement: required('common_text_select_option') },
      untrimmed: ['name'],
      // The id is undefined for a new attribute, and the same call then serves to make it.
      save: (values, edited) => upsertProductAttribute({ ...store, id: edited?.id, input: values }),
      // Only the item's id is sent, together with the ids of its business and store.
      move: ({ id }) => moveAttribute({ ...store, id }),
      kind: 'ATTRIBUTE',
      // The id goes out as a number after a save and unchanged otherwise, so readers of these
      // properties meet both forms.
      properties: ({ id, name, uiElement }, isSaved) => ({
        'Store Attribute Id': isSaved ? Number(id) : id,
        'Store Attribute Name': name,
        'Store Attribute UI Element': uiElement,
      }),
    });
  }
}

/**
 * Without `attribute` the page makes a new one. `preset` has an effect only then, and `initial`
 * only when there is an attribute, because a new one has no tabs.
 */
type Props = {
  storeData: StoreData;
  attribute?: AttributeDetails;
  /** What a new attribute begins with. */
  preset?: ProductAttributePresets;
  /** The tab that is open at first. */
  initial?: 'details' | 'options';
  close: Close<AttributeDetails>;
};

/** Makes an attribute, or edits the given one and its options. Closes with what was done. */
export function AddAttributePage(props: Props) {
  const { storeData, attribute, initial, close } = props;
  // With tabs, this names the screen around them and each tab names its own; without them, the
  // page itself goes by the name of the details screen.
  const { translate } = useBaseState(
    attribute
      ? ScreenConstants.TAB_ADD_STORE_PRODUCT_ATTRIBUTES
      : ScreenConstants.CUSTOMISE_ADD_STORE_PRODUCT_ATTRIBUTES,
  );
  const bloc = useBloc((login) => new AddCustomiseAttributeDetailBloc(login, props));
  // One list bloc is shared by the options page and the sort button in its tab, so that the button
  // acts on the list in sight. The initialiser keeps the same bloc over all renders, and the hook
  // must stay above the early return below, since hooks have to run in the same order each time.
  const [options] = useState(() => new ListMainBloc({}));
  const fields = (
    <>
      <CustomFormTextField form={bloc} name="name" label="name" />
      <UiElementField bloc={bloc} />
    </>
  );
  // Options are stored under the id of their attribute, so there can be no options tab before the
  // first save.
  if (!attribute)
    return (
      <EditorView bloc={bloc} title="add_attribute" close={close}>
        {fields}
      </EditorView>
    );
  // The title uses the attribute as it was passed in, so it does not follow what the user types. A
  // nameless attribute is called by the translated word for one.
  return (
    <TabbedPage
      title={{ text: `${translate('edit')} ${attribute.name || translate('attribute')}` }}
      initial={initial}
      isPinned
      tabs={[
        {
          label: 'details',
          screen: ScreenConstants.CUSTOMISE_ADD_STORE_PRODUCT_ATTRIBUTES,
          page: (
            <EditorTab
              bloc={bloc}
              actions={{ delete: ['delete_attribute', 'attributes_text_confirm_delete', 'delete'] }}
              close={close}
            >
              {fields}
            </EditorTab>
          ),
        },
        {
          label: 'options',
          screen: ScreenConstants.STORE_PRODUCT_ATTRIBUTES_OPTIONS,
          page: <StoreProductAttributeOptionsPage storeData={storeData} attribute={attribute} main={options} />,
          actions: <SortIconWidget main={options} />,
        },
      ]}
    />
  );
}

/**
 * The first entry of each row in `uiElements` is the code that is saved; the other two are
 * translation keys.
 */
function UiElementField({ bloc }: { bloc: AddCustomiseAttributeDetailBloc }) {
  const { translate } = useBaseState();
  // A stored code that equals none of the three leaves every card unselected.
  const { value, error, onChanged } = useField(bloc, 'uiElement');
  const id = useId();
  return (
    <div role="radiogroup" aria-labelledby={id}>
      <FieldLabel id={id}>{translate('attribute_interface')}</FieldLabel>
      <Stack spacing="12px">
        {uiElements.map(([code, title, hint]) => (
          <BaseWhatsAppCheckoutWidget
            key={code}
            title={translate(title)}
            isSelected={value === code}
            onTap={() => onChanged(code)}
          >
            <div style={{ fontSize: 12, color: 'var(--text-secondary)' }}>{translate(hint)}</div>
          </BaseWhatsAppCheckoutWidget>
        ))}
      </Stack>
      <ErrorText error={error} />
    </div>
  );
}
