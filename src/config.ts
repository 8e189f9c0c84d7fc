import type { AppConfig } from './base/AppConfig.ts';
import { phone } from './phone/facilities.ts';
import { request } from './phone/request.ts';
import { settings } from './settings.ts';

/** What the application gets when it runs for its users. */
export const config: AppConfig = {
  ...settings,
  appName: 'Castova',
  texts: { common_text_generic_error: 'Something went wrong. Please try again.', try_again: 'Try again' },
  fetch: request,
  now: () => new Date(),
  phone,
};
