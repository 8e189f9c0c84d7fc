import { compareVersions, validateStrict } from 'compare-versions';
import type { AppConfig } from '../base/AppConfig.ts';

/** Whether there is a newer version of the application than the installed one. */
export const checkIfUpdateRequired = async ({ phone }: AppConfig, appVersion: { readonly android: string }) =>
  isUpdateRequired((await phone.device()).appVersion, appVersion.android);

/** What isn't a complete version asks for no update. */
export function isUpdateRequired(installed: string, newest: string) {
  const [version] = /^\d+\.\d+\.\d+(?=\.|$)/.exec(installed) ?? [];
  return !!version && validateStrict(newest) && compareVersions(newest, version) > 0;
}
