import { BehaviorSubject, from, Subject, switchMap } from 'rxjs';
import type { Table } from '../base/AppLocalizations.ts';
import type { LoginModule } from '../base/AppModule.ts';
import { BaseBloc } from '../base/BaseBloc.ts';
import { uiStates, type BaseUiState } from '../base/BaseUiState.ts';
import { SharedPreferenceManager } from '../base/SharedPreferenceManager.ts';
import { within } from '../graphql/GraphQlClient.ts';
import { LocalizationsRepo } from '../localization/LocalizationsRepo.ts';

/** The language that the user picks, and the loading of its texts. Of two picks the last one counts. */
export class LocalizationBloc extends BaseBloc {
  readonly selectedLanguage = new BehaviorSubject('en');
  readonly languageFileState = new Subject<BaseUiState<void>>();
  readonly #picks = new Subject<string>();
  #lastPick = '';

  constructor(login: LoginModule) {
    super(login);
    const preferences = login.app.get(SharedPreferenceManager);
    const translations = login.app.get(LocalizationsRepo);

    const load = async (language: string): Promise<[string, Table]> => {
      await preferences.set('user_choose_locale', language);
      return [language, await translations.getLanguageFile(language)];
    };
    const use = async ([language, texts]: [string, Table]) => {
      await translations.saveTranslations(language, texts);
      if (this.#lastPick === language) await translations.activate(language, texts);
    };
    const loads = this.#picks.pipe(
      switchMap(uiStates((language: string) => from(load(language)).pipe(within(60), switchMap(use)))),
    );
    this.listen(from(preferences.get('user_choose_locale')), (last) => last && this.selectedLanguage.next(last));
    this.listen(loads, (state) => this.languageFileState.next(state));
  }

  downloadTranslations = () => {
    this.#lastPick = this.selectedLanguage.value;
    this.#picks.next(this.#lastPick);
  };
}
