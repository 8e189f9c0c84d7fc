import type { CheckListBloc } from '../checklist/CheckListBloc.ts';
import type { StoreData } from '../store/Store.ts';
import { useRolePermission } from '../widget/useRolePermission.ts';
import { storeTiles } from './tiles.ts';
import { useTargets, type DashboardSelection } from './useTargets.ts';

/** The permission modules of the tiles that have none of their own. */
const MODULES: Partial<Record<DashboardSelection, string>> = {
  INVENTORY: 'PRODUCT',
  TICKET_STATUS: 'TICKET',
  crm_add_contacts: 'CONTACT',
};

/** The word by which one knows the steps of the checklists that are done on a page. */
const STEPS: Partial<Record<DashboardSelection, string>> = {
  CAMPAIGN: 'upload',
  SOCIAL_LINK: 'social',
  CAMPAIGN_MOBILE: 'whatsapp',
  FUNNEL: 'funnel',
  TAG: 'tag',
  QUICK_REPLY: 'quick',
  PRODUCT_CATEGORY: 'category',
  BADGE: 'badge',
  STORE_BANNER: 'banner',
};

/** What belongs to the store, and can't be opened before there is one. */
const OF_STORE = new Set<DashboardSelection>([...storeTiles.map(([, , opens]) => opens), 'STORE_THEME']);

type Changes = { checkLists: CheckListBloc; refresh: () => void };

/** Opens what the home page leads to, and looks whether a step of the checklists was done there. */
export function useSelection(storeData: StoreData, { checkLists, refresh }: Changes) {
  const targets = useTargets(storeData);
  const ifAllowed = useRolePermission();

  const go = async (selection: DashboardSelection) => {
    const step = STEPS[selection];
    const isOnCheckList = !!step && checkLists.mentions(step);
    const result = await targets[selection]();
    if (result || isOnCheckList) checkLists.getCheckList();
    if (isOnCheckList && selection === 'CAMPAIGN') refresh();
  };

  /** Does what needs a store. Without one, the user is led to make it instead. */
  const inStore = (run: () => unknown) => (storeData.store.id ? run() : go('add_store'));
  const open = (selection: DashboardSelection) =>
    OF_STORE.has(selection) ? inStore(() => go(selection)) : go(selection);

  /** Opens it only when the user's role allows that, and says so otherwise. */
  const select = (selection: DashboardSelection) =>
    ifAllowed(
      selection === 'CHECKOUT_SETTINGS' ? 'upsert' : 'read',
      () => void open(selection),
      MODULES[selection] ?? selection,
    )();

  return { open, select, inStore };
}
