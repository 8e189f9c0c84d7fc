import { numberText, record, text } from '../../base/records.ts';

export const TicketStatusGraphQlEntity = record({ id: numberText, name: text, color: text, stage: text });

/** How far a ticket can have come. The business has its own list of them; the service adds the stage. */
export type TicketStatus = ReturnType<typeof TicketStatusGraphQlEntity.fromJson>;
