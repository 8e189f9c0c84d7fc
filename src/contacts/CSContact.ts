import { mapper, numberText, record, text } from '../base/records.ts';
import { MediaGraphQlEntity, MediaGraphQlEntityMapper } from '../common/Media.ts';
import type { Funnel } from '../crm/funnel/Funnel.ts';
import type { Tag } from '../crm/tag/Tag.ts';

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
export type AppliedContactFilter = { readonly funnel?: Funnel; readonly tags?: readonly Tag[] };
