/*
 * Takes the settings form of a store through making, changing and failed loading, and checks the
 * page with the sitemap address. The tests work on the rows in `service.data` directly, both to
 * prepare a case and to see what was saved. Changes to them made after the app has opened show
 * once a page reads them again, so they come before the press that opens it.
 */
import { expect, test } from 'vitest';
import { drop, expectErrors, openHome, pressBack, refuse, reply } from './openApp.tsx';

test('a first store is made once, though the answer was lost, and the home page shows it', async () => {
  // Without a row the home page offers to make a store, and the country 'es' makes the form
  // propose EUR.
  const { service, button, press, field, says, has, events, sent } = await openHome(({ service: { data }, config }) => {
    data.stores.rows = [];
    config.phone.simCountry = async () => 'es';
  });
  const currenciesBack = service.on('currencies', refuse('Not now'));
  await press(/^You don't have a store yet/);
  await says(/Not now/);
  await has('Store name', '');
  currenciesBack();
  await press('Try again');
  await says(/EUR/);
  // One letter is too short for a name. 'Patio ' is enough and is saved without its space.
  await field('Store name').fill('P');
  await expect.element(button('Create')).toBeDisabled();
  await field('Store name').fill('Patio ');
  // The first failure loses the request itself, so no store is made.
  const connect = service.on('upsertStore', drop());
  await press('Create');
  await says(/No answer has come/);
  connect();
  await says(/EUR/);
  // The second failure lets the service make the store and then fails as `fetch` does without a
  // connection. To the user both look the same.
  const answersBack = service.on('upsertStore', async (answer) => {
    await answer();
    throw new TypeError('Failed to fetch');
  });
  await press('Create');
  await says(/No answer has come/);
  await expect.poll(() => sent('upsertStore')).toHaveLength(2);
  answersBack();
  service.on('user', drop()); // the home page can't be loaded again
  // The button is no longer called 'Create', so this press changes the store that was found and
  // doesn't make a second one.
  await press('Save'); // it has found the store that was made
  await expect.element(button('Products')).toBeVisible();
  // A list must match in length too, so this also proves that there is a single store.
  expect(service.data.stores.rows).toMatchObject([{ campaignId: 1, name: 'Patio', currency: 'EUR', status: 'active' }]);
  const told = { 'Store Name': 'Patio', 'Store Currency': 'Euro', 'Store Invoice Due After': 0 };
  expect(events).toContainEqual(['track', 'Store Settings Updated', expect.objectContaining(told)]);
});

test('an inactive store needs no name, but a currency, which it can be given', async () => {
  const { service, screen, button, press, has, field, toggle, sent } = await openHome();
  await press('Settings');
  await has('Invoice due after (optional)', '14');
  // An emptied field is sent as `null`, not as 0 or as an empty text.
  await field('Invoice due after (optional)').fill('');
  await toggle('Status').click();
  await expect.element(screen.getByText('Currency', { exact: true })).not.toBeInTheDocument();
  await press('Save');
  await expect.poll(() => sent('upsertStore')).toMatchObject([{ id: 11, status: 'inactive', invoiceDueAfter: null }]);

  await expect.element(button('Settings')).toBeVisible();
  // Changes the row in place while the home page is showing; the form reads it when it opens. Save
  // then waits for the currency alone, and the name may stay empty while the store is inactive.
  Object.assign(service.data.stores.rows[0]!, { currency: '', name: '' });
  await press('Settings');
  await expect.element(button('Save')).toBeDisabled();
  await press(/^Currency/);
  await press(/^Euro/);
  await press('Save');
  await expect.poll(() => service.data.stores.rows[0]).toMatchObject({ currency: 'EUR', status: 'inactive' });
});

test('who may only look at the settings of the store changes nothing', async () => {
  const { press, toggle, says, sent } = await openHome(undefined, 'sam@castova.example');
  // The role has to be known before the form is used, as it decides whether Save sends anything.
  await expect.poll(() => sent('campaignUser')).toHaveLength(1);
  await press('Settings');
  await toggle('Status').click();
  await press('Save');
  await says(/^Your role doesn't allow this/);
  expect(sent('upsertStore')).toEqual([]);
});

test('of a store that is gone there is no empty form, and a currency that is no longer offered is replaced', async () => {
  expectErrors('Expected a store');
  const { service, press, has, button, says } = await openHome();
  await expect.element(button('Settings')).toBeVisible();
  const { stores } = service.data;
  // Keeps the list itself, which is put back later and whose first row is checked at the end.
  const { rows } = stores;
  stores.rows = [];
  await press('Settings');
  await says(/went wrong/);
  await expect.element(button('Create')).not.toBeInTheDocument();
  stores.rows = rows;
  // Euro is now the only currency on offer, so the one the store had can't be kept and Save stays
  // disabled until another is chosen.
  service.on(
    'currencies',
    reply(200, '{"data":{"currencies":{"data":[{"id":"2","currency":"Euro","abbreviation":"EUR"}]}}}'),
  );
  await press('Try again');
  await has('Store name', 'Corner Garden');
  await expect.element(button('Save')).toBeDisabled();
  await press(/^Currency/);
  await press(/^Euro/);
  await press('Save');
  await expect.poll(() => rows[0]).toMatchObject({ currency: 'EUR', name: 'Corner Garden', invoiceDueAfter: 14 });
});

test('the address of the sitemap is copied once it can be used', async () => {
  const copied: string[] = [];
  const { service, button, press, says, has } = await openHome(({ config }) => {
    // `push` returns the new length, which is at least 1, so this reports to the page that copying
    // has worked.
    config.phone.copy = async (text) => copied.push(text) > 0;
  });
  await press('Sitemap');
  await says('You need your own domain');
  await has('Sitemap link', 'https://shop.castova.example/corner-garden/sitemap.xml');
  await expect.element(button('Copy link')).toBeDisabled();
  await pressBack();

  // The domain is set after going back, so that the page reads it on opening. The address then
  // uses this domain and no longer has the part with the name of the store.
  service.data.businesses.find({ id: 1 }).ownDomain = { name: 'garden.example' };
  await press('Sitemap');
  await press('Copy link');
  await says('URL copied');
  expect(copied).toEqual(['https://garden.example/sitemap.xml']);
});
