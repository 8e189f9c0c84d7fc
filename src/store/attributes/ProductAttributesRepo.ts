/*
 * Declares the requests for a store's product attributes, for the options of one attribute and for
 * the presets. Each pairs an operation with the variables it takes and the mapper that reads its
 * answer. They are fields rather than methods, so callers can take them out of the repo and call
 * them on their own.
 */
import { done, mapper, needed, pagedRecord, part, readableList, record } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { PAGE } from '../../graphql/operations.ts';
import { STORE } from '../Store.ts';
import { AttributeEntity, AttributeOptionEntity, ProductAttributePresetsEntity } from './Attribute.ts';

/**
 * Requests about options need the attribute's id besides the store, so callers have to add
 * attributeId to the store variables.
 */
const ATTRIBUTE = { ...STORE, attributeId: 'Int!' } as const;

const Presets = readableList(needed(ProductAttributePresetsEntity));
/** The service answers all that it knows of the presets, so there is nothing to select, and anything may come. */
const MetaData = mapper(
  record({
    productAttributePresets: { fromJson: (json: unknown) => Presets.fromJson(Array.isArray(json) ? json : []) },
  }),
  (data) => data.productAttributePresets,
);

/** The attributes of the store, from which its products take theirs. */
export class ProductAttributesRepo extends GraphQlSource {
  getProductAttribute = this.asks('productAttributes', { ...STORE, ...PAGE }, pagedRecord(AttributeEntity));
  /**
   * The id may be left out here, which is how a new attribute is told from a changed one. The
   * answer is read for these three fields alone.
   */
  upsertProductAttribute = this.sends(
    'upsertProductAttribute',
    { ...STORE, id: 'Int', input: { name: 'String!', uiElement: 'String!' } },
    needed(part(AttributeEntity, 'id', 'name', 'uiElement')),
  );
  /**
   * Deletes the attribute; there is no other action to choose from.
   */
  moveAttribute = this.sends('deleteProductAttribute', { ...STORE, id: 'Int!' }, done);
  getProductAttributePresets = () => this.query(`query metaData { metaData { ${MetaData.selection} } }`, {}, MetaData);

  getProductAttributeOptions = this.asks(
    'productAttributeOptions',
    { ...ATTRIBUTE, ...PAGE },
    pagedRecord(AttributeOptionEntity),
  );
  addProductAttributeOption = this.sends(
    'upsertProductAttributeOption',
    { ...ATTRIBUTE, id: 'Int', input: { label: 'String', value: 'String' } },
    needed(AttributeOptionEntity),
  );
  deleteProductAttributeOption = this.sends('deleteProductAttributeOption', { ...ATTRIBUTE, id: 'Int!' }, done);
  /**
   * Takes the ids of the options as a list, in the order wanted.
   */
  reorderAttributeOption = this.sends('reorderProductAttributeOption', { ...ATTRIBUTE, ids: '[Int]' }, done);
}
