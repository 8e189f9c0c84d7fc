import { mapper, number, numberText, record, text } from '../base/records.ts';
import { convertToDateTime } from '../toolkit/formats.ts';

const NotificationsGraphQlEntity = record({
  id: numberText,
  title: text,
  description: text,
  redirectionUrl: text,
  createdAt: number,
  readDateTime: number,
  modelType: record({ name: text }),
});

export const NotificationsGraphQlEntityMapper = mapper(
  NotificationsGraphQlEntity,
  ({ createdAt, readDateTime, ...notification }) => ({
    ...notification,
    createdAt: convertToDateTime(createdAt),
    readDateTime: convertToDateTime(readDateTime),
  }),
);

/** A message to the user about something in the business. It is unread as long as it has no time of reading. */
export type Notifications = ReturnType<typeof NotificationsGraphQlEntityMapper.map>;
