import { mapper, numberText, record, text } from '../base/records.ts';
import { MediaGraphQlEntity, MediaGraphQlEntityMapper } from '../common/Media.ts';

export const ContactGraphQlEntity = record({
  id: numberText,
  name: text,
  mobileNumber: record({ internationalFormat: text }),
  profilePicture: record({ url: text }),
  whatsapp: record({ name: text }),
});

export const ContactGraphQlEntityMapper = mapper(
  ContactGraphQlEntity,
  ({ mobileNumber, profilePicture, whatsapp, ...contact }) => ({
    ...contact,
    mobile: mobileNumber,
    picture: MediaGraphQlEntityMapper.map(MediaGraphQlEntity.fromJson(profilePicture)),
    whatsAppName: whatsapp.name,
  }),
);

/** A customer, as contacts, orders, tickets and polls know them. */
export type CSContact = ReturnType<typeof ContactGraphQlEntityMapper.map>;

/** What a contact list is narrowed to. */
export type AppliedContactFilter = {
  readonly tags?: readonly { readonly id: string; readonly name: string }[];
  readonly funnels?: readonly { readonly id: string; readonly name: string }[];
};
