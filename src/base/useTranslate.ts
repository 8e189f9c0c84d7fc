import { useStream } from '../toolkit/streams.ts';
import { AppLocalizations } from './AppLocalizations.ts';
import { useLogin } from './useLogin.ts';

const useTable = () => useLogin().app.get(AppLocalizations).table;

/** The chosen language, in which dates and numbers are written. */
export const useLanguage = () => useStream(useTable(), ({ language }) => language);

/** `translate` for components: another one for each language, so that they are drawn again. */
export const useTranslate = () => useStream(useTable(), ({ translate }) => translate);
