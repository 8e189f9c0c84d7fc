import { list, numberText, part, record, text } from '../../base/records.ts';
import { MediaGraphqlShareEntityMapper } from '../../common/Media.ts';

export const QuickReplyGraphQlEntity = record({
  id: numberText,
  name: text,
  /** None at all isn't the same as an empty one. */
  message: { fromJson: (json: unknown) => (json === null ? null : text.fromJson(json)) },
  /** A link and an attachment are kept with the message, but aren't sent with it. */
  url: text,
  media: { ...MediaGraphqlShareEntityMapper, selection: 'id url' },
  /** The files to send with the message. */
  medias: list(MediaGraphqlShareEntityMapper),
  archivedAt: text,
});

export const SavedQuickReply = part(QuickReplyGraphQlEntity, 'id', 'name', 'message', 'url', 'media');

/** A prepared message. The answer to a save doesn't tell of its files, nor whether it is archived. */
export type QuickReply = ReturnType<typeof SavedQuickReply.fromJson> &
  Partial<ReturnType<typeof QuickReplyGraphQlEntity.fromJson>>;
