/*
 * Opens the product details page on a product of the test service and returns the app together
 * with live views of that product's row and variants. The id isn't known until the service has its
 * data, so the prepare step writes it into the same object that is handed on as the page's prop.
 */
import { BusinessGraphQlEntity, BusinessGraphQlEntityMapper } from '../src/business/Business.ts';
import { ProductDetailsPage } from '../src/store/product/ProductDetailsPage.tsx';
import { noStore, type StoreData } from '../src/store/Store.ts';
import { openApp, type Setup } from './openApp.tsx';

const business = BusinessGraphQlEntityMapper.map(BusinessGraphQlEntity.fromJson({ id: 1 }));
const currency = { ...noStore.currency, symbol: '₹' };
export const storeData: StoreData = { business, store: { ...noStore, id: '11', currency } };

/** Opens a product, which is found by its name. */
export async function openProduct(name: string, prepare: (setup: Setup) => void = () => {}) {
  const product = { id: '', name };
  const app = await openApp(
    {
      prepare: (setup) => {
        // Done before the caller's own prepare, which may therefore rename the row without
        // changing which product is opened. An unknown name throws here.
        product.id = String(setup.service.data.products.rows.find((row) => row.name === name)!.id);
        prepare(setup);
      },
    },
    ProductDetailsPage,
    { storeData, product },
  );
  const { products } = app.service.data;
  return {
    ...app,
    /** As the service has it. */
    stored: () => products.rows.find(({ id }) => String(id) === product.id)!,
    variants: () => products.rows.filter(({ productId }) => String(productId) === product.id),
  };
}
