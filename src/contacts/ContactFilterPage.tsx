import { Stack } from '@mui/material';
import { useTranslate } from '../base/useTranslate.ts';
import { FilterSheet, type FilterProps } from '../widget/FilterBottomSheet.tsx';
import { RadioField } from '../widget/RadioField.tsx';
import { genders, type AppliedContactFilter } from './ContactProfile.ts';
import { FunnelTagFields } from './FunnelTagFields.tsx';

/** Narrows contacts to a funnel, to tags of which they have one, and to a gender. */
export function ContactFilterPage(props: FilterProps<AppliedContactFilter>) {
  const translate = useTranslate();
  return (
    <FilterSheet {...props}>
      {(form) => (
        // As high from the start as it usually is with all tags.
        <Stack spacing={2} sx={{ minHeight: '55vh' }}>
          <FunnelTagFields form={form} />
          <RadioField form={form} name="gender" label="gender" items={[...genders, 'not_specified']}>
            {translate}
          </RadioField>
        </Stack>
      )}
    </FilterSheet>
  );
}
