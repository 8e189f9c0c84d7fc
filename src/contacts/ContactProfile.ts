import { list, mapper, numberText, record, text, time } from '../base/records.ts';
import { SalutationGraphQlEntity } from '../common/CommonRepo.ts';
import { ContactGraphQlEntity, toContact } from '../common/CSContact.ts';

/** A funnel, into which contacts are put, or a tag, with which they are marked. */
export const GroupGraphQlEntity = record({ id: numberText, name: text, color: text });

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
    funnel: GroupGraphQlEntity,
    tags: list(GroupGraphQlEntity),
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
