/*
 * Builds, from a short description, everything needed to list, change, delete and reorder one kind
 * of store item. storeItemRepo writes the GraphQL texts once and returns a class made of two
 * layers: an inner source that sends the requests, and an outer repository that turns the
 * service's entities into the application's items. StoreItemsBloc ties such a repository to one
 * store for a list.
 */
import type { Observable } from 'rxjs';
import { LoginSingleton } from '../base/AppModule.ts';
import { mapped, type BaseUiState } from '../base/BaseUiState.ts';
import { ListBloc, type Identified, type ReorderRequest } from '../base/ListBloc.ts';
import { ListMainBloc } from '../base/ListMainBloc.ts';
import { done, needed, pagedMapper, pagedRecord, toInt, type Paged, type Reader } from '../base/records.ts';
import { GraphQlSource } from '../graphql/GraphQlSource.ts';
import { storeVariables, type StoreData } from './Store.ts';

type OfStore = { readonly storeData: StoreData };
type PageRequest = OfStore & { readonly page: number };

/** What can be sent for an item, by its type in the service's schema. */
type Types = { String: string; 'String!': string; 'Float!': number };
/**
 * Names the fields of an item's input with their GraphQL types. They become variables beside
 * campaignId, storeId and id, so they must not use these names.
 */
type Input = { readonly [name: string]: keyof Types };
/**
 * Derives what a caller has to pass from the input: { name: 'String!', rate: 'Float!' } asks for a
 * string and a number.
 */
type Values<Fields extends Input> = { readonly [Name in keyof Fields]: Types[Fields[Name]] };

type Kind<Entity, Item, Fields extends Input> = {
  /** How the service names the list, and an item of it in the names of the changes, as in "upsertStoreCharge". */
  list: string;
  /**
   * It is put into the names as it stands, so it needs its capital: "StoreCharge" gives
   * GetStoreCharges, upsertStoreCharge and reorderStoreCharge.
   */
  item: string;
  entity: Reader<Entity>;
  map: (entity: Entity) => Item;
  input: Fields;
};

const STORE = 'campaignId: $campaignId, storeId: $storeId';

/** Makes the repository of what a store lists in an order of its own. The service treats all such items alike. */
export function storeItemRepo<Entity, Item, Fields extends Input>(kind: Kind<Entity, Item, Fields>) {
  const { list, item, entity, map, input } = kind;
  const page = pagedRecord(entity);
  // For an input { rate: 'Float!' } this gives "$rate: Float!", the declaration of the variable,
  // and the next line "rate: $rate", its use.
  const types = Object.entries(input).map(([name, type]) => `$${name}: ${type}`);
  const values = Object.keys(input).map((name) => `${name}: $${name}`);
  // The selections come from the same readers that later read the answers, so what is asked for
  // and what is read stay in step.
  const requests = {
    list: `
      query Get${item}s($campaignId: Int!, $storeId: Int!, $page: Int, $perPage: Int) {
        ${list}(${STORE}, page: $page, perPage: $perPage) { ${page.selection} }
      }`,
    upsert: `
      mutation Upsert${item}($campaignId: Int!, $storeId: Int!, $id: Int, ${types.join(', ')}) {
        upsert${item}(${STORE}, id: $id, input: { ${values.join(', ')} }) { ${entity.selection} }
      }`,
    delete: `
      mutation Delete${item}($campaignId: Int!, $storeId: Int!, $id: Int) { delete${item}(${STORE}, id: $id) }`,
    reorder: `
      mutation Reorder${item}($campaignId: Int!, $storeId: Int!, $ids: [Int]) { reorder${item}(${STORE}, ids: $ids) }`,
  };

  // Each call of storeItemRepo makes its own Source, bound to the requests of its kind.
  class Source extends GraphQlSource {
    /**
     * perPage stands last, so a request can't change the size of a page.
     */
    getItems = ({ storeData, ...request }: PageRequest) =>
      this.query(requests.list, { ...storeVariables(storeData), ...request, perPage: 15 }, page);
    /**
     * The store and the id are taken out first; what is left in "changed" are the variables of the
     * input.
     */
    upsert = ({ storeData, id, ...changed }: OfStore & { id?: string } & Values<Fields>) =>
      this.mutate(requests.upsert, { ...storeVariables(storeData), id: toInt(id), ...changed }, needed(entity));
    delete = ({ storeData, id }: OfStore & { id: string }) =>
      this.mutate(requests.delete, { ...storeVariables(storeData), id: toInt(id) }, done);
    reorder = ({ storeData, ids }: OfStore & ReorderRequest) =>
      this.mutate(requests.reorder, { ...storeVariables(storeData), ids }, done);
  }

  return class extends LoginSingleton {
    /**
     * It has to stay the first field: fields are set in order, and those below read it at once.
     */
    readonly #source = this.login.get(Source);
    /**
     * Applies map to the items of a page. upsert does so with its single item, while delete and
     * reorder bring no item back and are passed on unchanged.
     */
    getItems = mapped(this.#source.getItems, pagedMapper({ map }).map);
    /** Changes an item, or adds one when there is no id. */
    upsert = mapped(this.#source.upsert, map);
    delete = this.#source.delete;
    reorder = this.#source.reorder;
  };
}

/**
 * The two methods that a list needs, so the bloc depends neither on the input of a kind nor on its
 * entity.
 */
type Listable<Item> = {
  readonly getItems: (request: PageRequest) => Observable<BaseUiState<Paged<Item>>>;
  readonly reorder: (request: OfStore & ReorderRequest) => Observable<BaseUiState<unknown>>;
};

/** The list of such items. */
export class StoreItemsBloc<Item extends Identified> extends ListBloc<Item, object> {
  constructor({ getItems, reorder }: Listable<Item>, storeData: StoreData) {
    super(new ListMainBloc({}), {
      // Only the page is taken from the request, as these lists have no other variables.
      load: ({ page }) => getItems({ storeData, page }),
      reorder: (ids) => reorder({ storeData, ids }),
    });
  }
}
