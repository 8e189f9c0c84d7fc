import { useBaseState } from '../../base/BaseState.ts';
import type { FormBloc } from '../../base/FormBloc.ts';
import { CustomFormTextField } from '../../widget/CustomFormTextField.tsx';
import { BusinessCountryField } from '../BusinessCountryField.tsx';
import { TimezoneField } from '../LookupField.tsx';
import type { Mobile } from '../Mobile.ts';
import type { Country, Timezone } from '../places.ts';
import { DisplayedNumbers } from './DisplayedNumbers.tsx';

/** What a form needs for the place of a business. Its numbers are changed only while it is being created. */
export type PlaceValues = {
  address: string;
  country: Country | null;
  timezone: Timezone | null;
  mobiles: readonly Mobile[];
};

type Props<Values extends PlaceValues> = { form: FormBloc<Values>; isCreateMode: boolean };

/** Where a business is, and for a new one under which numbers it is reached. */
export function BusinessStepThree<Values extends PlaceValues>({ form, isCreateMode }: Props<Values>) {
  useBaseState({ name: 'add-business-step-three', className: 'AddBusinessStepThree' });
  const fields: FormBloc<any> = form;
  return (
    <>
      {isCreateMode && <DisplayedNumbers form={fields} />}
      <CustomFormTextField form={fields} name="address" label="address" isOptional lines={4} />
      <BusinessCountryField form={fields} />
      <TimezoneField form={fields} name="timezone" />
    </>
  );
}
