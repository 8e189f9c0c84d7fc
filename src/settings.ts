import type { AppConfig } from './base/AppConfig.ts';

/** A setting of the build, from the file `.env` or the environment. One that is only a path is a page of its own server. */
const setting = (name: string): string => (import.meta.env[`VITE_${name}`] ?? '').replace(/^\//, `${location.origin}/`);

/** What differs from one deployment to the next. */
export const settings = {
  flavor: setting('FLAVOR'),
  graphQlUrl: `${setting('API_URL')}/graphql`,
  openGraphQlUrl: `${setting('API_URL')}/graphql/open`,
  surveyUrl: `${setting('SURVEY_URL')}/graphql/open`,
  translationUrl: setting('TRANSLATION_URL'),
  webFontsUrl: `${setting('WEB_FONTS_URL')}/webfonts/v1/webfonts?key=${setting('WEB_FONTS_KEY')}`,
  webSiteUrl: setting('WEB_SITE_URL'),
  webAppUrl: setting('WEB_APP_URL'),
  webDomain: setting('WEB_DOMAIN'),
  developmentHost: setting('DEVELOPMENT_HOST').replace('*', location.port),
  storeHostUrl: setting('STORE_HOST_URL'),
  supportNumber: setting('SUPPORT_NUMBER'),
  supportEmail: setting('SUPPORT_EMAIL'),
  rolesHelpUrl: setting('ROLES_HELP_URL'),
  pushAppId: setting('PUSH_APP_ID'),
  eventsUrl: setting('EVENTS_URL'),
  eventsKey: setting('EVENTS_KEY'),
  recordingKey: setting('RECORDING_KEY'),
  socialUserId: setting('SOCIAL_USER_ID'),
} satisfies Partial<AppConfig>;
