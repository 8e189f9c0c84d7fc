import { BehaviorSubject, of, switchMap } from 'rxjs';
import type { LoginModule } from '../base/AppModule.ts';
import { BaseBloc, type Action } from '../base/BaseBloc.ts';
import type { Fields, Option, SubmittedSurvey, Survey } from './Survey.ts';
import { SurveyRepo } from './SurveyRepo.ts';

/** The way through the questions, and what was answered on it. */
export class SurveyBloc extends BaseBloc {
  /** The place of the question that is shown. */
  readonly index = new BehaviorSubject(0);
  /** The chosen options, by the id of the question. */
  readonly selections = new BehaviorSubject<Readonly<Record<string, readonly Option[]>>>({});
  readonly submitForm: Action<void, SubmittedSurvey>;

  constructor(login: LoginModule, { description, fields }: Survey, email: string) {
    super(login);
    const { hasTakenSurvey, submitFormUser } = login.get(SurveyRepo);
    /** What was sent before, in the way in which the service gives it back. */
    let sent: SubmittedSurvey | undefined;
    const submit = () => {
      const chosen = this.selections.value;
      const answers = fields.flatMap((field) => (chosen[field.id] ?? []).map((option) => ({ field, option })));
      sent = { name: description, fields: answers };
      const data = fields.map(({ id }) => ({ fieldHash: id, value: chosen[id]?.map(({ hash }) => hash) ?? null }));
      return submitFormUser({ submitter: { email }, data });
    };
    // The answer alone may have been lost: sent again, the same would be there twice.
    const submitAgain = (before: SubmittedSurvey) =>
      hasTakenSurvey({ submitterEmail: email }).pipe(switchMap((isThere) => (isThere ? of(before) : submit())));
    this.submitForm = this.does(() => (sent ? submitAgain(sent) : submit()));
  }

  loadNext = () => this.index.next(this.index.value + 1);
  loadBack = () => this.index.next(this.index.value - 1);

  /** Chooses an option, or takes the choice back where several are possible. */
  addSelection({ id, type }: Fields, option: Option) {
    const chosen = this.selections.value[id] ?? [];
    const others = chosen.filter((other) => other !== option);
    if (type === 'radio') this.#select(id, [option]);
    if (type === 'checkbox') this.#select(id, others.length < chosen.length ? others : [...chosen, option]);
  }

  #select(id: string, options: readonly Option[]) {
    this.selections.next({ ...this.selections.value, [id]: options });
  }
}
