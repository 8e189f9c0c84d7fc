import type { AppConfig } from '../base/AppConfig.ts';
import { launchURL } from './links.ts';

/** Opens WhatsApp with a text, for one number or for somebody whom the user picks. Gives false without WhatsApp. */
export function shareOnWhatsApp(config: AppConfig, text: string, contact?: string) {
  const number = contact ? `&phone=${encodeURIComponent(contact).replaceAll('%2B', '+')}` : '';
  return launchURL(config, `whatsapp://send?${new URLSearchParams({ text })}${number}`);
}
