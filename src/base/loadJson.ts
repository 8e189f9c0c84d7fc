import { AppException } from './AppException.ts';
import { AppLocalizations } from './AppLocalizations.ts';
import type { AppModule } from './AppModule.ts';

/** Loads what an outside service tells everybody. Nothing of the session goes with the request. */
export async function loadJson(app: AppModule, url: string): Promise<unknown> {
  const { translate } = app.get(AppLocalizations);
  // The browser's cache would let a request wait for an earlier one that hangs.
  const response = await app.config.fetch(url, { cache: 'no-store' }).catch(() => {
    throw new AppException(translate('common_text_internet_connection_issues'));
  });
  if (!response.ok) throw new AppException(translate('common_text_generic_error'));
  return response.json();
}
