import { numberText, record, text } from '../../base/records.ts';

/** What tags can be attached to, with the texts about it. The service knows a kind by its number. */
export const tagKinds = {
  contact: { type: 1, reported: 'Contact', tab: 'contacts', purpose: 'for_contacts', one: 'contact', many: 'contacts' },
  message: { type: 2, reported: 'Message', tab: 'message', purpose: 'for_message', one: 'message', many: 'messages' },
  media: { type: 3, reported: 'Media', tab: 'media', purpose: 'for_media', one: 'media', many: 'media' },
} as const;
export type TagKind = (typeof tagKinds)[keyof typeof tagKinds];

export const TagGraphQlEntity = record({
  id: numberText,
  name: text,
  color: text,
  taggedItemsCount: numberText,
  archivedAt: text,
});
export type Tag = ReturnType<typeof TagGraphQlEntity.fromJson>;
