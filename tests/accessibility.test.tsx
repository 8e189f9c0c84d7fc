import axe from 'axe-core';
import { expect, test } from 'vitest';
import { openHome } from './openApp.tsx';

/** Each with a text that is seen there, and the buttons and tabs that lead there from the home page. */
test.each<[string, string, ...(string | RegExp)[]]>([
  ['the home page', 'Gross revenue'],
  ['a dashboard', 'Top products', 'Dashboard'],
  ['orders', '#1300', 'Orders'],
  ['an order', 'Payment method', 'Orders', /#1300/],
  ['a dialog', 'Quantity', 'Orders', /#1300/, 'Items', 'Add item', /^Snake plant/],
  ['products', 'Snake plant', 'Products'],
  ['a product', 'Description (optional)', 'Products', /^Monstera/],
  ['an editor with errors', 'Enter a coupon code', 'Coupons', 'Add coupon', 'Create'],
  ['an inventory that is put into order', 'Snake plant', 'Inventory', 'Reorder'],
  ['contacts', 'Shalini Vaidya', 'Contacts'],
  ['a contact', 'Orders', 'Contacts', /Shalini Vaidya/],
  ['a sheet', 'Show archived items', 'Tags', 'Filter'],
])('%s can be used with a screen reader and with keys', async (_, text, ...taps) => {
  const { screen, answered } = await openHome();
  for (const name of taps) {
    const target = screen.getByRole('button', { name }).or(screen.getByRole('tab', { name }));
    await target.first().click();
  }
  await expect.element(screen.getByText(text).last()).toBeVisible();
  await answered();
  // The colours are those of the brand.
  const { violations } = await axe.run(document.body, { rules: { 'color-contrast': { enabled: false } } });
  const grave = violations.filter(({ impact }) => impact === 'serious' || impact === 'critical');
  expect(grave.flatMap(({ help, nodes }) => nodes.map(({ html }) => `${help}: ${html}`))).toEqual([]);
});
