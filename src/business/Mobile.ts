import { flag, mapper, numberText, record, text } from '../base/records.ts';
import { pictureOf } from '../common/Media.ts';

/** A phone number taken apart by the service. */
export const MobileFormattedGraphQlEntity = record({
  internationalFormat: text,
  callingCode: numberText,
  number: numberText,
  country: record({ name: text, iso: text }),
});

const MobileGraphQlEntity = record({
  id: numberText,
  status: text,
  mobile: text,
  mobileNumber: MobileFormattedGraphQlEntity,
  name: text,
  designation: text,
  isAvailable: flag,
  isAvailableForWhatsappSupport: flag,
  isAvailableForCallSupport: flag,
  profilePicture: pictureOf('id url size { _200x200 }'),
});

export const MobileGraphQlEntityMapper = mapper(MobileGraphQlEntity, ({ mobileNumber, profilePicture, ...mobile }) => ({
  ...mobile,
  ...mobileNumber,
  photo: profilePicture,
}));

/** A number under which customers reach the business, and who answers there. */
export type Mobile = ReturnType<typeof MobileGraphQlEntityMapper.map>;
