/*
 * Draws the address, country and time zone, and the numbers when a business is being created. That
 * matches the bloc, which asks for at least one number only then.
 */
import type { FormBloc } from '../../base/FormBloc.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { CustomFormTextField } from '../../widget/CustomFormTextField.tsx';
import { BusinessCountryField } from '../BusinessCountryField.tsx';
import { TimezoneField } from '../LookupField.tsx';
import type { BusinessValues } from './AddBusinessMainBloc.ts';
import { DisplayedNumbers } from './DisplayedNumbers.tsx';

type Props = { form: FormBloc<BusinessValues>; isCreateMode: boolean };

/** Where a business is, and for a new one under which numbers it is reached. */
export function AddBusinessStepThree({ form, isCreateMode }: Props) {
  useBaseState({ name: 'add-business-step-three', className: 'AddBusinessStepThree' });
  // The address may stay empty, but the country is checked by the bloc. A time zone left open
  // doesn't stop a save, which then keeps that of the business.
  return (
    <>
      {isCreateMode && <DisplayedNumbers form={form} />}
      <CustomFormTextField form={form} name="address" label="address" isOptional lines={4} />
      <BusinessCountryField form={form} />
      <TimezoneField form={form} name="timezone" />
    </>
  );
}
