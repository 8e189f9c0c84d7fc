import { numberText, record, text } from '../../base/records.ts';

export const FunnelGraphQlEntity = record({
  id: numberText,
  name: text,
  color: text,
  contactCount: numberText,
  archivedAt: text,
});

/** A group of contacts. A contact is in one funnel at most. */
export type Funnel = ReturnType<typeof FunnelGraphQlEntity.fromJson>;
