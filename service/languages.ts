import en from '../assets/localization/en.json' with { type: 'json' };
import es from './translations/es.json' with { type: 'json' };
import fr from './translations/fr.json' with { type: 'json' };
import pt from './translations/pt.json' with { type: 'json' };

type Texts = Record<keyof typeof en, string>;

/** Each has all texts: one that is missing would be empty on the screen. */
export const languages: Record<string, Record<string, string>> = { en, fr, pt, es } satisfies Record<string, Texts>;
