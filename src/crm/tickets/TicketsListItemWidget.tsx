/*
 * Draws one ticket as a list row. The contact, the priority and the status share the top line,
 * followed by subject and description, and then by the id, the age and the due date. Both relative
 * times are worked out from the same now and language, so they agree with each other.
 */
import Timer from '@mui/icons-material/TimerOutlined';
import { useNow } from '../../base/useNow.ts';
import { useLanguage } from '../../base/useTranslate.ts';
import { firstCapital, getRelativeTime } from '../../toolkit/formats.ts';
import { ProfilePicture } from '../../widget/CustomImage.tsx';
import { lines } from '../../widget/lines.ts';
import { ListRow } from '../../widget/ListRow.tsx';
import { TicketsStatusWidget } from '../tickets_status/TicketsStatusWidget.tsx';
import { TicketPriorityWidget } from './TicketPriority.tsx';
import { getDueDate, type Tickets } from './Tickets.ts';

/** A ticket in the list: whose it is, how urgent, what it is about and when it is due. */
export function TicketsListItemWidget({ ticket, onTap }: { ticket: Tickets; onTap?: () => void }) {
  const language = useLanguage();
  const now = useNow();
  const { id, subject, description, priority, status, contact, createdAt } = ticket;
  // An empty name falls through to the next one, which ?? would not do. With neither, the number
  // serves as title and the picture gets "#".
  const name = contact?.name || contact?.whatsAppName;
  const number = contact?.mobile.internationalFormat;
  // This is empty for a ticket without a due date, which leaves out the timer below. On 7 May, a
  // ticket due on "2026-05-10" counts as 3 days away.
  const dueDate = getDueDate(ticket, now, language);
  // A null priority shows no flag, whereas an empty one still shows a grey flag. The span for the
  // age stays even when createdAt is missing, because its flex pushes the due date to the far end.
  return (
    <ListRow
      onTap={onTap}
      title={
        <div style={{ ...lineStyle, flexWrap: 'wrap' }}>
          <ProfilePicture media={contact?.picture} name={firstCapital(name || '#')} />
          <div style={{ flex: 1, minWidth: 'min-content' }}>
            <div style={lines(2)}>{name || number}</div>
            <div className="list-row-subtitle" style={{ whiteSpace: 'nowrap' }}>
              {number}
            </div>
          </div>
          <div style={stateStyle}>
            {priority !== null && <TicketPriorityWidget priority={priority} />}
            {status.name && <TicketsStatusWidget status={status} />}
          </div>
        </div>
      }
      subtitle={
        <>
          <div className="list-row-title" style={{ ...lines(2), margin: '8px 0 2px', color: 'var(--text)' }}>
            {subject}
          </div>
          <div style={lines(3)}>{description}</div>
          <div style={{ ...lineStyle, marginTop: 8 }}>
            <span>#{id}</span>
            <span style={{ flex: 1 }}>{createdAt && getRelativeTime(createdAt, now, language)}</span>
            {dueDate && (
              <span style={dueStyle}>
                <Timer style={{ fontSize: 18 }} />
                {dueDate}
              </span>
            )}
          </div>
        </>
      }
    />
  );
}

/**
 * The state style below spreads this one while the module loads, so this must be declared first.
 */
const lineStyle = { display: 'flex', alignItems: 'center', gap: 8 };
/** A long status is cut off, but not to nothing: before that, it gets a line of its own. */
const stateStyle = { ...lineStyle, flex: '999 10ch', minWidth: 0, maxWidth: 'max-content' };
const dueStyle = { display: 'flex', alignItems: 'center', gap: 3, fontWeight: 500, color: 'var(--accent)' };
