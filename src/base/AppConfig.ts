import type { Phone } from '../phone/Phone.ts';

/** Everything that the application needs from outside. A test replaces the function that it is about. */
export type AppConfig = {
  appName: string;
  /** What is said, in English, until the texts of a language are loaded. */
  texts: Readonly<Record<string, string>>;
  /** Only "prod" tags devices and reports to the social network; "dev" uses the web application's development host. */
  flavor: string;
  graphQlUrl: string;
  openGraphQlUrl: string;
  surveyUrl: string;
  translationUrl: string;
  /** The list of the web fonts that a store can use, with the key for it. */
  webFontsUrl: string;
  /** The product's own web site. */
  webSiteUrl: string;
  /** The base address of the product's web application, and the hosts whose links belong to the application. */
  webAppUrl: string;
  webDomain: string;
  developmentHost: string;
  /** Where stores are found that have no domain of their own, up to their name. */
  storeHostUrl: string;
  /** Where users get help. */
  supportNumber: string;
  supportEmail: string;
  rolesHelpUrl: string;
  /** What the outside services know the application by. Without a key a service is not used. */
  pushAppId: string;
  eventsUrl: string;
  eventsKey: string;
  recordingKey: string;
  socialUserId: string;
  fetch: (url: string, init: RequestInit) => Promise<Response>;
  now: () => Date;
  phone: Phone;
};
