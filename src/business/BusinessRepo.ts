import { LoginSingleton } from '../base/AppModule.ts';
import { mapped, uiStatesOf } from '../base/BaseUiState.ts';
import { list, needed, record, type Reader } from '../base/records.ts';
import { GraphQlSource } from '../graphql/GraphQlSource.ts';
import { BusinessGraphQlEntity, BusinessGraphQlEntityMapper, type Business } from './Business.ts';
import {
  CountryGraphQlEntity,
  CountryGraphQlEntityMapper,
  CurrencyGraphQlEntity,
  CurrencyGraphQlEntityMapper,
  TimezoneGraphQlEntity,
} from './places.ts';

const GetBusinessesGraphQlResponse = record({ data: list(BusinessGraphQlEntity) });

/** The query for all records of a kind in which a text is found: document, variables and answer. */
const lookup = <Entity>(kind: string, entity: Reader<Entity>, search: string) => {
  const answer = needed(record({ data: list(entity) }));
  const document = `
    query ${kind}($page: Int, $perPage: Int, $search: String) {
      ${kind}(page: $page, perPage: $perPage, search: $search) { ${answer.selection} }
    }`;
  return [document, { page: 1, perPage: -1, search }, answer] as const;
};

class BusinessGraphQlSource extends GraphQlSource {
  getBusinesses = () =>
    this.query(
      `query GetCampaigns { campaigns(perPage: 10, page: 1) { ${GetBusinessesGraphQlResponse.selection} } }`,
      {},
      GetBusinessesGraphQlResponse,
    );
  getCountries = (search: string) => this.query(...lookup('countries', CountryGraphQlEntity, search));
  getCurrency = (search: string) => this.query(...lookup('currencies', CurrencyGraphQlEntity, search));
  getTimezones = (search: string) => this.openQuery(...lookup('timezones', TimezoneGraphQlEntity, search));
}

export class BusinessRepo extends LoginSingleton {
  readonly #source = this.login.get(BusinessGraphQlSource);

  /** The businesses that the user belongs to. */
  getBusinesses = mapped(this.#source.getBusinesses, ({ data }): readonly Business[] =>
    data.map(BusinessGraphQlEntityMapper.map),
  );

  /** What a search finds among all countries, currencies and time zones; without a text it is all of them. */
  getCountries = mapped(this.#source.getCountries, ({ data }) => data.map(CountryGraphQlEntityMapper.map));
  getCurrency = mapped(this.#source.getCurrency, ({ data }) => data.map(CurrencyGraphQlEntityMapper.map));
  getTimezones = mapped(this.#source.getTimezones, ({ data }) => data);
}

export class BusinessUiStateManager extends uiStatesOf(BusinessRepo) {}
