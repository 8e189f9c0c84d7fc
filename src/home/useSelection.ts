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
    ifAllowed(
      selection === 'CHECKOUT_SETTINGS' ? 'upsert' : 'read',
      () => void open(selection),
      MODULES[selection] ?? selection,
    )();

  return { open, select, inStore };
}
