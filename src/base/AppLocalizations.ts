import { BehaviorSubject } from 'rxjs';
import type en from '../../assets/localization/en.json';
import { useStream } from '../toolkit/streams.ts';
import { AppSingleton, useLogin } from './AppModule.ts';

export type TextKey = keyof typeof en;
export type Translate = (key: TextKey) => string;
/** The texts of one language by their keys. */
export type Table = Readonly<Partial<Record<string, string>>>;

/** The texts that are shown. The first page finds out which ones. */
export class AppLocalizations extends AppSingleton {
  readonly table = new BehaviorSubject<{ readonly language: string; readonly texts: Table }>({
    language: 'en',
    texts: this.app.config.texts,
  });

  translate: Translate = (key) => this.table.value.texts[key] ?? `${key} not found`;

  show(language: string, texts: Table) {
    this.table.next({ language, texts });
  }
}

/** The chosen language, in which dates and numbers are written. */
export const useLanguage = () => useStream(useLogin().app.get(AppLocalizations).table, ({ language }) => language);

/** `translate` for components, which are drawn again when another language is chosen. */
export function useTranslate() {
  const localizations = useLogin().app.get(AppLocalizations);
  useStream(localizations.table);
  return localizations.translate;
}
