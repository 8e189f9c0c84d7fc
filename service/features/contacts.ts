/*
 * Serves a business's contacts: it lists and filters them, adds, edits and deletes them, and fills
 * in the fields that clients see. A stored contact holds plain ids for its funnel, tags,
 * salutation and picture, and the resolvers in fields turn those ids into objects when they are
 * asked for. The mutations test their input before they change anything in the shared data. Rows
 * are kept with the highest id first, and the CRM dashboard relies on that order to judge how new
 * a contact is.
 */
import { Collection, pageOf, type PageArguments } from '../Collection.ts';
import { checkIds, invalid, type Context } from '../feature.ts';
import { people, type Contact } from '../people.ts';
import { salutations } from './lookups.ts';
import { mediaOf } from './media.ts';
import { phoneNumber } from './places.ts';

/**
 * Output type and input type share these fields through this one text, so a field added here can
 * be both read and written.
 */
const details = 'name: String email: String company: String gender: String city: String address: String note: String';

export const typeDefs = /* GraphQL */ `
  type WhatsAppProfile { id: ID! name: String }
  type Contact {
    id: ID! ${details} mobileNumber: PhoneNumber profilePicture: Picture whatsapp: WhatsAppProfile
    salutation: Salutation funnel: Funnel tags: [Tag!]!
  }
  ${pageOf('Contact')}
  input ContactFilter { funnelId: Int tagIds: [Int] gender: String }
  input NewContactInput { name: String mobileNumberWithCallingCode: String }
  input ContactInput { ${details} salutation: Int funnelId: Int tagIds: [Int] }
  extend type Query {
    contacts(campaignId: Int!, page: Int, perPage: Int!, search: String, filters: ContactFilter): ContactPage!
    contactsExport(campaignId: Int!, filters: ContactFilter, mimetype: String): Boolean
  }
  extend type Mutation {
    insertContact(campaignId: Int!, input: NewContactInput!): Contact!
    upsertContact(campaignId: Int!, id: Int, input: ContactInput!): Contact!
    moveContact(campaignId: Int!, id: [Int]!, action: String!): Boolean
  }
`;

/** The newest contacts come first. */
export const createData = () => ({
  contacts: new Collection<Contact>(
    people.map((contact) => ({ ...contact })),
    'name',
    'whatsAppName',
    'mobile',
  ),
});

/**
 * Merging into the shared Data interface gives other features a typed data.contacts, and the type
 * follows whatever createData returns.
 */
declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

type Filter = { funnelId?: number; tagIds?: number[]; gender?: string };

export const operations = {
  contacts: (page: PageArguments, { data }: Context) => {
    // A filter that is missing, zero or empty lets a contact through, and the filters that are set
    // must all match. One shared tag is enough: tagIds [5, 9] finds a contact tagged [2, 5]. A
    // contact without a gender is found under 'not_specified'.
    const { funnelId, tagIds = [], gender } = (page.filters ?? {}) as Filter;
    return data.contacts.page(
      page,
      (contact) =>
        (!funnelId || contact.funnelId === funnelId) &&
        (!tagIds.length || tagIds.some((id) => contact.tagIds.includes(id))) &&
        (!gender || (contact.gender ?? 'not_specified') === gender),
    );
  },
  contactsExport: () => true,
  insertContact: (
    { campaignId, input }: { campaignId: number; input: { name?: string; mobileNumberWithCallingCode?: string } },
    { data }: Context,
  ) => {
    // The bare number is only measured for its length, while the form with the calling code is
    // what gets stored and compared.
    const { number, numberWithCallingCode: mobile } = phoneNumber(input.mobileNumberWithCallingCode ?? '');
    if (number.length < 5) throw invalid({ mobileNumberWithCallingCode: 'This is not a phone number.' });
    // Duplicates are looked for within one business, so two businesses may both know the same
    // number.
    if (data.contacts.in({ campaignId }).some((contact) => contact.mobile === mobile))
      throw invalid({ mobileNumberWithCallingCode: 'There is a contact with this number already.' });
    const contact = data.contacts.save({ campaignId, name: input.name, mobile, tagIds: [] });
    // Sorts the shared rows in place, so ids 3, 9, 5 become 9, 5, 3 and later listings see the new
    // order too.
    data.contacts.rows.sort((one, other) => other.id - one.id);
    return contact;
  },
  upsertContact: (
    { campaignId, id, input }: { campaignId: number; id: number; input: Partial<Contact> },
    { data }: Context,
  ) => {
    const contact = data.contacts.find({ campaignId, id });
    checkIds(input, 'salutation', 'funnelId');
    if (input.email && !/^\S+@\S+$/.test(input.email)) throw invalid({ email: 'This is not an e-mail address.' });
    // The funnel found is not used; the call is made for the lookup itself, under the same
    // business. It stands before the assignment, so an error here leaves the contact as it was. An
    // id of 0 or null means no funnel and skips it.
    if (input.funnelId) data.funnels.find({ campaignId, id: input.funnelId });
    for (const tagId of input.tagIds ?? []) data.tags.find({ campaignId, id: tagId });
    // Leaving tagIds out keeps the present tags and an empty list removes them. Salutation and
    // funnel work differently: when they are left out or 0, null is stored.
    const { salutation, funnelId, tagIds = contact.tagIds } = input;
    // The last object wins over input, which is how a funnelId of 0 ends up as null instead of 0.
    return Object.assign(contact, input, { salutation: salutation || null, funnelId: funnelId || null, tagIds });
  },
  moveContact: ({ campaignId, id }: { campaignId: number; id: number[] }, { data }: Context) => {
    // The map looks up the whole list of ids before the loop deletes the first contact, so a
    // lookup that throws leaves every contact in place.
    for (const contact of id.map((one) => data.contacts.find({ campaignId, id: one }))) data.contacts.delete(contact);
    return true;
  },
};

export const rights = { insertContact: 'CONTACT', upsertContact: 'CONTACT', moveContact: 'CONTACT' };

export const fields = {
  Contact: {
    mobileNumber: ({ mobile }: Contact) => phoneNumber(mobile),
    profilePicture: ({ campaignId, profilePictureId }: Contact, _: unknown, { data }: Context) =>
      mediaOf(data, campaignId, profilePictureId),
    whatsapp: ({ id, whatsAppName }: Contact) => ({ id, name: whatsAppName }),
    // Without a match this is undefined, which GraphQL answers as null.
    salutation: ({ salutation }: Contact) => salutations.rows.find(({ id }) => id === salutation),
    funnel: ({ funnelId }: Contact, _: unknown, { data }: Context) =>
      data.funnels.rows.find(({ id }) => id === funnelId),
    // Tags come in the order of the tag collection, not of tagIds, and an id whose tag no longer
    // exists drops out.
    tags: ({ tagIds }: Contact, _: unknown, { data }: Context) =>
      data.tags.rows.filter(({ id }) => tagIds.includes(id)),
  },
};
