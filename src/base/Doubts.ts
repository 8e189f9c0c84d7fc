import { Subject } from 'rxjs';

/**
 * Says that the service may have other data than the pages show: a change had no answer, or its answer came when nobody
 * waited for it any more. What is shown is then loaded again, also behind the page in front.
 */
export class Doubts {
  readonly raised = new Subject<void>();

  raise = () => this.raised.next();
}
