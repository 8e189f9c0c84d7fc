import { filter, firstValueFrom, takeWhile } from 'rxjs';
import { AnalyticsHelper } from '../base/AnalyticsHelper.ts';
import { LoginSingleton } from '../base/AppModule.ts';
import { SharedPreferenceManager } from '../base/SharedPreferenceManager.ts';
import { useShared } from '../base/useLogin.ts';
import type { Route } from '../toolkit/Navigator.ts';
import { useRoute } from '../toolkit/NavigatorView.tsx';
import { useOnce } from '../toolkit/lifetime.ts';
import { SurveyRepo } from './SurveyRepo.ts';

/** Knows who has taken the survey, and asks the others to. */
class MorvathHelper extends LoginSingleton {
  readonly #repo = this.login.get(SurveyRepo);
  readonly #preferences = this.login.app.get(SharedPreferenceManager);
  readonly #analytics = this.login.app.get(AnalyticsHelper);

  /** The service is asked until it has said yes once. */
  async checkHasParticipated(email: string) {
    const key = `morvath_user_${email}` as const;
    if (await this.#preferences.get(key)) return true;
    const isTaken = await firstValueFrom(this.#repo.hasTakenSurvey({ submitterEmail: email }));
    await this.#preferences.set(key, isTaken);
    return isTaken;
  }

  /** Opens the survey over a page, once it is loaded and nothing else covers the page. */
  async startSurvey(page: Route, email: string) {
    if (await this.checkHasParticipated(email)) return;
    const survey = await firstValueFrom(this.#repo.getSurveyDetails({}));
    if (!survey.fields.length) return;
    const { SurveyPage } = await import('./SurveyPage.tsx');
    const { navigator } = page;
    const whileOpen = navigator.routes.pipe(takeWhile((routes) => routes.includes(page)));
    await firstValueFrom(whileOpen.pipe(filter((routes) => routes.at(-1) === page)));
    const submitted = await navigator.push('page', SurveyPage, { survey, email });
    // A survey that was left counts too, without answers.
    const answers = submitted?.fields.map(({ field, option }) => [field.name, option.text]) ?? [];
    this.#analytics.track('BIZ_SURVEY_COMPLETED', Object.fromEntries(answers));
  }
}

/** Offers the survey once to a user who hasn't taken it. The page never waits for it, and no failure is noticed. */
export function useSurvey(email: string) {
  const helper = useShared(MorvathHelper);
  const page = useRoute();
  useOnce(() => void helper.startSurvey(page, email).catch(() => {}));
}
