import type { Phone } from './Phone.ts';

/** A browser sells nothing. */
export const store: Phone['store'] = {
  sells: async () => false,
  buy: async () => ({ state: 'error', code: '', message: 'There is no store' }),
  getPurchases: async () => [],
  consume: async () => {},
};
