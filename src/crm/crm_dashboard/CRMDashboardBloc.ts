import { BehaviorSubject, forkJoin } from 'rxjs';
import type { LoginModule } from '../../base/AppModule.ts';
import { durationOf } from '../../store/dashboard/DashboardRepo.ts';
import { PeriodBloc } from '../../store/dashboard/PeriodBloc.ts';
import { CRMDashboardRepo } from './CRMDashboardRepo.ts';

/** How the work with customers goes. The lists of what is used most don't belong to the period. */
export class CRMDashboardBloc extends PeriodBloc {
  readonly counters;
  readonly priorities;
  readonly quickReplies;
  readonly funnels;
  readonly tags;
  /** The tickets whose priorities are shown. */
  readonly ticketStatus = new BehaviorSubject('total_ticket');

  constructor(login: LoginModule) {
    super(login);
    const repo = login.get(CRMDashboardRepo);
    // The code of the charts comes while the service answers.
    this.counters = this.loadsFor((dates) =>
      forkJoin([repo.getCounters({ duration: durationOf(dates) }), import('./charts.tsx')]),
    );
    this.priorities = this.loadsFor((dates) =>
      repo.getTicketPriorities({
        duration: durationOf(dates),
        filters: { ticketStatus: this.ticketStatus.value },
      }),
    );
    this.quickReplies = this.keepsFresh(() => repo.topSentQuickReplies({}));
    this.funnels = this.keepsFresh(() => repo.topFunnels({}));
    this.tags = this.keepsFresh(() => repo.topContactTags({}));
  }

  setTicketStatusFilter = (status: string) => {
    this.ticketStatus.next(status);
    this.priorities.reload();
  };
}
