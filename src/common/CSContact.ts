import { mapper, numberText, record, text } from '../base/records.ts';
import { pictureOf } from './Media.ts';

export const ContactGraphQlEntity = record({
  id: numberText,
  name: text,
  mobileNumber: record({
    internationalFormat: text,
    callingCode: numberText,
    number: numberText,
    numberWithCallingCode: numberText,
  }),
  profilePicture: pictureOf('url'),
  whatsapp: record({ name: text }),
});

type Wire = ReturnType<typeof ContactGraphQlEntity.fromJson>;

export const toContact = <Entity extends Wire>({ mobileNumber, profilePicture, whatsapp, ...contact }: Entity) => ({
  ...contact,
  mobile: mobileNumber,
  picture: profilePicture,
  whatsAppName: whatsapp.name,
});

export const ContactGraphQlEntityMapper = mapper(ContactGraphQlEntity, toContact);

/** A customer, as orders, tickets, polls and reminders know them. */
export type CSContact = ReturnType<typeof ContactGraphQlEntityMapper.map>;

/** What a contact is called: by the first of these names that is there. */
export const getUserName = ({ name, whatsAppName, mobile }: CSContact) =>
  name.trim() || whatsAppName.trim() || mobile.internationalFormat || mobile.number;
