/*
 * Shows the notes about one contact as a list, from which each can be copied or opened in the
 * editor. The bloc loads them through the repo, and the list view draws a row for each and opens
 * the same editor for adding and changing. A note is kept as HTML and is converted in two ways:
 * into markup for the row and into plain text for the clipboard.
 */
import Copy from '@mui/icons-material/ContentCopy';
import { AnalyticsHelper } from '../base/AnalyticsHelper.ts';
import { ListBloc } from '../base/ListBloc.ts';
import type { ListMainBloc } from '../base/ListMainBloc.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { useBloc } from '../base/useBloc.ts';
import { useLogin } from '../base/useLogin.ts';
import { useNow } from '../base/useNow.ts';
import { useLanguage, useTranslate } from '../base/useTranslate.ts';
import type { CSContact } from '../common/CSContact.ts';
import { getRelativeTime } from '../toolkit/formats.ts';
import { lines } from '../widget/lines.ts';
import { ListRow, RowButton } from '../widget/ListRow.tsx';
import { ListView } from '../widget/ListView.tsx';
import { onDemand } from '../widget/onDemand.tsx';
import { useCopy } from '../widget/useCopy.ts';
import type { ContactActivity } from './ContactProfile.ts';
import { ContactsRepo } from './ContactsRepo.ts';
import './notes.css';
import { toPlainText, toShownHtml } from './noteText.ts';

/**
 * The editor's module is imported dynamically, so its code is not part of what this list loads at
 * first.
 */
const AddContactActivityPage = onDemand(
  async () => (await import('./AddContactActivityPage.tsx')).AddContactActivityPage,
);

/** What the team has written down about a contact. */
export function ContactActivityPage({ contact, main }: { contact: CSContact; main: ListMainBloc<object> }) {
  const { translate, navigate } = useBaseState();
  const copyText = useCopy();
  const bloc = useBloc((login) => {
    const { getContactActivities } = login.get(ContactsRepo);
    return new ListBloc(login, {
      main,
      kind: 'CONTACT_ACTIVITY',
      // The contact's id comes after the spread, so it wins over any field of that name in the
      // request, and the list stays with this contact.
      load: (request) => getContactActivities({ ...request, contactId: contact.id }),
    });
  });
  const analytics = useLogin().app.get(AnalyticsHelper);
  // The tap is tracked with the note's HTML before anything is copied, so it counts even when
  // there is no text. A note that holds only a picture gives an empty text, and the clipboard then
  // keeps what it had.
  const copy = async ({ id, note }: ContactActivity) => {
    analytics.track('CLICKED_CONTACT_ACTIVITY_COPY', {
      'Contact Activity Id': Number(id),
      'Contact Activity Note': note,
    });
    const text = toPlainText(note); // a picture has none
    if (text) await copyText(text);
  };
  return (
    <ListView
      bloc={bloc}
      row={(activity, { onEdit }) => (
        <ContactActivityListItemWidget activity={activity} onTap={onEdit} onCopy={() => void copy(activity)} />
      )}
      openEditor={(activity) => navigate(AddContactActivityPage, { contact, activity })}
      missing={translate('activities')}
      addLabel={translate('add_activity')}
      rowHeight={90}
    />
  );
}

type RowProps = { activity: ContactActivity; onTap?: () => void; onCopy: () => void };

/**
 * React inserts the note's markup without escaping it, so the row shows just what toShownHtml
 * returns, cut to three lines. A note without a creation time has no subtitle. When onTap is
 * missing, the copy button still works.
 */
function ContactActivityListItemWidget({ activity: { note, createdAt }, onTap, onCopy }: RowProps) {
  const translate = useTranslate();
  const language = useLanguage();
  const now = useNow();
  return (
    <ListRow
      title={
        <div
          className="note"
          style={lines(3)}
          dangerouslySetInnerHTML={{ __html: toShownHtml(note, translate('image'), translate('media')) }}
        />
      }
      subtitle={createdAt && getRelativeTime(createdAt, now, language)}
      trailing={
        <RowButton label={translate('copy')} onTap={onCopy}>
          <Copy />
        </RowButton>
      }
      onTap={onTap}
    />
  );
}
