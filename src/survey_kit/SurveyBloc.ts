import { BehaviorSubject } from 'rxjs';
import type { LoginModule } from '../base/AppModule.ts';
import { BaseBloc, type Action } from '../base/BaseBloc.ts';
import type { Fields, SubmittedSurvey, Survey } from './Survey.ts';
import { SurveyRepo } from './SurveyRepo.ts';

/** The way through the questions, and what was answered on it. */
export class SurveyBloc extends BaseBloc {
  /** The place of the question that is shown. */
  readonly index = new BehaviorSubject(0);
  /** The ids of the chosen options, by question. */
  readonly selections = new BehaviorSubject<Readonly<Record<string, readonly string[]>>>({});
  readonly submitForm: Action<void, SubmittedSurvey>;

  constructor(login: LoginModule, { fields }: Survey, email: string) {
    super();
    const { submitFormUser } = login.get(SurveyRepo);
    const answerTo = ({ id }: Fields) => ({ fieldHash: id, value: this.selections.value[id] ?? null });
    this.submitForm = this.does(() => submitFormUser({ submitter: { email }, data: fields.map(answerTo) }));
  }

  loadNext = () => this.index.next(this.index.value + 1);
  loadBack = () => this.index.next(this.index.value - 1);

  /** Chooses an option, or takes the choice back where several are possible. */
  addSelection({ id, type }: Fields, option: string) {
    const chosen = this.selections.value[id] ?? [];
    const others = chosen.filter((other) => other !== option);
    if (type === 'radio') this.#select(id, [option]);
    if (type === 'checkbox') this.#select(id, others.length < chosen.length ? others : [...chosen, option]);
  }

  #select(id: string, options: readonly string[]) {
    this.selections.next({ ...this.selections.value, [id]: options });
  }
}
