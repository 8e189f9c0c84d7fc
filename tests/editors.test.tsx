/*
 * Fills in four different editors from a table and checks that what is entered under a label
 * reaches the service under the right name. Each row gives the way to the editor, the entries by
 * label and the expected input; the one test body below walks through them in that order. The
 * expected values also pin conversions, such as the text `15` sent as a number or a tapped status
 * sent as `active`.
 */
import { expect, test } from 'vitest';
import { demo, idOf, openHome } from './openApp.tsx';

type Editor = {
  /** What is tapped to open it, and its tab. */
  open: (string | RegExp)[];
  /**
   * Left out where the editor has no tabs to switch; the test then goes straight to the fields.
   */
  tab?: string;
  /** By their labels: what is typed or chosen, or how a switch stands once it was tapped. */
  fields: Record<string, string | boolean>;
  /**
   * The name of the request that is awaited after saving. It also stands in the title of the test.
   */
  operation: string;
  /** What the service gets of them. */
  input: object;
};

test.each<Editor>([
  {
    open: ['Coupons', 'Add coupon'],
    fields: {
      'Coupon code': 'TULIP',
      Discount: '15',
      'Minimum order amount (optional)': '500',
      'Maximum discount (optional)': '75',
      'Maximum uses (optional)': '30',
      'Maximum uses per customer (optional)': '2',
      'Visible in store': false,
      Details: 'For spring',
      Status: true,
    },
    operation: 'upsertCoupon',
    input: {
      code: 'TULIP',
      discountValue: 15,
      minCartValue: 500,
      maxDiscount: 75,
      maxUses: 30,
      usesPerCustomer: 2,
      visibleOnStore: false,
      description: 'For spring',
      status: 'active',
    },
  },
  {
    open: ['Attributes', 'Add attribute', 'Create your own'],
    fields: { Name: 'Scent', 'How customers choose': 'Drop-down list' },
    operation: 'upsertProductAttribute',
    input: { name: 'Scent', uiElement: 'dropdown' },
  },
  {
    open: ['Contacts', /Mitali Roy \+91/],
    tab: 'Profile',
    fields: {
      Salutation: 'Dr.',
      Name: 'Mitali Sen',
      Funnel: 'Offer sent',
      Email: 'mitali@sen.example',
      Company: 'Sen & Co.',
      Gender: 'Other',
      City: 'Nagpur',
      Address: '2 Station Road',
      Notes: 'Likes roses',
    },
    operation: 'upsertContact',
    input: {
      salutation: 6,
      name: 'Mitali Sen',
      funnelId: idOf(demo.funnels, 'Offer sent'),
      email: 'mitali@sen.example',
      company: 'Sen & Co.',
      gender: 'other',
      city: 'Nagpur',
      address: '2 Station Road',
      note: 'Likes roses',
    },
  },
  {
    open: ['Contact numbers', 'Add number'],
    fields: {
      'Name (optional)': 'Asha',
      'Job title (optional)': 'Gardener',
      'WhatsApp number': '9876512345',
      Online: true,
      'Phone support': false,
    },
    operation: 'upsertCampaignMobile',
    input: {
      name: 'Asha',
      designation: 'Gardener',
      mobile: '919876512345',
      isAvailable: true,
      isAvailableForCallSupport: false,
      isAvailableForWhatsappSupport: true,
    },
  },
])('$operation gets each value under the name of its field', async ({ open, tab, fields, operation, input }) => {
  const { screen, press, openTab, choose, field, sent } = await openHome();
  for (const name of open) await press(name);
  if (tab) await openTab(tab);
  for (const [label, value] of Object.entries(fields)) {
    if (typeof value === 'boolean') {
      // A switch is tapped once whatever the table says. The value is therefore the opposite of
      // how it starts, and a changed default makes the check below fail.
      const toggle = screen.getByRole('switch', { name: label, exact: true });
      await toggle.click();
      await expect.element(toggle).toHaveProperty('checked', value);
      continue;
    }
    const box = field(label);
    await expect.element(box).toBeVisible();
    // The role decides how a value is entered. This property reflects the `role` attribute, so a
    // plain input has none and is filled with text.
    const { role } = box.element();
    if (role === 'combobox') await choose(label, value);
    else if (role === 'radiogroup') await box.getByRole('radio', { name: value }).click();
    else await box.fill(value);
  }
  await press(/^(Create|Save)$/);
  // The list must hold exactly one request, so saving twice would fail. Properties the table
  // doesn't name are ignored, as `toMatchObject` compares just the given ones.
  await expect.poll(() => sent(operation)).toMatchObject([input]);
});
