import { numberText, record, text } from '../../base/records.ts';

export const BadgeGraphQlEntity = record({ id: numberText, name: text, color: text, status: text });

/** A coloured label that products carry. To the service it is a tag, of the type 4. */
export type StoreBadges = ReturnType<typeof BadgeGraphQlEntity.fromJson>;

export type AppliedBadgeFilter = { readonly status: string };
