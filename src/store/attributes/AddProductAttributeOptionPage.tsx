/*
 * Edits one option of an attribute, in one of two forms that depend on how the attribute is shown.
 * For a colour palette the user picks a colour and may name it; for the other kinds there is a
 * single value, which also becomes the label. The bloc checks and saves label and value together,
 * and the colour field writes both of them into the bloc at once.
 */
import Done from '@mui/icons-material/Done';
import { Box } from '@mui/material';
import { useId } from 'react';
import type { LoginModule } from '../../base/AppModule.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import { required } from '../../base/FormBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { useField } from '../../base/useField.ts';
import { colorToHexString } from '../../common/AppUtils.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { CustomFormTextField, FieldLabel } from '../../widget/CustomFormTextField.tsx';
import { EditorView } from '../../widget/EditorView.tsx';
import { ErrorText } from '../../widget/fields.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import type { AttributeDetails, AttributeOption } from './Attribute.ts';
import { ColorButton } from './ColorButton.tsx';
import { optionColor } from './OptionColor.tsx';
import { ProductAttributesRepo } from './ProductAttributesRepo.ts';

/** The usual colours, as they are stored. */
const palette = {
  Red: '#EF4444',
  Orange: '#F97316',
  Amber: '#F59E0B',
  Yellow: '#EAB308',
  Lime: '#84CC16',
  Green: '#22C55E',
  Emerald: '#10B981',
  Teal: '#14B8A6',
  Cyan: '#06B6D4',
  'Light Blue': '#0EA5E9',
  Blue: '#3B82F6',
  Indigo: '#6366F1',
  Violet: '#8B5CF6',
  Purple: '#A855F7',
  Fuchsia: '#D946EF',
  Pink: '#EC4899',
  Rose: '#F43F5E',
  Brown: '#795548',
  Gray: '#9E9E9E',
  White: '#ffffff',
  Black: '#000000',
};

type Values = { label: string; value: string };
/**
 * Without `option` the page adds a new one to `attribute`, which must already have an id.
 */
type Props = {
  storeData: StoreData;
  attribute: AttributeDetails;
  option?: AttributeOption;
  close: Close<AttributeOption>;
};

/**
 * Holds label and value for both forms, though the plain one shows only the value.
 */
class AddAttributeOptionBloc extends EditorBloc<AttributeOption, Values> {
  constructor(login: LoginModule, { storeData, attribute, option }: Props) {
    // Saving and deleting both need to know the store and the attribute; the option's own id is
    // added in each call.
    const scope = { ...storeVariables(storeData), attributeId: attribute.id };
    const { addProductAttributeOption, deleteProductAttributeOption } = login.get(ProductAttributesRepo);
    // Decides which checks apply. A plain option has no check on its label, because the user never
    // sees that field and it is filled in on saving.
    const isColor = attribute.uiElement === 'color-palette';
    super(login, {
      item: option,
      // Trimmed here as in `save` below, so spaces around a stored value do not count as a change.
      values: (edited) => ({ label: edited?.label.trim() ?? '', value: edited?.value.trim() ?? '' }),
      checks: {
        label: isColor ? required('please_provide_valid_color_name') : undefined,
        value: required(isColor ? 'please_select_color' : 'please_provide_valid_value'),
      },
      save: (values, edited) => {
        // True for every colour too, whose label the user sets separately. A plain option whose
        // value changes from "S" to "Small" gets the label "Small", while one saved with its value
        // as it was keeps a label that differs from it. A new plain option has no earlier value to
        // match, so its label is copied from the value.
        const isUntouched = isColor || values.value === edited?.value.trim();
        const input = isUntouched ? values : { ...values, label: values.value }; // a plain option is called as it is
        return addProductAttributeOption({ ...scope, id: edited?.id, input });
      },
      move: ({ id }) => deleteProductAttributeOption({ ...scope, id }),
      kind: 'ATTRIBUTE_OPTION',
      // The label is left out unless the option has been saved.
      properties: ({ id, label, value }, isSaved) => ({
        'Attribute Id': attribute.id,
        'Attribute Option Id': id,
        ...(isSaved && { 'Attribute Option Label': label }),
        'Attribute Option Value': value,
      }),
    });
  }
}

/** Adds an option to an attribute, or edits the given one. Closes with what was done. */
export function AddProductAttributeOptionPage(props: Props) {
  const { attribute, option, close } = props;
  // The same test as in the bloc, and the two must agree: otherwise the form could lack the field
  // for which the bloc demands a value.
  const isColor = attribute.uiElement === 'color-palette';
  useBaseState({ name: 'add-product-attribute-option-page', className: 'AddProductAttributeOptionPage' });
  useBaseState(
    isColor
      ? {
          name: 'add-product-attribute-option-color-widget',
          className: 'AddProductAttributeOptionColorWidget',
          module: 'PRODUCT_ATTRIBUTE',
        }
      : ScreenConstants.ADD_PRODUCT_ATTRIBUTE_OPTION_WIDGET,
  );
  // The bloc receives all the props, though it reads neither `close` nor anything of the page's
  // state.
  const bloc = useBloc((login) => new AddAttributeOptionBloc(login, props));
  return (
    <EditorView
      bloc={bloc}
      title={option ? 'edit_option' : 'add_option'}
      actions={{ delete: ['remove_option', 'common_text_confirm_remove_option', 'delete'] }}
      close={close}
    >
      {isColor ? (
        <>
          <ColorField bloc={bloc} />
          <CustomFormTextField form={bloc} name="label" label="color_name" />
        </>
      ) : (
        <CustomFormTextField form={bloc} name="value" label="value" />
      )}
    </EditorView>
  );
}

/** One of the usual colours, or one that is mixed. Its name goes with it, until the user gives it another. */
function ColorField({ bloc }: { bloc: AddAttributeOptionBloc }) {
  // A swatch is ticked only if the value equals the palette's text exactly, letter case included,
  // which is why the palette holds colours just as they are stored.
  const { translate } = useBaseState();
  const { value, error } = useField(bloc, 'value');
  const id = useId();
  // Each choice replaces the label, even one typed by hand, so that an old name never stays with a
  // new colour. A name typed afterwards remains until the next choice.
  const choose = (name: string, color: string) => {
    bloc.set('label', name);
    bloc.set('value', color);
  };
  // A mixed colour has no name of its own, so the same text serves as label and value, which also
  // satisfies the check that a colour has a name.
  const mixed = (color: string) => choose(colorToHexString(color), colorToHexString(color));
  return (
    <div>
      <FieldLabel id={id}>{translate('color')}</FieldLabel>
      <Box role="radiogroup" aria-labelledby={id} sx={{ display: 'flex', flexWrap: 'wrap', gap: 1 }}>
        {Object.entries(palette).map(([name, color]) => (
          <Box
            key={name}
            component="button"
            type="button"
            role="radio"
            aria-label={name}
            aria-checked={value === color}
            onClick={() => choose(name, color)}
            style={{ background: color }}
            sx={swatchStyle}
          >
            {value === color && <Done sx={{ color: 'white', filter: 'drop-shadow(0 0 1px black)' }} />}
          </Box>
        ))}
        <ColorButton
          label={translate('custom')}
          color={value.startsWith('#') ? optionColor(value) : '#ff0000'}
          onColorSelected={mixed}
        />
      </Box>
      <ErrorText error={error} />
    </div>
  );
}

/**
 * Read only when the field renders, after the whole module has run, so it can stand below its use.
 */
const swatchStyle = { width: 40, height: 40, p: 0, border: '1px solid var(--grey-300)', borderRadius: '50%' };
