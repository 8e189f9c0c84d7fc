import type { PermissionModule } from '../base/PermissionModule.ts';
import type { StoreData } from '../store/Store.ts';
import { useRolePermission } from '../widget/useRolePermission.ts';
import { storeTiles } from './tiles.ts';
import { useTargets, type DashboardSelection } from './useTargets.ts';

/** Whose right it takes to open something; without one, everybody may. */
function moduleOf(selection: DashboardSelection): PermissionModule | undefined {
  switch (selection) {
    case 'INVENTORY':
      return 'PRODUCT';
    case 'TICKET_STATUS':
      return 'TICKET';
    case 'crm_add_contacts':
      return 'CONTACT';
    case 'biz_help':
    case 'crm_help':
    case 'store_help':
    case 'other_help':
    case 'credits':
    case 'add_store':
    case 'whats_new':
    case 'road_map':
    case 'rate_us':
      return undefined;
    default:
      return selection;
  }
}

/** What belongs to the store, and can't be opened before there is one. */
const OF_STORE = new Set<DashboardSelection>([...storeTiles.map(([, , opens]) => opens), 'STORE_THEME']);

/** Opens what the home page leads to. */
export function useSelection(storeData: StoreData) {
  const targets = useTargets(storeData);
  const ifAllowed = useRolePermission();

  /** Does what needs a store. Without one, the user is led to make it instead. */
  const inStore = (run: () => unknown) => (storeData.store.id ? run() : targets.add_store());
  const open = (selection: DashboardSelection) =>
    OF_STORE.has(selection) ? inStore(targets[selection]) : targets[selection]();

  /** Opens it only when the user's role allows that, and says so otherwise. */
  const select = (selection: DashboardSelection) =>
    ifAllowed(selection === 'CHECKOUT_SETTINGS' ? 'upsert' : 'read', () => void open(selection), moduleOf(selection))();

  return { open, select, inStore };
}
