import { map } from 'rxjs';
import { uiStatesOf } from '../base/BaseUiState.ts';
import { pagedRecord } from '../base/records.ts';
import { GraphQlSource } from '../graphql/GraphQlSource.ts';
import { ContactGraphQlEntityMapper } from './CSContact.ts';

export class ContactsRepo extends GraphQlSource {
  readonly #getContacts = this.asks(
    'contacts',
    { campaignId: 'Int!', perPage: 'Int!', search: 'String' },
    pagedRecord(ContactGraphQlEntityMapper),
  );

  /** All contacts in whose names or numbers a text is found. */
  findContacts = (search: string) => this.#getContacts({ search, perPage: -1 }).pipe(map(({ items }) => items));
}

export class ContactUIStateManager extends uiStatesOf(ContactsRepo) {}
