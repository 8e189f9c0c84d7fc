import { mapper, number, numberText, record, text } from '../../base/records.ts';
import { ContactGraphQlEntity, ContactGraphQlEntityMapper } from '../../common/CSContact.ts';
import { convertToDateTime } from '../../toolkit/formats.ts';

/** Reminders know their contact's names and number, but no picture. */
const NAMES = 'id name mobileNumber { internationalFormat numberWithCallingCode } whatsapp { name }';

const ReminderGraphQlEntity = record({
  id: numberText,
  title: text,
  description: text,
  contact: { ...ContactGraphQlEntity, selection: NAMES },
  remindAt: number,
});

export const ReminderGraphQlEntityMapper = mapper(ReminderGraphQlEntity, ({ contact, remindAt, ...reminder }) => ({
  ...reminder,
  contact: contact.id ? ContactGraphQlEntityMapper.map(contact) : null,
  remindAt: convertToDateTime(remindAt),
}));

/** A note about a contact that the user wants to be reminded of. */
export type Reminder = ReturnType<typeof ReminderGraphQlEntityMapper.map>;
