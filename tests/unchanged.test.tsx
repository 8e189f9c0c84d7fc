/*
 * Opens entries from the lists behind the home page, saves them without a change and checks that
 * the stored rows are still the same. One test is made for each entry of lists, with a freshly
 * opened app, and it saves the named rows one after the other. Each time the rows are compared
 * with a copy taken before the first save, so a change by any of the saves is noticed.
 */
import { expect, test } from 'vitest';
import { idsOf, openHome } from './openApp.tsx';

/** The lists behind the home page's tiles, each with some of its rows: also an inactive one where there is any. */
const lists = [
  { tile: 'Products', rows: ['Snake plant', 'Rubber plant', 'Monstera deliciosa'], kept: 'products' },
  { tile: 'Categories', rows: ['Indoor plants', 'Fruit trees'], kept: 'categories' },
  { tile: 'Badges', rows: ['Easy care', 'Organic'], kept: 'tags' },
  { tile: 'Attributes', rows: ['Size', 'Colour'], kept: 'attributes', tab: 'Details' },
  { tile: 'Charges', rows: ['GST', 'Greeting card'], kept: 'storeCharges' },
  { tile: 'Shipping', rows: ['Koregaon Park', 'Hadapsar'], kept: 'shippingLocations' },
  { tile: 'Coupons', rows: ['MONSOON15', 'DIWALI20', 'FERN100'], kept: 'coupons' },
  { tile: 'Banners', rows: ['Edit banner'], kept: 'storeBanners' },
  { tile: 'Reviews', rows: ['Came well packed'], kept: 'reviews' },
  { tile: 'Contacts', rows: ['Mitali Roy', 'Swati'], kept: 'contacts', tab: 'Profile' },
  { tile: 'Quick replies', rows: ['Welcome', 'Price list'], kept: 'quickReplies' },
  { tile: 'Funnels', rows: ['Edit New lead'], kept: 'funnels' },
  { tile: 'Tags', rows: ['Edit Regular'], kept: 'tags' },
  { tile: 'Tickets', rows: ['Olive tree arrived broken', "Can't pay by card"], kept: 'tickets' },
  { tile: 'Ticket status', rows: ['Edit New', 'Edit Solved'], kept: 'ticketStatuses' },
  { tile: 'Reminders', rows: ['Offer the spring bulbs'], kept: 'reminders' },
  { tile: 'Contact numbers', rows: ['Maya', 'Deliveries'], kept: 'numbers' },
  { tile: 'Social links', rows: ['Instagram', 'GitHub'], kept: 'socialLinks' },
  { tile: 'Links', rows: ['Opening hours'], kept: 'otherLinks' },
  { tile: 'Polls', rows: ['Workshop', 'Newsletter'], kept: 'polls', tab: 'Edit' },
] as const;

type Row = Readonly<Record<string, unknown>>;

/** What has changed in some rows, except that a missing text may have become an empty one. */
function changes(before: readonly Row[], now: readonly Row[]) {
  // null, undefined and '' all become '""' and count as equal, but 0 and false keep their own
  // text. A description going from null to '' is therefore no change, while a price going from
  // null to 0 is.
  const textOf = (value: unknown) => JSON.stringify(value ?? '');
  return now.flatMap((row, place) =>
    Object.keys(row).flatMap((name) => {
      // Rows are paired by their place, so a changed order shows up as changed fields. A row
      // without a counterpart reports each field that is not empty.
      const [old, changed] = [textOf(before[place]?.[name]), textOf(row[name])];
      return old === changed ? [] : [`${name}: ${old} has become ${changed}`];
    }),
  );
}

for (const { tile, rows, kept, ...more } of lists)
  test(`${tile}: what is saved unchanged stays as it was`, async () => {
    const { screen, service, press } = await openHome();
    // Read anew at each call, since the service may have put another array in place by then.
    const rowsNow = () => service.data[kept].rows as unknown as Row[];
    await press(tile);
    // A deep copy, because rows changed in place would otherwise be compared with themselves.
    const before = structuredClone(rowsNow());
    const files = idsOf(service.data.media);
    for (const row of rows) {
      // Only requests from here on count, or the save of the previous row would already satisfy
      // the check below.
      const start = service.received.length;
      await screen
        .getByRole('button', { name: new RegExp(row) })
        .first()
        .click();
      if ('tab' in more) await screen.getByRole('tab', { name: more.tab }).click();
      await press('Save');
      await expect
        .poll(() => service.received.slice(start).map((r) => r.operation))
        .toContainEqual(expect.stringMatching(/^up(sert|date)/));
      await expect.element(screen.getByRole('heading', { name: tile })).toBeVisible();
      expect(changes(before, rowsNow())).toEqual([]);
      // Saving an entry with a picture must neither upload it again nor delete it.
      expect(idsOf(service.data.media)).toEqual(files);
    }
  });
