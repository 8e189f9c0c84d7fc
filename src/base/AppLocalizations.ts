import { BehaviorSubject } from 'rxjs';
import type en from '../../assets/localization/en.json';
import { AppSingleton } from './AppModule.ts';

export type TextKey = keyof typeof en;
export type Translate = (key: TextKey) => string;
/** The texts of one language by their keys. */
export type Table = Readonly<Partial<Record<string, string>>>;

/** The texts that are shown. The first page finds out which ones. */
export class AppLocalizations extends AppSingleton {
  readonly table = new BehaviorSubject(this.#tableOf('en', this.app.config.texts));
  /** The texts that have, or are about to get, what they lacked. */
  #completed?: Table;

  translate: Translate = (key) => this.table.value.translate(key);

  #tableOf(language: string, texts: Table) {
    const translate: Translate = (key) => {
      if (texts[key] === undefined && texts !== this.#completed) this.#complete(texts).catch(() => {});
      return texts[key] ?? `${key} not found`;
    };
    return { language, texts, translate };
  }

  /** After an update the stored texts lack the new ones, until they are refreshed. Those are shown in English. */
  async #complete(texts: Table) {
    this.#completed = texts;
    const { default: en } = await import('../../assets/localization/en.json');
    const { language, texts: current } = this.table.value;
    if (current !== texts) return;
    this.#completed = { ...en, ...texts };
    this.show(language, this.#completed);
  }

  show = (language: string, texts: Table) => this.table.next(this.#tableOf(language, texts));
}
