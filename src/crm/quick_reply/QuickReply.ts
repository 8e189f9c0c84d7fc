import { numberText, record, text } from '../../base/records.ts';

export const QuickReplyGraphQlEntity = record({ id: numberText, name: text, message: text });

/** A prepared message. */
export type QuickReply = ReturnType<typeof QuickReplyGraphQlEntity.fromJson>;
