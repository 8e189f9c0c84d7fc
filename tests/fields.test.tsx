import { expect, test, vi } from 'vitest';
import en from '../assets/localization/en.json';
import { AppLocalizations } from '../src/base/AppLocalizations.ts';
import { useBloc } from '../src/base/BaseBloc.ts';
import { FormBloc } from '../src/base/FormBloc.ts';
import { SearchWidget } from '../src/widget/AppBarSearchWidget.tsx';
import { ChipsField, ManyChipsField } from '../src/widget/ChipsField.tsx';
import { StatusField } from '../src/widget/CommonStatusWidget.tsx';
import { CustomFormTextField } from '../src/widget/CustomFormTextField.tsx';
import { DropDownField } from '../src/widget/DropDownField.tsx';
import { RadioField } from '../src/widget/RadioField.tsx';
import { CustomToggleButton } from '../src/widget/toggles.tsx';
import { openApp } from './openApp.tsx';

const nobody = { text: '', status: 'inactive', period: '', role: '', type: '', funnel: null, tags: [] };
const funnels = ['Lead', 'Customer'].map((name, index) => ({ id: String(index + 1), name }));
type Funnel = (typeof funnels)[number];
type Values = Omit<typeof nobody, 'funnel' | 'tags'> & { funnel: Funnel | null; tags: readonly Funnel[] };

/** Opens a form with a field of each kind, which starts with these values. */
async function openForm(values: Partial<Values> = {}, language = 'en') {
  const form = new FormBloc<Values>(
    { ...nobody, ...values },
    { funnel: (funnel) => (funnel ? undefined : 'common_text_select_option') },
  );
  const app = await openApp({}, function FormPage() {
    useBloc(({ app }) => {
      app.get(AppLocalizations).show(language, en);
      return form;
    });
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

test.each([
  ['en', '12,5', ''],
  ['en', '12.5', '12.5'],
  ['es', '12,5', '12.5'],
  ['fr', '12,555', ''],
  ['pt', '12.5', '12.5'],
])('in "%s", the amount "%s" is read as "%s"', async (language, typed, value) => {
  const { field, form } = await openForm({}, language);
  await field('Value').fill(typed);
  await expect.element(field('Value')).toHaveValue(value);
  expect(form.values.value.text).toBe(value);
});

test('a form keeps what is chosen as the service knows it, and what is taken back as nothing', async () => {
  const { screen, form, press } = await openForm({ tags: [{ ...funnels[0]! }] });
  await screen.getByRole('switch', { name: 'Status' }).click();
  for (const chip of ['today', 'member', '#Customer']) await press(chip);
  await screen.getByRole('radio', { name: 'Percentage' }).click();
  await screen.getByRole('combobox', { name: 'Funnels' }).click();
  await screen.getByRole('option', { name: 'Customer' }).click();
  const [lead, customer] = funnels;
  const chosen = { status: 'active', period: 'today', role: 'member', type: 'percentage', funnel: customer };
  expect(form.values.value).toEqual({ ...chosen, text: '', tags: [lead, customer] });

  for (const chip of ['today', 'member', '#Lead']) await press(chip);
  await screen.getByRole('switch', { name: 'Status' }).click();
  expect(form.values.value).toMatchObject({ status: 'inactive', period: '', role: 'member', tags: [customer] });
});

test('a form leads to the choice that is missing', async () => {
  const { screen, form } = await openForm();
  expect(form.submit()).toBeUndefined();
  await expect.element(screen.getByText('Choose an option')).toBeVisible();
  await expect.element(screen.getByRole('combobox', { name: 'Funnels' })).toHaveFocus();
});

test('a search is cleared at once, also when nothing was typed', async () => {
  const onSearch = vi.fn<(text: string) => void>();
  const { screen, press } = await openApp({}, SearchWidget, { onSearch });
  await press('Clear');
  await screen.getByRole('searchbox').fill('fern');
  await press('Clear');
  await expect.element(screen.getByRole('searchbox')).toHaveValue('');
  expect(onSearch.mock.calls).toEqual([[''], ['']]);
  await screen.getByRole('searchbox').fill('rose');
  await expect.poll(() => onSearch.mock.lastCall).toEqual(['rose']);
});
