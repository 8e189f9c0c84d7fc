import { numberText, record, text } from '../../base/records.ts';

export const LinkGraphQlEntity = record({ id: numberText, url: text, title: text, description: text });

/** A further address on the business's page. */
export type Link = ReturnType<typeof LinkGraphQlEntity.fromJson>;

/** What the product analytics are told about it. */
export const linkProperties = ({ id, title, description, url }: Link) => ({
  'Link Id': id,
  'Link Title': title,
  'Link Description': description,
  'Link URL': url,
});
