import type { TextKey } from '../base/AppLocalizations.ts';
import { required, type FormOf } from '../base/FormBloc.ts';
import { ColorPickerWidget, getColorFromCode } from './ColorPickerWidget.tsx';
import { CustomFormTextField } from './CustomFormTextField.tsx';

/** The colours that badges, tags and funnels can have, by the names that the service knows. */
const badgeColors = ['grey', 'red', 'pink', 'purple', 'indigo', 'blue', 'cyan', 'green', 'lime', 'amber', 'orange'];

export type Colored = { readonly name: string; readonly color: string };

/** What the editor of a coloured item starts with. A colour that can't be chosen any more has to be replaced. */
export const coloredValues = ({ name, color }: Colored = { name: '', color: '' }): Colored => ({
  name,
  color: badgeColors.includes(color) ? color : '',
});

export const coloredChecks = {
  name: required('please_provide_valid_name'),
  color: required('please_select_color'),
};

export const ColoredFields = ({ form, label = 'name' }: { form: FormOf<Colored>; label?: TextKey }) => (
  <>
    <CustomFormTextField form={form} name="name" label={label} />
    <ColorPickerWidget form={form} name="color" colors={badgeColors} />
  </>
);

/** The colour of an item, in front of its row. */
export const ColorMark = ({ color }: { color: string }) => (
  <span style={{ flex: 'none', width: 20, height: 20, borderRadius: 4, background: getColorFromCode(color) }} />
);
