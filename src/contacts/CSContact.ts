import { list, mapper, numberText, part, record, text, time } from '../base/records.ts';
import { SalutationGraphQlEntity } from '../common/CommonRepo.ts';
import { MediaGraphQlEntityMapper } from '../common/Media.ts';
import { FunnelGraphQlEntity } from '../crm/funnel/Funnel.ts';
import { TagGraphQlEntity } from '../crm/tag/Tag.ts';

export const ContactGraphQlEntity = record({
  id: numberText,
  name: text,
  mobileNumber: record({
    internationalFormat: text,
    callingCode: numberText,
    number: numberText,
    numberWithCallingCode: numberText,
  }),
  profilePicture: { ...MediaGraphQlEntityMapper, selection: 'url' },
  whatsapp: record({ name: text }),
});

type Wire = ReturnType<typeof ContactGraphQlEntity.fromJson>;

const toContact = <Entity extends Wire>({ mobileNumber, profilePicture, whatsapp, ...contact }: Entity) => ({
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

/** What contacts are put into, and what they are marked with. */
export const ContactFunnelGraphQlEntity = part(FunnelGraphQlEntity, 'id', 'name', 'color');
export const ContactTagGraphQlEntity = part(TagGraphQlEntity, 'id', 'name', 'color');

export const ContactProfileGraphQlEntityMapper = mapper(
  record({
    ...ContactGraphQlEntity.fields,
    salutation: SalutationGraphQlEntity,
    email: text,
    company: text,
    gender: text,
    city: text,
    address: text,
    note: text,
    funnel: ContactFunnelGraphQlEntity,
    tags: list(ContactTagGraphQlEntity),
  }),
  toContact,
);

/** A customer with everything that the business keeps about them. */
export type ContactProfile = ReturnType<typeof ContactProfileGraphQlEntityMapper.map>;

/** What can be said of a contact's gender, as the service and the texts call it. */
export const genders = ['male', 'female', 'other'] as const;

/** What a contact list is narrowed to. */
export type AppliedContactFilter = {
  readonly funnelId: string;
  readonly tagIds: readonly string[];
  readonly gender: string;
};

export const noContactFilter: AppliedContactFilter = { funnelId: '', tagIds: [], gender: '' };

export const ContactActivityGraphQlEntityMapper = mapper(
  record({ note: record({ id: numberText, note: text, author: record({ name: text }), createdAt: time }) }),
  ({ note }) => ({ ...note, author: note.author.name }),
);

/** What a member of the team has written down about a contact, as HTML. */
export type ContactActivity = ReturnType<typeof ContactActivityGraphQlEntityMapper.map>;
