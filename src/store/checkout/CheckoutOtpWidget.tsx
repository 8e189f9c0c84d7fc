/*
 * Edits two switches of a store's checkout, one for the mobile number and one for its confirmation
 * by OTP. Both belong to one bloc, so they are loaded and saved together.
 */
import { EditorBloc } from '../../base/EditorBloc.ts';
import { useBloc } from '../../base/useBloc.ts';
import { CommonStatusWidget } from '../../widget/CommonStatusWidget.tsx';
import { EditorTab } from '../../widget/EditorView.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import { CheckoutRepo } from './CheckoutRepo.ts';

/** Whether customers are asked for their mobile number, and have to confirm it. */
export function CheckoutOtpWidget({ storeData }: { storeData: StoreData }) {
  const bloc = useBloc((login) => {
    const store = storeVariables(storeData);
    const { getOtpData, updateOtpData } = login.get(CheckoutRepo);
    return new EditorBloc(login, {
      load: () => getOtpData(store),
      // With null or undefined data both switches start as off; data that exists is used
      // unchanged.
      values: (data) => data ?? { status: false, isOtpEnabled: false },
      // The store's variables stand beside `input`, which holds just the form's values.
      save: (values) => updateOtpData({ ...store, input: values }),
      event: 'CHECKOUT_MOBILE_CONFIGURED',
      // Both switches are reported, whichever of them was changed.
      properties: ({ status, isOtpEnabled }) => ({
        'Checkout Mobile Enabled': status,
        'Checkout Mobile OTP Enabled': isOtpEnabled,
      }),
    });
  });
  return (
    <EditorTab bloc={bloc} title="mobile_number" hint="checkout_hint_otp">
      <CommonStatusWidget form={bloc} name="status" hasWord={false} />
      <CommonStatusWidget
        form={bloc}
        name="isOtpEnabled"
        label="otp_verification"
        note="checkout_text_otp_verification"
        hasWord={false}
      />
    </EditorTab>
  );
}
