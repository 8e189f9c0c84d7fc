import type { LoginModule } from '../../base/AppModule.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import type { Mobile } from '../Mobile.ts';
import { digitsOf, phoneChecks, withCallingCode } from '../phoneNumber.ts';
import { MobileUiStateManager } from './MobileRepo.ts';

const mobileValues = (mobile?: Mobile) => ({
  photo: mobile?.photo ?? null,
  name: mobile?.name ?? '',
  designation: mobile?.designation ?? '',
  country: mobile?.callingCode ? { ...mobile.country, callingCode: mobile.callingCode } : null,
  mobile: digitsOf(mobile?.number ?? ''),
  isAvailable: !!mobile?.isAvailable,
  isAvailableForCallSupport: !mobile || !!mobile.isAvailableForCallSupport,
  isAvailableForWhatsappSupport: !mobile || !!mobile.isAvailableForWhatsappSupport,
  isActive: !mobile || mobile.status === 'active',
});

const savedProperties = (mobile: Mobile) => ({
  'Contact Number ID': mobile.id || 0,
  'Contact Number Name': mobile.name,
  'Contact Number Designation': mobile.designation,
  'Contact Number Mobile Number': mobile.mobile,
  'Contact Number Online': mobile.isAvailable ?? '',
  'Contact Number Call Support': mobile.isAvailableForCallSupport ?? '',
  'Contact Number WhatsApp Support': mobile.isAvailableForWhatsappSupport ?? '',
  'Contact Number Status': mobile.status,
});

/** Adds a number of the business, or changes and deletes the given one. */
export class AddMobileBloc extends EditorBloc<Mobile, ReturnType<typeof mobileValues>> {
  constructor(login: LoginModule, edited?: Mobile) {
    const mobiles = login.get(MobileUiStateManager);
    super(login.app, {
      item: edited,
      refresh: mobiles.getMobilesDetails,
      values: mobileValues,
      checks: phoneChecks('common_validation_whatsapp_number'),
      save: ({ isActive, ...values }, mobile) =>
        mobiles.saveMobile({
          ...values,
          id: mobile?.id,
          status: isActive ? 'active' : 'inactive',
          mobile: withCallingCode(values),
        }),
      move: mobiles.deleteMobile,
      event: 'CONTACT_NUMBER',
      properties: (mobile, isSaved) =>
        isSaved ? savedProperties(mobile) : { 'Contact Number Id': mobile.id, 'Contact Number Name': mobile.name },
    });
  }
}
