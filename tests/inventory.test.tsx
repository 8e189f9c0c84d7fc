import { expect, test } from 'vitest';
import { HomePage } from '../src/home/HomePage.tsx';
import { drop, openApp, refuse } from './openApp.tsx';

async function openInventory() {
  const app = await openApp({}, HomePage, { isFromLogin: false });
  await app.press('Inventory');
  const { screen } = app;
  await expect.element(screen.getByRole('spinbutton').first()).toBeVisible();
  /** One row, with what can be done in it. */
  const rowAt = (place: number) => {
    const row = screen.getByRole('listitem').nth(place);
    return {
      row,
      type: (text: string) => row.getByRole('spinbutton').fill(text),
      save: () => row.getByRole('button', { name: 'Save' }).click(),
      shows: (stock: number, after: number) =>
        expect.poll(() => row.element().textContent).toContain(`Stock${stock}New stock${after}`),
    };
  };
  return { ...app, rowAt };
}

test('each row is saved by itself, and the numbers typed in the others stay', async () => {
  const { rowAt, sent, press } = await openInventory();
  const [one, other] = [rowAt(0), rowAt(1)];
  const stock = Number(/Stock(\d+)New/.exec(one.row.element().textContent)![1]);
  await one.type('-2');
  await other.type('7');
  await one.shows(stock, stock - 2);
  await one.save();
  await one.shows(stock - 2, stock - 2);
  await expect.element(one.row.getByRole('spinbutton')).toHaveValue('0');
  await one.row.getByRole('button', { name: '+' }).click();
  await one.shows(stock - 2, stock - 1);
  await one.type('');
  await one.save();
  await expect.element(one.row.getByRole('spinbutton')).toHaveValue('0');
  expect(sent('updateStock')).toEqual([expect.objectContaining({ stock: -2 })]);

  const list = document.querySelector('main:not([inert]) [role=list]')!.parentElement!;
  await expect
    .poll(() => {
      list.scrollTop = 1e6;
      return sent('products').length;
    })
    .toBeGreaterThan(3);
  list.scrollTop = 0;
  await expect.element(other.row.getByRole('spinbutton')).toHaveValue('7');
  await press('Reorder');
  expect(other.row.getByRole('spinbutton').element().closest('[inert]')).not.toBeNull();
});

test('a lost change is not booked again when the list was loaded anew meanwhile', async () => {
  const { screen, rowAt, sent, press, service } = await openInventory();
  const { row, type, save, shows } = rowAt(0);
  const stock = Number(/Stock(\d+)New/.exec(row.element().textContent)![1]);
  await type('5');
  service.on('updateStock', async (answer) => {
    await answer();
    throw new TypeError('Failed to fetch');
  });
  const connect = service.on('productVariant', drop());
  await save();
  await expect.element(row.getByText(/No answer has come/)).toBeVisible();
  connect();
  await press('Search');
  await screen.getByRole('searchbox').fill('monstera');
  await shows(stock + 5, stock + 10);
  await save();
  await shows(stock + 5, stock + 5);
  expect(sent('updateStock')).toHaveLength(1);
});

test('a refused change says why and keeps its number; one that got lost is not booked twice', async () => {
  const { screen, rowAt, sent, service } = await openInventory();
  const { row, type, save, shows } = rowAt(0);
  await type('5');
  const allow = service.on('updateStock', async (answer) => {
    const { productId } = sent('updateStock')[0]!;
    service.data.products.rows.find(({ id }) => id === productId)!.stock = 1; // somebody buys some
    return refuse('The stock is being counted.')(answer);
  });
  await save();
  await expect.element(row.getByText('Error: The stock is being counted.')).toBeVisible();
  await expect.element(row.getByRole('spinbutton')).toHaveValue('5');
  allow();
  service.on('updateStock', async (answer) => {
    await answer();
    throw new TypeError('Failed to fetch');
  });
  await save();
  await shows(6, 6);
  await expect.element(row.getByRole('spinbutton')).toHaveValue('0');
  await expect.element(screen.getByText(/Connectivity/)).not.toBeInTheDocument();
  expect(sent('updateStock')).toHaveLength(2);
});
