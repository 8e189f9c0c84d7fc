/*
 * Wraps the store form for a business that may have no store yet; `isNew` makes the form accept
 * that instead of failing to load.
 */
import { useBaseState } from '../../base/useBaseState.ts';
import type { Business } from '../../business/Business.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import type { Store } from '../Store.ts';
import { AddStoreWidget } from './AddStoreWidget.tsx';

/** Makes the first store of a business. */
export function AddStorePage({ business, close }: { business: Business; close: Close<Store> }) {
  useBaseState({ name: 'add-store-page', className: 'AddStore' });
  return <AddStoreWidget business={business} isNew close={close} />;
}
