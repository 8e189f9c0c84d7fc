/*
 * Follows two streams of DeepLinkHelper, the links and the quick actions, and looks up what to do
 * in two tables, by the link's type or the action's id. A name that isn't in its table does
 * nothing. The entries are nested from a few wrappers: allowed asks for the right, inStore for a
 * store, and addTo shows a list after something was added. The outer wrapper decides first, and
 * what is inside it doesn't start if it refuses. Links that verify an email are taken off the
 * stream separately and go to verifyEmail.
 */
import { AnalyticsHelper } from '../base/AnalyticsHelper.ts';
import type { PermissionModule } from '../base/PermissionModule.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { useLogin } from '../base/useLogin.ts';
import { DeepLinkHelper } from '../common/DeepLinkHelper.ts';
import type { RoleAction } from '../role_permission/RolePermissions.ts';
import type { OrderPartialData } from '../store/order/Order.ts';
import type { StoreData } from '../store/Store.ts';
import { useListen } from '../toolkit/streams.ts';
import { useFollow } from '../toolkit/useFollow.ts';
import { useRolePermission } from '../widget/useRolePermission.ts';
import type { useSelection } from './useSelection.ts';
import type { DashboardSelection } from './useTargets.ts';

type Home = ReturnType<typeof useSelection> & { verifyEmail: (url: string) => void };

/** Opens what an app link or an entry of the application icon's menu leads to, each once. */
export function useDeepLinks(storeData: StoreData, { open, select, inStore, verifyEmail }: Home) {
  const { navigateNamed } = useBaseState();
  const { app } = useLogin();
  const ifAllowed = useRolePermission();
  const { business, store } = storeData;

  // ifAllowed gives back a handler, and as there is no tap here, the last pair of brackets runs it
  // at once. The result of run is dropped, so allowed has to stand around addTo and not inside it,
  // where the reply is awaited.
  const allowed = (action: RoleAction, module: PermissionModule, run: () => unknown) =>
    ifAllowed(action, () => void run(), module)();
  /** Lets the user add something, and then shows the list in which it stands. */
  const addTo = async (list: DashboardSelection, add: () => Promise<unknown>) => {
    // The page's reply tells whether something was added; without one, the user stays where they
    // were. select then asks for the right to read the list.
    if (await add()) select(list);
  };
  const openOrder = (orderPartialData: OrderPartialData) =>
    navigateNamed('/orderDetails', { orderPartialData, isFromNotification: true });
  const report = (name: string, path: string) =>
    app.get(AnalyticsHelper).navigateToScreen(name, {
      path,
      'From Name': 'Quick Action',
      'From Path': '/quick_action',
    });

  // Partial makes a lookup possibly undefined, so the compiler insists on the ?. where an id from
  // outside is looked up.
  const actions: Partial<Record<string, () => unknown>> = {
    action_main: () =>
      inStore(() => {
        // Reported inside inStore, so a user who is led to make a store first doesn't count as
        // having seen the orders.
        report('Orders', 'store/orders');
        return navigateNamed('/orders', { storeData });
      }),
    action_add_contact: () => {
      report('Add Contact', 'crm/add_contact');
      return navigateNamed('/addContact');
    },
  };
  const targets: Partial<Record<string, (id: string) => unknown>> = {
    about: () => select('CAMPAIGN'),
    credits: () => open('credits'),
    'payment-modes': () => select('PAYMENT_GATEWAY'),
    // This uses open and not select, which would ask for the right to read on top of the one to
    // upsert.
    tags: () => allowed('upsert', 'TAG', () => open('TAG')),
    // An order id is taken to be of the present business and store, so their ids go along with it.
    orders: (orderId) =>
      allowed('read', 'ORDER', () => inStore(() => openOrder({ orderId, campaignId: business.id, storeId: store.id }))),
    order: (shareHash) => openOrder({ shareHash }), // it may be another business's, in which the user has other rights
    products: () => allowed('upsert', 'PRODUCT', () => inStore(() => navigateNamed('/products', { storeData }))),
    'quick-replies': () => allowed('upsert', 'QUICK_REPLY', () => navigateNamed('/addQuickReply')),
    'contact-numbers': () => addTo('CAMPAIGN_MOBILE', () => navigateNamed('/addBizContact')),
    'social-links': () =>
      allowed('upsert', 'SOCIAL_LINK', () => addTo('SOCIAL_LINK', () => navigateNamed('/addSocialLink'))),
    // The right comes first, then the store, then the page. Without a store, add_store opens and
    // addTo never begins, so no list is shown afterwards.
    categories: () =>
      allowed('upsert', 'PRODUCT_CATEGORY', () =>
        inStore(() => addTo('PRODUCT_CATEGORY', () => navigateNamed('/addCategory', { storeData }))),
      ),
    banners: () =>
      allowed('upsert', 'STORE_BANNER', () =>
        inStore(() => addTo('STORE_BANNER', () => navigateNamed('/addBanner', { storeData }))),
      ),
    funnels: () => allowed('upsert', 'FUNNEL', () => addTo('FUNNEL', () => navigateNamed('/addFunnel'))),
    badges: () => inStore(() => addTo('BADGE', () => navigateNamed('/addBadge', { storeData }))),
    'stock-updated': (id) =>
      inStore(() => navigateNamed('/productDetails', { storeData, product: { id }, initial: 'stock' })),
    // An id such as '12a' opens nothing.
    tickets: (ticketId) => isNumber(ticketId) && navigateNamed('/addTicket', { ticketId }),
    reminders: (reminderId) => isNumber(reminderId) && navigateNamed('/addReminder', { reminderId }),
  };
  const { deepLinkStream, quickAction } = app.get(DeepLinkHelper);
  // This link opens no page, so it doesn't wait until one can be opened.
  useListen(deepLinkStream, (link) => {
    if (link?.type !== 'verfiy-email') return;
    // The link is cleared before it is acted on, so it isn't taken up again. The null that this
    // emits ends at the check above, which is why link is read with ?. there.
    deepLinkStream.next(null);
    verifyEmail(link.url);
  });
  useFollow(deepLinkStream, ({ type, identifier = '' }) => void targets[type]?.(identifier));
  useFollow(quickAction, (id) => void actions[id]?.());
}

/**
 * The whole text has to be digits: '42' passes, while '-1', '4.2' and '42a' don't.
 */
const isNumber = (id: string) => /^\d+$/.test(id);
