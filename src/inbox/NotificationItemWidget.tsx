import info from '../../assets/images/info_dual.svg';
import order from '../../assets/images/ic_notification_orders_dual.svg';
import reminder from '../../assets/images/reminder.svg';
import ticket from '../../assets/images/tickets_dual.svg';
import { formatDate } from '../toolkit/formats.ts';
import { lines } from '../widget/lines.ts';
import { ListRow } from '../widget/ListRow.tsx';
import type { Notifications } from './Notifications.ts';

const ICONS: Partial<Record<string, string>> = { Ticket: ticket, 'Order created': order, Reminder: reminder };

type Props = { notification: Notifications; onTap?: () => void };

/** One notification of the inbox, with the time at which it was read or else came. */
export function NotificationItemWidget({ notification, onTap }: Props) {
  const { title, description, modelType, createdAt, readDateTime } = notification;
  return (
    <div style={{ background: readDateTime ? 'var(--grey-100)' : 'white', borderBottom: '1px solid var(--grey-200)' }}>
      <ListRow
        leading={
          <span style={badgeStyle}>
            <img src={ICONS[modelType.name] ?? info} width={24} alt="" />
          </span>
        }
        title={<span style={lines(1)}>{title}</span>}
        subtitle={
          <div style={readDateTime ? { color: 'var(--grey-600)' } : undefined}>
            <span style={lines(2)}>{description}</span>
            <time style={{ display: 'block', marginTop: 6 }}>
              {formatDate(readDateTime ?? createdAt, 'dd/MM/yyyy hh:mm a')}
            </time>
          </div>
        }
        onTap={onTap}
      />
    </div>
  );
}

const badgeStyle = {
  flex: 'none',
  display: 'flex',
  alignItems: 'center',
  justifyContent: 'center',
  width: 54,
  height: 54,
  borderRadius: '50%',
  background: 'var(--primary-200)',
};
