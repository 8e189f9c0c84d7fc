/*
 * Shows the polls as a list that can be filtered, reordered and added to, and lets each poll be
 * shared on WhatsApp. A ListBloc joins the filter, which begins as `noPollFilter`, to the loading
 * and reordering of PollRepo, and ListPage draws a row for each poll. Opening a poll and adding
 * one both go through `openEditor`, which tells them apart by whether it is given a poll.
 */
import icWhatsApp from '../../../assets/images/ic_whatsapp.png';
import { ListBloc } from '../../base/ListBloc.ts';
import { ListMainBloc } from '../../base/ListMainBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { useTranslate } from '../../base/useTranslate.ts';
import { firstCapital } from '../../toolkit/formats.ts';
import { CustomTitleDescWidget } from '../../widget/cards.tsx';
import { CommonStatusWidget } from '../../widget/CommonStatusWidget.tsx';
import { DropDownField } from '../../widget/DropDownField.tsx';
import { FilterSheet, type FilterProps } from '../../widget/FilterBottomSheet.tsx';
import { lines } from '../../widget/lines.ts';
import { ListPage } from '../../widget/ListPage.tsx';
import { ListRow, RowButton } from '../../widget/ListRow.tsx';
import { ActiveStatusWidget } from '../../widget/StatusWidget.tsx';
import { useUpToDate } from '../../widget/useUpToDate.ts';
import { useWhatsApp } from '../../widget/useWhatsApp.ts';
import { AddPollPage } from './AddPollPage.tsx';
import { noPollFilter, pollFilterChoices, type AppliedPollFilter, type Poll } from './Poll.ts';
import { PollRepo } from './PollRepo.ts';
import { PrivacyMark } from './PrivacyMark.tsx';

/** The polls of the business. */
export function PollPage() {
  const { translate, navigate, navigateNamed } = useBaseState(ScreenConstants.POLL_DETAIL_PAGE);
  const shareOnWhatsApp = useWhatsApp();
  const getUpToDate = useUpToDate();
  const bloc = useBloc((login) => {
    const polls = login.get(PollRepo);
    // Both functions can be handed over without their repo: `getPolls` is an arrow function, which
    // keeps its `this`, and `reOrderPolls` is a field that holds what `sends` has returned.
    return new ListBloc(login, {
      main: new ListMainBloc(noPollFilter),
      kind: 'POLL',
      load: polls.getPolls,
      reorder: polls.reOrderPolls,
    });
  });
  // Resolves to nothing, unlike the way to AddPollPage, whose result is handed on to ListPage. The
  // changes made to an opened poll therefore reach the list through the reload, which has to wait
  // for the navigation to settle.
  const openPoll = async ({ id }: Poll) => {
    await navigateNamed('/pollDetail', { pollId: id });
    bloc.reload(); // it may have got more votes
  };
  // The row may be older than the poll, so the message is taken from `latest` and not from `poll`.
  // When there is no `latest`, WhatsApp isn't opened.
  const share = async (poll: Poll) => {
    const latest = await getUpToDate(poll);
    if (latest) await shareOnWhatsApp(latest.message);
  };
  return (
    <ListPage
      title={translate('polls')}
      filterPage={PollFilterPage}
      bloc={bloc}
      row={(poll, { onEdit }) => <PollListItemWidget poll={poll} onTap={onEdit} onShare={() => void share(poll)} />}
      opensAlways
      openEditor={(poll) => (poll ? openPoll(poll) : navigate(AddPollPage))}
      missing={translate('polls')}
      addLabel={translate('add_poll')}
      rowHeight={100}
    />
  );
}

type ItemProps = { poll: Poll; onTap?: () => void; onShare: () => void };

/**
 * `onTap` may be missing, as it is the `onEdit` that ListPage hands to the row. Sharing has a
 * button of its own and is offered in either case.
 */
function PollListItemWidget({ poll, onTap, onShare }: ItemProps) {
  const translate = useTranslate();
  const { name, voteCount, privacy, status } = poll;
  return (
    <ListRow
      onTap={onTap}
      title={<div style={lines(2)}>{name}</div>}
      subtitle={
        <div style={{ display: 'flex', marginTop: 8 }}>
          <CustomTitleDescWidget title={translate('votes')} description={<span style={countStyle}>{voteCount}</span>} />
          <CustomTitleDescWidget title={translate('privacy')} description={<PrivacyMark privacy={privacy} />} />
        </div>
      }
      trailing={
        <div style={{ display: 'grid', justifyItems: 'end', gap: 8 }}>
          <ActiveStatusWidget status={status} />
          <RowButton label={`${translate('share')} ${name}`} onTap={onShare}>
            <img src={icWhatsApp} width={22} alt="" />
          </RowButton>
        </div>
      }
    />
  );
}

const countStyle = { fontSize: 20, fontWeight: 700, color: 'var(--primary)' };

/**
 * The word 'all' is meant for this sheet: `getPolls` replaces it before it asks the service. Other
 * choices go out as they stand, 'private' as 'private', so a word added to `pollFilterChoices`
 * must be one that the service knows.
 */
const PollFilterPage = (props: FilterProps<AppliedPollFilter>) => (
  <FilterSheet {...props}>
    {(form) => (
      <>
        <CommonStatusWidget form={form} name="archived" label="show_archived_items" hasWord={false} />
        <DropDownField form={form} name="status" label="status" items={pollFilterChoices.status}>
          {firstCapital}
        </DropDownField>
        <DropDownField form={form} name="privacy" label="privacy" items={pollFilterChoices.privacy}>
          {firstCapital}
        </DropDownField>
        <DropDownField form={form} name="multipleVotes" label="multiple_votes" items={pollFilterChoices.multipleVotes}>
          {firstCapital}
        </DropDownField>
      </>
    )}
  </FilterSheet>
);
