/*
 * Opens the store form for a business that is expected to have a store: without `isNew`, finding
 * none is an error.
 */
import { useBaseState } from '../../base/useBaseState.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import type { Store, StoreData } from '../Store.ts';
import { AddStoreWidget } from './AddStoreWidget.tsx';

/** Changes the store that a business has. */
export function StoreSettingsPage({ storeData, close }: { storeData: StoreData; close: Close<Store> }) {
  useBaseState({ name: 'store-settings-page', className: 'StoreSettings', module: 'STORE_SETTINGS' });
  return <AddStoreWidget business={storeData.business} close={close} />;
}
