/*
 * Puts three tabs over one poll: its results, its editor and its voters. One PollDetailBloc, made
 * from the poll's id, serves the result tab, the filter sheet and the export, so the option chosen
 * in the filter also narrows what is exported. The voters tab gets just the `voterFilter` of that
 * bloc, and the editor gets the id and `close` instead of the poll loaded here.
 */
import icExport from '../../../assets/images/ic_export.png';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { AppExportDialog } from '../../widget/AppExportDialog.tsx';
import { FilterButton } from '../../widget/FilterButton.tsx';
import { PermissionWiseWidget } from '../../widget/PermissionWiseWidget.tsx';
import { TabbedPage } from '../../widget/TabbedPage.tsx';
import { ToolbarButton } from '../../widget/ToolbarButton.tsx';
import { useRolePermission } from '../../widget/useRolePermission.ts';
import { AddPollWidget } from './AddPollPage.tsx';
import type { Poll } from './Poll.ts';
import { PollDetailBloc } from './PollDetailBloc.ts';
import { PollResultPage } from './PollResultPage.tsx';
import { PollVotersPage } from './PollVotersPage.tsx';
import { VoterFilterPage } from './VoterFilterPage.tsx';

type Props = { pollId: string; close: Close<Poll> };

/** A poll: its results, its editor and its voters. Closes with what the editor has done. */
export const PollDetailPage = (props: Props) => (
  <PermissionWiseWidget module="POLL" title="poll_detail">
    <PollDetail {...props} />
  </PermissionWiseWidget>
);

/**
 * The hooks stand here and not in PollDetailPage, where they would run, and make the bloc, whether
 * or not PermissionWiseWidget shows its children.
 */
function PollDetail({ pollId, close }: Props) {
  const { translate, showDialog } = useBaseState({ name: 'polls-page', className: 'Polls' });
  const ifAllowed = useRolePermission();
  const bloc = useBloc((login) => new PollDetailBloc(login, pollId));
  const { voterFilter, askForExport } = bloc;
  // `askForExport` reads the voter filter when it is called, not when this is rendered, so a
  // filter changed in the meantime counts.
  const openExport = () =>
    void showDialog(AppExportDialog, { subject: 'voters', ask: askForExport, report: 'Poll Voter Export' });
  return (
    <TabbedPage
      title="poll_detail"
      tabs={[
        {
          label: 'result',
          screen: { name: 'poll-result-page', className: 'PollResult' },
          page: <PollResultPage bloc={bloc} />,
        },
        {
          label: 'edit',
          screen: ScreenConstants.ADD_POLL_PAGE,
          page: <AddPollWidget pollId={pollId} close={close} />,
        },
        {
          label: 'voters',
          screen: ScreenConstants.POLL_VOTERS_PAGE,
          page: <PollVotersPage pollId={pollId} filter={voterFilter} />,
          actions: (
            <>
              <FilterButton main={voterFilter} filterPage={(props) => <VoterFilterPage {...props} bloc={bloc} />} />
              <ToolbarButton
                label={translate('export')}
                icon={<img src={icExport} width={20} alt="" />}
                onTap={ifAllowed('read', openExport, 'POLL_VOTER_EXPORT')}
              />
            </>
          ),
        },
      ]}
    />
  );
}
