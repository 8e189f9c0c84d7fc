import { list, numberText, record, text } from '../../base/records.ts';

export const AttributeOptionEntity = record({ id: numberText, label: text, value: text });

/** One of the things to choose from. The value of a colour is the colour, and its label what it is called. */
export type AttributeOption = ReturnType<typeof AttributeOptionEntity.fromJson>;

export const AttributeEntity = record({
  id: numberText,
  name: text,
  uiElement: text,
  options: list(AttributeOptionEntity),
});

/** What buyers choose between, such as sizes: by "radio" buttons, in a "dropdown", or from a "color-palette". */
export type Attribute = ReturnType<typeof AttributeEntity.fromJson>;
export type AttributeDetails = Omit<Attribute, 'options'>;

export const ProductAttributePresetsEntity = record({
  name: numberText,
  uiElement: numberText,
  media: text,
  descList: list(record({ value: numberText, label: numberText })),
});

/** An attribute that the service suggests, with its icon as the text of an SVG. */
export type ProductAttributePresets = ReturnType<typeof ProductAttributePresetsEntity.fromJson>;
