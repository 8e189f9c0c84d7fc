import { LoginSingleton } from '../base/AppModule.ts';
import { mapped, uiStatesOf } from '../base/BaseUiState.ts';
import { flag } from '../base/records.ts';
import { AppOpenGraphQlClient } from '../graphql/AppOpenGraphQlClient.ts';
import { GraphQlSource } from '../graphql/GraphQlSource.ts';
import { SubmittedSurveyGraphQlEntity, SurveyGraphQlEntity, SurveyResponseMapper } from './Survey.ts';

type GetSurveySubmitFormRequest = {
  email: string;
  /** The ids of the options chosen for each question; null where there was no answer. */
  data: readonly { fieldHash: string; value: readonly string[] | null }[];
};

/** The one form that the application asks to fill in. */
const formHash = 'jR';

const SurveyGraphQlRequests = {
  hasTakenSurvey: `
    query hasTakenSurvey($formHash: String!, $email: String!) {
      formEntryExist(hash: $formHash, submitterEmail: $email)
    }`,
  form: `
    query form($hash: String) {
      form(hash: $hash) { ${SurveyGraphQlEntity.selection} }
    }`,
  submitSurvey: `
    mutation submitSurvey($email: String, $formHash: String, $data: [EntryDataInput]) {
      submitSurvey(submitter: { email: $email }, formHash: $formHash, data: $data) {
        ${SubmittedSurveyGraphQlEntity.selection}
      }
    }`,
};

/** The survey service is another one than the application's, and knows no logins. */
class SurveyGraphQlClient extends AppOpenGraphQlClient {
  protected override readonly url = this.app.config.surveyUrl;
}

class SurveyGraphQlSource extends GraphQlSource {
  protected override readonly openClient = this.login.app.get(SurveyGraphQlClient);

  hasTakenSurvey = (email: string) => this.openQuery(SurveyGraphQlRequests.hasTakenSurvey, { formHash, email }, flag);
  getSurveyDetails = () => this.openQuery(SurveyGraphQlRequests.form, { hash: formHash }, SurveyGraphQlEntity);
  submitFormUser = (request: GetSurveySubmitFormRequest) =>
    this.openMutate(SurveyGraphQlRequests.submitSurvey, { ...request, formHash }, SubmittedSurveyGraphQlEntity);
}

export class SurveyRepo extends LoginSingleton {
  readonly #source = this.login.get(SurveyGraphQlSource);

  hasTakenSurvey = mapped(this.#source.hasTakenSurvey, (isTaken) => isTaken === true);
  getSurveyDetails = mapped(this.#source.getSurveyDetails, SurveyResponseMapper.map);
  submitFormUser = this.#source.submitFormUser;
}

export class SurveyUiStateManager extends uiStatesOf(SurveyRepo) {}
