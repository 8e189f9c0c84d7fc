import { numberText, record, text, time } from '../base/records.ts';

export const NotificationsGraphQlEntity = record({
  id: numberText,
  title: text,
  description: text,
  redirectionUrl: text,
  createdAt: time,
  readDateTime: time,
  modelType: record({ name: text }),
});

/** A message to the user about something in the business. It is unread as long as it has no time of reading. */
export type Notifications = ReturnType<typeof NotificationsGraphQlEntity.fromJson>;
