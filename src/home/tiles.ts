/*
 * Lists what the home page offers in four groups of tiles, each tile being a label key, an icon
 * and the selection it opens. The suffix ?raw makes Vite import an icon as its markup and not as
 * the address of a file. The selection has to be a key of what useTargets returns, so a tile that
 * leads nowhere fails the type check. useSelection reads storeTiles as well, to learn what can't
 * be opened without a store.
 */
import addContact from '../../assets/images/add_contact_dual.svg?raw';
import badges from '../../assets/images/badges_dual.svg?raw';
import categories from '../../assets/images/categories_dual.svg?raw';
import charges from '../../assets/images/charges.svg?raw';
import checkout from '../../assets/images/checkout_dual.svg?raw';
import contacts from '../../assets/images/contacts_dual.svg?raw';
import coupons from '../../assets/images/coupon_dual.svg?raw';
import dashboard from '../../assets/images/dashboard_dual.svg?raw';
import domains from '../../assets/images/domains_dual.svg?raw';
import funnels from '../../assets/images/funnels_dual.svg?raw';
import addUser from '../../assets/images/ic_add_user.svg?raw';
import attributes from '../../assets/images/ic_attribute.svg?raw';
import banners from '../../assets/images/ic_banners_dual.svg?raw';
import notification from '../../assets/images/ic_notification_active.svg?raw';
import reviews from '../../assets/images/ic_reviews_dual.svg?raw';
import info from '../../assets/images/info_dual.svg?raw';
import integrations from '../../assets/images/integration_dual.svg?raw';
import inventory from '../../assets/images/inventory_dual.svg?raw';
import links from '../../assets/images/links_dual.svg?raw';
import numbers from '../../assets/images/numbers_dual.svg?raw';
import orders from '../../assets/images/orders_dual.svg?raw';
import payments from '../../assets/images/payment_dual.svg?raw';
import polls from '../../assets/images/polls_dual.svg?raw';
import products from '../../assets/images/products_dual.svg?raw';
import quickReplies from '../../assets/images/quick_reply_dual.svg?raw';
import reminders from '../../assets/images/reminder.svg?raw';
import settings from '../../assets/images/settings_dual.svg?raw';
import shipping from '../../assets/images/shipping_dual.svg?raw';
import sitemap from '../../assets/images/sitemap_dual.svg?raw';
import socialLinks from '../../assets/images/social_links_dual.svg?raw';
import tags from '../../assets/images/tags_dual.svg?raw';
import theme from '../../assets/images/theme_dual.svg?raw';
import ticketStatus from '../../assets/images/ticket_status_dual.svg?raw';
import tickets from '../../assets/images/tickets_dual.svg?raw';
import type { TextKey } from '../base/AppLocalizations.ts';
import type { DashboardSelection } from './useTargets.ts';

/** The icon is an SVG. */
export type Tile = readonly [label: TextKey, icon: string, opens: DashboardSelection];

/**
 * Membership here has an effect beyond the display: useSelection builds OF_STORE from the third
 * entries. Without a store, ORDER therefore leads to add_store instead of the orders. A tile moved
 * to another list would lose that check, unless it is named in OF_STORE by itself.
 */
export const storeTiles: readonly Tile[] = [
  ['dashboard', dashboard, 'STORE_DASHBOARD'],
  ['orders', orders, 'ORDER'],
  ['products', products, 'PRODUCT'],
  ['categories', categories, 'PRODUCT_CATEGORY'],
  ['badges', badges, 'BADGE'],
  ['attributes', attributes, 'PRODUCT_ATTRIBUTE'],
  ['charges', charges, 'PRODUCT_CHARGE'],
  ['inventory', inventory, 'INVENTORY'],
  ['shipping', shipping, 'SHIPPING_LOCATION'],
  ['notification', notification, 'NOTIFICATION_SETTINGS'],
  ['checkout', checkout, 'CHECKOUT_SETTINGS'],
  ['payments', payments, 'PAYMENT_GATEWAY'],
  ['coupons', coupons, 'COUPON'],
  ['settings', settings, 'STORE_SETTINGS'],
  ['sitemap', sitemap, 'SITEMAP'],
  ['banners', banners, 'STORE_BANNER'],
  ['reviews', reviews, 'REVIEW'],
];

/**
 * None of these needs a store, so CONTACT, FUNNEL and TAG can open with a storeData whose store
 * has no id. The label 'dashboard' is also used in storeTiles; what tells the two tiles apart is
 * the selection. Two names differ from the module whose right is asked: TICKET_STATUS goes by
 * TICKET, and crm_add_contacts by CONTACT.
 */
export const crmTiles: readonly Tile[] = [
  ['dashboard', dashboard, 'CRM_DASHBOARD'],
  ['contacts', contacts, 'CONTACT'],
  ['add_contact', addContact, 'crm_add_contacts'],
  ['quick_replies', quickReplies, 'QUICK_REPLY'],
  ['funnels', funnels, 'FUNNEL'],
  ['tags', tags, 'TAG'],
  ['tickets', tickets, 'TICKET'],
  ['ticket_status', ticketStatus, 'TICKET_STATUS'],
  ['reminders', reminders, 'REMINDER'],
];

/**
 * STORE_THEME is the one entry here that needs a store, which is why OF_STORE names it separately.
 * 'integrations' has no case of its own in moduleOf, so the right is asked under that very name.
 */
export const businessTiles: readonly Tile[] = [
  ['biz_profile', info, 'CAMPAIGN'],
  ['contact_numbers', numbers, 'CAMPAIGN_MOBILE'],
  ['social_links', socialLinks, 'SOCIAL_LINK'],
  ['links', links, 'OTHER_LINK'],
  ['domain', domains, 'DOMAIN'],
  ['integrations', integrations, 'integrations'],
  ['theme', theme, 'STORE_THEME'],
  ['add_user', addUser, 'INVITE_USER'],
];

/**
 * A list like the others, though of one tile, so it can be shown in the same way. POLL opens
 * without a store.
 */
export const otherTiles: readonly Tile[] = [['polls', polls, 'POLL']];
