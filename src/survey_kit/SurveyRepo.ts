import { Backoff } from '../base/Backoff.ts';
import { flag, orElse } from '../base/records.ts';
import { AppOpenGraphQlClient } from '../graphql/AppOpenGraphQlClient.ts';
import { GraphQlSource } from '../graphql/GraphQlSource.ts';
import { SubmittedSurveyGraphQlEntity, SurveyResponseMapper } from './Survey.ts';

/** The survey service is another one than the application's, and knows no logins. */
class SurveyGraphQlClient extends AppOpenGraphQlClient {
  protected override readonly url = this.app.config.surveyUrl;
  protected override readonly backoff = new Backoff(this.app); // it says nothing about the application's own service
}

/** The one form that the application asks to fill in. */
const FORM = '= "jR"';

export class SurveyRepo extends GraphQlSource {
  protected override readonly openClient = this.login.app.get(SurveyGraphQlClient);

  hasTakenSurvey = this.openAsks('formEntryExist', { hash: FORM, submitterEmail: 'String!' }, orElse(flag, false));
  getSurveyDetails = this.openAsks('form', { hash: FORM }, SurveyResponseMapper);
  /** An answer has the ids of the options chosen for its question; null where there was none. */
  submitFormUser = this.openSends(
    'submitSurvey',
    { submitter: { email: 'String' }, formHash: FORM, data: '[EntryDataInput]' },
    SubmittedSurveyGraphQlEntity,
  );
}
