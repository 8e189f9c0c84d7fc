/*
 * Draws one number of a list as a row, from a single Mobile: picture, texts, support buttons and
 * status. It keeps no state of its own, so what it shows follows from the props on every render. A
 * tap on a button opens WhatsApp or a phone call, while onTap belongs to the row as a whole.
 */
import ContactPhone from '@mui/icons-material/ContactPhoneOutlined';
import icContactPhone from '../../../assets/images/ic_contact_phone.svg';
import icWhatsApp from '../../../assets/images/ic_whatsapp.png';
import { useBaseState } from '../../base/useBaseState.ts';
import { launchURL } from '../../common/links.ts';
import { firstCapital } from '../../toolkit/formats.ts';
import { CustomImage } from '../../widget/CustomImage.tsx';
import { IconWidget } from '../../widget/IconWidget.tsx';
import { lines } from '../../widget/lines.ts';
import { ListRow, RowButton } from '../../widget/ListRow.tsx';
import { ActiveStatusWidget } from '../../widget/StatusWidget.tsx';
import { useWhatsApp } from '../../widget/useWhatsApp.ts';
import type { Mobile } from '../Mobile.ts';

/** A number in the list, with a call and a chat at hand. */
export function NumberItemUpdateWidget({ mobile, onTap }: { mobile: Mobile; onTap?: () => void }) {
  const { config, translate } = useBaseState();
  const openWhatsApp = useWhatsApp();
  const { internationalFormat: number } = mobile;
  // A tel: address takes no spaces or brackets, so only digits and plus signs are kept: "+91
  // (98765) 43210" becomes "+919876543210". The formatted number stays what is shown and what
  // openWhatsApp gets. If nothing is left, the empty string keeps the call button from launching
  // anything.
  const contact = number.replaceAll(/[^+\d]/g, '');
  // The first text that isn't empty becomes the title and the rest go below it. With a name and a
  // number but no designation, the number is the only subtitle; with the number alone, it is the
  // title itself. The default covers the case where all three are empty.
  const [title = '', ...more] = [firstCapital(mobile.name), mobile.designation, number].filter(Boolean);
  return (
    <ListRow
      leading={
        <span style={{ position: 'relative' }}>
          <CustomImage media={mobile.photo} size="size200x200" placeholderIcon={<ContactPhone />} />
          {mobile.isAvailable && <span style={dotStyle} />}
        </span>
      }
      title={<div style={lines(2)}>{title}</div>}
      subtitle={more.map((text) => (
        <div key={text} style={lines(2)}>
          {text}
        </div>
      ))}
      trailing={
        <div style={trailingStyle}>
          <div style={{ display: 'flex', gap: 8 }}>
            {mobile.isAvailableForWhatsappSupport && (
              <RowButton
                label={`${translate('whatsapp_support')} ${title}`}
                onTap={() => void openWhatsApp('', number)}
              >
                <img src={icWhatsApp} width={24} alt="" />
              </RowButton>
            )}
            {mobile.isAvailableForCallSupport && (
              <RowButton
                label={`${translate('call_support')} ${title}`}
                onTap={() => contact && void launchURL(config, `tel:${contact}`)}
              >
                <IconWidget src={icContactPhone} size={20} />
              </RowButton>
            )}
          </div>
          <ActiveStatusWidget status={mobile.status} />
        </div>
      }
      onTap={onTap}
    />
  );
}

/** Says that the number is answered now. */
const dotStyle = {
  position: 'absolute',
  right: -6,
  bottom: -6,
  width: 18,
  height: 18,
  border: '3px solid white',
  borderRadius: '50%',
  background: 'var(--success)',
} as const;

/**
 * Without flex: none, long texts beside it in a flex row could squeeze the buttons.
 */
const trailingStyle = {
  flex: 'none',
  display: 'flex',
  flexDirection: 'column',
  alignItems: 'end',
  gap: 8,
} as const;
