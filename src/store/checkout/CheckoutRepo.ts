import { catchError, throwError, type Observable } from 'rxjs';
import { AppException } from '../../base/AppException.ts';
import { flag, needed, number, numberText, orElse, record, text } from '../../base/records.ts';
import { LOAD_FAILED, UPDATE_FAILED } from '../../graphql/GraphQlClient.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { STORE } from '../Store.ts';

/** What a buyer can be asked for, in the order of the form. These names are English in every language. */
export const checkoutFormFields = {
  isName: 'Name',
  isEmail: 'Email',
  isAddress: 'Address',
  isAddressLine1: 'Address Line 1',
  isAddressLine2: 'Address Line 2',
  isLandmark: 'Landmark',
  isLocality: 'Locality',
  isCity: 'City',
  isState: 'State',
  isCountry: 'Country',
  isPincode: 'Pincode',
  isNote: 'Note',
};
export type CheckoutFormField = keyof typeof checkoutFormFields;

const forEachField = <const T>(value: T) =>
  Object.fromEntries(Object.keys(checkoutFormFields).map((field) => [field, value])) as Record<CheckoutFormField, T>;

const isOn = orElse(flag, false);
/** From which amount on a store takes orders. */
const MinOrderGraphQlEntity = record({ id: numberText, amount: number, note: text });
/** What the buyer is asked for. */
const FormDataGraphQlEntity = record({ id: numberText, ...forEachField(isOn) });
export const noForm = FormDataGraphQlEntity.fromJson(null);
const CheckoutSettingsGraphQlEntity = record({ id: numberText, note: text });
const WhatsAppCheckoutDataGraphQlEntity = record({
  id: numberText,
  status: isOn,
  channel: text,
  whatsappCustomerNumber: text,
});
/** Whether the buyer is asked for a mobile number, and whether that is checked with a one-time password. */
const CheckoutOtpDataGraphQlEntity = record({ status: isOn, isOtpEnabled: isOn });

/** Who receives the orders: the service's own number ("dravik") or one of the business's ("customer"). */
export type WhatsAppCheckoutData = ReturnType<typeof WhatsAppCheckoutDataGraphQlEntity.fromJson>;

/** Without a message of the service, these saves fail in the words of a load. */
const failAsLoad =
  <Request extends unknown[], T>(save: (...request: Request) => Observable<T>) =>
  (...request: Request) =>
    save(...request).pipe(
      catchError((error: unknown) => {
        const isSilent = error instanceof AppException && error.message === UPDATE_FAILED;
        return throwError(() => (isSilent ? new AppException(LOAD_FAILED) : error));
      }),
    );

/** Each store has one record of every kind. Before its first save that is empty. */
export class CheckoutRepo extends GraphQlSource {
  getMinOrderDetails = this.asks('checkoutMinimumOrder', STORE, MinOrderGraphQlEntity);
  updateMinOrderDetails = failAsLoad(
    this.sends(
      'upsertCheckoutMinimumOrder',
      { input: { ...STORE, id: 'ID', amount: 'Float', note: 'String' } },
      needed(MinOrderGraphQlEntity),
    ),
  );
  getFormData = this.asks('checkoutForm', STORE, FormDataGraphQlEntity);
  updateFormData = this.sends(
    'upsertCheckoutForm',
    { input: { ...STORE, id: 'ID', ...forEachField('Boolean') } },
    needed(FormDataGraphQlEntity),
  );
  getCheckoutSettings = this.asks('checkoutSettings', STORE, CheckoutSettingsGraphQlEntity);
  updateCheckoutSettings = this.sends(
    'upsertCheckoutSettings',
    { input: { ...STORE, id: 'ID', note: 'String' } },
    needed(CheckoutSettingsGraphQlEntity),
  );
  getWhatsAppCheckoutData = this.asks('checkoutChannel', STORE, WhatsAppCheckoutDataGraphQlEntity);
  updateWhatsAppCheckoutData = this.sends(
    'upsertCheckoutChannel',
    { input: { ...STORE, status: 'Boolean', channel: 'String!', whatsappCustomerNumber: 'String' } },
    needed(WhatsAppCheckoutDataGraphQlEntity),
  );
  getOtpData = this.asks('checkoutMobile', STORE, CheckoutOtpDataGraphQlEntity);
  updateOtpData = failAsLoad(
    this.sends(
      'upsertCheckoutMobile',
      { ...STORE, input: { status: 'Boolean!', isOtpEnabled: 'Boolean!' } },
      needed(CheckoutOtpDataGraphQlEntity),
    ),
  );
}
