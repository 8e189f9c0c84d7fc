import type { AppConfig } from '../base/AppConfig.ts';
import { dataUrl } from '../phone/dataUrl.ts';
import { pathPieces } from './links.ts';

/** The two-letter code of the country in which the phone is used; "n/a" when it doesn't tell. */
export async function getDefaultCountry({ phone }: AppConfig) {
  return ((await phone.simCountry()) || new Intl.Locale(navigator.language).region || 'n/a').toLowerCase();
}

/** A colour of the service, with or without "#", as CSS writes it; its opacity stands first there and last here. */
export function hexToColor(text: string) {
  const [, opacity = '', color = 'ffffff'] = /^#?([\da-f]{2})?([\da-f]{6})$/i.exec(text) ?? [];
  return `#${color}${opacity}`.toLowerCase();
}

/** A colour of CSS, written as in "#1a2b3c", as the service keeps it: without its opacity. */
export const colorToHexString = (color: string) => color.slice(0, 7).toLowerCase();

/** The screen that an address of the web application leads to: "orders" for "/#/store/orders". */
export const getScreenName = (config: AppConfig, link: string) => pathPieces(config, link)[3] ?? '';

/** The content of a file as the service takes it. */
export const convertToBase64 = async (file: Blob) => (await dataUrl(file)).split(',')[1] ?? '';
