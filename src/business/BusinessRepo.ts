import { LoginSingleton } from '../base/AppModule.ts';
import { mapped, uiStatesOf } from '../base/BaseUiState.ts';
import { list, record } from '../base/records.ts';
import { GraphQlSource } from '../graphql/GraphQlSource.ts';
import { BusinessGraphQlEntity, BusinessGraphQlEntityMapper, type Business } from './Business.ts';

const GetBusinessesGraphQlResponse = record({ data: list(BusinessGraphQlEntity) });

class BusinessGraphQlSource extends GraphQlSource {
  getBusinesses = () =>
    this.query(
      `query GetCampaigns { campaigns(perPage: 10, page: 1) { ${GetBusinessesGraphQlResponse.selection} } }`,
      {},
      GetBusinessesGraphQlResponse,
    );
}

export class BusinessRepo extends LoginSingleton {
  readonly #source = this.login.get(BusinessGraphQlSource);

  /** The businesses that the user belongs to. */
  getBusinesses = mapped(this.#source.getBusinesses, ({ data }): readonly Business[] =>
    data.map(BusinessGraphQlEntityMapper.map),
  );
}

export class BusinessUiStateManager extends uiStatesOf(BusinessRepo) {}
