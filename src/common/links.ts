import type { AppConfig } from '../base/AppConfig.ts';

/** Null when a text is no address. */
export function parseUrl(text: string) {
  try {
    return new URL(text);
  } catch {
    return null;
  }
}

/** Links come from the service and from users: nothing else may reach other applications of the phone. */
const OPENABLE = /^(?:https?:\/\/|mailto:|tel:|whatsapp:\/\/send\?)/i;

/** Opens an address outside the application. Gives false when nothing could open it. */
export const launchURL = async ({ phone }: AppConfig, url: string) =>
  OPENABLE.test(url) && phone.openUrl(url).catch(() => false);

export const isWebPage = (url: string) => /^https?:\/\//i.test(url) && !!parseUrl(url);

/** Shows a web page over the application. Gives false where a page of the application has to show it. */
export const openInside = async ({ phone }: AppConfig, url: string) =>
  isWebPage(url) && phone.openInside(url).catch(() => false);

/** Whether an address belongs to the product's web application. */
export const isProductLink = (config: AppConfig, url: string) => !!productUrl(config, url);

/**
 * The path of an address of the web application, which may stand behind its "#". The section is piece 2: "/shop/orders"
 * and "/#/orders" both lead to the orders. Other addresses have no pieces.
 */
export function pathPieces(config: AppConfig, url: string): string[] {
  const { pathname = '', hash = '' } = productUrl(config, url) ?? {};
  const path = hash.startsWith('#/') ? `/${hash.replace(/\?.*/, '')}` : pathname;
  return path ? path.split('/') : [];
}

/** Whether an address is a page of the product that nobody can have changed on its way. */
export function isOwnPage(config: AppConfig, text: string) {
  const url = parseUrl(text);
  return url?.protocol === 'https:' && isOnDomain(config, url);
}

/** Whoever types a link into a notification may leave out its scheme. */
function productUrl(config: AppConfig, text: string) {
  const url = parseUrl(text) ?? parseUrl(`https://${text}`);
  if (!url || !/^https?:$/.test(url.protocol)) return null;
  return isOnDomain(config, url) || url.host === config.developmentHost ? url : null;
}

const isOnDomain = ({ webDomain }: AppConfig, { hostname }: URL) => `.${hostname}`.endsWith(`.${webDomain}`);
