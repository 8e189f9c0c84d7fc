/*
 * Draws the description and, below it, one field that depends on the mode: the web address for a
 * new business, the language for an existing one. All of them read and write the form that is
 * passed in.
 */
import { Box } from '@mui/material';
import type { FormBloc } from '../../base/FormBloc.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useField } from '../../base/useField.ts';
import { CustomFormTextField, FieldLabel } from '../../widget/CustomFormTextField.tsx';
import { CustomDropDown } from '../../widget/CustomDropDown.tsx';
import { languageOf, languages, languageText } from '../places.ts';
import type { BusinessValues } from './AddBusinessMainBloc.ts';

type Props = { form: FormBloc<BusinessValues> };

/** What the business says about itself, and its page: the language, or the address while it is being created. */
export function AddBusinessStepTwo({ form, isCreateMode }: Props & { isCreateMode: boolean }) {
  const { config } = useBaseState({ name: 'add-business-step-two', className: 'AddBusinessStepTwo' });
  // The domain is only shown behind the field and isn't part of its value: for "myshop", the form
  // holds just that, without the dot and what follows.
  return (
    <>
      <CustomFormTextField form={form} name="details" label="about_your_business" isOptional lines={5} />
      {isCreateMode ? (
        <CustomFormTextField
          form={form}
          name="subDomain"
          label="business_subdomain"
          suffix={<Box sx={{ color: 'text.secondary' }}>.{config.webDomain}</Box>}
        />
      ) : (
        <LanguageField form={form} />
      )}
    </>
  );
}

/**
 * The form holds a code, the drop-down an entry of the list, so languageOf translates one way and
 * locale the other. A code that isn't listed, such as "de", shows as the first entry, yet stays in
 * the form until the user picks another.
 */
function LanguageField({ form }: Props) {
  const { translate } = useBaseState();
  const { value, onChanged } = useField(form, 'language');
  return (
    <div>
      <FieldLabel>{translate('business_text_language')}</FieldLabel>
      <CustomDropDown
        items={languages}
        idOf={({ locale }) => locale}
        label={translate('business_text_language')}
        value={languageOf(value)}
        onChanged={({ locale }) => onChanged(locale)}
      >
        {languageText}
      </CustomDropDown>
    </div>
  );
}
