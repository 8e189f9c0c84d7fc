import type { Plugin } from 'vite';

/** The settings with the addresses of the services that the application can't do without, and of others. */
const NEEDED = ['VITE_API_URL', 'VITE_TRANSLATION_URL', 'VITE_WEB_FONTS_URL', 'VITE_SURVEY_URL'];
const OPTIONAL = ['VITE_EVENTS_URL'];
/** What stands in `.env` only as an example. */
const EXAMPLE = /castova\.example|5555550100/;

const policy = (origins: string[], webApp: string[]) =>
  [
    "default-src 'none'",
    "script-src 'self'",
    "style-src 'self' 'sha256-47DEQpj8HBSa+/TImW+5JCeuQeRkm5NMpJWZG3hSuFU='", // Emotion's element, which is empty
    "img-src 'self' data: blob: https:",
    "font-src 'self'",
    `connect-src ${["'self' blob:", ...new Set([...origins, ...webApp])].join(' ')}`,
    ["frame-src 'self' https:", ...webApp].join(' '),
    "base-uri 'none'",
    "form-action 'none'",
  ].join('; ');

/**
 * Lets a built page load and reach nothing but what the application needs. Says which settings the build lacks, also to
 * `tools/android.ts`.
 */
export function contentPolicy(): Plugin {
  let env: Record<string, string>;
  const originsOf = (names: string[]) => names.flatMap((name) => URL.parse(env[name] ?? '')?.origin ?? []);
  return {
    name: 'content-policy',
    apply: 'build',
    configResolved: (config) => void (env = config.env),
    transformIndexHtml: () => {
      const webApp = [...originsOf(['VITE_WEB_APP_URL']), env.VITE_DEVELOPMENT_HOST].flatMap((source) => source || []);
      const content = policy(originsOf([...NEEDED, ...OPTIONAL]), webApp);
      return [{ tag: 'meta', attrs: { 'http-equiv': 'Content-Security-Policy', content }, injectTo: 'head-prepend' }];
    },
    generateBundle() {
      const missing = [
        ...NEEDED.filter((name) => !originsOf([name]).length),
        ...(env.VITE_PUSH_APP_ID ? [] : ['VITE_PUSH_APP_ID']),
        ...Object.keys(env).filter((name) => EXAMPLE.test(env[name]!)),
      ].join(', ');
      if (!missing) return;
      this.warn(`No package for phones can be made of this build. It lacks ${missing}.`);
      this.emitFile({ type: 'asset', fileName: 'missing.txt', source: missing });
    },
  };
}
