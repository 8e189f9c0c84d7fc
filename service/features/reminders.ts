/*
 * Keeps dated notes about contacts, so that a team remembers to call or write. An upsert checks
 * the input, saves the row and then sorts the collection by time, and the list query pages through
 * the rows in that order. Contacts are stored by id and looked up when a reminder is read, with
 * phone number and WhatsApp profile resolved by the functions of the contacts module.
 */
import { Collection, pageOf, type PageArguments, type Row, type Scope } from '../Collection.ts';
import { invalid, type Context } from '../feature.ts';
import { fields as contacts } from './contacts.ts';

/**
 * remindAt is a time in whole seconds since 1970, written as a string of digits.
 */
type Details = { title: string; description: string; remindAt: string };
type Reminder = Row & Details & { campaignId: number; contactId: number };

const details = 'id: Int! title: String description: String remindAt: String';
const contact = 'id: ID! name: String mobileNumber: PhoneNumber';

export const typeDefs = /* GraphQL */ `
  type Reminder {
    ${details}
    contact: ReminderContact
    campaign: Campaign
  }
  type ReminderContact {
    ${contact}
  }
  type SavedReminder {
    ${details}
    contact: SavedReminderContact
  }
  type SavedReminderContact {
    ${contact}
    whatsapp: WhatsAppProfile
  }
  ${pageOf('Reminder')}
  input ReminderInput {
    title: String!
    description: String!
    remindAt: String!
  }
  extend type Query {
    reminders(campaignId: Int!, page: Int, perPage: Int): ReminderPage!
    reminder(campaignId: Int!, id: Int!, notificationId: String): Reminder!
  }
  extend type Mutation {
    upsertReminder(campaignId: Int!, id: Int, input: ReminderInput!, contactId: Int!): SavedReminder!
    deleteReminder(campaignId: Int!, id: Int!): Boolean
  }
`;

/**
 * Title and description, used in turn by the 22 demo reminders: numbers 1, 7, 13 and 19 share the
 * first pair.
 */
const notes = [
  ['Call about the terrace order', 'Twelve planters; ask whether they want them with soil.'],
  ['Send the repotting guide', 'The monstera has outgrown its pot.'],
  ['Confirm the delivery', 'Two olive trees, third floor without a lift.'],
  ['Ask for a review', 'The balcony garden was finished last week.'],
  ['Offer the spring bulbs', 'Bought tulips and daffodils last year.'],
  ['Collect the second half', 'The deposit for the wedding flowers is paid.'],
];

/** Two are overdue; after them there is one every ten hours. */
export const createData = () => ({
  reminders: new Collection<Reminder>(
    Array.from({ length: 22 }, (_, index) => ({
      id: index + 1,
      campaignId: 1,
      contactId: ((index * 5) % 24) + 1,
      title: notes[index % notes.length]![0]!,
      description: notes[index % notes.length]![1]!,
      remindAt: String((Math.floor(Date.now() / 3_600_000) + index * 10 - 15) * 3600),
    })),
  ),
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

export const operations = {
  reminders: (page: PageArguments, { data }: Context) => data.reminders.page(page),
  reminder: (scope: Scope, { data }: Context) => data.reminders.find(scope),
  upsertReminder: (
    { campaignId, id, input, contactId }: Scope & { campaignId: number; input: Details; contactId: number },
    { data }: Context,
  ) => {
    if (!input.title.trim()) throw invalid({ title: 'The title is required.' });
    // Digits only, so an empty text, a sign, a fraction or an ISO date is refused. The sort below
    // relies on it: one value that isn't a number would make the order unpredictable.
    if (!/^\d+$/.test(input.remindAt)) throw invalid({ remindAt: 'This is not a time.' });
    // A new reminder has to belong to a contact of the same campaign. The result isn't needed; the
    // call is there for find to reject an unknown id.
    if (!id) data.contacts.find({ campaignId, id: contactId });
    const saved = data.reminders.save({ ...input, campaignId, id, contactId });
    // A new or postponed reminder can belong anywhere in the list, so the rows are sorted in place
    // after each save. They are compared as numbers because as text '1000' would come before
    // '999'. Equal times keep their order.
    data.reminders.rows.sort((one, other) => Number(one.remindAt) - Number(other.remindAt));
    return saved;
  },
  deleteReminder: (scope: Scope, { data }: Context) => data.reminders.delete(scope),
};

export const rights = { upsertReminder: 'REMINDER', deleteReminder: 'REMINDER' };

/**
 * Taken from the contact type, so that numbers and profiles resolve here just as they do there.
 * Their parent is the contact row that ofContact returns.
 */
const { mobileNumber, whatsapp } = contacts.Contact;
const ofContact = {
  // Looks within the reminder's campaign. If the contact is gone the result is undefined, which
  // GraphQL turns into null, as the schema allows.
  contact: ({ campaignId, contactId }: Reminder, _: unknown, { data }: Context) =>
    data.contacts.in({ campaignId }).find(({ id }) => id === contactId),
};
export const fields = {
  ReminderContact: { mobileNumber },
  SavedReminderContact: { mobileNumber, whatsapp },
  Reminder: ofContact,
  SavedReminder: ofContact,
};
