import { BehaviorSubject } from 'rxjs';
import type { LoginModule } from '../../base/AppModule.ts';
import { BaseBloc } from '../../base/BaseBloc.ts';
import { ListMainBloc } from '../../base/ListMainBloc.ts';
import type { Loaded } from '../../base/Loaded.ts';
import type { AppliedPollVoterFilter, Poll } from './Poll.ts';
import { PollRepo } from './PollRepo.ts';

/** What the tabs of a poll and the app bar above them share. */
export class PollDetailBloc extends BaseBloc {
  readonly details: Loaded<Poll>;
  /** The poll as it was loaded last: it stays in sight while it is loaded again. */
  readonly poll = new BehaviorSubject<Poll | null>(null);
  readonly voterFilter = new ListMainBloc<AppliedPollVoterFilter>({ option: null });
  readonly askForExport;

  constructor(login: LoginModule, id: string) {
    super(login);
    const polls = login.get(PollRepo);
    this.details = this.keepsFresh(() => polls.getPollDetail({ id }), { onCompleted: (poll) => this.poll.next(poll) });
    this.askForExport = () => polls.pollVoterExport({ pollId: id, filters: this.voterFilter.sought.value.filters });
  }
}
