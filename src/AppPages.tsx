/*
 * Maps route names to page components and makes the map's type known to the navigator. Finished
 * pages sit behind a dynamic import in a function given to `onDemand`, so their code isn't part of
 * this module; the others are placeholders made by `later`. The imports of models are types alone
 * and leave nothing at runtime. Either way, the props of a component state what its page must be
 * opened with. Among the placeholders, '/contacts' also shows some of that: a funnel named New and
 * a tag named VIP give "New, VIP", and no filter gives an empty text.
 */
import type { TextKey } from './base/AppLocalizations.ts';
import type { Business } from './business/Business.ts';
import type { Link } from './business/links/Link.ts';
import type { SocialLink } from './business/sociallinks/SocialLink.ts';
import type { AppliedContactFilter, CSContact } from './contacts/CSContact.ts';
import type { QuickReply } from './crm/quick_reply/QuickReply.ts';
import { PlaceholderPage } from './home/PlaceholderPage.tsx';
import { onDemand } from './onDemand.tsx';
import type { Session } from './session/SessionRepo.ts';
import type { OrderPartialData } from './store/order/Order.ts';
import type { ProductPartialData } from './store/product/Product.ts';
import type { StoreData } from './store/Store.ts';
import type { Close } from './toolkit/Navigator.ts';

/**
 * The argument of pages that work on one store. Entries add to it with `&`: '/contactDetail' needs
 * `storeData` and a `contact`, while '/contacts' can be opened with `storeData` alone, since its
 * filter is optional. Not every placeholder takes a store: '/orderDetails' declares just the order
 * and where it was opened from, and '/addQuickReply' may be opened without either of its arguments
 * and closes with a QuickReply instead of a boolean.
 */
type OfStore = { storeData: StoreData };
/**
 * The same for pages that belong to a business rather than to one of its stores. '/addLink' and
 * '/addSocialLink' add an optional item to it, so both can be opened with just the business.
 */
type OfBusiness = { business: Business };

/**
 * A page that isn't built yet: its title, what it will be opened with, and what it shows of that. Pages close with true
 * after a change.
 */
const later =
  <Arguments extends object = {}, Result = boolean>(title: TextKey, details?: (props: Arguments) => string) =>
  (props: Arguments & { close: Close<Result> }) => <PlaceholderPage title={title}>{details?.(props)}</PlaceholderPage>;

/** The pages that others open by name, with `navigateNamed`. */
export const AppPages = {
  '/homeScreen': onDemand(async () => (await import('./home/HomePage.tsx')).HomePage),
  '/login': onDemand(async () => (await import('./auth/LoginPage.tsx')).LoginPage),
  '/signUp': onDemand(async () => (await import('./auth/SignUpPage.tsx')).SignUpPage),
  '/coupons': onDemand(async () => (await import('./store/coupons/CouponsPage.tsx')).CouponsPage),
  '/addCoupon': onDemand(async () => (await import('./store/coupons/AddCouponsPage.tsx')).AddCouponsPage),
  '/charges': onDemand(async () => (await import('./store/charges/ChargePage.tsx')).ChargePage),
  '/credits': later<OfStore & { session: Session }>('credits'),
  '/theme': later<OfStore & { session: Session }>('theme'),
  '/integrations': later<OfStore>('integrations'),
  '/editProfile': onDemand(async () => (await import('./user/EditProfilePage.tsx')).EditProfilePage),
  '/deleteAccount': onDemand(async () => (await import('./user/DeleteAccountPage.tsx')).DeleteAccountPage),
  '/changePassword': onDemand(async () => (await import('./user/ChangePasswordPage.tsx')).ChangePasswordPage),
  '/dashboard': later<OfStore>('dashboard'),
  '/badges': later<OfStore>('badges'),
  '/inventory': later<OfStore>('inventory'),
  '/shipping': onDemand(async () => (await import('./store/shipping/ShippingListPage.tsx')).ShippingListPage),
  '/addShipping': onDemand(async () => (await import('./store/shipping/ShippingPage.tsx')).ShippingPage),
  '/checkout': later<OfStore>('checkout'),
  '/payment': later<OfStore>('payments'),
  '/storeNotifications': later<OfStore>('notification'),
  '/storeSettings': later<OfStore>('settings'),
  '/sitemap': later<OfStore>('sitemap'),
  '/reviews': later<OfStore>('reviews'),
  '/banner': later<OfStore>('banners'),
  '/contacts': later<OfStore & { appliedContactFilter?: AppliedContactFilter }>(
    'contacts',
    ({ appliedContactFilter: { funnel, tags = [] } = {} }) =>
      [...(funnel ? [funnel] : []), ...tags].map(({ name }) => name).join(', '),
  ),
  '/contactDetail': later<OfStore & { contact: CSContact }>('contact'),
  '/funnel': onDemand(async () => (await import('./crm/funnel/FunnelPage.tsx')).FunnelPage),
  '/addContact': later('add_contact'),
  '/ticketStatusPage': later('ticket_status'),
  '/ticketsPage': later<OfStore>('tickets'),
  '/pollPage': later('polls'),
  '/socialLinks': later<OfBusiness>('social_links'),
  '/links': later<OfBusiness>('links'),
  '/addSocialLink': later<OfBusiness & { socialLink?: SocialLink }>('add_social_link'),
  '/addLink': later<OfBusiness & { link?: Link }>('add_link'),
  '/bizContacts': onDemand(async () => (await import('./business/numbers/BizNumbersPage.tsx')).BizNumbersPage),
  '/addBizContact': onDemand(async () => (await import('./business/numbers/AddMobilePage.tsx')).AddMobilePage),
  '/bizProfile': onDemand(async () => (await import('./business/profile/AddBizPage.tsx')).AddBizPage),
  '/reminders': onDemand(async () => (await import('./crm/reminder/ReminderListScreen.tsx')).ReminderListScreen),
  '/tagsScreen': onDemand(async () => (await import('./crm/tag/TagDetailsPage.tsx')).TagDetailsPage),
  '/quickReply': later<OfStore>('quick_replies'),
  '/crmDashboard': later<OfStore>('dashboard'),
  '/storeCategory': later<OfStore>('categories'),
  '/selectStoreScreen': onDemand(
    async () => (await import('./store/select_store/SelectStorePage.tsx')).SelectStorePage,
  ),
  '/userList': onDemand(async () => (await import('./user/UserList.tsx')).UserList),
  '/orders': later<OfStore>('orders'),
  '/orderDetails': later<{ orderPartialData: OrderPartialData; isFromNotification: boolean }>('orders'),
  '/products': later<OfStore>('products'),
  '/productDetails': later<OfStore & { productPartialData: ProductPartialData }>('products'),
  '/attributes': later<OfStore>('attributes'),
  '/domains': later<OfBusiness>('domain'),
  '/addStore': later<OfBusiness>('add_store'),
  '/addCategory': later<OfStore>('categories'),
  '/addBadge': later<OfStore>('add_badge'),
  '/addBanner': later<OfStore>('banners'),
  '/addFunnel': onDemand(async () => (await import('./crm/funnel/AddFunnelPage.tsx')).AddFunnelPage),
  '/addQuickReply': later<{ quickReply?: QuickReply; isFilesTabOpen?: boolean }, QuickReply>('quick_replies'),
  '/addReminder': onDemand(async () => (await import('./crm/reminder/AddReminderPage.tsx')).AddReminderPage),
  '/addTicket': later<{ ticketId?: string }>('tickets'),
  '/pollDetail': later<{ pollId: string }>('polls'),
  '/notifications': onDemand(async () => (await import('./notifications/NotificationsPage.tsx')).NotificationsPage),
  '/more': onDemand(async () => (await import('./more/MorePage.tsx')).MorePage),
  '/changeLanguage': onDemand(async () => (await import('./language/ChangeLanguagePage.tsx')).ChangeLanguagePage),
};

/**
 * Derived from the object, so a new entry above is known by name and by props without a second
 * list to keep in step. The alias is needed because an interface can extend a named type, but not
 * a `typeof` expression directly.
 */
type Pages = typeof AppPages;
/**
 * Merges the entries into the NamedPages interface of the navigator's module, so that its types
 * know the pages without that module importing this one. The merging works because NamedPages is
 * an interface; a type alias couldn't be added to. The path is resolved from this file and has to
 * lead to the same module as the import of `Close` above, so it must change along with it when the
 * navigator moves. This affects types alone: nothing here hands the object itself to the navigator
 * at runtime.
 */
declare module './toolkit/Navigator.ts' {
  interface NamedPages extends Pages {}
}
