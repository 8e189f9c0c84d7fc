import { LoginSingleton } from '../base/AppModule.ts';
import { mapped, uiStatesOf } from '../base/BaseUiState.ts';
import { pagedRecord } from '../base/records.ts';
import { GraphQlSource } from '../graphql/GraphQlSource.ts';
import { ContactGraphQlEntity, ContactGraphQlEntityMapper } from './CSContact.ts';

const ContactsGraphQlResponse = pagedRecord(ContactGraphQlEntity);

class ContactsGraphQlSource extends GraphQlSource {
  findContacts = (search: string) =>
    this.query(
      `query GetContacts($campaignId: Int!, $perPage: Int!, $search: String) {
        contacts(campaignId: $campaignId, perPage: $perPage, search: $search) { ${ContactsGraphQlResponse.selection} }
      }`,
      { search, perPage: -1 },
      ContactsGraphQlResponse,
    );
}

export class ContactsRepo extends LoginSingleton {
  readonly #source = this.login.get(ContactsGraphQlSource);

  /** All contacts in whose names or numbers a text is found. */
  findContacts = mapped(this.#source.findContacts, ({ items }) => items.map(ContactGraphQlEntityMapper.map));
}

export class ContactUIStateManager extends uiStatesOf(ContactsRepo) {}
