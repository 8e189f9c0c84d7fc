import { useStream } from '../toolkit/streams.ts';
import { AppLocalizations } from './AppLocalizations.ts';
import { useLogin } from './useLogin.ts';

/** The chosen language, in which dates and numbers are written. */
export const useLanguage = () => useStream(useLogin().app.get(AppLocalizations).table, ({ language }) => language);

/** `translate` for components, which are drawn again when another language is chosen. */
export function useTranslate() {
  const localizations = useLogin().app.get(AppLocalizations);
  useStream(localizations.table);
  return localizations.translate;
}
