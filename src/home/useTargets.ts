/*
 * Builds the table of what the home page can open: for each name a function without arguments that
 * leads to a named route, a web page or the app's store listing. Neither the user's role nor the
 * presence of a store is checked here; useSelection does that around these calls. The names of the
 * table make up DashboardSelection, on which the tiles and moduleOf depend. Some entries report
 * the visit before they navigate, and two wait for the session.
 */
import { useState } from 'react';
import type { AnalyticsEvent } from '../base/AnalyticsEventHelper.ts';
import { AnalyticsHelper } from '../base/AnalyticsHelper.ts';
import type { TextKey } from '../base/AppLocalizations.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { useLogin, useShared } from '../base/useLogin.ts';
import type { DocumentLink } from '../common/CommonRepo.ts';
import { DocumentLinks } from '../common/DocumentLinks.ts';
import { SessionRepo, type Session } from '../session/SessionRepo.ts';
import type { StoreData } from '../store/Store.ts';
import { WebViewPage } from '../widget/WebViewPage.tsx';

/** What can be opened from the home page. Most names are also those of the permission modules. */
export type DashboardSelection = keyof ReturnType<typeof useTargets>;

/** How each of them is opened. */
export function useTargets(storeData: StoreData) {
  const { config, translate, navigate, navigateNamed, showSnackBar } = useBaseState();
  const { app } = useLogin();
  const analytics = app.get(AnalyticsHelper);
  const documentLinks = useShared(DocumentLinks);
  const { business } = storeData;

  // The path is a name for the analytics and not the route: 'store/orders' is reported while
  // '/orders' opens.
  const report = (name: string, path: string) =>
    analytics.navigateToScreen(name, { path, 'From Name': 'Home', 'From Path': '/home' });
  // The outer call is made on rendering and gives back the function for the tap, so the address is
  // looked up at the tap. The name goes to the analytics untranslated and is thus the same in
  // every language, unlike the title.
  const openHelp = (name: string, title: TextKey, page: keyof DocumentLink) => () => {
    const url = documentLinks.addressOf(page);
    analytics.track('CLICKED_HELP_WIDGET', { 'Help Clicked': name, 'Page URL': url });
    return navigate(WebViewPage, { title: translate(title), url });
  };
  // The page is appended to the web site's address as it stands, with no slash put between them.
  const openNews = (event: AnalyticsEvent, title: TextKey, page: string) => () => {
    analytics.track(event, { Location: 'Home Screen Footer' });
    return navigate(WebViewPage, { title: translate(title), url: config.webSiteUrl + page });
  };
  // It is read before it is needed: until a page opens, the second tap of a double tap would open another one.
  const [session] = useState(() => app.get(SessionRepo).getSession());
  // The calls share the one promise kept in the state, so once it has resolved they hardly wait.
  // It holds the session as it was when the component mounted. If there was none, open isn't
  // called and no page appears.
  const withSession = async (open: (session: Session) => Promise<unknown>) => {
    const found = await session;
    return found && open(found);
  };

  // The satisfies at the end checks that the entries return promises and yet keeps their names. A
  // type annotation of Record<string, …> would turn DashboardSelection into plain string. A new
  // name that is no permission module needs a case in moduleOf, whose default passes the name on
  // as the module.
  return {
    CAMPAIGN: () => navigateNamed('/bizProfile', { business, title: translate('info'), isCreateMode: false }),
    SOCIAL_LINK: () => navigateNamed('/socialLinks'),
    OTHER_LINK: () => navigateNamed('/links'),
    DOMAIN: () => navigateNamed('/domains'),
    biz_help: openHelp('Biz Help', 'my_biz_help', 'myBiz'),
    CAMPAIGN_MOBILE: () => {
      report('Biz Numbers', 'settings/biznumber');
      return navigateNamed('/bizContacts');
    },
    CRM_DASHBOARD: () => navigateNamed('/crmDashboard'),
    CONTACT: () => navigateNamed('/contacts', { storeData }),
    FUNNEL: () => navigateNamed('/funnel', { storeData }),
    TAG: () => navigateNamed('/tagsScreen', { storeData }),
    QUICK_REPLY: () => navigateNamed('/quickReply'),
    TICKET: () => navigateNamed('/ticketsPage'),
    TICKET_STATUS: () => navigateNamed('/ticketStatusPage'),
    REMINDER: () => navigateNamed('/reminders'),
    crm_add_contacts: () => navigateNamed('/addContact'),
    crm_help: openHelp('CRM Help', 'crm_help', 'crm'),
    STORE_DASHBOARD: () => {
      report('Dashboard', 'store/dashboard');
      return navigateNamed('/dashboard', { storeData });
    },
    // The quick action for orders opens the same route, but reports another origin and passes no
    // hasCount.
    ORDER: () => {
      report('Orders', 'store/orders');
      return navigateNamed('/orders', { storeData, hasCount: true });
    },
    PRODUCT: () => {
      report('Products', 'store/products');
      return navigateNamed('/products', { storeData });
    },
    PRODUCT_CATEGORY: () => navigateNamed('/storeCategory', { storeData }),
    BADGE: () => navigateNamed('/badges', { storeData }),
    PRODUCT_ATTRIBUTE: () => navigateNamed('/attributes', { storeData }),
    PRODUCT_CHARGE: () => navigateNamed('/charges', { storeData }),
    INVENTORY: () => navigateNamed('/inventory', { storeData }),
    SHIPPING_LOCATION: () => navigateNamed('/shipping', { storeData }),
    // select asks for the right to upsert here, where the other selections take the one to read.
    CHECKOUT_SETTINGS: () => navigateNamed('/checkout', { storeData }),
    PAYMENT_GATEWAY: () => navigateNamed('/payment', { storeData }),
    NOTIFICATION_SETTINGS: () => navigateNamed('/storeNotifications', { storeData }),
    COUPON: () => navigateNamed('/coupons', { storeData }),
    STORE_SETTINGS: () => navigateNamed('/storeSettings', { storeData }),
    store_help: openHelp('Store Help', 'store_help', 'store'),
    POLL: () => navigateNamed('/pollPage'),
    // Needs a store and a session. The store is checked first, in open, so without one add_store
    // opens and the session isn't awaited.
    STORE_THEME: () => withSession((session) => navigateNamed('/theme', { session, storeData })),
    credits: () => withSession((session) => navigateNamed('/credits', { session })),
    SITEMAP: () => navigateNamed('/sitemap', { storeData }),
    REVIEW: () => navigateNamed('/reviews', { storeData }),
    STORE_BANNER: () => navigateNamed('/banner', { storeData }),
    other_help: openHelp('Other Help', 'poll_help', 'other'),
    // inStore falls back on this when the store has no id, hence it is given the business and not
    // storeData.
    add_store: () => navigateNamed('/addStore', { business }),
    integrations: () => navigateNamed('/integrations'),
    INVITE_USER: () => navigateNamed('/userList'),
    whats_new: openNews('CLICKED_WHATS_NEW', 'whats_new', 'whats-new'),
    road_map: openNews('CLICKED_ROADMAP', 'road_map', 'roadmap'),
    rate_us: async () => {
      analytics.track('CLICKED_RATE_US', { Location: 'Home Screen Footer' });
      // The tap has been tracked by now, so it counts even if the listing doesn't open. A falsy
      // answer is what brings up the message.
      if (!(await config.phone.openStoreListing())) showSnackBar(translate('unable_to_open_url'), { isError: true });
    },
  } satisfies Record<string, () => Promise<unknown>>;
}
