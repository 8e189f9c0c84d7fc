import { BehaviorSubject } from 'rxjs';
import { AppSingleton } from '../base/AppModule.ts';
import { pathPieces } from './links.ts';

/** A page of the application that a link leads to. */
type DeepLinkData = { readonly type: string; readonly url: string; readonly identifier?: string };

/** What each section is called as a target, and which piece of the path says whom or what it is about. */
const SECTIONS = new Map<string | undefined, readonly [type: string, identifier?: number]>([
  ['orders', ['orders', 3]],
  ['order', ['order', 1]],
  ['categories', ['categories']],
  ['products', ['products']],
  ['products/stock', ['stock-updated', 3]],
  ['product', ['stock-updated', 3]],
  ['badges', ['badges']],
  ['tickets', ['tickets', 4]],
  ['reminders', ['reminders', 3]],
  ['credits', ['credits']],
  ['banners', ['banners']],
  ['contact-numbers', ['contact-numbers']],
  ['about', ['about']],
  ['social-links', ['social-links']],
  ['settings/payment-modes', ['payment-modes']],
  ['settings/quick-replies', ['quick-replies']],
  ['settings/tags', ['tags']],
  ['settings/funnels', ['funnels']],
  ['verify', ['verfiy-email']],
  ['home', ['home']],
]);

function sectionOf([, , section, ...rest]: string[]) {
  if (section === 'settings') return `settings/${rest[0]}`;
  if (section !== 'products' || !rest.includes('stock')) return section;
  return rest[1] && 'products/stock';
}

/** Finds out where links of the web application lead inside this one. */
export class DeepLinkHelper extends AppSingleton {
  /** The last target, until somebody has followed it and puts null in its place. */
  readonly deepLinkStream = new BehaviorSubject<DeepLinkData | null>(null);
  /** The same for the entries of the menu that the application's icon has. */
  readonly quickAction = new BehaviorSubject<string | null>(null);

  /** A link that leads nowhere is ignored. */
  handleCastovaDeepLink(link: string) {
    if (link.includes('whatsapp')) return this.deepLinkStream.next({ type: 'home', url: link });
    if (/\bapi\b/.test(link) && link.includes('order')) return;
    const pieces = pathPieces(this.app.config, link);
    const [type, position] = SECTIONS.get(sectionOf(pieces)) ?? [];
    const identifier = position ? pieces[position] : undefined;
    if (type && (identifier || !position)) this.deepLinkStream.next({ type, url: link, identifier });
  }
}
