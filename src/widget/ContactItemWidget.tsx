import icWhatsApp from '../../assets/images/ic_whatsapp.png';
import { useTranslate } from '../base/useTranslate.ts';
import { getUserName, type CSContact } from '../common/CSContact.ts';
import { ProfilePicture } from './CustomImage.tsx';
import { ListRow, RowButton } from './ListRow.tsx';

type Props = { contact: CSContact; onTap?: () => void; onChat?: () => void };

/** A contact in a list, with a chat at hand where there is a handler for it. */
export function ContactItemWidget({ contact, onTap, onChat }: Props) {
  const translate = useTranslate();
  const name = getUserName(contact);
  return (
    <ListRow
      leading={<ProfilePicture media={contact.picture} name={name} />}
      title={name || translate('contact')}
      subtitle={contact.mobile.internationalFormat || contact.name}
      trailing={
        onChat && (
          <RowButton label={`WhatsApp ${name}`} onTap={onChat}>
            <img src={icWhatsApp} width={20} alt="" />
          </RowButton>
        )
      }
      onTap={onTap}
    />
  );
}
