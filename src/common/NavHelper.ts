import type { AppConfig } from '../base/AppConfig.ts';
import { launchURL } from './links.ts';
import { shareOnWhatsApp } from './ShareUtils.ts';

/** Writes to the support. Gives false on a phone that has no e-mail application. */
export const openEmail = (config: AppConfig, body: string, subject: string) =>
  launchURL(
    config,
    `mailto:${config.supportEmail}?subject=${encodeURIComponent(subject)}&body=${encodeURIComponent(body)}`,
  );

/** Writes to the support on WhatsApp, or else by e-mail. */
const writeToSupport = async (config: AppConfig, text: string, subject: string) =>
  (await shareOnWhatsApp(config, text, config.supportNumber)) || openEmail(config, text, subject);

export const redirectToSupport = (config: AppConfig) => writeToSupport(config, 'Hello I need help! \n\n', 'Support');
