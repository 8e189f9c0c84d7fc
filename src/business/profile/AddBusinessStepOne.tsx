/*
 * Draws the logo, cover and name fields, each tied by its name to the form that is passed in,
 * which holds the values. The logo uses the ready-made PictureField, while the cover is put
 * together here, because it is wide and has its own rule for when it can be tapped.
 */
import type { FormBloc } from '../../base/FormBloc.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { AddImageWidget } from '../../widget/AddImageWidget.tsx';
import { CustomFormTextField, FieldLabel } from '../../widget/CustomFormTextField.tsx';
import { PictureField } from '../../widget/PictureField.tsx';
import { usePicture } from '../../widget/usePicture.tsx';
import type { BusinessValues } from './AddBusinessMainBloc.ts';

type Props = { form: FormBloc<BusinessValues> };

/** How the business presents itself: its logo, its cover and its name. */
export function AddBusinessStepOne({ form }: Props) {
  useBaseState({ name: 'add-business-step-one', className: 'AddBusinessStepOne' });
  return (
    <>
      <PictureField form={form} name="logo" label="profile_image" hint="business_text_logo_hint" />
      <CoverField form={form} />
      <CustomFormTextField form={form} name="name" label="business_name" />
    </>
  );
}

/** A cover that the service keeps has to be removed before another one is chosen. */
function CoverField({ form }: Props) {
  const { translate } = useBaseState();
  // The ratio is given here and again to the widget below, so the two have to change together.
  // Only a picture with an id loses its tap; one without an id can be replaced directly.
  const { media, isPreparing, select, remove } = usePicture({ form, name: 'cover' }, 16 / 9);
  return (
    <div>
      <FieldLabel>{translate('cover_image')}</FieldLabel>
      <AddImageWidget
        media={media}
        isLoading={isPreparing}
        label={translate('cover_image')}
        width="100%"
        ratio={16 / 9}
        onTap={media?.id ? undefined : select}
        onRemove={remove}
      />
    </div>
  );
}
