/*
 * Keeps the notes that a team writes about its contacts and serves them as activities, each
 * wrapped with its type. Requests name only the contact, so the business is looked up from the
 * contact's row, both for paging and for new notes. The rows are kept with the latest first, and a
 * new note is followed by a sort to hold that order.
 */
import { Collection, pageOf, type PageArguments, type Row } from '../Collection.ts';
import { invalid, type Context, type Data } from '../feature.ts';
import { people } from '../people.ts';

/**
 * The time is in milliseconds here and leaves the API as seconds.
 */
type Note = Row & { campaignId: number; contactId: number; note: string; authorId: number; createdAt: number };

export const typeDefs = /* GraphQL */ `
  type ContactNote {
    id: Int!
    note: String
    author: TeamUser
    createdAt: String
  }
  type ContactActivity {
    type: String
    note: ContactNote
  }
  ${pageOf('ContactActivity')}
  input ContactNoteInput {
    note: String
  }
  extend type Query {
    contactActivities(contactId: Int!, page: Int!, perPage: Int, search: String): ContactActivityPage!
  }
  extend type Mutation {
    upsertContactNote(id: Int, contactId: Int, input: ContactNoteInput!): ContactActivity!
    deleteContactNote(id: Int, contactId: Int): Boolean
  }
`;

/**
 * The demo steps through these by threes, and as 3 and 5 share no factor, five notes in a row show
 * all five: 0, 3, 1, 4, 2. The first person gets five notes, the next ones 1, 2, 3, 0 and so on.
 * Within one contact each note is at least 11 hours older than the one before, since 50 hours per
 * place outweigh the wrap of index % 40.
 */
const texts = [
  '<p>Wants <b>no plastic pots</b>, also not for the seedlings.</p>',
  '<p>Asked for a garden plan:</p><ul><li>shade until noon</li><li>two children, one dog</li></ul>',
  '<p>The monstera arrived with a broken leaf. <i>Sent a new one.</i></p>',
  '<p>Called about the terrace. Comes by on Saturday to choose the planters.</p>',
  '<p>Next steps</p><ol><li>measure the balcony</li><li>send the offer</li><li>agree on a day</li></ol>',
];

/** What was written down about the customers, the latest first: most about the newest one. */
export const createData = () => ({
  contactNotes: new Collection<Note>(
    people
      .flatMap(({ id: contactId, campaignId }, index) =>
        Array.from({ length: index ? index % 4 : texts.length }, (_, place) => ({ contactId, campaignId, place })),
      )
      .map(({ place, ...note }, index, { length }) => ({
        ...note,
        id: length - index,
        note: texts[(index * 3) % texts.length]!,
        authorId: 1 + (index % 3),
        createdAt: Date.now() - (place * 50 + (index % 40)) * 3_600_000,
      })),
    'note',
  ),
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

const toActivity = (note: Note) => ({ type: 'note', note });

type OfContact = { id?: number | null; contactId: number };
/**
 * Id and contact must both match, so a note can't be reached by way of another contact.
 */
const noteOf = ({ id, contactId }: OfContact, { contactNotes }: Data) =>
  contactNotes.find(contactNotes.rows.find((note) => note.id === id && note.contactId === contactId) ?? {});

export const operations = {
  contactActivities: ({ contactId, ...page }: PageArguments & { contactId: number }, { data }: Context) => {
    // The contact must exist; otherwise the destructuring throws.
    const { campaignId } = data.contacts.rows.find(({ id }) => id === contactId)!;
    const found = data.contactNotes.page({ ...page, campaignId }, (note) => note.contactId === contactId);
    return { ...found, data: found.data.map(toActivity) };
  },
  upsertContactNote: ({ input, ...of }: OfContact & { input: { note?: string } }, { data, userId }: Context) => {
    const note = input.note ?? '';
    // Tags are removed for this test only, so '<p> </p>' counts as empty. Images are spared, which
    // lets a note consist of just a picture.
    if (!note.replace(/<(?!img)[^>]*>/g, '').trim()) throw invalid({ note: 'Write a note.' });
    // An edit replaces the text alone; author and time of writing stay.
    if (of.id) return toActivity(Object.assign(noteOf(of, data), { note }));
    const { id: contactId, campaignId } = data.contacts.rows.find(({ id }) => id === of.contactId)!;
    const saved = data.contactNotes.save({ campaignId, contactId, note, authorId: userId, createdAt: Date.now() });
    // Sorts the collection's own array in place, so the order doesn't depend on where save puts a
    // new row.
    data.contactNotes.rows.sort((one, other) => other.createdAt - one.createdAt);
    return toActivity(saved);
  },
  deleteContactNote: (of: OfContact, { data }: Context) => data.contactNotes.delete(noteOf(of, data)),
};

export const rights = { upsertContactNote: 'CONTACT', deleteContactNote: 'CONTACT' };

/**
 * An unknown contact gives undefined here instead of throwing.
 */
const businessOfContact = ({ contactId }: { contactId: number }, { data }: Context) =>
  data.contacts.rows.find(({ id }) => id === contactId)?.campaignId;
export const businessOf = {
  contactActivities: businessOfContact,
  upsertContactNote: businessOfContact,
  deleteContactNote: businessOfContact,
};

export const fields = {
  ContactNote: {
    author: ({ authorId }: Note, _: unknown, { data }: Context) => data.users.rows.find(({ id }) => id === authorId),
    // Rounded down to whole seconds: 90,500 becomes '90'.
    createdAt: ({ createdAt }: Note) => String(Math.floor(createdAt / 1000)),
  },
};
