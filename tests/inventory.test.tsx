/*
 * Checks how stock is changed from the inventory list, above all when answers come late, out of
 * order or not at all. openInventory waits for the rows and gives rowAt, which the tests use to
 * type a change, save it and read the result. The last test runs through a table of faults: the
 * service may book a change and still lose its answer, and the number must then be neither booked
 * twice nor forgotten.
 */
import { expect, test } from 'vitest';
import { delay, drop, openHome, outwait, refuse, scroller } from './openApp.tsx';

async function openInventory() {
  const app = await openHome();
  await app.press('Inventory');
  const { screen } = app;
  await expect.element(screen.getByRole('spinbutton').first()).toBeVisible();
  /** One row, with what can be done in it. */
  const rowAt = (place: number) => {
    // The row is found by its place, so it keeps its meaning just as long as the order of the list
    // stays the same.
    const row = screen.getByRole('listitem').nth(place);
    return {
      row,
      type: (text: string) => row.getByRole('spinbutton').fill(text),
      save: () => row.getByRole('button', { name: 'Save' }).click(),
      // The text of the row runs together without spaces: a stock of 12 with -2 typed reads
      // "Stock12New stock10".
      shows: (stock: number, after: number) =>
        expect.poll(() => row.element().textContent).toContain(`Stock${stock}New stock${after}`),
    };
  };
  return { ...app, rowAt };
}

test('each row is saved by itself, and the numbers typed in the others stay', async () => {
  const { rowAt, sent, press } = await openInventory();
  const [one, other] = [rowAt(0), rowAt(1)];
  expect(one.row.element().querySelector('img')).not.toBeNull();
  // Reads the stock from the page, so the numbers below are relative to whatever the data holds.
  const stock = Number(/Stock(\d+)New/.exec(one.row.element().textContent)![1]);
  const color = () => getComputedStyle(one.row.getByRole('button', { name: 'Save' }).element()).color;
  const quiet = color();
  // What is typed is a difference and not the new total. The Save button changes its colour while
  // there is something to save.
  await one.type('-2');
  expect(color()).not.toBe(quiet);
  await other.type('7');
  await one.shows(stock, stock - 2);
  await one.save();
  // The saved number has become the stock, and the field is back at 0, so both figures agree.
  await one.shows(stock - 2, stock - 2);
  await expect.element(one.row.getByRole('spinbutton')).toHaveValue('0');
  expect(color()).toBe(quiet);
  await one.row.getByRole('button', { name: '+' }).click();
  await one.shows(stock - 2, stock - 1);
  // An emptied field counts as no change: it returns to 0, and the check below finds no second
  // request.
  await one.type('');
  await one.save();
  await expect.element(one.row.getByRole('spinbutton')).toHaveValue('0');
  expect(sent('updateStock')).toEqual([expect.objectContaining({ stock: -2 })]);

  // Scrolls on until more than three requests for products were sent, which takes the first rows
  // far out of sight. The 7 must still be there on the way back.
  await expect
    .poll(() => {
      scroller().scrollTop = 1e6;
      return sent('products').length;
    })
    .toBeGreaterThan(3);
  scroller().scrollTop = 0;
  await expect.element(other.row.getByRole('spinbutton')).toHaveValue('7');
  await press('Reorder');
  // The list stays in the page under the one for reordering, but inert, so nobody can type in it
  // meanwhile.
  expect(other.row.getByRole('spinbutton').element().closest('[inert]')).not.toBeNull();
});

test('the product analytics are told what was made of the stock, also when a later change was answered before', async () => {
  const { rowAt, service, sent, tracked } = await openInventory();
  const [one, other] = [rowAt(0), rowAt(1)];
  const stock = Number(/Stock(\d+)New/.exec(one.row.element().textContent)![1]);
  const late = Promise.withResolvers<void>();
  // Holds back the answer to the first change. Once that request has been sent the delay is taken
  // off, and the second change is answered at once.
  const onTime = service.on('updateStock', delay(late.promise));
  await one.type('-2');
  await outwait(async () => {
    await one.save();
    await expect.poll(() => sent('updateStock')).toHaveLength(1);
  });
  onTime();
  await other.type('7');
  await other.save();
  await expect.poll(() => tracked(/^Inventory/)).toHaveLength(1);
  late.resolve();
  const told = { 'Inventory Stock': stock, 'Inventory Updated Stock': stock - 2 };
  // The first change is told second. Its figures must be those of its own row and not of the one
  // that overtook it: for a stock of 12 they are 12 and 10.
  await expect.poll(() => tracked(/^Inventory/)[1]).toMatchObject(['Inventory Updated', told]);
});

test('a refused change says why and keeps its number', async () => {
  const { rowAt, service } = await openInventory();
  const { row, type, save } = rowAt(0);
  await type('5');
  service.on('updateStock', refuse('The stock is being counted.'));
  await save();
  await expect.element(row.getByRole('alert')).toHaveTextContent('Error: The stock is being counted.');
  // The focus stays on the button, so the same number can be sent again without searching for it.
  await expect.element(row.getByRole('button', { name: 'Save' })).toHaveFocus();
  await expect.element(row.getByRole('spinbutton')).toHaveValue('5');
});

test('nothing is booked while nobody knows how much there is', async () => {
  const { rowAt, service, sent } = await openInventory();
  const { row, type, save } = rowAt(0);
  // Saving looks up the current stock first. When that look fails, no change may be sent, since
  // its result could not be checked later.
  for (const read of ['product', 'productVariant']) service.on(read, drop());
  await type('5');
  await save();
  await expect.element(row.getByText(/offline/)).toBeVisible();
  await expect.element(row.getByRole('spinbutton')).toHaveValue('5');
  expect(sent('updateStock')).toEqual([]);
});

type Fault = {
  name?: string;
  /** How many were bought since the list was loaded. */
  bought?: number;
  /**
   * The service carries the change out before the answer is lost.
   */
  isBooked?: boolean;
  /**
   * The look at the product that follows the lost answer fails too, so the first try ends without
   * knowing.
   */
  isLookLost?: boolean;
  sold?: number;
  /**
   * How often Save is pressed; the faults are lifted before the second time.
   */
  tries?: number;
  /**
   * What is typed before the second try, 20 unless given.
   */
  next?: string;
};
/**
 * What has to hold at the end: the stock compared with the one first shown, the text of the field,
 * the number of updateStock requests, and the message if the change stays open.
 */
type Outcome = { stock: number; field: string; sent: number; says?: RegExp };

/** The stock is 20 more when the change was booked; `sold` are bought by somebody meanwhile. */
test.each<[string, Fault, Outcome]>([
  ['was booked', { isBooked: true }, { stock: 20, field: '0', sent: 1 }],
  ['never arrived', {}, { stock: 0, field: '20', sent: 1, says: /No answer has come/ }],
  [
    'never arrived, while some are sold',
    { sold: 2 },
    { stock: -2, field: '20', sent: 1, says: /The stock has changed/ },
  ],
  [
    'was booked, as is found at the next try',
    { isBooked: true, isLookLost: true, tries: 2 },
    { stock: 20, field: '0', sent: 1 },
  ],
  ['never arrived, and is sent at the next try', { tries: 2 }, { stock: 20, field: '0', sent: 2 }],
  [
    'was booked, and another number is typed by then',
    { isBooked: true, isLookLost: true, tries: 2, next: '7' },
    { stock: 20, field: '7', sent: 1 },
  ],
  ['was booked, after as many were bought', { isBooked: true, bought: 20 }, { stock: 0, field: '0', sent: 1 }],
  [
    'was booked, after as many were bought of a variant',
    { name: 'Monstera deliciosa', isBooked: true, bought: 20 },
    { stock: 0, field: '0', sent: 1 },
  ],
])('a change of the stock whose answer is lost: it %s', async (_, fault, outcome) => {
  const { name = 'Snake plant', bought = 0, isBooked, isLookLost, sold = 0, tries = 1, next = '20' } = fault;
  const { screen, rowAt, sent, tracked, service } = await openInventory();
  const rows = () => screen.getByRole('listitem').elements();
  const place = rows().findIndex(({ textContent }) => textContent!.includes(name));
  const { row, type, save } = rowAt(place);
  // The sku stands right before the word "Stock" in the text of a row, which leads from the row on
  // the page to its record in the service.
  const product = service.data.products.rows.find(
    ({ sku }) => sku && rows()[place]!.textContent!.includes(`${sku}Stock`),
  )!;
  const before = product.stock!;
  // Comes after the list was loaded, so the page shows an outdated stock. With 20 bought and 20
  // booked the stock is the same as the one shown, and comparing with that would wrongly suggest
  // that nothing was booked.
  product.stock! -= bought;
  // Does nothing by default, so that it can be called below whether or not the look was lost.
  let endLook = () => {};
  await type('20');
  const end = service.on('updateStock', async (answer) => {
    // Booking comes first, then what others buy, then the loss. The error is the kind that fetch
    // throws when there is no connection.
    if (isBooked) await answer();
    product.stock! -= sold;
    if (isLookLost) endLook = service.on('product', drop());
    throw new TypeError('Failed to fetch');
  });
  await save();
  if (tries > 1) {
    await expect.element(row.getByText(/No answer has come/)).toBeVisible();
    // Both faults end before the next try, which can then find out whether the first change was
    // booked: if so nothing is sent again, otherwise a second request follows.
    end();
    endLook();
    await type(next);
    await save();
  }
  await expect.poll(() => row.element().textContent).toContain(`Stock${before + outcome.stock}New`);
  await expect.element(row.getByRole('spinbutton')).toHaveValue(outcome.field);
  if (outcome.says) await expect.element(row.getByText(outcome.says)).toBeVisible();
  expect(sent('updateStock')).toHaveLength(outcome.sent);
  // The analytics hear of a change once it is known to be booked, and then once, however many
  // tries it took.
  await expect.poll(() => tracked(/^Inventory/)).toHaveLength(outcome.says ? 0 : 1);
});
