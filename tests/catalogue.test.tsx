/*
 * Works on the catalogue through its repositories instead of its pages. A bare component is
 * rendered to get hold of the login, from which openCatalogue takes the first store, its
 * categories and the product repository. The tests then call one repository after another, in an
 * order that matters, as later calls use the ids and the state left by earlier ones. answerOf
 * turns each observable into a promise, so a refusal arrives as a rejection that can be expected.
 */
import { firstValueFrom as answerOf } from 'rxjs';
import { expect, test } from 'vitest';
import type { LoginModule } from '../src/base/AppModule.ts';
import { useLogin } from '../src/base/useLogin.ts';
import { localMedia, type Media } from '../src/common/Media.ts';
import { ProductAttributesRepo } from '../src/store/attributes/ProductAttributesRepo.ts';
import { ProductCategoriesRepo } from '../src/store/category/ProductCategoriesRepo.ts';
import { InventoryRepo } from '../src/store/inventory/InventoryRepo.ts';
import { noProductFilter, type AppliedProductFilter } from '../src/store/product/Product.ts';
import { ProductRepo } from '../src/store/product/ProductRepo.ts';
import { StoreRepo } from '../src/store/StoreRepo.ts';
import { lose, openApp, refuse, drawPhoto } from './openApp.tsx';

/** Hands out what every page has of its login. */
function Opened({ onLogin }: { onLogin: (login: LoginModule) => void }) {
  onLogin(useLogin());
  return <h1>Opened</h1>;
}

async function openCatalogue() {
  // Set from inside Opened, which therefore has to be rendered by the time openApp resolves, as
  // the login is used right after.
  let login!: LoginModule;
  const app = await openApp({}, Opened, { onLogin: (opened) => (login = opened) });
  const [store] = await answerOf(login.get(StoreRepo).getStores({}));
  const storeId = store!.id;
  const all = { storeId, page: 1, perPage: -1, search: '', filters: { archived: false } };
  const { items: categories } = await answerOf(login.get(ProductCategoriesRepo).getProductCategories(all));
  return { ...app, login, storeId, all, categories, products: login.get(ProductRepo) };
}

test('a product is made in variants, which are counted one by one', async () => {
  const { login, storeId, all, categories, products } = await openCatalogue();
  const [size, colour] = (await answerOf(login.get(ProductAttributesRepo).getProductAttribute(all))).items;
  const details = {
    sku: '',
    price: '450.5',
    regularPrice: '',
    status: 'active',
    isOutOfStock: false,
    manageInventory: true,
  };
  const { id: productId, ...shirt } = await answerOf(
    products.addProduct({
      ...details,
      storeId,
      id: undefined,
      name: 'Gardener’s shirt',
      desc: '',
      categories: [categories[1]!, { id: '' }],
      moreUrl: '',
      allowQty: true,
      type: 'variable',
      measurementWithUnit: '',
    }),
  );
  // The typed price "450.5" has become a number and the empty regular price null. The category
  // without an id was dropped, so one of the two is left.
  expect(shirt).toMatchObject({ price: 450.5, regularPrice: null, categories: [{ name: categories[1]!.name }] });

  const product = { storeId, productId };
  const toggle = (attribute = size, optionId = '') =>
    answerOf(products.toggleProductAttribute({ ...product, attributeId: attribute!.id, optionId }));
  await toggle(colour);
  await toggle(size);
  // places holds one index for the size and one for the colour: 0, 1 takes the first size and the
  // second colour.
  const add = (media: Media | null, ...places: number[]) =>
    answerOf(
      products.addProductVariant({
        ...product,
        media,
        details,
        attributes: [size!, colour!].map((attribute, index) => ({
          attribute,
          option: attribute.options[places[index]!]!,
        })),
      }),
    );
  await add(localMedia(await drawPhoto()), 0, 1);
  await add(null, 2, 1);
  // The same size and colour a second time is refused, with the error at the field for the
  // attributes.
  await expect(add(null, 2, 1)).rejects.toMatchObject({ fields: { attributeInput: expect.any(String) } });
  // Toggling an attribute again would take it off, which is refused while variants are built on
  // it.
  await expect(toggle(size)).rejects.toThrow('variants');

  const { items } = await answerOf(products.getProductVariants({ ...product, page: 1 }));
  expect(items.map(({ media, attributes }) => [!!media?.url, attributes.map(({ option }) => option.label)])).toEqual([
    [true, [size!.options[0]!.label, colour!.options[1]!.label]],
    [false, [size!.options[2]!.label, colour!.options[1]!.label]],
  ]);
  const inventory = login.get(InventoryRepo);
  // stock is a change, not a total: 5 and then -2 on the first variant leave 3. The product as a
  // whole then has 3 + 4 = 7.
  const book = (variant: number, stock: number) =>
    answerOf(inventory.updateStock({ storeId, productId: items[variant]!.id, input: { stock } }));
  expect([await book(0, 5), await book(1, 4), await book(0, -2)]).toEqual([5, 4, 3]);
  const counted = await answerOf(inventory.getInventory({ ...all, search: 'shirt', filters: noProductFilter }));
  expect(counted.items).toMatchObject([{ stock: 3, attributes: [{}, {}] }, { stock: 4 }]);
  expect(await answerOf(products.getSimpleProductStock({ storeId, id: productId }))).toMatchObject({ stock: 7 });

  const [variant] = items;
  // Passing an existing variant changes it instead of adding one; media as null takes its picture
  // away.
  await answerOf(
    products.addProductVariant({
      ...product,
      variant,
      media: null,
      attributes: variant!.attributes,
      details: { ...details, price: 500 },
    }),
  );
  expect(await answerOf(products.getProductVariantDetails({ storeId, variantId: variant!.id }))).toMatchObject({
    price: 500,
    media: null,
  });
});

test('products are found by what they are, and changed together', async () => {
  const { storeId, all, categories, products } = await openCatalogue();
  // The given filters are laid over the empty ones, and more can replace any other part of the
  // request, such as the category.
  const list = async (filters: Partial<AppliedProductFilter> = {}, more = {}) =>
    (await answerOf(products.getProducts({ ...all, ...more, filters: { ...noProductFilter, ...filters } }))).items;
  const [category] = categories;
  const inCategory = await list({}, { category });
  expect(inCategory).toHaveLength(category!.categoryStatistics.productCount!);
  const soldOut = await list({ stock: '1' });
  // Comparing with a set of just true also fails for an empty list, so there must be something
  // sold out.
  expect(new Set(soldOut.map(({ isOutOfStock }) => isOutOfStock))).toEqual(new Set([true]));
  expect(soldOut.length + (await list({ stock: '0' })).length).toBe((await list({ status: 'all' })).length);

  const chosen = inCategory.slice(0, 3).map(({ id }) => id);
  await answerOf(products.updateProductStatusBatch({ storeId, id: chosen, input: { status: 'inactive' } }));
  const inactive = await list({ status: 'inactive' }, { category });
  // Other products of the category may be inactive already, so the chosen ones need only be among
  // them.
  expect(inactive.map(({ id }) => id)).toEqual(expect.arrayContaining(chosen));
  await answerOf(products.deleteProduct({ storeId, id: chosen[0], action: 'archive' }));
  expect(await list({ archived: true })).toMatchObject([{ id: chosen[0] }]);
  await answerOf(products.deleteProductBatch({ storeId, id: chosen }));
  // All three are gone, including the one archived before, so the list is shorter by exactly
  // three.
  expect(await list({}, { category })).toHaveLength(inCategory.length - chosen.length);
});

test('a category loses its picture once, though the answer to that is lost and its save refused', async () => {
  const { service, login, storeId, categories, sent } = await openCatalogue();
  const [category] = categories;
  // Taken out of its repository, so it is called without a this.
  const { addProductCategory } = login.get(ProductCategoriesRepo);
  // Each save repeats the same input, with the old picture still named, so it is the repository
  // that has to know whether that picture is already deleted.
  const save = () => answerOf(addProductCategory({ ...category!, storeId, old: category!.media, media: null }));
  const answersBack = service.on('deleteMedia', lose());
  await expect(save()).rejects.toThrow(/No answer has come/);
  answersBack();
  const accept = service.on('upsertProductCategory', refuse('Not now'));
  await expect(save()).rejects.toThrow('Not now');
  accept();
  expect(await save()).toMatchObject({ id: category!.id, media: null });
  // Three saves but two deletions: the first was repeated because its answer got lost, while the
  // second was confirmed and so left out of the third save.
  expect(sent('deleteMedia')).toHaveLength(2);
});
