import { mapper, number, numberText, record, text } from '../../base/records.ts';
import { ContactGraphQlEntity, ContactGraphQlEntityMapper } from '../../common/CSContact.ts';
import { convertToDateTime } from '../../toolkit/formats.ts';

/** Reminders know their contact's name and number, but no picture. */
const NAMES = 'id name mobileNumber { internationalFormat numberWithCallingCode }';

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

/** Only one that was just saved tells what its contact is called on WhatsApp. */
export const SavedReminder = {
  ...ReminderGraphQlEntityMapper,
  selection: ReminderGraphQlEntityMapper.selection?.replace(NAMES, `${NAMES} whatsapp { name }`),
};

/** A note about a contact that the user wants to be reminded of. */
export type Reminder = ReturnType<typeof ReminderGraphQlEntityMapper.map>;
