/*
 * Lists the votes of a poll, each with its voter and the option chosen. The filter comes from the
 * page above, which also uses it for its filter button and the export; the ListBloc made here
 * joins it to `getPollVoters`. The permission to read contacts is asked for ahead of the first
 * request, because the repo looks the voters up in the phone. Each row is a pane that scrolls
 * sideways, with a button for WhatsApp beyond its right edge.
 */
import { from, switchMap } from 'rxjs';
import icWhatsApp from '../../../assets/images/ic_whatsapp.png';
import { ListBloc } from '../../base/ListBloc.ts';
import type { ListMainBloc } from '../../base/ListMainBloc.ts';
import { useBloc } from '../../base/useBloc.ts';
import { useTranslate } from '../../base/useTranslate.ts';
import { getUserName } from '../../common/CSContact.ts';
import { ProfilePicture } from '../../widget/CustomImage.tsx';
import { ListRow } from '../../widget/ListRow.tsx';
import { ListView } from '../../widget/ListView.tsx';
import { useWhatsApp } from '../../widget/useWhatsApp.ts';
import type { AppliedPollVoterFilter, PollVoters } from './Poll.ts';
import { PollRepo } from './PollRepo.ts';

type Props = { pollId: string; filter: ListMainBloc<AppliedPollVoterFilter> };

/** Who has voted for what. */
export function PollVotersPage({ pollId, filter }: Props) {
  const translate = useTranslate();
  const bloc = useBloc((login) => {
    const { getPollVoters } = login.get(PollRepo);
    // The names in the address book are shown when the user allows it.
    let permission: Promise<unknown> | undefined;
    return new ListBloc(login, {
      main: filter,
      load: (request) => {
        // The promise itself is kept, so loads that follow or overlap share one question. Its
        // answer isn't looked at: the voters are loaded whether the user agrees or refuses.
        permission ??= login.app.config.phone.askPermission('contacts');
        return from(permission).pipe(switchMap(() => getPollVoters({ ...request, pollId })));
      },
    });
  });
  return (
    <ListView bloc={bloc} row={(vote) => <VoterListItemWidget {...vote} />} empty={translate('no_voters_found')} />
  );
}

/** A swipe uncovers the way to a chat with the voter. */
function VoterListItemWidget({ voter, option }: PollVoters) {
  const translate = useTranslate();
  const openWhatsApp = useWhatsApp();
  const name = getUserName(voter);
  // Without this number there is no button, as there would be no chat to open. The subtitle then
  // falls back to `mobile.number`, and after that to the word for a contact.
  const number = voter.mobile.internationalFormat;
  return (
    <div style={paneStyle}>
      <div style={rowStyle}>
        <ListRow
          leading={<ProfilePicture media={voter.picture} name={name} />}
          title={name}
          subtitle={
            <>
              {number || voter.mobile.number || translate('contact')}
              <div style={{ marginTop: 4 }}>
                {translate('voted')}
                <span style={{ color: 'var(--text)' }}>{option.label}</span>
              </div>
            </>
          }
        />
      </div>
      {number && (
        <button
          aria-label={`${translate('whatsapp')} ${name}`}
          style={actionStyle}
          onClick={({ currentTarget }) => {
            // The parent is the pane, which slides back so that the voter is in sight again after
            // the chat. `currentTarget` is the button even when the image in it was tapped;
            // `target` would be the image.
            currentTarget.parentElement!.scrollTo({ left: 0 });
            void openWhatsApp('', number);
          }}
        >
          <span style={markStyle}>
            <img src={icWhatsApp} width={24} alt="" />
          </span>
        </button>
      )}
    </div>
  );
}

/** The row is as wide as the page; what follows it comes into sight when the pane is scrolled. */
const paneStyle = {
  display: 'flex',
  overflowX: 'auto',
  scrollBehavior: 'smooth',
  scrollSnapType: 'x mandatory',
  scrollbarWidth: 'none',
  overscrollBehaviorX: 'contain',
} as const;
/**
 * The row must not shrink, or the button would fit beside it and nothing could be swiped. In a
 * pane of 400px the row takes 400 and the button 120, so the pane comes to rest at 0 or at 120.
 */
const rowStyle = { flex: '0 0 100%', scrollSnapAlign: 'start' };
const actionStyle = {
  flex: '0 0 30%',
  scrollSnapAlign: 'end',
  display: 'flex',
  alignItems: 'center',
  justifyContent: 'center',
  border: 0,
  borderBottom: '1px solid var(--grey-100)',
  background: 'none',
};
const markStyle = { display: 'flex', padding: 10, borderRadius: '50%', background: 'var(--success)' };
