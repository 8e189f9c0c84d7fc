import addContact from '../../assets/images/add_contact_dual.svg';
import badges from '../../assets/images/badges_dual.svg';
import categories from '../../assets/images/categories_dual.svg';
import charges from '../../assets/images/charges.svg';
import checkout from '../../assets/images/checkout_dual.svg';
import contacts from '../../assets/images/contacts_dual.svg';
import coupons from '../../assets/images/coupon_dual.svg';
import dashboard from '../../assets/images/dashboard_dual.svg';
import domains from '../../assets/images/domains_dual.svg';
import funnels from '../../assets/images/funnels_dual.svg';
import addUser from '../../assets/images/ic_add_user.svg';
import attributes from '../../assets/images/ic_attribute.svg';
import banners from '../../assets/images/ic_banners_dual.svg';
import notification from '../../assets/images/ic_notification_active.svg';
import reviews from '../../assets/images/ic_reviews_dual.svg';
import info from '../../assets/images/info_dual.svg';
import integrations from '../../assets/images/integration_dual.svg';
import inventory from '../../assets/images/inventory_dual.svg';
import links from '../../assets/images/links_dual.svg';
import numbers from '../../assets/images/numbers_dual.svg';
import orders from '../../assets/images/orders_dual.svg';
import payments from '../../assets/images/payment_dual.svg';
import polls from '../../assets/images/polls_dual.svg';
import products from '../../assets/images/products_dual.svg';
import quickReplies from '../../assets/images/quick_reply_dual.svg';
import reminders from '../../assets/images/reminder.svg';
import settings from '../../assets/images/settings_dual.svg';
import shipping from '../../assets/images/shipping_dual.svg';
import sitemap from '../../assets/images/sitemap_dual.svg';
import socialLinks from '../../assets/images/social_links_dual.svg';
import tags from '../../assets/images/tags_dual.svg';
import theme from '../../assets/images/theme_dual.svg';
import ticketStatus from '../../assets/images/ticket_status_dual.svg';
import tickets from '../../assets/images/tickets_dual.svg';
import type { TextKey } from '../base/AppLocalizations.ts';
import type { DashboardSelection } from './useTargets.ts';

export type Tile = readonly [label: TextKey, icon: string, opens: DashboardSelection];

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

export const otherTiles: readonly Tile[] = [['polls', polls, 'POLL']];
