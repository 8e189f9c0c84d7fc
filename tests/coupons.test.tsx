/*
 * Checks coupons from the list to the form and back, including the search that must outlast a
 * visit to the form and the expiry day in several time zones. openCoupons goes there from the home
 * page and adds three views of the result: the codes on the page, the requests to save, and the
 * row that the service keeps. Tests alter the service's rows directly; the form shows such a
 * change because it loads the coupon when it is opened.
 */
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { formatDate } from '../src/toolkit/formats.ts';
import { drop, openHome, pressBack, scroller } from './openApp.tsx';
import { setZone } from './setZone.ts';

/** Opens the coupons from the home page. */
async function openCoupons() {
  const app = await openHome();
  const { service, press, sent } = app;
  await press('Coupons');
  // The selector passes over a main element marked inert, so rows of a page that is out of use are
  // not read.
  return {
    ...app,
    /** The codes of the rows in sight. */
    codes: () =>
      [...document.querySelectorAll('main:not([inert]) .list-row-title > * > :first-child')].map(
        (code) => code.textContent,
      ),
    // Refused requests are in this list too. In the first test the refused MONSOON15 comes at
    // index 0 and the accepted TEA5 at index 1.
    saved: () => sent('upsertCoupon'),
    /** The coupon as the service keeps it. */
    kept: (code: string) => service.data.coupons.rows.find((coupon) => coupon.code === code),
  };
}

test('a coupon is added, changed and deleted', async () => {
  const { screen, service, tracked, press, field, codes, saved, kept } = await openCoupons();
  // Keeps WELCOME10 and MONSOON15 only, so that the whole list can be compared further down.
  service.data.coupons.rows.splice(2);
  await press('Add coupon');
  await press('Create');
  await expect.element(screen.getByText('Enter a coupon code')).toBeVisible();
  await expect.element(screen.getByText('Enter a discount')).toBeVisible();
  await field('Discount').fill('.');
  await field('Coupon code').fill('MONSOON15');
  await press('Create');
  await expect.element(screen.getByText('Enter a valid number')).toBeVisible();
  // Neither the empty form nor the discount "." may reach the service.
  expect(saved()).toEqual([]);

  await field('Discount').fill('5');
  await press('Create');
  await expect.element(screen.getByText('This code is already taken.', { exact: true })).toBeVisible();
  await field('Coupon code').fill(' TEA5 ');
  await press('Create');
  await expect.poll(codes).toEqual(['WELCOME10', 'MONSOON15', 'TEA5']);
  await expect
    .element(screen.getByRole('button', { name: /^MONSOON15/ }))
    .toMatchTextContent(/^MONSOON15ActiveDiscount15\.0 %Used\d+ \/ 100Expired\d/);
  // The spaces around the code are gone, and optional fields that were left empty go out as null.
  // An emptied description of an existing coupon is kept as an empty string instead, as the update
  // below shows.
  expect(saved()[1]).toEqual({
    campaignId: 1,
    storeId: 11,
    id: null,
    code: 'TEA5',
    discountType: 'flat',
    discountValue: 5,
    status: 'inactive',
    visibleOnStore: true,
    description: null,
    expiryDate: null,
    minCartValue: null,
    maxDiscount: null,
    maxUses: null,
    usesPerCustomer: null,
  });

  // Object.assign changes the service's own row and returns it. The list was loaded before this,
  // so the new details can appear in the form only if it asks for the coupon again.
  const { id } = Object.assign(kept('WELCOME10')!, {
    description: 'Changed meanwhile',
    expiryDate: '2020-05-07 18:30:00',
  });
  await press(/^WELCOME10 Visible in store/);
  await expect.element(field('Details')).toHaveValue('Changed meanwhile');
  await field('Details').fill('');
  await field('Expiry date (optional)').fill('');
  await field('Maximum discount (optional)').fill('');
  await field('Maximum uses (optional)').fill('30');
  await press('Fixed amount');
  await screen.getByRole('switch', { name: 'Status' }).click();
  await press('Save');
  await expect.element(screen.getByRole('button', { name: /^WELCOME10.*Inactive.*₹ 10\.0.*\d+ \/ 30/ })).toBeVisible();
  expect(kept('WELCOME10')).toMatchObject({
    description: '',
    expiryDate: null,
    maxDiscount: null,
    discountType: 'flat',
  });

  await press(/^WELCOME10/);
  await press('Delete');
  await expect.poll(codes).toEqual(['MONSOON15', 'TEA5']);
  expect(kept('WELCOME10')).toBeUndefined();
  // The whole list is compared, so the refused MONSOON15 must leave no event of its own.
  expect(tracked(/Coupon/)).toEqual([
    ['Coupon Created', expect.objectContaining({ 'Coupon Coupon Code': 'TEA5', 'Coupon Expiry Date': '' })],
    ['Coupon Updated', expect.objectContaining({ 'Coupon Id': String(id), 'Coupon Max Usage': 30 })],
    ['Coupon Deleted', expect.objectContaining({ 'Coupon Id': String(id), 'Coupon Code': 'WELCOME10' })],
  ]);
});

test('a coupon of which the service does not say that customers see it stays as it is', async () => {
  const { screen, service, press, field, saved } = await openCoupons();
  service.data.coupons.rows[0]!.visibleOnStore = null;
  // Ends by opening the coupon again, so the next change starts from what was saved.
  const save = async () => {
    await field('Details').fill('Changed');
    await press('Save');
    await press(/^WELCOME10/);
  };
  const visible = screen.getByRole('switch', { name: 'Visible in store' });
  await press(/^WELCOME10/);
  await save();
  await visible.click();
  await save();
  await visible.click();
  await save();
  // An untouched null goes back as null and does not turn into false. The first click makes it
  // true, the second false.
  expect(saved().map(({ visibleOnStore }) => visibleOnStore)).toEqual([null, true, false]);
});

test('a search and its place stay when a coupon is looked at, the search also when one is changed or deleted', async () => {
  const { screen, sent, press, codes } = await openCoupons();
  await press('Search');
  await screen.getByRole('searchbox').fill('1');
  await expect.poll(codes).toHaveLength(10);
  scroller().scrollTop = 40;
  const asked = () => sent('coupons').map(({ search }) => search);
  // The searches asked so far. Going back from the form must add none, while saving must add
  // exactly one, again for "1".
  const before = asked();
  await press(/^ROSES15/);
  await expect.element(screen.getByRole('heading', { name: 'Edit coupon' })).toBeVisible();
  await pressBack();
  await expect.element(screen.getByRole('searchbox')).toHaveValue('1');
  expect(scroller().scrollTop).toBe(40);
  expect(asked()).toEqual(before);

  await press(/^ROSES15/);
  await press('Save');
  await expect.poll(asked).toEqual([...before, '1']);
  await press(/^ROSES15/);
  await press('Delete');
  await expect.poll(codes).toHaveLength(9);
  await expect.element(screen.getByRole('searchbox')).toHaveValue('1');
  await screen.getByRole('searchbox').fill('tulip');
  await expect.element(screen.getByText('No coupons found.')).toBeVisible();
});

// Midnight UTC on 7 May is 5:30 that day in Kolkata and 12:00 in Auckland. In New York it is still
// 20:00 on 6 May, so there the time sent is 0:0:0 on the 7th, which keeps the day.
test.each([
  ['Asia/Kolkata', '2027-5-7 5:30:0'],
  ['Pacific/Auckland', '2027-5-7 12:0:0'],
  ['UTC', '2027-5-7 0:0:0'],
  ['America/New_York', '2027-5-7 0:0:0'],
])('in %s an untouched expiry goes back as it came, and a picked day stays that day', async (zone, sent) => {
  await setZone(zone);
  const { press, field, saved, service } = await openCoupons();
  service.data.coupons.rows[0]!.expiryDate = '2027-05-06 18:30:00';
  const shown = () => document.querySelector<HTMLInputElement>('main:not([inert]) input[readonly]')?.value;
  await press(/^WELCOME10/);
  // The day is shown as written, whatever the zone. Read as UTC, 18:30 on 6 May would become
  // midnight of 7 May in Kolkata.
  await expect.poll(shown).toBe('06/05/2027');
  await press('Save');
  await press(/^WELCOME10/);
  await field('Expiry date (optional)').fill('2027-05-07');
  await press('Save');
  await press(/^WELCOME10/);
  await expect.poll(shown).toBe('07/05/2027');
  expect(saved().map(({ expiryDate }) => expiryDate)).toEqual(['2027-05-06 18:30:00', sent]);
});

test.each([
  ['a new coupon', 'Add coupon'],
  ['a coupon that expired years ago', /^WELCOME10/],
])('the date picker of %s starts on today, which can be chosen at once', async (_, name) => {
  const { service, press, field } = await openCoupons();
  service.data.coupons.rows[0]!.expiryDate = '2020-05-07 18:30:00';
  await press(name);
  await field('Expiry date (optional)').click();
  // Polling repeats the key press as well as the reading, so an Enter that comes before the picker
  // takes keys is followed by another.
  const chooseDay = async () => {
    await userEvent.keyboard('{Enter}');
    return (field('Expiry date (optional)').element() as HTMLInputElement).value;
  };
  await expect.poll(chooseDay).toBe(formatDate(new Date(), 'yyyy-MM-dd'));
});

test('a coupon that could not be loaded cannot be saved either', async () => {
  const { screen, service, press, field } = await openCoupons();
  // The function that service.on returns takes the handler away again, after which the coupon can
  // be loaded.
  const reconnect = service.on('coupon', drop());
  await press(/^MONSOON15/);
  await expect.element(screen.getByRole('alert')).toBeVisible();
  expect(screen.getByRole('button', { name: 'Save' }).elements()).toEqual([]);
  reconnect();
  await press('Try again');
  await expect.element(field('Maximum uses (optional)')).toHaveValue('100');
});
