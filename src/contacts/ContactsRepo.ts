/*
 * Holds the requests to the GraphQL service that concern contacts, their notes, and the funnels
 * and tags they can have. Most members are functions built from an operation name, the types of
 * its variables and a mapper for the answer, so a call just supplies values. Callers here do not
 * pass campaignId, although many operations declare it. Contacts come in two shapes: a short one
 * for lookups and a full profile for the list and the editor.
 */
import { map } from 'rxjs';
import { done, list, mapper, needed, pagedRecord, part, record } from '../base/records.ts';
import { ContactGraphQlEntity, ContactGraphQlEntityMapper } from '../common/CSContact.ts';
import { GraphQlSource } from '../graphql/GraphQlSource.ts';
import { PAGE } from '../graphql/operations.ts';
import { soughtNumber } from '../toolkit/numbers.ts';
import {
  ContactActivityGraphQlEntityMapper,
  GroupGraphQlEntity,
  ContactProfileGraphQlEntityMapper,
} from './ContactProfile.ts';

/**
 * Shared by the list and the export, so that both accept the same filters and a file matches what
 * the list is narrowed to.
 */
const FILTERS = ['ContactFilter', { funnelId: 'Int?', tagIds: '[Int]?', gender: 'String?' }] as const;

/**
 * One answer with two lists, each wrapped in data. getFunnelsTags takes the wrapping off, so its
 * callers get { funnels, tags } as plain lists.
 */
const FunnelsTagsGraphQlResponse = record({
  funnels: record({ data: list(GroupGraphQlEntity) }),
  tags: record({ data: list(GroupGraphQlEntity) }),
});

/**
 * The members are instance fields, initialized in order from top to bottom. #find and the others
 * call methods of GraphQlSource, which are available by then.
 */
export class ContactsRepo extends GraphQlSource {
  /**
   * Private because findContacts prepares its input: it converts the search text and sets perPage
   * to -1 to get all matches at once, then unwraps the items. It asks for fewer fields than
   * getContacts does.
   */
  readonly #find = this.asks(
    'contacts',
    { campaignId: 'Int!', perPage: 'Int!', search: 'String' },
    pagedRecord(ContactGraphQlEntityMapper),
  );

  /** All contacts in whose names or numbers a text is found. */
  findContacts = ({ search }: { search: string }) =>
    this.#find({ search: soughtNumber(search), perPage: -1 }).pipe(map(({ items }) => items));

  /**
   * Returns full profiles a page at a time, so a row can be opened in the editor without loading
   * the contact again.
   */
  getContacts = this.asks(
    'contacts',
    { ...PAGE, search: 'String', filters: FILTERS },
    pagedRecord(ContactProfileGraphQlEntityMapper),
  );
  /** Has the service make a file of them, which it delivers by itself. */
  contactExport = this.asksOnce(
    'contactsExport',
    { campaignId: 'Int!', filters: FILTERS, mimetype: '= "excel"' },
    done,
  );

  /** Everything that a contact can be given or found by. */
  getFunnelsTags = () =>
    this.queryAll(
      `query GetFunnel($campaignId: Int!) {
        funnels(campaignId: $campaignId, perPage: -1) { data { ${GroupGraphQlEntity.selection} } }
        tags(campaignId: $campaignId, perPage: -1, filters: { type: 1 }) { data { ${GroupGraphQlEntity.selection} } }
      }`,
      {},
      mapper(FunnelsTagsGraphQlResponse, ({ funnels, tags }) => ({ funnels: funnels.data, tags: tags.data })),
    );

  /** Adds a contact by its number alone, with the calling code in front of it. */
  insertContact = this.sends(
    'insertContact',
    { campaignId: 'Int!', input: { name: 'String', mobileNumberWithCallingCode: 'String' } },
    needed(part(ContactGraphQlEntity, 'id', 'name', 'mobileNumber')),
  );
  /** The service takes 0 for no salutation and for no funnel. */
  addContact = this.sends(
    'upsertContact',
    {
      campaignId: 'Int!',
      id: 'Int',
      input: {
        salutation: 'Int',
        name: 'String',
        funnelId: 'Int',
        tagIds: '[Int]',
        email: 'String',
        company: 'String',
        gender: 'String',
        city: 'String',
        address: 'String',
        note: 'String',
      },
    },
    needed(ContactProfileGraphQlEntityMapper),
  );
  /**
   * Deletion is the action already written into the operation, so callers give just the ids, be it
   * one or many.
   */
  moveContacts = this.sends('moveContact', { campaignId: 'Int!', id: '[Int]!', action: '= "delete"' }, done);

  /**
   * The mapper lifts the note out of its wrapper and reduces the author to a name: { note: { id:
   * '4', author: { name: 'Asha' } } } becomes { id: '4', author: 'Asha' }.
   */
  getContactActivities = this.asks(
    'contactActivities',
    { contactId: 'Int!', page: 'Int!', perPage: 'Int', search: 'String' },
    pagedRecord(ContactActivityGraphQlEntityMapper),
  );
  /**
   * Its answer goes through the same mapper as the list of activities, so a saved note has the
   * same shape as a loaded one.
   */
  addContactNote = this.sends(
    'upsertContactNote',
    { id: 'Int', contactId: 'Int', input: { note: 'String' } },
    needed(ContactActivityGraphQlEntityMapper),
  );
  /**
   * Takes the id of the note as id, next to that of the contact it belongs to.
   */
  deleteContactNote = this.sends('deleteContactNote', { id: 'Int', contactId: 'Int' }, done);
}
