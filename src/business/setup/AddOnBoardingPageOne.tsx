/*
 * Shows the first page of the setup and makes the AddOnBoardingBloc that both pages work on.
 * Continuing starts form.creating, which already saves the business; when that succeeds, the
 * second page opens with the same form, so the values entered here are at hand there.
 */
import { Box, Stack } from '@mui/material';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { useUiState } from '../../base/useUiState.ts';
import { useInFront } from '../../toolkit/NavigatorView.tsx';
import { useStream } from '../../toolkit/streams.ts';
import { useAwaited } from '../../toolkit/useStay.ts';
import { CustomButton } from '../../widget/buttons.tsx';
import { CustomFormTextField } from '../../widget/CustomFormTextField.tsx';
import type { Business } from '../Business.ts';
import { BusinessCountryField } from '../BusinessCountryField.tsx';
import { FirstCurrencyField } from '../LookupField.tsx';
import { MobileField } from '../PhoneNumberField.tsx';
import { AddOnBoardingBloc } from './AddOnBoardingBloc.ts';
import { AddOnBoardingPageTwo } from './AddOnBoardingPageTwo.tsx';
import { OnBoardingPanel } from './OnBoardingPanel.tsx';

/** Asks a new owner about the business, in place of the home page. */
export function AddOnBoardingPageOne({ business }: { business: Business }) {
  const { translate, navigate } = useBaseState({
    name: 'add-on-boarding-one-page',
    className: 'AddOnBoardingPageOne',
    recordedAs: 'Biz Setup One',
  });
  const form = useBloc((login) => new AddOnBoardingBloc(login, business));
  // Only the calling code is picked from the values, to stand before the number as in "+91".
  // Without a country it is undefined, and no prefix is drawn.
  const callingCode = useStream(form.values, ({ country }) => country?.callingCode);
  const isInFront = useInFront();
  // Whether the page is in front is asked when the save is done, not when it starts. Otherwise the
  // second page could open on top of another one to which the user has moved on meanwhile.
  const isSaving = useUiState(form.creating.states, () => {
    if (isInFront()) void navigate(AddOnBoardingPageTwo, { form });
  });
  // Country and currency may still be null when the user continues: the bloc then takes the local
  // ones, and refuses the form if no currency is found that way either.
  return (
    <OnBoardingPanel
      title={translate('business_text_for_setup')}
      isSaving={useAwaited(isSaving)}
      buttons={
        <CustomButton isLoading={isSaving} onPressed={form.creating.start}>
          {translate('continue')}
        </CustomButton>
      }
    >
      <Stack spacing={2}>
        <CustomFormTextField form={form} name="name" label="business_name" />
        <CustomFormTextField form={form} name="details" label="about_your_business" isOptional lines={5} />
        <BusinessCountryField form={form} />
        <MobileField
          form={form}
          label="whatsapp_number"
          prefix={callingCode && <Box sx={{ color: 'grey.600' }}>+{callingCode}</Box>}
        />
        <FirstCurrencyField form={form} />
      </Stack>
    </OnBoardingPanel>
  );
}
