import { BehaviorSubject } from 'rxjs';
import { AnalyticsHelper } from '../../base/AnalyticsHelper.ts';
import type { LoginModule } from '../../base/AppModule.ts';
import { BaseBloc, type Action, type Loaded } from '../../base/BaseBloc.ts';
import { ListMainBloc } from '../../base/ListMainBloc.ts';
import type { AppliedPollVoterFilter, Poll } from './Poll.ts';
import { PollUiStateManager } from './PollRepo.ts';

/** What the tabs of a poll and the app bar above them share. */
export class PollDetailBloc extends BaseBloc {
  readonly details: Loaded<Poll>;
  /** The poll as it was loaded last: it stays in sight while it is loaded again. */
  readonly poll = new BehaviorSubject<Poll | null>(null);
  readonly voterFilter = new ListMainBloc<AppliedPollVoterFilter>({ option: null });
  /** Each dialog gets its own: an earlier one may have been left before the answer. */
  readonly newExport: () => Action<void, unknown>;

  constructor(login: LoginModule, id: string) {
    super();
    const polls = login.get(PollUiStateManager);
    this.details = this.loads(
      () => polls.getPollDetail({ id }),
      (poll) => this.poll.next(poll),
    );
    this.listen(this.doubts, this.details.reload);
    this.newExport = () =>
      this.does(
        () => polls.pollVoterExport({ pollId: id, filters: this.voterFilter.sought.value.filters }),
        () => login.app.get(AnalyticsHelper).track('EXPORT_REPORT', { 'Report Type': 'Poll Voter Export' }),
      );
  }
}
