/*
 * Tests the form fields on their own, on small pages made for the purpose inside the running
 * application. A `FormBloc` holds the values: fields write into it, `validate` gives the values
 * back or undefined, and `refuse` sets errors from outside. The tests act on the page and read the
 * form, or act on the form and read the page. Besides the values they check focus and accessible
 * descriptions, and the reading of numbers is also tested directly.
 */
import type { ReactNode } from 'react';
import { expect, test, vi } from 'vitest';
import { cdp, userEvent } from 'vitest/browser';
import en from '../assets/localization/en.json';
import { FormBloc } from '../src/base/FormBloc.ts';
import { useBloc } from '../src/base/useBloc.ts';
import { CountryField } from '../src/business/LookupField.tsx';
import type { CSContact } from '../src/common/CSContact.ts';
import { ContactField } from '../src/contacts/ContactField.tsx';
import { CustomDateTimeField } from '../src/crm/reminder/CustomDateTimeField.tsx';
import { isNoNumber, readNumber, type NumberKind } from '../src/toolkit/numbers.ts';
import { AppBarSearchWidget } from '../src/widget/AppBarSearchWidget.tsx';
import { ChipsField, ManyChipsField } from '../src/widget/ChipsField.tsx';
import { ColorPickerWidget } from '../src/widget/ColorPickerWidget.tsx';
import { CommonStatusWidget, StatusField } from '../src/widget/CommonStatusWidget.tsx';
import { CustomFormTextField } from '../src/widget/CustomFormTextField.tsx';
import { CustomDateField } from '../src/widget/CustomDateField.tsx';
import { DropDownField } from '../src/widget/DropDownField.tsx';
import { PictureField } from '../src/widget/PictureField.tsx';
import { RadioField } from '../src/widget/RadioField.tsx';
import { CustomToggleButton } from '../src/widget/toggles.tsx';
import { openApp } from './openApp.tsx';

/**
 * The empty state of each field in `openForm`: an empty text, null for a single object, an empty
 * list for several.
 */
const nobody = { text: '', status: 'inactive', period: '', role: '', type: '', funnel: null, tags: [] };
const funnels = ['Lead', 'Customer'].map((name, index) => ({ id: String(index + 1), name }));
type Funnel = (typeof funnels)[number];
/**
 * `funnel` and `tags` are typed anew, because their types can't be derived from null and an empty
 * list.
 */
type Values = Omit<typeof nobody, 'funnel' | 'tags'> & { funnel: Funnel | null; tags: readonly Funnel[] };

/** Opens a form with a field of each kind, which starts with these values. */
async function openForm(values: Partial<Values> = {}) {
  // Assigned while the page renders, so it can be used once `openApp` has resolved. The page's
  // validator asks for a funnel; a test that needs a valid form has to pass one.
  let form!: FormBloc<Values>;
  const app = await openApp({}, function FormPage() {
    form = useBloc(
      (login) =>
        new FormBloc<Values>(
          login,
          { ...nobody, ...values },
          { funnel: (funnel) => (funnel ? undefined : 'common_text_select_option') },
        ),
    );
    return (
      <>
        <CustomFormTextField form={form} name="text" label="value" decimals={2} />
        <StatusField form={form} name="status" />
        <ChipsField form={form} name="period" label="date" items={['today', 'yesterday']} isClearable>
          {(period, chip) => <CustomToggleButton {...chip} title={period} selectedColor="#304FFE" />}
        </ChipsField>
        <ChipsField form={form} name="role" label="role" items={['owner', 'member']}>
          {(role, chip) => <CustomToggleButton {...chip} title={role} selectedColor="#304FFE" />}
        </ChipsField>
        <ManyChipsField form={form} name="tags" label="tags" items={funnels}>
          {({ name }, chip) => <CustomToggleButton {...chip} title={`#${name}`} selectedColor="#304FFE" />}
        </ManyChipsField>
        <RadioField form={form} name="type" label="charge" items={['flat', 'percentage']}>
          {(type) => en[type]}
        </RadioField>
        <DropDownField form={form} name="funnel" label="funnels" items={funnels}>
          {({ name }) => name}
        </DropDownField>
      </>
    );
  });
  return { ...app, form };
}

// Each row is a language, the typed text, the result or null for no number, and changes to the
// default kind. A sign before three digits separates thousands where the language uses it so:
// `1,250` is 1250 in English but nothing in French. `1.250` is refused in English, as it could
// mean 1250 or 1.25, while `25.000` is 25000 in Spanish.
test.each<[string, string, string | null, Partial<NumberKind>?]>([
  ['en', '450,50', '450.50'],
  ['en', '1,250', '1250'],
  ['en', '1,25,000', '125000'],
  ['en', '1.250,50', '1250.50'],
  ['en', '-5', '-5', { isSigned: true }],
  ['en', '12', '12', { decimals: 0 }],
  ['es', '25.000', '25000'],
  ['es', '12.5', '12.5'],
  ['pt', '1.250.000,5', '1250000.5'],
  ['fr', '1 250,5', '1250.5'],
  ['fr', '1\u202f250', '1250'],
  ['en', '1.250', null],
  ['fr', '1,250', null],
  ['fr', '1.250', null],
  ['en', '1.25.50', null],
  ['en', '1250,500', null],
  ['en', '0,500', null],
  ['en', '12.5', null, { decimals: 0 }],
  ['en', '1,000,000,000', null, { decimals: 0 }],
  ['en', '-5', null],
  ['en', '5 kg', null],
  ['en', '.', null],
])('in "%s", "%s" is the number %s', (language, typed, value, kind = {}) => {
  // The row's kind is spread last and replaces the two decimals. A refused text gives a value that
  // `isNoNumber` recognises, not an exception, and a good one stays text: `450,50` becomes
  // `450.50`.
  const read = readNumber(typed, { decimals: 2, ...kind }, language);
  if (value === null) expect(isNoNumber(read)).toBe(true);
  else expect(read).toBe(value);
});

/** Taps with a finger, for which a browser treats a selected text otherwise than for a mouse. */
async function touch(element: Element, isDone: () => Promise<void>) {
  // The test runs in a frame, but touches are placed on the outer page. So the frame's position is
  // added and its zoom applied: for a frame at x 100 shown at half size, an element at 40 with a
  // width of 20 has its middle at 50, which gives 100 + 50 * 0.5 = 125.
  const frame = window.frameElement!.getBoundingClientRect();
  const { x, y, width, height } = element.getBoundingClientRect();
  const scale = frame.width / innerWidth;
  const place = { x: frame.x + (x + width / 2) * scale, y: frame.y + (y + height / 2) * scale };
  const { send } = cdp();
  await send('Emulation.setTouchEmulationEnabled', { enabled: true });
  await send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [place] });
  // The end of a touch is sent with an empty list, as no finger is left on the screen.
  await send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  // The effect of the tap is awaited before touch emulation is switched off again, since the
  // selection may change a little later.
  await isDone();
  await send('Emulation.setTouchEmulationEnabled', { enabled: false });
}

test('a number is replaced by what is typed first, and what is none stays, is marked, and is never sent', async () => {
  const { screen, field, form } = await openForm({ text: '320.0', funnel: funnels[0] });
  // A stored `320.0` passes as it is and isn't rewritten to `320`. The funnel is given above
  // because the form would be invalid without it.
  expect(form.validate()).toMatchObject({ text: '320.0' });
  const amount = field('Value');
  await amount.click();
  // The click has selected the whole text, so typing gives `350` and not `320.0350`.
  await userEvent.keyboard('350');
  expect(form.values.value.text).toBe('350');
  amount.element().blur();
  await amount.click();
  expect(getSelection()!.toString()).toBe('350');
  // A tap into the field that already has the focus removes the selection, so the next digit is
  // added: `350` becomes `3501`.
  await touch(amount.element(), () => expect.poll(() => getSelection()!.toString()).toBe(''));
  await userEvent.keyboard('1');
  expect(form.values.value.text).toBe('3501');
  // Ambiguous in English, as in the table above. The text stays for the user to correct, and
  // `validate` returns undefined instead of values.
  await amount.fill('1.350');
  await expect.element(screen.getByText('Enter a valid number')).toBeVisible();
  await expect.element(amount).toHaveValue('1.350');
  expect(form.validate()).toBeUndefined();
});

test('a form keeps what is chosen as the service knows it, and what is taken back as nothing', async () => {
  // The tag is a copy of the first funnel, as if it came from the service. The chip must recognise
  // it as chosen although it isn't the same object.
  const { screen, form, press } = await openForm({ tags: [{ ...funnels[0]! }] });
  await screen.getByRole('switch', { name: 'Status' }).click();
  for (const chip of ['today', 'member', '#Customer']) await press(chip);
  await screen.getByRole('radio', { name: 'Percentage' }).click();
  await screen.getByRole('combobox', { name: 'Funnels' }).click();
  await screen.getByRole('option', { name: 'Customer' }).click();
  const [lead, customer] = funnels;
  const chosen = { status: 'active', period: 'today', role: 'member', type: 'percentage', funnel: customer };
  expect(form.values.value).toEqual({ ...chosen, text: '', tags: [lead, customer] });

  // A second tap clears `period`, whose chips are clearable, but leaves `role` at `member`. Among
  // the tags it takes out just the one tapped.
  for (const chip of ['today', 'member', '#Lead']) await press(chip);
  await screen.getByRole('switch', { name: 'Status' }).click();
  expect(form.values.value).toMatchObject({ status: 'inactive', period: '', role: 'member', tags: [customer] });
});

test('a form leads to the choice that is missing', async () => {
  const { screen, form } = await openForm();
  expect(form.validate()).toBeUndefined();
  await expect.element(screen.getByText('Choose an option')).toBeVisible();
  // Focus and description are checked on the field itself, so that the message is also read out
  // where the user lands.
  const field = screen.getByRole('combobox', { name: 'Funnels' });
  await expect.element(field).toHaveFocus();
  await expect.element(field).toHaveAccessibleDescription('Choose an option');
});

/**
 * One entry for each kind of field, with its key completing the test's title. All use the name
 * `field`, so one form fits them; `any` is needed because their values differ in type.
 */
const kinds: { [kind: string]: (form: FormBloc<any>) => ReactNode } = {
  text: (form) => <CustomFormTextField form={form} name="field" label="value" />,
  day: (form) => <CustomDateField form={form} name="field" label="date" />,
  moment: (form) => <CustomDateTimeField form={form} name="field" label="date" />,
  switch: (form) => <CommonStatusWidget form={form} name="field" label="status" />,
  picture: (form) => <PictureField form={form} name="field" label="image" />,
  colour: (form) => <ColorPickerWidget form={form} name="field" colors={['red', 'blue']} />,
  country: (form) => <CountryField form={form} name="field" />,
  'drop-down': (form) => (
    <DropDownField form={form} name="field" label="funnels" items={funnels}>
      {({ name }) => name}
    </DropDownField>
  ),
  'radio button': (form) => (
    <RadioField form={form} name="field" label="funnels" items={funnels}>
      {({ name }) => name}
    </RadioField>
  ),
  chip: (form) => (
    <ChipsField form={form} name="field" label="funnels" items={funnels}>
      {({ name }, chip) => <CustomToggleButton {...chip} title={name} selectedColor="#304FFE" />}
    </ChipsField>
  ),
};

test.each(Object.entries(kinds))(
  'a %s that is refused says so, gets the focus, and is right again',
  async (_, field) => {
    let form!: FormBloc<{ field: unknown }>;
    const { screen } = await openApp({}, function FormPage() {
      form = useBloc((login) => new FormBloc<{ field: unknown }>(login, { field: '' }));
      return field(form);
    });
    // The error is set from outside, as after a refusal by the service, so none of these fields
    // needs a validator.
    form.refuse({ field: 'Not this one' });
    await expect.element(screen.getByText('Not this one')).toBeVisible();
    // Which element takes the focus differs between the kinds, so it is sought through the
    // document rather than by its role.
    await expect.poll(() => document.activeElement!.getAttribute('aria-invalid')).toBe('true');
    // The element is remembered, because the check after `reset` must look at the same one
    // wherever the focus is by then.
    const refused = document.activeElement as HTMLElement;
    await expect.element(refused).toHaveAccessibleDescription('Not this one');
    form.reset({ field: '' });
    await expect.element(refused).not.toHaveAttribute('aria-invalid', 'true');
  },
);

test('the Tab key leads from a contact that was not sought yet to the next field', async () => {
  const { field } = await openApp({}, function FormPage() {
    const form = useBloc(
      (login) => new FormBloc<{ contact: CSContact | null; text: string }>(login, { contact: null, text: '' }),
    );
    return (
      <>
        <ContactField form={form} name="contact" isFixed={false} />
        <CustomFormTextField form={form} name="text" label="value" />
      </>
    );
  });
  await field('Contact').click();
  // A single Tab has to reach the next field. Anything the click has opened must not catch the
  // focus on the way.
  await userEvent.tab();
  await expect.element(field('Value')).toHaveFocus();
});

test('a search is cleared at once, also when nothing was typed', async () => {
  const onSearch = vi.fn<(text: string) => void>();
  const { screen, press } = await openApp({}, AppBarSearchWidget, { onSearch, isClearable: true });
  await press('Clear');
  // Exactly one call with an empty text is expected, although the box was empty before and its
  // content didn't change.
  await expect.poll(() => onSearch.mock.calls).toEqual([['']]);
  await screen.getByRole('searchbox').fill('fern');
  await press('Clear');
  await expect.element(screen.getByRole('searchbox')).toHaveValue('');
  await expect.poll(() => onSearch.mock.lastCall).toEqual(['']);
  await screen.getByRole('searchbox').fill('rose');
  // Typing after a clear must still be reported. The call is polled for, as it may come some time
  // after the input.
  await expect.poll(() => onSearch.mock.lastCall).toEqual(['rose']);
});
