import { useRef } from 'react';
import { Subject } from 'rxjs';
import { ListMainBloc } from '../../base/ListMainBloc.ts';
import { usePlace } from '../../toolkit/place.ts';
import { useListen } from '../../toolkit/streams.ts';
import type { StoreData } from '../Store.ts';
import type { Product } from './Product.ts';

/**
 * What the tabs of a product share. The lists whose rows can be put into order take it as their `main`: the page's app
 * bar switches its reorder mode.
 */
export class ProductDetailMainBloc extends ListMainBloc<object> {
  readonly changes = new Subject<void>();
  /** What is known to be different since the page was opened; null as long as nothing was changed. */
  changed: Partial<Product> | null = null;

  constructor() {
    super({});
  }

  /** A tab calls this after each change to the product or what belongs to it. */
  onProductChanged = (changed: Partial<Product> = {}) => {
    this.changed = { ...this.changed, ...changed };
    this.changes.next();
  };
}

/** What each tab of a product gets. */
export type ProductTabProps = { product: Product; storeData: StoreData; main: ProductDetailMainBloc };

/** Loads a tab again when it is shown after another one has changed the product. */
export function useOtherChanges({ changes }: ProductDetailMainBloc, reload: () => void) {
  const { shown } = usePlace();
  const isOld = useRef(false);
  useListen(changes, () => void (isOld.current ||= !shown.value));
  useListen(shown, (isShown) => {
    if (!isShown || !isOld.current) return;
    isOld.current = false;
    reload();
  });
}
