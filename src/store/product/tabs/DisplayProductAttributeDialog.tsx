/*
 * Asks for one option of an attribute and assigns the attribute with it to a product. The dialog
 * and its form both watch `rest`, so name, options and the current choice follow a reload while
 * the dialog is open. Saving runs through the `assign` function from the props, and its `true`
 * becomes the result with which the dialog closes.
 */
import { Stack } from '@mui/material';
import type { BehaviorSubject, Observable } from 'rxjs';
import type { LoginModule } from '../../../base/AppModule.ts';
import type { Action } from '../../../base/BaseBloc.ts';
import { FormBloc } from '../../../base/FormBloc.ts';
import { useBaseState } from '../../../base/useBaseState.ts';
import { useBloc } from '../../../base/useBloc.ts';
import type { Close } from '../../../toolkit/Navigator.ts';
import { useStream } from '../../../toolkit/streams.ts';
import { DropDownField } from '../../../widget/DropDownField.tsx';
import { SaveDialog } from '../../../widget/SaveDialog.tsx';
import type { Attribute, AttributeOption } from '../../attributes/Attribute.ts';
import { OptionLabel } from '../../attributes/OptionColor.tsx';

type Assign = (attribute: Attribute, isAssigned: boolean, optionId?: string) => Observable<true>;
/** The attributes that a product doesn't have, and whether it has variants. */
export type Rest = { readonly others: readonly Attribute[]; readonly hasVariants: boolean };
type Props = {
  attribute: Attribute;
  /** As they were loaded last: the attribute may have other options by now. */
  rest: BehaviorSubject<Rest | null>;
  assign: Assign;
  close: Close<true>;
};

/**
 * Falls back to the attribute the dialog was opened with, both before anything is loaded (`rest`
 * is null) and when the attribute is no longer among the others. The dialog thus has a name and
 * options to show in either case.
 */
const latest = (attribute: Attribute, rest: Rest | null) =>
  rest?.others.find(({ id }) => id === attribute.id) ?? attribute;

class AssignOptionBloc extends FormBloc<{ option: AttributeOption | null }> {
  readonly saving: Action<void, true>;

  constructor(login: LoginModule, { attribute, rest, assign }: Props) {
    super(
      login,
      { option: null },
      { option: (option) => (option ? undefined : 'product_validation_attribute_option') },
    );
    // The validator above refuses null, so a submitted form has an option; `?.` is there for the
    // type, which still allows null.
    this.saving = this.submits(({ option }) => assign(attribute, true, option?.id));
    // A `BehaviorSubject` emits its current value on subscription, so the choice is held against
    // the offered options from the start and again after each load.
    this.listen(rest, (loaded) => this.keepOffered('option', latest(attribute, loaded).options));
  }
}

/** A product that has variants gets another attribute with the option that all of them have. */
export function DisplayProductAttributeDialog(props: Props) {
  const { rest, close } = props;
  // Searches by the id of the attribute from the props, which stays the same while the loaded
  // object may be replaced.
  const attribute = useStream(rest, (loaded) => latest(props.attribute, loaded));
  const { translate } = useBaseState();
  const bloc = useBloc((login) => new AssignOptionBloc(login, props));
  return (
    <SaveDialog
      title={translate('product_title_attribute_dialog')}
      action="apply"
      bloc={bloc}
      onSaved={close}
      onClose={close}
    >
      <Stack spacing={2}>
        <div>{translate('product_hint_attribute')}</div>
        <b>{attribute.name}</b>
        <DropDownField form={bloc} name="option" label="option" items={attribute.options}>
          {(option) => <OptionLabel attribute={attribute} option={option} />}
        </DropDownField>
      </Stack>
    </SaveDialog>
  );
}
