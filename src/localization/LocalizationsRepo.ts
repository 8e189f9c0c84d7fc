import { AppException } from '../base/AppException.ts';
import { AppLocalizations, type Table } from '../base/AppLocalizations.ts';
import { AppSingleton } from '../base/AppModule.ts';
import { loadJson } from '../base/loadJson.ts';
import { list, record, text } from '../base/records.ts';
import { SharedPreferenceManager } from '../base/SharedPreferenceManager.ts';
import { LANGUAGES, textsUrl } from './textsUrl.ts';

const LanguageData = record({ data: list(record({ key: text, en: text, fr: text, pt: text, es: text })) });

/** The texts of each language, as the translation service has them and as the phone keeps them. */
export class LocalizationsRepo extends AppSingleton {
  readonly #files = this.app.config.phone.files;

  /** The stored texts of a language; an unreadable file counts as none. */
  async getTranslations(language: string): Promise<Table | null> {
    try {
      const table: unknown = JSON.parse((await this.#files.read(pathOf(language))) ?? 'null');
      return typeof table === 'object' && !Array.isArray(table) ? (table as Table | null) : null;
    } catch {
      return null;
    }
  }

  /** Brings the stored texts of a language up to date; they are seen after the next start. */
  async refresh(language: string) {
    await this.saveTranslations(language, await this.getLanguageFile(language));
  }

  /** The texts of a language as the service has them now; English ones stand in for those that are empty. */
  async getLanguageFile(language: string): Promise<Table> {
    const column = LANGUAGES.find((name) => name === language) ?? 'en';
    const { data } = LanguageData.fromJson(await loadJson(this.app, textsUrl(this.app.config.translationUrl)));
    if (!data.length) throw new AppException(this.app.get(AppLocalizations).translate('common_text_generic_error'));
    const texts = data.map((row) => [row.key, [row[column], row.en].find((text) => text.trim())]);
    return Object.fromEntries(texts.filter(([, text]) => text));
  }

  saveTranslations = (language: string, texts: Table) => this.#files.write(pathOf(language), JSON.stringify(texts));

  /** Shows the texts of a language from now on, also after the next start. */
  async activate(language: string, texts: Table) {
    await this.app.get(SharedPreferenceManager).set('user_locale', language);
    this.app.get(AppLocalizations).show(language, texts);
  }
}

const pathOf = (language: string) => `localization/${language}.json`;
