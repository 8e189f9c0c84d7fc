/*
 * Drives the order page in a browser against the test service and compares what is shown and sent
 * with the service's own rows. A shared opener puts the newest order into a known state, goes to
 * its items and returns helpers that read the order live. Tests then act as the user, while they
 * change the same rows directly to play other people, or replace the service's answers by
 * refusals, losses and delays. They check that nothing is saved twice, that changes of others
 * survive, and that amounts are either current or marked as needing another try.
 */
import { expect, onTestFinished, test } from 'vitest';
import { page } from 'vitest/browser';
import { amountsOf, type Line, type Order } from '../service/amounts.ts';
import { delay, drop, idOf, leaveFor, lose, openHome, pressBack, refuse, reply, wait, type Setup } from './openApp.tsx';

/**
 * Worked out from the service's row at the moment of the call, so it follows whatever a test or
 * the page has changed by then.
 */
const totalOf = (order: Order) => amountsOf(order).total.toFixed(2);

/** Opens what the newest order holds: two sizes of one pot, one of them for a price of its own. */
async function openItems(change: (order: Order, setup: Setup) => void = () => {}) {
  // Filled in by the prepare step while the app opens; the lookup of its row in the list below
  // relies on that.
  let order!: Order;
  const prepare = (setup: Setup) => {
    const { orders, products, attributeOptions, storeCharges } = setup.service.data;
    order = orders.rows[0]!;
    // Finds a variant by the labels of its choices, joined to a text such as "Small,Teal". The
    // labels must be given in the order of the row's choices, size first.
    const potOf = (...labels: string[]) =>
      products.rows.find(
        ({ name, choices }) =>
          name === 'Glazed pot' &&
          choices.map(({ optionId }) => attributeOptions.rows.find(({ id }) => id === optionId)!.label).join() ===
            labels.join(),
      )!;
    // Leaves one combination that doesn't exist, medium in rose, and one that is out of stock,
    // small in rose, for the test that tries both.
    products.delete(potOf('Medium', 'Rose'));
    potOf('Small', 'Rose').isOutOfStock = true;
    const charges = storeCharges.rows.filter(({ name }) => name === 'GST');
    const lineOf = (size: string, qty: number, unitPrice: number): Line => {
      const { id, name } = potOf(size, 'Teal');
      return { productId: id, name, qty, unitPrice, charges };
    };
    // The lines come to 2 x 199.5 + 360.5 = 759.5. Everything else that could move the total is
    // emptied, whatever the newest order had before.
    Object.assign(order, {
      lines: [lineOf('Small', 2, 199.5), lineOf('Large', 1, 360.5)],
      shippingCharge: 0,
      adminNote: 'Call first',
      addons: [],
      discount: null,
      coupon: null,
      adjustment: null,
    });
    // Comes last, so that a test can override each of the values above.
    change(order, setup);
  };
  const app = await openHome(prepare);
  const { screen, press, openTab, sent } = app;
  // The permissions of the role come with this query, so it has to be out before anything is
  // pressed.
  await expect.poll(() => sent('campaignUser')).toHaveLength(1);
  await press(/Orders$/);
  const row = app.button(new RegExp(`#${order.orderId}`));
  await row.click();
  await openTab('Items');
  return {
    ...app,
    order,
    /** The order in the list. */
    row,
    // Matches the beginning of the label only. The name goes into the pattern unescaped, so it
    // must not hold characters that mean something there.
    box: (name: string) => screen.getByRole('checkbox', { name: new RegExp(`^${name}`) }),
    linesOf: () => order.lines.map(({ qty, unitPrice }) => [qty, unitPrice]),
    /** Waits until the page shows what the order comes to. */
    showsTotal: () =>
      expect.poll(() => screen.getByRole('tabpanel').element().textContent).toContain(`Total₹${totalOf(order)}`),
  };
}

test('of two sizes only the one that is meant is changed, and everything shows what the order then comes to', async () => {
  // Walks through adding, editing and removing with two variants that share a name, so that a
  // mix-up between them would show in the lines.
  const { order, screen, press, pressInMenu, confirm, choose, type, field, sent, says, button, ...app } =
    await openItems();
  await press('Add item');
  await press('Search');
  // Spaces around the term and its lower case must not keep the pot from being found.
  await screen.getByRole('searchbox').fill(' glazed ');
  await press(/^Glazed pot/);
  await expect.element(button('Save')).toBeDisabled();
  // This is the variant that was taken out of the data: each choice exists by itself, but not the
  // pair.
  await choose('Size', 'Medium');
  await choose('Colour', 'Rose');
  await says("This variant isn't available.");
  await expect.element(button('Save')).toBeDisabled();
  await choose('Size', 'Small');
  await says('This variant is out of stock.');
  await expect.element(field('Unit price')).toHaveValue('240.0');
  // Small in teal is already in the order, so the price of that line is offered. Adding 1 to its 2
  // then gives a single line of 3, and the other size keeps its 1.
  await choose('Colour', 'Teal');
  await expect.element(field('Unit price')).toHaveValue('199.5');
  await type('Quantity', '1');
  await press('Save');
  await expect.poll(app.linesOf).toEqual([
    [3, 199.5],
    [1, 360.5],
  ]);
  await app.showsTotal();

  // The row shows 199.50 x 3 = 598.50, the price of the whole line.
  await expect.element(button(/Small/)).toHaveTextContent('Glazed potSmall, Teal₹199.50 x 3₹598.50');
  expect(button(/Small/).element().querySelector('img')).not.toBeNull();
  await press(/Large/);
  await press('Edit');
  // Editing replaces the quantity, unlike adding: 1 becomes 4, not 5.
  await type('Quantity', '4');
  await type('Note', 'Ring twice');
  await press('Save');
  await expect.poll(app.linesOf).toEqual([
    [3, 199.5],
    [4, 360.5],
  ]);
  await press(/^Shipping/);
  // The note belongs to the order, not to the item, so the one typed with the item turns up in the
  // shipping dialog.
  await expect.element(field('Notes (optional)')).toHaveValue('Ring twice');
  await type('Amount', '70');
  await press('Save');
  await expect.poll(() => order.shippingCharge).toBe(70);
  await app.showsTotal();

  // Remembered to show further down that a removal leads to exactly one new fetch of the items.
  const { length } = sent('orderProducts');
  await press(/Small/);
  await expect
    .element(screen.getByRole('dialog'))
    .toHaveTextContent('Glazed potCategoryPotsPrice₹199.5AttributesSizeSmallColourTealChargesGST5%Edit');
  await press('Remove item');
  await confirm('OK');
  await expect.poll(app.linesOf).toEqual([[4, 360.5]]);
  await app.showsTotal();
  expect(sent('orderProducts')).toHaveLength(length + 1);
  expect(order.adminNote).toBe('Ring twice');

  // The same change has to reach the other places that show the order: its details, the copied
  // receipt and its row in the list.
  await app.openTab('Details');
  await says(`₹ ${amountsOf(order).additionalCharge.toFixed(2)}`);
  await says('Ring twice');
  await pressInMenu('Copy receipt');
  await expect.poll(() => JSON.stringify(app.events)).toContain('4 × Glazed pot');
  await press('Back');
  await expect.element(app.row).toMatchTextContent(totalOf(order));
});

/**
 * One dialog of the order page as test data: the way into it, a value that it has to reject with a
 * message, a value that it accepts, and the request that has to follow.
 */
type Editor = {
  /** What is tapped to open it. */
  open: (RegExp | string)[];
  label: string;
  /** What can't be sent, and what is said of it. */
  wrong: string;
  message: string;
  right: string;
  operation: string;
  /**
   * Only the part of the request that is compared. It also covers what nobody typed, such as the
   * order's note, which must go along unchanged.
   */
  input: object;
};

// A lone "." or "-" can be the beginning of a number but isn't one yet, so the field takes it and
// only saving complains. The adjustment has "-" because it may be negative.
test.each<Editor>([
  {
    open: [/^Discount/],
    label: 'Discount',
    wrong: '.',
    message: 'Enter 0 or a higher number',
    right: '12.5',
    operation: 'updateOrderDiscount',
    input: { discountType: 'flat', discountValue: 12.5, recalculateShippingCharge: true },
  },
  {
    open: [/^Adjustment/],
    label: 'Name',
    wrong: '-',
    message: 'Enter an amount',
    right: '-7.5',
    operation: 'updateOrderAdjustment',
    input: { adjustment: -7.5 },
  },
  {
    open: [/^Shipping/],
    label: 'Amount',
    wrong: '.',
    message: 'Enter an amount',
    right: '40',
    operation: 'updateOrderShippingCharge',
    input: { rate: 40, note: 'Call first' },
  },
  {
    open: [/Large/, 'Edit'],
    label: 'Unit price',
    wrong: '.',
    message: 'Enter a unit price',
    right: '350',
    operation: 'upsertOrderProduct',
    input: { unitPrice: 350, qty: 1, note: 'Call first', recalculateShippingCharge: true },
  },
  {
    open: ['Add item', /^Snake plant/],
    label: 'Quantity',
    wrong: '',
    message: 'Enter a quantity',
    right: '2',
    operation: 'upsertOrderProduct',
    input: { unitPrice: 320, qty: 2, note: 'Call first', recalculateShippingCharge: true },
  },
])('$operation: nothing is sent for "$wrong", and after a refusal nothing is typed again', async (editor) => {
  const { service, press, type, says, sent, screen, showsTotal } = await openItems();
  const { open, label, wrong, message, right, operation, input } = editor;
  for (const name of open) await press(name);
  await type(label, wrong);
  await press('Save');
  await says(message);
  await type(label, right);
  // Calling what this returns ends the refusal, so that the same press on Save succeeds the next
  // time.
  const accept = service.on(operation, refuse('The order is closed'));
  await press('Save');
  await expect.element(screen.getByRole('alert')).toMatchTextContent(/^\*.*The order is closed$/);
  accept();
  await press('Save');
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument();
  await showsTotal();
  // Two requests are the refused one and the accepted one, which shows that the wrong value was
  // never sent.
  expect(sent(operation)).toHaveLength(2);
  expect(sent(operation)[1]).toMatchObject(input);
});

test('after a lost answer, an order shows what was saved, and adding the item again does not double it', async () => {
  const { order, service, press, type, says, sent, answered, button, showsTotal } = await openItems();
  // Collects the quantity of each matching line, so both ways of doubling would show: a second
  // line as [2, 2], a summed one as [4].
  const plants = () => order.lines.filter(({ name }) => name === 'Snake plant').map(({ qty }) => qty);
  // The service carries out the change and only its answer gets lost, so the order has the plants
  // although the dialog reports a failure.
  const end = service.on('upsertOrderProduct', lose());
  const add = async () => {
    await press(/^Snake plant/);
    await type('Quantity', '2');
    await press('Save');
  };
  await press('Add item');
  await add();
  await says(/Try again to be sure/);
  expect(plants()).toEqual([2]);
  // The second attempt gets lost as well. Its answer has to be waited for, because the message of
  // the first one is still there and would satisfy the check too early.
  await press('Save');
  await expect.poll(() => sent('upsertOrderProduct')).toHaveLength(2);
  await answered();
  await says(/Try again to be sure/);
  // Closing the dialog must not make the app forget the uncertain attempts: the same item with the
  // same quantity, added from the list again, still leaves 2.
  await pressBack();
  end();
  await add();
  await expect.element(button('Add item')).toBeVisible();
  await expect.element(button(/^Snake plant/)).toBeVisible();
  await showsTotal();
  expect(plants()).toEqual([2]);

  // A discount replaces the old one, so nothing can double here. What matters is that the page
  // shows the saved value even though its answer never came.
  service.on('updateOrderDiscount', lose());
  await press(/^Discount/);
  await type('Discount', '50');
  await press('Save');
  await says(/Try again to be sure/);
  await pressBack();
  expect(order.discount).toMatchObject({ value: 50 });
  await showsTotal();
});

test('an item is added to what the order has by then, and only once, whatever the attempts before have come to', async () => {
  const { order, service, press, type, says } = await openItems();
  const line = () => order.lines.find(({ name }) => name === 'Snake plant');
  await press('Add item');
  await press(/^Snake plant/);
  await type('Quantity', '2');
  // Only the lost attempt in the middle reaches the order. The refusal after it must not hide
  // that, or the last press would add another 2.
  const attempts: [ReturnType<typeof lose>, RegExp][] = [
    [refuse('The order is closed'), /The order is closed$/],
    [lose(), /Try again to be sure/],
    [refuse('Not now'), /Not now$/],
  ];
  for (const [end, message] of attempts) {
    const recover = service.on('upsertOrderProduct', end);
    await press('Save');
    await says(message);
    recover();
  }
  expect(line()).toMatchObject({ qty: 2 });
  await press('Save');
  await expect.poll(line).toMatchObject({ qty: 2 });

  await press('Add item');
  await press(/^Snake plant/);
  await type('Quantity', '1');
  const recover = service.on('upsertOrderProduct', refuse('The order is closed'));
  // Somebody else raises the quantity while the dialog is open. The refused attempt has added
  // nothing, so the accepted one makes it 7 + 1 = 8.
  line()!.qty = 7;
  await press('Save');
  await says(/The order is closed$/);
  recover();
  await press('Save');
  await expect.poll(line).toMatchObject({ qty: 8 });

  await press('Add item');
  await press(/^Snake plant/);
  await type('Quantity', '3');
  const end = service.on('upsertOrderProduct', lose());
  await press('Save');
  await says(/Try again to be sure/);
  end();
  // The lost attempt did arrive: 8 + 3 = 11. Then others set 10, which is no longer what that
  // attempt left behind, so the next press adds the item to it: 10 + 3 = 13.
  expect(line()).toMatchObject({ qty: 11 });
  line()!.qty = 10;
  await press('Save');
  await expect.poll(line).toMatchObject({ qty: 13 });
});

test('an item is added for the price that it has by then, unless another one was typed, and not once it is gone', async () => {
  const { service, order, press, button, choose, type, field } = await openItems();
  const priceOf = (item: string) => order.lines.find(({ name }) => name === item)?.unitPrice;
  // Reprices the product along with its variants, which share its name. Leaving the app and coming
  // back makes it read the data again.
  const setPrice = (item: string, price: number) => {
    for (const product of service.data.products.rows) if (product.name === item) product.price = price;
    leaveFor(10);
  };
  await press('Add item');
  await press(/^Snake plant/);
  await type('Quantity', '1');
  setPrice('Snake plant', 444);
  await expect.element(field('Unit price')).toHaveValue('444.0');
  // From here on the price is the user's own, so the later 555 must not replace it.
  await type('Unit price', '400');
  setPrice('Snake plant', 555);
  await press('Save');
  await expect.poll(() => priceOf('Snake plant')).toBe(400);

  await press('Add item');
  await press(/^Monstera/);
  await choose('Pot size', '18 cm');
  await type('Quantity', '1');
  // No price was typed this time, so the new one counts, even though Save is pressed straight
  // after the change.
  setPrice('Monstera deliciosa', 99);
  await press('Save');
  await expect.poll(() => priceOf('Monstera deliciosa')).toBe(99);

  await press('Add item');
  await press(/^Monstera/);
  await choose('Pot size', '18 cm');
  await expect.element(button('Save')).toBeEnabled();
  const { products } = service.data;
  // Removes the variants, which have a productId, and keeps the product itself. The choice then
  // leads to nothing that could be sold, so Save has to be blocked again.
  products.rows = products.rows.filter(({ name, productId }) => name !== 'Monstera deliciosa' || !productId);
  leaveFor(10);
  await expect.element(button('Save')).toBeDisabled();
});

test('a chosen variant stays chosen while others change the attributes of the product, and no other one is added', async () => {
  const { service, order, press, button, choose, type, says, screen, sent } = await openItems();
  const { products, attributes, attributeOptions } = service.data;
  // Relies on the product's own row standing before those of its variants.
  const [monstera, ...variants] = products.rows.filter(({ name }) => name === 'Monstera deliciosa');
  const colour = attributeOptions.rows.find(({ label }) => label === 'Teal')!;
  // All variants get the same colour, so the pot size alone still tells them apart, whether or not
  // the colour is asked for.
  for (const { choices } of variants) choices.push({ attributeId: colour.attributeId, optionId: colour.id });
  // Sets which attributes the product asks for, in this order, and makes the app fetch them;
  // without names it asks for none.
  const offer = (...names: string[]) => {
    monstera!.attributeIds = names.map((name) => idOf(attributes, name));
    leaveFor(10);
  };
  const shows = (label: string, option: string) =>
    expect.element(screen.getByRole('combobox', { name: label })).toHaveTextContent(option);

  offer('Pot size');
  await press('Add item');
  await press(/^Monstera/);
  await choose('Pot size', '18 cm');
  await type('Quantity', '1');
  // The element is taken beforehand and clicked directly, since the usual press could wait until
  // the page has caught up. The click therefore falls between the change and the moment it is
  // known, and must not send a variant whose colour was never chosen.
  const save = button('Save').element() as HTMLElement;
  offer('Colour', 'Pot size');
  save.click(); // before that is known here
  await shows('Colour', 'Select');
  await shows('Pot size', '18 cm');
  await expect.element(button('Save')).toBeDisabled();
  expect(sent('upsertOrderProduct')).toEqual([]);
  await choose('Colour', 'Teal');
  await expect.element(button('Save')).toBeEnabled();

  // Without attributes the choice fits no variant. Once the pot size is back, 18 cm is still
  // chosen and the same variant is saved, with nothing to choose again.
  offer();
  await says("This variant isn't available.");
  await expect.element(button('Save')).toBeDisabled();
  offer('Pot size');
  await press('Save');
  await expect.poll(() => order.lines.at(-1)!.productId).toBe(variants[1]!.id);
});

test.each([
  ['Discount', [/^Discount/], 'updateOrderDiscount'],
  ['Quantity', [/Large/, 'Edit'], 'upsertOrderProduct'],
  ['Quantity', ['Add item', /^Snake plant/], 'upsertOrderProduct'],
])('a charge that others have set for the delivery stays when "%s" is saved in %s', async (label, open, operation) => {
  // The order begins without a charge. The 99 appears only while the dialog is open, and the
  // request then has to say that the charge isn't to be worked out again, or the service would
  // overwrite it.
  const { order, press, type, sent } = await openItems((before) => {
    before.shippingCharge = null;
  });
  for (const name of open) await press(name);
  await type(label, '2');
  order.shippingCharge = 99;
  leaveFor(10);
  await press('Save');
  await expect.poll(() => sent(operation)).toMatchObject([{ recalculateShippingCharge: false }]);
  expect(order.shippingCharge).toBe(99);
});

test('after a lost answer, an item that is edited again begins with the quantity that was saved', async () => {
  const { service, press, type, field, says } = await openItems();
  const end = service.on('upsertOrderProduct', lose());
  await press(/Large/);
  await press('Edit');
  await type('Quantity', '4');
  await press('Save');
  await says(/Try again to be sure/);
  end();
  // Back leads to the item's own dialog, where Edit is pressed again. The field has to begin with
  // the saved 4, not with the 1 from before the lost answer.
  await pressBack();
  await press('Edit');
  await expect.element(field('Quantity')).toHaveValue('4');
});

test('what others have changed in an order meanwhile is not changed back', async () => {
  const { order, press, type, field, linesOf, button, sent, says } = await openItems((before) => {
    before.discount = { type: 'percentage', value: 10 };
  });
  await press(/^Discount/);
  await type('Discount', '15');
  // The 15 was typed as a percentage, so that type goes along with it. With the type that others
  // have set meanwhile, it would become a flat 15.
  order.discount = { type: 'flat', value: 100 };
  leaveFor(10);
  await press('Save');
  await expect.poll(() => order.discount).toMatchObject({ type: 'percentage', value: 15 });

  await press(/Large/);
  order.adminNote = 'Ring once';
  leaveFor(10);
  await press('Edit');
  await expect.element(field('Note')).toHaveValue('Ring once');
  await type('Unit price', '300');
  // Only the unit price was typed. Quantity and note therefore go out as the others have left
  // them, which gives [5, 300] and not [1, 300].
  order.lines[1]!.qty = 5;
  order.adminNote = 'Ring twice';
  leaveFor(10);
  await press('Save');
  await expect.element(button('Add item')).toBeVisible();
  expect(linesOf()[1]).toEqual([5, 300]);
  expect(sent('upsertOrderProduct')).toMatchObject([{ note: 'Ring twice' }]);

  await press(/Small/);
  await press('Edit');
  await type('Unit price', '100');
  // The item that is being edited disappears. The dialog says so, and the count of requests stays
  // at the one from before.
  order.lines.shift();
  leaveFor(10);
  await says(/no longer exists/);
  await expect.element(button(/Small/)).not.toBeInTheDocument();
  expect(sent('upsertOrderProduct')).toHaveLength(1);

  // Nothing is chosen in this dialog. Saving sends the status that the order has by then, 4,
  // instead of putting back the one that was shown on opening.
  await press(/Open$/);
  order.orderStatusId = 4;
  wait(10); // nothing tells the dialog of it
  await press('Save');
  await expect.poll(() => sent('updateOrderStatus')).toMatchObject([{ orderStatusId: 4 }]);
});

test('a stale order offers to try again, and its receipt is not copied until it has been refetched', async () => {
  const { order, service, press, pressInMenu, type, says, screen, events, openTab, showsTotal } = await openItems();
  const copy = async () => {
    await pressInMenu('Copy receipt');
  };
  await showsTotal();
  // The discount itself gets saved; what fails is the fetch of the items after it, so the page
  // knows that its amounts are out of date.
  const recover = service.on('orderProducts', drop());
  await press(/^Discount/);
  await type('Discount', '50');
  await press('Save');
  await openTab('Details');
  await expect.element(screen.getByRole('button', { name: 'Try again' })).toBeVisible();
  // A receipt with old amounts would be wrong, so nothing may be copied yet. After the refetch,
  // the copied text has to hold the new total.
  await copy();
  await says(/offline/);
  expect(JSON.stringify(events)).not.toContain('Order Receipt');
  recover();
  await press('Try again');
  await expect.element(screen.getByRole('button', { name: 'Try again' })).not.toBeInTheDocument();
  await copy();
  await expect.poll(() => JSON.stringify(events)).toContain(totalOf(order));
});

test('of seventeen add-ons, which come in two pages, exactly those that are ticked are saved, in the order of the taps', async () => {
  const { order, service, press, box, says, sent, tracked, showsTotal } = await openItems((order, setup) => {
    const { checkoutAddons, checkoutAddonOptions } = setup.service.data;
    // More add-ons than one page of the query holds, so the dialog has to fetch the second page as
    // well.
    checkoutAddons.rows = checkoutAddons.rows.slice(0, 17);
    order.addons = ['Hanger', 'Greeting card', 'Gift wrapping'].map((name) => {
      const id = idOf(checkoutAddons, name);
      const option = checkoutAddonOptions.rows.find(({ checkoutAddonId }) => checkoutAddonId === id)!;
      return { id, name, option };
    });
  });
  const labels = () => order.addons.map(({ option }) => option.label);
  await press('Manage add-ons');
  await expect.element(box('Kraft paper')).toBeChecked();
  // Kraft paper is unticked. Folded card replaces Small card in its place, as an add-on has one
  // option at a time, and the two new ones follow at the end: Natural, Folded card, High, Silk
  // paper.
  await box('Kraft paper').click();
  await box('Folded card').click();
  await box('High').click();
  await box('Silk paper').click();
  await expect.element(box('Small card')).not.toBeChecked();
  const accept = service.on('upsertOrderCheckoutAddon', refuse('The order is closed'));
  await press('Save');
  await says(/The order is closed$/);
  accept();
  await press('Save');
  await expect.poll(labels).toEqual(['Natural', 'Folded card', 'High', 'Silk paper']);
  const ids = order.addons.map(({ option }) => option.id);
  // One event for two attempts: the refused one isn't tracked.
  await expect
    .poll(() => tracked(/^Order Addon/))
    .toMatchObject([['Order Addon Updated', { "Order Addon Selected Option's Ids": ids }]]);
  await showsTotal();

  await press(/^Plant stand/);
  // The labels are read once, before the first tap, so each box that was ticked is tapped exactly
  // once.
  for (const label of labels()) await box(label).click();
  await press('Save');
  await expect.poll(labels).toEqual([]);
  await showsTotal();
  // An emptied selection goes out as a list that holds null, not as an empty list.
  expect(sent('upsertOrderCheckoutAddon').at(-1)).toMatchObject({ checkoutAddonOptionId: [null] });
});

test('an option that somebody deletes while it is ticked holds up only the first attempt', async () => {
  const { order, service, press, box, says } = await openItems((own) => void (own.addons = []));
  const { checkoutAddonOptions } = service.data;
  await press('Manage add-ons');
  await box('Silk paper').click();
  await box('Small card').click();
  // The option goes away while it is still ticked in the dialog. After the refusal its box is
  // gone, and its tick with it, so the second attempt sends only the card.
  checkoutAddonOptions.rows = checkoutAddonOptions.rows.filter(({ label }) => label !== 'Silk paper');
  await press('Save');
  await says(/no longer exists/);
  await expect.element(box('Silk paper')).not.toBeInTheDocument();
  await press('Save');
  await expect.poll(() => order.addons.map(({ option }) => option.label)).toEqual(['Small card']);
});

// Each row has the key of the denied feature, the controls that must refuse, those that must still
// work and, for the last one, the item to open first.
test.each([
  ['ORDER', [/^Shipping/, /^Discount/, /^Adjustment/], ['Add item', 'Manage add-ons']],
  ['CHECKOUT_ADDON', ['Manage add-ons'], [/^Discount/, 'Add item']],
  ['ORDER_ITEM', ['Add item'], [/^Discount/, 'Manage add-ons']],
  ['ORDER_ITEM', ['Edit', 'Remove item'], [], /Large/],
])('a role that may not change %s can change the rest (%#)', async (key, denied, allowed, opened?: RegExp) => {
  const { screen, press } = await openItems((_order, { service }) => {
    // Only the feature under test is listed, with its rights taken away. The rest isn't mentioned
    // at all and still has to be allowed.
    const permissions = [{ read: true, upsert: false, delete: false, feature: { key } }];
    service.on('campaignUser', reply(200, JSON.stringify({ data: { campaignUser: { permissions } } })));
  });
  if (opened) await press(opened);
  // A locator is looked up at each use, so this one serves for every control in both loops.
  const refusal = screen.getByText(/^Your role doesn't allow this/);
  for (const control of denied) {
    await press(control);
    await expect.element(refusal).toBeVisible();
    await press('OK');
  }
  for (const control of allowed) {
    await press(control);
    await expect
      .element(screen.getByRole('heading', { name: /^(Add item|Manage add-ons|Order discount)$/ }))
      .toBeVisible();
    await expect.element(refusal).not.toBeInTheDocument();
    await pressBack();
  }
});

test('whatever gets lost or comes late, an order is shown as it is', async () => {
  let recover = () => {};
  // Set while the app is being prepared, so that even the first fetch of the items fails. No
  // amounts may be shown then, not even zeros.
  const app = await openItems((_order, setup) => void (recover = setup.service.on('orderProducts', drop())));
  const { service, order, row, press, confirm, type, says, button, screen, sent, showsTotal } = app;
  await expect.element(button('Try again')).toBeVisible();
  expect(screen.getByText('Subtotal').elements()).toEqual([]);
  recover();
  await press('Try again');
  await says('Subtotal');

  // Lets the service delete the item and then fails the way fetch does without a network, so the
  // page has to find out by itself that the item is gone.
  service.on('deleteOrderProduct', async (answer) => {
    await answer();
    throw new TypeError('Failed to fetch');
  });
  await press(/Large/);
  await press('Remove item');
  await confirm('OK');
  await expect.poll(() => order.lines).toHaveLength(1);
  await showsTotal();
  // By its role, it isn't found either while the dialog is still there.
  await expect.poll(() => screen.getByRole('tabpanel').element().textContent).not.toContain('Large');

  // The discount is saved, but the order can't be read afterwards. Until it can, the row that
  // opens the discount is inert.
  recover = service.on('orderProducts', drop());
  await press(/^Discount/);
  await type('Discount', '5');
  await press('Save');
  await expect.element(button('Try again')).toBeVisible();
  expect(
    button(/^Discount/)
      .element()
      .closest('[inert]'),
  ).toBeTruthy(); // the old one must not be saved again
  recover();
  await press('Try again');
  await showsTotal();

  const late = Promise.withResolvers<void>();
  service.on('orderProducts', delay(late.promise));
  await press(/^Adjustment/);
  await type('Name', '-100');
  const { length } = sent('orderProducts');
  await press('Save');
  // The request has to be on its way before the page is left; only then does its answer arrive
  // after the page was closed. The row in the list still has to take over the new total.
  await expect.poll(() => sent('orderProducts')).toHaveLength(length + 1);
  await press('Back');
  late.resolve();
  await expect.element(row).toMatchTextContent(totalOf(order));
});

test('each amount is written in its own way, and a discount can be taken back', async () => {
  const { screen, order, press, field, type } = await openItems((order) => {
    const option = { id: 1, label: 'Red', rate: -5 };
    const discount = { type: 'percentage', value: 10 };
    Object.assign(order, { discount, adjustment: -12.5, addons: [{ id: 1, name: 'Gift wrap', option }] });
  });
  const row = (name: RegExp) => expect.element(screen.getByRole('button', { name }));
  // Ten percent of the 759.5 that the lines come to is 75.95.
  await row(/^Discount/).toMatchTextContent('Discount- ₹75.95 (10.0%)');
  await row(/^Adjustment/).toMatchTextContent('Adjustment- ₹ 12.50');
  await row(/^Shipping/).toMatchTextContent('Shipping charge₹0');
  await row(/^Gift wrap/).toMatchTextContent('Gift wrap (Red)- ₹ 5');
  // The order has no coupon, so there is no row for one, whereas a shipping charge of 0 is shown.
  expect(screen.getByText('Coupon discount').elements()).toEqual([]);

  await press(/^Discount/);
  await expect.element(field('Discount')).toHaveValue('10.0');
  await expect.element(screen.getByRole('radio', { name: 'Percentage' })).toBeChecked();
  // Zero is a valid value: it stays in the order as a percentage of 0, so the kind of discount
  // isn't lost.
  await type('Discount', '0');
  await press('Save');
  await expect.poll(() => order.discount).toMatchObject({ type: 'percentage', value: 0 });
});

test('what is typed in a dialog stays above its button when the keyboard takes most of the screen', async () => {
  const { press, field, button } = await openItems();
  // Registered before the size changes, so that the next test gets the usual screen even when an
  // expectation here fails.
  onTestFinished(() => page.viewport(412, 915));
  await press(/^Discount/);
  await field('Discount').click();
  await page.viewport(360, 350);
  const edges = (of: { element: () => Element }) => of.element().getBoundingClientRect();
  // The top of the button minus the bottom of the field is the gap between them; zero or less
  // would mean that the button touches or covers what is typed.
  await expect.poll(() => edges(button('Save')).top - edges(field('Discount')).bottom).toBeGreaterThan(0);
});

test('on a turned phone, the items get the room of what stands above them', async () => {
  const { screen, showsTotal } = await openItems();
  await showsTotal();
  onTestFinished(() => page.viewport(412, 915));
  await page.viewport(640, 360);
  // Tab panels that aren't in front are inert, so this picks the list of the visible one.
  const list = document.querySelector('[role=tabpanel]:not([inert]) [aria-busy]')!;
  const before = list.clientHeight;
  // A small scroll is enough to make what stands above give way. The list has to grow to more than
  // twice its height, while the tabs stay fully in view.
  list.scrollTop = 20;
  await expect.poll(() => list.clientHeight).toBeGreaterThan(2 * before);
  await expect.element(screen.getByRole('tab', { name: 'Items' })).toBeInViewport({ ratio: 1 });
});
