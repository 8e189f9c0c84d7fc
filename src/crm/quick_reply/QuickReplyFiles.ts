import { BehaviorSubject, tap } from 'rxjs';
import { LoginSingleton } from '../../base/AppModule.ts';
import { uiStates } from '../../base/BaseUiState.ts';
import { News } from '../../base/News.ts';
import { QuickReplyRepo } from './QuickReplyRepo.ts';

/**
 * Adds files to quick replies. A video takes minutes, so an upload belongs to no page: it goes on when its page is left,
 * and is seen when that is opened again.
 */
export class QuickReplyFiles extends LoginSingleton {
  readonly #replies = this.login.get(QuickReplyRepo);
  /** The ids of the quick replies that are getting a file. */
  readonly growing = new BehaviorSubject<readonly string[]>([]);

  add = (replyId: string, file: File) =>
    uiStates(this.#replies.addQuickReplayImageMedia)({ replyId, file }).pipe(
      tap((upload) => {
        const others = this.growing.value.filter((id) => id !== replyId);
        this.growing.next(upload.state === 'loading' ? [...others, replyId] : others);
        if (upload.state === 'completed' || (upload.state === 'error' && upload.isUnknown)) this.tellOf(replyId);
      }),
    );

  /** Says that only the service knows what files a quick reply has now. */
  tellOf = (replyId: string) =>
    this.login.get(News).updates.next({ kind: 'QUICK_REPLY', ids: [replyId], done: 'saved' });
}
