import { Button } from '@mui/material';
import { of } from 'rxjs';
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { countries } from '../service/features/places.ts';
import type { LoginModule } from '../src/base/AppModule.ts';
import { FormBloc } from '../src/base/FormBloc.ts';
import { useBaseState } from '../src/base/useBaseState.ts';
import { useBloc } from '../src/base/useBloc.ts';
import { BusinessGraphQlEntity, BusinessGraphQlEntityMapper } from '../src/business/Business.ts';
import { ifCallable, phoneChecks, type PhoneValues } from '../src/business/phoneNumber.ts';
import { PhoneNumberField } from '../src/business/PhoneNumberField.tsx';
import {
  delay,
  demo,
  drop,
  idOf,
  idsOf,
  lose,
  openApp,
  outwait,
  pressBack,
  refuse,
  scroller,
  type Setup,
  drawPhoto,
} from './openApp.tsx';

function Opener() {
  const { navigateNamed } = useBaseState();
  return <Button onClick={() => void navigateNamed('/bizContacts')}>Open</Button>;
}

/** Opens the list of a business with so many numbers. */
async function openNumbers(count = 20, prepare?: (setup: Setup) => void) {
  const app = await openApp(
    {
      prepare: (setup) => {
        setup.service.data.numbers.rows.splice(count, 20 - count);
        prepare?.(setup);
      },
    },
    Opener,
  );
  const { screen, press } = app;
  await press('Open');
  await expect.element(screen.getByRole('heading', { name: 'Contact numbers' })).toBeVisible();
  return {
    ...app,
    row: (name: RegExp) => screen.getByRole('button', { name }).first(),
  };
}

test('20 numbers come in two pages, and each can be called and written to', async () => {
  const { screen, config, events, button, row, sent } = await openNumbers();
  await button('WhatsApp support Maya').first().click();
  await button('Phone support Maya').first().click();
  await expect
    .poll(() => events)
    .toEqual(
      expect.arrayContaining([
        ['openUrl', 'whatsapp://send?text=&phone=+919876500000'],
        ['openUrl', 'tel:+919876500000'],
      ]),
    );
  for (const name of ['WhatsApp support Sam', 'Phone support Front desk'])
    expect(screen.getByRole('button', { name }).elements()).toEqual([]);
  const isOnline = (name: RegExp) => !!row(name).element().querySelector('span:empty');
  expect([isOnline(/^Maya/), isOnline(/^Deliveries/)]).toEqual([true, false]);
  config.phone.openUrl = async () => false;
  await button('WhatsApp support Maya').first().click();
  await expect.element(screen.getByText(/^WhatsApp isn.t installed/)).toBeVisible();

  scroller().scrollTop = 1e6;
  await expect.poll(() => sent('campaignMobiles')).toHaveLength(2);
  await expect.element(screen.getByText('+91 98765 18998')).toBeInTheDocument();
  scroller().scrollTop = 1e6;
  await expect.element(screen.getByText('+91 98765 25783')).toBeVisible();
});

test('the loaded numbers are dragged into another order, which stays on the screen when it is refused', async () => {
  const { screen, service, press, row, sent } = await openNumbers();
  await press('Reorder');
  const handles = screen.getByRole('button', { name: /^Move / });
  await userEvent.dragAndDrop(handles.nth(0), handles.nth(1), { steps: 10 });
  const [first, second, ...others] = idsOf(demo.numbers);
  const order = [second, first, ...others];
  await expect.poll(() => sent('reorderCampaignMobile')).toMatchObject([{ ids: order.slice(0, 15) }]);
  await expect.poll(() => idsOf(service.data.numbers)).toEqual(order);

  service.on('reorderCampaignMobile', refuse('Not today'));
  await userEvent.dragAndDrop(handles.nth(2), handles.nth(1), { steps: 10 });
  await expect.element(screen.getByText('Error: Not today')).toBeVisible();
  await expect.element(screen.getByRole('listitem').nth(1)).toHaveTextContent('Front deskSupport+91 98765 02714Active');
  await row(/^Front desk/).click();
  await expect.element(screen.getByRole('heading', { name: 'Edit number' })).toBeVisible();
});

test('a new photo is uploaded once and shown in the list, with a word about it', async () => {
  const photo = await drawPhoto();
  const { screen, service, events, press, row, sent } = await openNumbers(20, ({ config }) => {
    config.phone.pickFiles = async () => [photo];
  });
  await row(/^Front desk/).click();
  await press('Gallery');
  await press('Choose from gallery');
  await press('Apply');
  await expect.element(screen.getByRole('group').getByRole('button', { name: 'Delete' })).toBeVisible();
  const refusal = service.on('upsertCampaignMobile', refuse('Try again'));
  await press('Save');
  await expect.element(screen.getByText('Error: Try again')).toBeVisible();
  refusal();
  await press('Save');
  await expect.element(screen.getByText('The number has been updated.')).toBeVisible();
  await expect.element(screen.getByRole('heading', { name: 'Contact numbers' })).toBeVisible();
  const shown = () =>
    row(/^Front desk/)
      .element()
      .querySelector('img')?.src;
  await expect.poll(() => shown() ?? 'nothing').toBe(service.data.media.rows.at(-1)!.objectUrl);
  expect(sent('upsertMedia')).toMatchObject([{ uploadFor: 'campaign_mobile' }]);
  expect(service.data.numbers.rows[2]).toMatchObject({ name: 'Front desk', mobile: '919876502714' });
  expect(events).toContainEqual([
    'track',
    'Contact Number Updated',
    expect.objectContaining({ 'Contact Number ID': String(idOf(demo.numbers, 'Front desk')) }),
  ]);
});

test('newer details fill only what the user has not changed', async () => {
  const { screen, service, row } = await openNumbers();
  await expect.element(row(/^Maya/)).toBeVisible();
  Object.assign(service.data.numbers.rows[0]!, { name: 'Maya B.', designation: 'Founder', mobile: '4915112345678' });
  const late = Promise.withResolvers<void>();
  service.on('campaignMobile', delay(late.promise));
  await row(/^Maya/).click();
  await expect.element(screen.getByLabelText('Job title (optional)')).toHaveValue('Owner');
  await screen.getByLabelText('Name (optional)').fill('');
  late.resolve();
  await expect.element(screen.getByLabelText('Job title (optional)')).toHaveValue('Founder');
  await expect.element(screen.getByLabelText('Name (optional)')).toHaveValue('');
  await expect.element(screen.getByLabelText('WhatsApp number')).toHaveValue('15112345678');
  await screen.getByRole('button', { name: 'Country code DE +49' }).click();
  await expect.element(screen.getByRole('button', { name: '+49 - Germany', pressed: true })).toBeInTheDocument();
});

test('a number that the user leaves as it is goes out as it is kept', async () => {
  // Read anew, it would be taken for one that has the calling code twice.
  const mobile = '91919812345678';
  const { row, field, press, sent } = await openNumbers(20, ({ service }) =>
    Object.assign(service.data.numbers.rows[0]!, { mobile }),
  );
  const saveAs = async (title: string, number?: string) => {
    await row(/^Maya/).click();
    await field('Job title (optional)').fill(title);
    if (number) await field('WhatsApp number').fill(number);
    await press('Save');
  };
  await saveAs('Founder');
  await expect.poll(() => sent('upsertCampaignMobile')).toMatchObject([{ designation: 'Founder', mobile }]);
  await saveAs('Owner', '098123 45679');
  await expect.poll(() => sent('upsertCampaignMobile')).toHaveLength(2);
  expect(sent('upsertCampaignMobile')[1]).toMatchObject({ mobile: '919812345679' });
});

test('a number that is kept without its country needs one only when it is changed', async () => {
  const mobile = '09876500000';
  const { row, field, press, says, sent } = await openNumbers(20, ({ service }) =>
    Object.assign(service.data.numbers.rows[0]!, { mobile }),
  );
  await row(/^Maya/).click();
  await field('Job title (optional)').fill('Founder');
  await press('Save');
  await expect.poll(() => sent('upsertCampaignMobile')).toMatchObject([{ designation: 'Founder', mobile }]);
  await row(/^Maya/).click();
  await field('WhatsApp number').fill('09876500001');
  await press('Save');
  await says("Number and country don't match");
  await press('Country code Select');
  await press('+91 - India');
  await press('Save');
  await expect.poll(() => sent('upsertCampaignMobile')).toHaveLength(2);
  expect(sent('upsertCampaignMobile')[1]).toMatchObject({ mobile: '919876500001' });
});

test.each([
  ['98765 11111', '919876511111', 'typed'],
  ['98765 22222', '919876522222', 'sent'],
  ['+65 9123 4567', '6591234567', 'sent'],
])('%s goes out as %s when the countries come only after it was %s', async (typed, number, moment) => {
  const late = Promise.withResolvers<void>();
  const { button, field, press, sent } = await openNumbers(20, ({ service }) =>
    service.on('countries', delay(late.promise)),
  );
  await press('Add number');
  await field('WhatsApp number').fill(typed);
  if (moment === 'sent') {
    await press('Create');
    await expect.element(button('Create')).not.toBeInTheDocument(); // it waits
    late.resolve();
  } else {
    late.resolve();
    await expect.element(button('Country code IN +91')).toBeVisible();
    await press('Create');
  }
  await expect.poll(() => sent('upsertCampaignMobile')).toMatchObject([{ mobile: number }]);
});

test('a number is sent as soon as the countries can be loaded', async () => {
  const { service, button, field, press, says, sent } = await openNumbers();
  const end = service.on('countries', refuse('Not now'));
  await press('Add number');
  await field('WhatsApp number').fill('9876533333');
  await expect.element(button('Try again')).toBeVisible();
  await press('Create');
  await says('Error: Not now');
  end();
  await press('Create');
  await expect.poll(() => sent('upsertCampaignMobile')).toMatchObject([{ mobile: '919876533333' }]);
});

test('a whole number that takes the place of another is sent as soon as the countries can be loaded', async () => {
  const { service, row, field, press, says, sent } = await openNumbers();
  const end = service.on('countries', refuse('Not now'));
  await row(/^Maya/).click();
  await field('WhatsApp number').fill('+33 6 12 34 56 78');
  await press('Save');
  await says('Error: Not now');
  end();
  await press('Save');
  await expect.poll(() => sent('upsertCampaignMobile')).toMatchObject([{ mobile: '33612345678' }]);
});

test('a whole number from a country that is not offered is not sent with another calling code', async () => {
  const { row, field, press, says, sent } = await openNumbers();
  await row(/^Maya/).click();
  await field('WhatsApp number').fill('+352 621 123 456');
  await press('Save');
  await says("Number and country don't match");
  expect(sent('upsertCampaignMobile')).toEqual([]);
});

test('a number that waits for its country takes back nothing that was saved meanwhile', async () => {
  const { service, row, field, press, sent } = await openNumbers();
  const arrived = Promise.withResolvers<void>();
  const end = service.on('countries', delay(arrived.promise));
  await row(/^Maya/).click();
  await field('WhatsApp number').fill('+33 6 12 34 56 78');
  await outwait(() => press('Save'));
  await pressBack();
  end();
  await row(/^Maya/).click();
  await field('Job title (optional)').fill('Florist');
  await press('Save');
  await expect.poll(() => sent('upsertCampaignMobile')).toHaveLength(1);
  arrived.resolve();
  await expect
    .poll(() => sent('upsertCampaignMobile').at(-1))
    .toMatchObject({ mobile: '33612345678', designation: 'Florist' });
});

test('the country of a pasted number goes with it, and the cursor stays where something is typed', async () => {
  const { button, field, press } = await openNumbers();
  await press('Add number');
  const number = field('WhatsApp number');
  const country = (code: string) => expect.element(button(`Country code ${code}`)).toBeVisible();
  await country('IN +91');
  const input = number.element() as HTMLInputElement;
  for (const other of ['98123 45678', '9']) {
    await number.fill('+65 9123 4567');
    await country('SG +65');
    for (const same of ['91234567', '9123 4567']) {
      await number.fill(same);
      await expect.element(number).toHaveValue('91234567');
      await country('SG +65');
    }
    input.setSelectionRange(4, 4);
    await userEvent.keyboard('٨ 9');
    await expect.element(number).toHaveValue('9123894567');
    expect(input.selectionStart).toBe(6);
    await country('SG +65');
    await number.fill(other);
    await country('IN +91');
  }
});

test('a number is added once, with the country of the phone', async () => {
  const { screen, service, events, press, sent } = await openNumbers();
  await press('Add number');
  await press('Create');
  await expect.element(screen.getByText('Enter a WhatsApp number')).toBeVisible();
  await expect.element(screen.getByRole('button', { name: 'Country code IN +91' })).toBeVisible();
  const field = screen.getByLabelText('WhatsApp number');
  await field.fill('98 76x');
  await expect.element(field).toHaveValue('9876');
  for (const [fault, message] of [
    [drop(), /^Error: No answer has come/],
    [refuse('Wrong', { mobile: ['This number is taken'] }), /^This number is taken/],
  ] as const) {
    const end = service.on('upsertCampaignMobile', fault);
    await press('Create');
    await expect.element(screen.getByText(message)).toBeVisible();
    end();
  }
  await field.fill('09876599999');
  const late = Promise.withResolvers<void>();
  service.on('upsertCampaignMobile', delay(late.promise));
  const button = screen.getByRole('button', { name: 'Create' }).element() as HTMLElement;
  button.click();
  button.click();
  await expect.poll(() => service.data.numbers.rows).toHaveLength(23);
  button.click();
  late.resolve();
  await expect.element(screen.getByRole('heading', { name: 'Contact numbers' })).toBeVisible();
  expect(sent('upsertCampaignMobile')).toHaveLength(3);
  expect(sent('upsertCampaignMobile')[2]).toEqual({
    campaignId: 1,
    mobile: '919876599999',
    status: 'active',
    name: null,
    designation: null,
    isAvailable: false,
    isAvailableForCallSupport: true,
    isAvailableForWhatsappSupport: true,
    profilePictureId: null,
  });
  const told = expect.objectContaining({ 'Contact Number Mobile Number': '919876599999' });
  await expect.poll(() => events).toContainEqual(['track', 'Contact Number Added', told]);
});

test('after the last number was deleted, the empty list offers to add one', async () => {
  const { screen, service, row, confirm, sent } = await openNumbers(1);
  await row(/^Maya/).click();
  const remove = () => screen.getByRole('button', { name: 'Delete' }).last().click(); // the first one is about the photo
  await remove();
  await confirm('Cancel');
  const reconnect = service.on('deleteCampaignMobile', drop());
  await remove();
  await confirm('Remove');
  await expect.element(screen.getByText(/^Error: No answer has come/)).toBeVisible();
  reconnect();
  await remove();
  await confirm('Remove');
  await expect.element(screen.getByRole('button', { name: '+ Add number' })).toBeVisible();
  expect(sent('deleteCampaignMobile')).toHaveLength(2);
  expect(screen.getByRole('button', { name: 'Reorder' }).elements()).toEqual([]);
});

test('where the phone is in no known country, one has to be chosen', async () => {
  const { screen, press, sent } = await openNumbers(20, ({ config }) => (config.phone.simCountry = async () => 'aq'));
  await press('Add number');
  await screen.getByLabelText('WhatsApp number').fill('15112345678');
  await press('Create');
  await expect.element(screen.getByText("Number and country don't match")).toBeVisible();
  await screen.getByRole('button', { name: /^Country code/ }).click();
  await screen.getByRole('searchbox').fill('german');
  await press('+49 - Germany');
  await press('Create');
  await expect.poll(() => sent('upsertCampaignMobile')).toMatchObject([{ mobile: '4915112345678' }]);
});

const number = {
  id: 1,
  status: 'active',
  mobile: '919876500000',
  mobileNumber: { internationalFormat: '+91 98765 00000' },
  name: 'Maya',
  designation: 'Owner',
  isAvailable: true,
  profilePicture: { id: 5 },
};

/** The profile of a business that is being created. */
async function openNewBusiness(mobiles: object[]) {
  const business = BusinessGraphQlEntityMapper.map(BusinessGraphQlEntity.fromJson({ id: 1, mobiles }));
  const app = await openApp({}, () => {
    const { navigateNamed, showSnackBar } = useBaseState();
    const create = async () => {
      const created = await navigateNamed('/bizProfile', { business, title: 'New business', isCreateMode: true });
      showSnackBar(typeof created === 'object' ? `Created ${created.name}` : 'Not created');
    };
    return <Button onClick={create}>Open</Button>;
  });
  await app.screen.getByRole('button', { name: 'Open' }).click();
  const statuses = () =>
    app.service.received.flatMap(({ operation, variables }) =>
      operation === 'upsertCampaignMobile' ? [variables.status] : [],
    );
  return { ...app, statuses };
}

test('the switch of a number ends as the service has it, also when the answer got lost', async () => {
  const { service, screen, toggle } = await openNewBusiness([number]);
  service.on('upsertCampaignMobile', lose());
  await toggle('+91 98765 00000').click();
  await expect.element(screen.getByText(/No answer has come/)).toBeVisible();
  await expect.element(toggle('+91 98765 00000')).not.toBeChecked();
  expect(service.data.numbers.find({ campaignId: 1, id: 1 }).status).toBe('inactive');
});

test('a business is created with a name, a web address and a number, which can be hidden', async () => {
  const { screen, service, events, button, toggle } = await openNewBusiness([]);
  await screen.getByLabelText('Business name').fill('Blue Door');
  await screen.getByLabelText('Web address').fill('blue');
  await button('+ Add number').click();
  await expect.element(button('Country code IN +91')).toBeVisible();
  const add = screen.getByRole('dialog').getByRole('button', { name: 'Add', exact: true });
  await add.click();
  await expect.element(screen.getByText('This is not a phone number.')).toBeVisible();
  await userEvent.click(document.querySelector('.MuiDialog-container')!, { position: { x: 5, y: 5 } });
  await screen.getByLabelText('WhatsApp number').fill('9876543210');
  await add.click();
  await toggle('+91 98765 43210').click();
  await expect.element(screen.getByText('The number has been updated.')).toBeVisible();
  expect(service.data.numbers.rows.at(-1)).toMatchObject({ mobile: '919876543210', status: 'inactive' });

  await expect.element(button('Save')).toBeDisabled();
  await screen.getByLabelText('Web address').fill('blue1');
  await button('Save').click();
  await expect.element(screen.getByText('Created Blue Door')).toBeVisible();
  expect(service.data.businesses.find({ id: 1 })).toMatchObject({ name: 'Blue Door', subdomain: 'blue1' });
  expect(events.flat()).not.toContain('Biz Profile Updated');
});

test('taps on a switch are saved one after the other, with all that the number has', async () => {
  const { service, toggle, statuses } = await openNewBusiness([number]);
  const display = toggle('+91 98765 00000');
  const late = Promise.withResolvers<void>();
  const end = service.on('upsertCampaignMobile', delay(late.promise));
  for (const _ of [1, 2, 3, 4, 5]) await display.click();
  await expect.element(display).not.toBeChecked();
  expect(statuses()).toEqual(['inactive']);
  await display.click();
  end();
  late.resolve();
  await expect.poll(statuses).toEqual(['inactive', 'active']);
  await expect.element(display).toBeChecked();
  expect(service.data.numbers.rows[0]).toMatchObject({ name: 'Maya', designation: 'Owner', profilePictureId: 5 });
});

test('what still waits to be saved when the login ends is not saved for the next user', async () => {
  const { screen, service, press, toggle, statuses } = await openNewBusiness([number]);
  const late = Promise.withResolvers<void>();
  service.on('upsertCampaignMobile', delay(late.promise));
  for (const _ of [1, 2]) await toggle('+91 98765 00000').click();
  service.data.sessions.clear();
  await press('+ Add number');
  await press('Country code IN +91');
  await press('Log in');
  await screen.getByLabelText('Email').fill('omar@castova.example');
  await screen.getByLabelText('Password', { exact: true }).fill('castova-demo');
  await press('Log in');
  await expect.element(screen.getByRole('heading', { name: 'Select Business' })).toBeVisible();
  late.resolve();
  await press('Continue');
  await expect.element(screen.getByRole('heading', { name: 'Castova' })).toBeVisible();
  expect(statuses()).toEqual(['inactive']);
});

test('a refused switch goes back to how the service has it', async () => {
  const { screen, service, toggle, statuses } = await openNewBusiness([number]);
  const display = toggle('+91 98765 00000');
  const late = Promise.withResolvers<void>();
  service.on('upsertCampaignMobile', async (answer) => {
    await late.promise;
    return refuse('Not today')(answer);
  });
  for (const _ of [1, 2, 3]) await display.click();
  late.resolve();
  await expect.element(screen.getByText('Error: Not today')).toBeVisible();
  await expect.element(display).toBeChecked();
  expect(statuses()).toEqual(['inactive']);
});

/** What is typed or pasted where a country is chosen, and the number that is sent, if any. */
const typedNumbers: [country: string, typed: string, number: string | null][] = [
  ['IN', '98765 43210', '919876543210'],
  ['IN', '٩٨٧٦٥४३२१०', '919876543210'],
  ['IN', '098765 43210', '919876543210'],
  ['IN', '+91 98123 45678', '919812345678'],
  ['IN', '91 98123 45678', '919812345678'],
  ['IN', '9198123456', '919198123456'], // begins with the same digits as the calling code
  ['IN', '+65 9123 4567', '6591234567'],
  ['IN', '\u202a00 65 9123-4567\u202c', '6591234567'],
  ['IN', '+44 (0)7400 123456', '447400123456'],
  ['IN', '+1 (876) 210-1234', '18762101234'],
  ['IN', '+1 242 359 1234', '12423591234'], // has the calling code of others that are offered
  ['IN', '+52 1 55 1234 5678', '525512345678'],
  ['IN', '+55 31 9888-8888', '5531998888888'],
  ['IN', '+55 31 98888-888', null], // the last digit is missing, or still to come
  ['BR', '31 8888 8888', '5531988888888'],
  ['BR', '31 3333 4444', '553133334444'],
  ['IN', '98765', null],
  ['IN', '98123 45678, 98123 45679', null],
  ['IN', '+65 9123', null],
  ['IN', '+992 917 123 456', null], // a country that isn't offered
  ['SG', '09123 4567', '6591234567'],
  ['DE', '+49 1512 3456789', '4915123456789'],
  ['DE', '49 1512 3456789', '4915123456789'],
  ['DE', '01512 3456789', '4915123456789'],
  ['ID', '62 812 345 678', '62812345678'],
  ['IT', '06 1234 5678', '390612345678'], // here the zero belongs to it
  ['JM', '210 1234', '18762101234'],
  ['JM', '876 210 1234', '18762101234'],
  ['JM', '1 876 210 1234', '18762101234'],
  ['JM', '242 359 1234', null],
  ['CA', '800 234 5678', '18002345678'], // a free number, which several countries share
];

test('a phone number is sent as it is called, however it is typed or pasted', async () => {
  const sent: string[] = [];
  class CallableBloc extends FormBloc<PhoneValues> {
    readonly saving;
    constructor(login: LoginModule) {
      super(login, { country: null, mobile: '' }, phoneChecks('common_validation_whatsapp_number'));
      this.saving = this.submits(ifCallable(login, (number) => of(sent.push(number))));
    }
  }
  let form!: CallableBloc;
  const { screen } = await openApp({}, () => {
    form = useBloc((login) => new CallableBloc(login));
    return (
      <>
        <PhoneNumberField form={form} label="whatsapp_number" />
        <Button onClick={() => form.saving.start()}>Send</Button>
      </>
    );
  });
  await expect.element(screen.getByRole('button', { name: 'Country code IN +91' })).toBeVisible();
  for (const [iso, typed, number] of typedNumbers) {
    const { callingCode, name } = countries.find((country) => country.iso === iso)!;
    form.reset({ country: { id: '', name, callingCode, iso: iso.toLowerCase() }, mobile: '' });
    await screen.getByLabelText('WhatsApp number').fill(typed);
    if (number) await expect.poll(() => form.values.value.mobile, { message: typed }).toMatch(/^\d+$/);
    await screen.getByRole('button', { name: 'Send' }).click();
    if (number) await expect.poll(() => sent, { message: typed }).toEqual([number]);
    else await expect.element(screen.getByText("Number and country don't match")).toBeVisible();
    expect(sent.splice(0)).toHaveLength(number ? 1 : 0);
  }
});
