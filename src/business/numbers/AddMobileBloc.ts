/*
 * Turns a contact number into form values and tells EditorBloc how to load, check, save and delete
 * it. A given number is fetched again by its id, while a new one starts from the defaults. On
 * saving, the calling code is joined to the number first, and the result goes to MobileRepo.
 */
import { forkJoin, switchMap } from 'rxjs';
import type { LoginModule } from '../../base/AppModule.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import type { Checks } from '../../base/FormBloc.ts';
import type { Mobile } from '../Mobile.ts';
import { located, phoneChecks, phoneValues, withCallingCode, type PhoneValues } from '../phoneNumber.ts';
import { MobileRepo } from './MobileRepo.ts';

/**
 * A new number starts active, with call and WhatsApp support on but not available. For an existing
 * one a missing flag counts as off and an empty status as 'inactive', so the defaults of a new
 * number never leak into an old one.
 */
const mobileValues = (mobile?: Mobile) => ({
  photo: mobile?.photo ?? null,
  name: mobile?.name ?? '',
  designation: mobile?.designation ?? '',
  ...(mobile ? phoneValues(mobile) : { country: null, mobile: '' }),
  isAvailable: !!mobile?.isAvailable,
  isAvailableForCallSupport: !mobile || !!mobile.isAvailableForCallSupport,
  isAvailableForWhatsappSupport: !mobile || !!mobile.isAvailableForWhatsappSupport,
  status: mobile ? mobile.status || 'inactive' : 'active',
});

/**
 * Only null and undefined flags become ''; a false flag is reported as false.
 */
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
  constructor(
    login: LoginModule,
    edited?: Mobile,
    checks: Checks<PhoneValues> = phoneChecks('common_validation_whatsapp_number'),
  ) {
    const mobiles = login.get(MobileRepo);
    super(login, {
      item: edited,
      load: edited && (() => mobiles.getMobilesDetails({ id: edited.id })),
      values: mobileValues,
      checks,
      together: edited && [['country', 'mobile']], // that of a new number may come after it was typed
      // forkJoin waits until both have completed and fails as soon as one of them does.
      prepares: (values) => forkJoin([mobiles.uploadPhoto(values.photo), located(login, values)]),
      save: (values, mobile) =>
        withCallingCode(login, values, mobile).pipe(
          switchMap((number) => mobiles.saveMobile({ ...values, id: mobile?.id, mobile: number })),
        ),
      move: mobiles.deleteMobile,
      kind: 'CONTACT_NUMBER',
      // After a save the whole number is reported, otherwise just its id and name.
      properties: (mobile, isSaved) =>
        isSaved ? savedProperties(mobile) : { 'Contact Number Id': mobile.id, 'Contact Number Name': mobile.name },
    });
  }
}
