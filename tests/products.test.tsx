/*
 * Follows the products of a store through their list: paging, filters, order, bulk changes,
 * sharing, links and choosing one for another page. `openProducts` goes there from the home page,
 * and its `asked` turns the recorded requests into texts such as `Seeds 1`, which tell what was
 * loaded again and what was not. The contents of two product tabs are replaced by buttons that
 * send news through the shared `News` without touching the service. Tests therefore change
 * `service.data` themselves when the news needs something behind it. The phone is a set of
 * functions in `config`, replaced during `prepare`.
 */
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { News } from '../src/base/News.ts';
import { useBaseState } from '../src/base/useBaseState.ts';
import { useShared } from '../src/base/useLogin.ts';
import { BusinessGraphQlEntity, BusinessGraphQlEntityMapper } from '../src/business/Business.ts';
import type { Product } from '../src/store/product/Product.ts';
import { noStore } from '../src/store/Store.ts';
import { delay, demo, openApp, openHome, pressBack, refuse, scroller, type Setup } from './openApp.tsx';

/** In place of the tabs' own content stands what is invalidated there. */
vi.mock('../src/store/product/tabs/AddProductWidget.tsx', () => ({
  // Vitest moves `vi.mock` above the imports, so the pages get this component from the start. Its
  // button only announces the deletion and closes; the row has to be taken out of the service by
  // the test.
  AddProductWidget: ({ product: { id }, close }: { product: Product; close: () => void }) => {
    const { updates } = useShared(News);
    const remove = () => {
      updates.next({ kind: 'PRODUCT', ids: [id], done: 'delete' });
      close();
    };
    return <button onClick={remove}>Deleted</button>;
  },
}));
// Changed has an empty scope and names no product, after which the list is loaded again; New photo
// names the one product that was saved.
vi.mock('../src/store/product/tabs/ProductImages.tsx', () => ({
  ProductImages: ({ product: { id } }: { product: Product }) => {
    const { invalidated, updates } = useShared(News);
    return (
      <>
        <button onClick={() => invalidated.next({ scope: {} })}>Changed</button>
        <button onClick={() => updates.next({ kind: 'PRODUCT', ids: [id], done: 'saved' })}>New photo</button>
      </>
    );
  },
}));

/** Goes to the products from the home page. Indoor plants are first the 40 given ones, if wanted. */
async function openProducts({
  isFull = false,
  prepare = () => {},
}: {
  isFull?: boolean;
  prepare?: (setup: Setup) => void;
}) {
  const app = await openHome((setup) => {
    const { products } = setup.service.data;
    const [first] = products.rows;
    // The copies take the place of all products of the first category and have the ids 5001 to
    // 5040, while products of other categories stay. Every fourth is inactive, beginning with the
    // first: index 0, 4, 8 and so on are Plant 1, 5, 9, whereas Plant 4 is active.
    if (isFull)
      products.rows = [
        ...Array.from({ length: 40 }, (_, index) => ({
          ...first!,
          id: 5001 + index,
          type: 'simple',
          name: `Plant ${index + 1}`,
          status: index % 4 ? 'active' : 'inactive',
        })),
        ...products.rows.filter(({ categoryIds }) => !categoryIds.includes(first!.categoryIds[0]!)),
      ];
    prepare(setup);
  });
  await app.press('Products');
  const { screen } = app;
  // Matches part of the text: `Plant 4` would find Plant 40, too, if both were on the page.
  const card = (name: string) => screen.getByRole('listitem').filter({ hasText: name });
  return {
    ...app,
    card,
    /** Which categories were asked for, page by page. */
    asked: () =>
      app.sent('products').map(({ page, filters }) => {
        const { categoryId } = filters as { categoryId: number };
        return `${demo.categories.rows.find(({ id }) => id === categoryId)!.name} ${String(page)}`;
      }),
  };
}

test('a category of forty is paged, filtered and put into order, and stands where it was after a look', async () => {
  const { screen, press, pressInMenu, card, sent, asked, openTab } = await openProducts({ isFull: true });
  await expect
    .poll(() => {
      // Each try scrolls to the end again, as a page that has arrived makes the list longer and
      // pushes its end further away.
      scroller().scrollTop = 1e6;
      return card('Plant 40').elements();
    })
    .toHaveLength(1);
  expect(asked()).toEqual(['Indoor plants 1', 'Indoor plants 2', 'Indoor plants 3']);
  const { scrollTop } = scroller();
  await card('Plant 39')
    .getByRole('button', { name: /^Plant/ })
    .click();
  await expect.element(screen.getByRole('tab', { name: 'Edit' })).toHaveAttribute('aria-selected', 'true');
  await pressBack();
  await expect.element(card('Plant 40')).toBeVisible();
  expect(scroller().scrollTop).toBe(scrollTop);

  await press('Filter');
  await screen.getByRole('combobox', { name: 'Status' }).click();
  await screen.getByRole('option', { name: 'Inactive' }).click();
  await press('Apply');
  await expect.element(card('Plant 5')).toBeVisible();
  await expect.element(card('Plant 4')).not.toBeInTheDocument();
  expect(sent('products').at(-1)).toMatchObject({ filters: { status: 'inactive', archived: false } });
  // Changing the category ends the filter: active seeds are shown, and Plant 4 is there again on
  // return, for which the first page is loaded anew.
  await openTab('Seeds');
  await expect.element(card('Chilli seeds')).toHaveTextContent('Chilli seedsActiveStock: 42₹40.0₹50.0');
  await openTab('Indoor plants');
  await expect.element(card('Plant 4')).toBeVisible();
  expect(asked().slice(3)).toEqual(['Indoor plants 1', 'Seeds 1', 'Indoor plants 1']);

  await pressInMenu('Reorder');
  const handles = screen.getByRole('button', { name: /^Move / });
  await expect.element(handles.nth(2)).toHaveAccessibleName('Move Plant 3');
  // Ten steps give the list several moves of the pointer instead of one jump. The third product
  // goes to the front, so the ids begin with 5003, 5001, 5002, 5004, and one drop makes one
  // request.
  await userEvent.dragAndDrop(handles.nth(2), handles.nth(0), { steps: 10 });
  await expect.poll(() => sent('reorderProduct')).toHaveLength(1);
  expect((sent('reorderProduct')[0]!.ids as number[]).slice(0, 4)).toEqual([5003, 5001, 5002, 5004]);
});

test('a product can be added beside others and beside an error, but not where a filter finds nothing', async () => {
  const { service, screen, press, choose, button, says, sent, openTab } = await openProducts({});
  await expect.element(button('Add product')).toBeVisible();
  await press('Filter');
  await screen.getByRole('switch').click();
  await choose('Stock', 'Out of Stock');
  await press('Apply');
  await says(/^No results/);
  expect(sent('products').at(-1)).toMatchObject({ filters: { archived: true, isOutOfStock: '1' } });
  await expect.element(button('Add product')).not.toBeInTheDocument();
  // An error tells nothing about what the category holds, so adding stays possible; an empty
  // result under a filter hides the button instead.
  service.on('products', refuse('Not now.'));
  await openTab('Seeds');
  await says('Error: Not now.');
  await expect.element(button('Add product')).toBeVisible();
});

test('badges can be read whatever colour the service has for them', async () => {
  const { card, says } = await openProducts({
    prepare: ({ service: { data } }) => {
      const colors = ['', 'teal', '?'];
      // The colours are given out by turns, so the first three badges, which the first product
      // gets below, have one each: an empty text, a name and a mere sign.
      for (const [index, badge] of data.tags.rows.filter(({ type }) => type === 4).entries())
        badge.color = colors[index % 3]!;
      data.products.rows[0]!.badgeIds = data.tags.rows.flatMap(({ id, type }) => (type === 4 ? [id] : [])).slice(0, 3);
    },
  });
  await says('Snake plant');
  // `element()` does not wait, which is why the list must be there first. Comparing with an array
  // of three also proves that no badge is missing, and that even `teal` ends up in the same grey.
  const badges = [...card('Monstera').element().querySelectorAll('.product-badges > *')];
  expect(badges.map((badge) => getComputedStyle(badge).color)).toEqual(Array(3).fill('rgb(75, 85, 99)'));
});

test('what was ticked in two categories is changed together, also after a refusal, and nothing else', async () => {
  const { service, screen, press, pressInMenu, card, openTab, sent, asked, answered } = await openProducts({});
  await pressInMenu('Select products');
  const tick = (name: string) => card(name).getByRole('checkbox').click();
  await tick('ZZ plant');
  await tick('Peace lily');
  await openTab('Seeds');
  await press('Select all');
  await pressBack(); // which only ends the selection
  // Begins with nothing ticked: what was chosen before the step back must not be counted, so the
  // heading says 2 and not more.
  await pressInMenu('Select products');
  await tick('Tomato seeds');
  await openTab('Indoor plants');
  await tick('Snake plant');
  await expect.element(screen.getByRole('heading', { name: '(2) selected' })).toBeVisible();

  const before = structuredClone(service.data.products.rows.map(({ id, status }) => [id, status]));
  // Refuses updates until `accept` is called. The ticks must outlive that, as Update is pressed
  // again without choosing anything anew.
  const accept = service.on('updateProductStatusBatch', refuse('The store is locked.'));
  await press('Bulk actions');
  await screen.getByRole('switch').click();
  await press('Update');
  await expect.element(screen.getByRole('alert')).toHaveTextContent('Error: The store is locked.');
  await expect.poll(asked).toEqual(['Indoor plants 1', 'Seeds 1', 'Indoor plants 1']);
  await answered();
  accept();
  await press('Update');
  await expect.element(screen.getByRole('heading', { name: 'Products', level: 1 })).toBeVisible();
  const ids = sent('updateProductStatusBatch').at(-1)!.id as number[];
  expect(ids).toHaveLength(2);
  expect(service.data.products.rows.map(({ id, status }) => [id, status])).toEqual(
    before.map(([id, status]) => [id, ids.includes(Number(id)) ? 'inactive' : status]),
  );
  await expect.element(card('Snake plant').getByText('Inactive')).toBeVisible();
  // The seeds are loaded again when they are shown; the others were, too, after the refusal.
  await expect.poll(asked).toEqual(['Indoor plants 1', 'Seeds 1', 'Indoor plants 1', 'Indoor plants 1']);
  await openTab('Seeds');
  await expect.element(card('Tomato seeds').getByText('Inactive')).toBeVisible();

  const steps = sent('checklist').length;
  await pressBack();
  await expect.poll(() => sent('checklist')).toHaveLength(steps + 1); // a step may be done now
});

test('ticked products show their new state at once, also when they cannot be loaded again', async () => {
  const { service, screen, press, pressInMenu, card, says } = await openProducts({});
  await pressInMenu('Select products');
  await card('Snake plant').getByRole('checkbox').click();
  await press('Bulk actions');
  await screen.getByRole('switch').click();
  // Set only now, so that the products are in the list and the update itself goes through while
  // loading again fails. Inactive can then come from nowhere but the update.
  service.on('products', refuse('Not now.'));
  await press('Update');
  await says('Error: Not now.');
  await expect.element(card('Snake plant').getByText('Inactive')).toBeVisible();
});

test('after a change the category and its filter stay, and all that is shown is loaded again', async () => {
  const { service, screen, press, button, card, openTab, says, asked } = await openProducts({});
  await openTab('Seeds');
  await press('Filter');
  await screen.getByRole('combobox', { name: 'Stock' }).click();
  await screen.getByRole('option', { name: 'All', exact: true }).click();
  await press('Apply');
  await card('Tomato seeds')
    .getByRole('button', { name: /^Tomato/ })
    .click();
  await openTab('Media');
  // Renamed past the app: only a new request can show this name. The three entries for Seeds are
  // the tab, the filter and the news of the change.
  service.data.products.rows.find(({ name }) => name === 'Tomato seeds')!.name = 'Cherry tomato seeds';
  await press('Changed');
  await pressBack();
  await says('Cherry tomato seeds');
  expect(asked()).toEqual(['Indoor plants 1', 'Seeds 1', 'Seeds 1', 'Seeds 1']);
  await press('Filter');
  await press('Reset');

  // A product that is deleted from the search is gone in the list behind it, too.
  await press('Search');
  await screen.getByRole('searchbox').fill('cherry');
  await card('Cherry')
    .getByRole('button', { name: /^Cherry/ })
    .click();
  await expect.element(button('Deleted')).toBeVisible();
  // The row goes before the news is sent, so that a search that runs again finds nothing either.
  service.data.products.rows = service.data.products.rows.filter(({ name }) => !name.startsWith('Cherry'));
  await press('Deleted');
  await says(/^No results/);
  await pressBack();
  await expect.element(card('Spinach seeds')).toBeVisible();
  await expect.element(card('Cherry')).not.toBeInTheDocument();
});

test('a product is sent with its text, its video or its first picture, and a picture that fails can be left out', async () => {
  const [opened, handedOver]: [string[], unknown[]] = [[], []];
  // This and the next flag are read whenever the phone's functions are called, so a later step can
  // switch them without opening a new app.
  let isThere = false;
  let hasChannel = false;
  // One function for each photo that is asked for, to steer its download: null fails, a number
  // below 1 reports progress, and 1 finishes with the file.
  let downloads: ((part: number | null) => void)[] = [];
  const { service, card, openTab, press, says, screen, events } = await openProducts({
    prepare: ({ config }) => {
      config.phone = {
        ...config.phone,
        canOpenUrl: async () => isThere,
        // `push` returns the new length, so `> 0` answers true while the text is recorded.
        // `URLSearchParams` ignores the leading `?`.
        openUrl: async (url) => opened.push(new URLSearchParams(url.slice(url.indexOf('?'))).get('text')!) > 0,
        fetchFile: (url, name, onProgress) =>
          new Promise((end) =>
            downloads.push((part) =>
              part === null ? end(null) : part < 1 ? onProgress!(part) : end({ name: String(name), uri: url }),
            ),
          ),
        // Without a channel this answers false and records nothing. The order of text and file
        // differs from `shareFiles`, which tells later which way was taken.
        shareImageOnWhatsApp: async (text, file) => hasChannel && handedOver.push([text, file]) > 0,
        shareFiles: async (files, text) => {
          handedOver.push([files, text]);
          return 'shared';
        },
      };
    },
  });
  const share = (name: string) =>
    card(name)
      .getByRole('button', { name: `Share ${name}` })
      .click();
  /** Shares a product whose photo is loaded first. */
  const shareWithPhoto = async (name: string) => {
    const { length } = downloads;
    await share(name);
    await expect.poll(() => downloads).toHaveLength(length + 1);
  };
  await share('Snake plant');
  await says(/WhatsApp/);
  isThere = true;
  expect(events).not.toContainEqual(['track', 'Clicked Product Share', expect.anything()]);

  await shareWithPhoto('Snake plant');
  downloads.at(-1)!(0.5);
  await expect.element(screen.getByRole('progressbar')).toHaveAttribute('aria-valuenow', '50');
  downloads.at(-1)!(null);
  await press('Share without the photo');
  // The name in asterisks comes first, then any text over one or more lines, and a last line
  // without a blank in it.
  await expect.poll(() => opened.at(-1)).toMatch(/^\*Snake plant\*\n[^]+\n\S+$/);

  const product = service.data.products.rows.find(({ name }) => name === 'Snake plant')!;
  const photo = { name: `${product.id}.jpg`, uri: expect.stringContaining('blob:') };
  const text = expect.stringContaining('*Snake plant*');
  // What can't be given to WhatsApp directly goes to an application that the user picks.
  for (const expected of [
    [[photo], text],
    [text, photo],
  ]) {
    await shareWithPhoto('Snake plant');
    downloads.at(-1)!(1);
    await expect.poll(() => handedOver.at(-1)).toEqual(expected);
    await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument();
    // The first round went through `shareFiles`; from now on `shareImageOnWhatsApp` succeeds, so
    // the second pair is expected.
    hasChannel = true;
  }

  // Where only the service knows the photo as it is now, that is waited for, and sent.
  const { length } = downloads;
  await card('Snake plant')
    .getByRole('button', { name: /^Snake/ })
    .click();
  await openTab('Media');
  const answered = Promise.withResolvers<void>();
  const recover = service.on('product', delay(answered.promise));
  // The news makes the app ask for the product, and that answer is held. Until it comes no
  // download may begin, as it could be the one of the former photo.
  await press('New photo');
  await pressBack();
  await share('Snake plant');
  await says('Please wait…');
  expect(downloads).toHaveLength(length);
  answered.resolve();
  recover();
  await expect.poll(() => downloads).toHaveLength(length + 1);
  downloads.at(-1)!(1);
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument();

  await openTab('Guides & courses');
  await share('Repotting step by step');
  await expect.poll(() => opened.at(-1)).toMatch(/ \n\n_Product Video_\nhttps:\/\/www.youtube.com\/\S+$/);
  // A new array works because `fetchFile` looks up the variable at each call. With no media left
  // the text goes out without a download, and the array stays empty.
  downloads = [];
  product.mediaIds = [];
  await press('Search');
  await screen.getByRole('searchbox').fill('snake');
  await share('Snake plant');
  await expect.poll(() => opened.at(-1)).toMatch(/^\*Snake plant\*/);
  expect(downloads).toEqual([]);
});

test.each([
  ['Snake plant', ['Edit', 'Media', 'Badges', 'Charges', 'Stock', 'Reviews']],
  ['Glazed pot', ['Edit', 'Media', 'Badges', 'Attributes', 'Variants', 'Charges', 'Stock', 'Reviews']],
  ['Balcony garden guide', ['Edit', 'Media', 'Badges', 'Charges', 'Stock', 'Content', 'Reviews']],
])('a link opens %s on its stock, if it still exists', async (name, tabs) => {
  // Assigned when the app registers its handler for links, which happens while the home page
  // opens; hence the `!`.
  let open!: (address: string) => void;
  const { service, screen, press } = await openHome(
    ({ config }) => void (config.phone = { ...config.phone, onLink: (handler) => (open = handler) }),
  );
  const { products } = service.data;
  const { rows } = products;
  const { id } = rows.find((row) => row.name === name)!;
  // Taken away for the first try only: a product that can't be found gives an alert and no tabs,
  // and the link still has to lead to Stock once the row is back.
  products.rows = [];
  open(`https://app.castova.example/shop/product/${id}`);
  await expect.element(screen.getByRole('alert')).toBeVisible();
  expect(screen.getByRole('tab').elements()).toEqual([]);
  products.rows = rows;
  await press('Try again');
  await expect.element(screen.getByRole('tab', { name: 'Stock' })).toHaveAttribute('aria-selected', 'true');
  expect(
    screen
      .getByRole('tab')
      .elements()
      .map(({ textContent }) => textContent),
  ).toEqual(tabs);
});

/** Chooses a product for something else, as the filter of the reviews does. */
function Choosing() {
  const { navigateNamed } = useBaseState();
  const [chosen, setChosen] = useState<Product>();
  const business = BusinessGraphQlEntityMapper.map(BusinessGraphQlEntity.fromJson({ id: 1 }));
  const storeData = { business, store: { ...noStore, id: '11' } };
  // The promise of the route ends with the product that was pressed, or with undefined after a
  // step back, which shows as none.
  return (
    <button onClick={() => void navigateNamed('/selectProduct', { storeData }).then(setChosen)}>
      Chosen: {chosen?.name ?? 'none'}
    </button>
  );
}

test('a product is chosen from its category or from a search, and nothing can be changed meanwhile', async () => {
  const { screen, press, button } = await openApp({}, Choosing);
  await press('Chosen: none');
  await expect.element(button('ZZ plant')).toBeVisible();
  // `elements()` looks just once, so ZZ plant must be visible before; on a page still loading the
  // check would pass for nothing.
  for (const name of ['Filter', 'Menu', 'Add product', /^Share/]) expect(button(name).elements()).toEqual([]);
  await press('ZZ plant');
  await press('Chosen: ZZ plant');
  await press('Search');
  await expect.element(screen.getByRole('searchbox')).toHaveFocus();
  await screen.getByRole('searchbox').fill('lily');
  await press('Peace lily');
  await press('Chosen: Peace lily');
  // Goes back without a choice, which also clears the earlier Peace lily.
  await pressBack();
  await expect.element(button('Chosen: none')).toBeVisible();
});
