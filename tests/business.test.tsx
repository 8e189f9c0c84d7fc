/*
 * Follows a business from its setup through its profile to the choice among several, checking what
 * is shown against what the service received. Most tests start with openBusiness, where the user
 * "new" ordinarily lands in the setup and "maya" has a business already. They replace single
 * answers with service.on, often holding one back with a promise, to see what happens in between,
 * and then count requests with sent. The later tests also use openApp with a small component, a
 * single page or a bloc, to reach the repositories and the session more directly.
 */
import { Button } from '@mui/material';
import { useState } from 'react';
import { firstValueFrom, map } from 'rxjs';
import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { page, userEvent } from 'vitest/browser';
import { LoginPage } from '../src/auth/LoginPage.tsx';
import { AppModule, LoginModule } from '../src/base/AppModule.ts';
import { useBaseState } from '../src/base/useBaseState.ts';
import { useLogin } from '../src/base/useLogin.ts';
import { BusinessRepo } from '../src/business/BusinessRepo.ts';
import { MyBizBloc } from '../src/business/MyBizBloc.ts';
import { createApp } from '../src/createApp.tsx';
import { HomePage } from '../src/home/HomePage.tsx';
import { SelectStorePage } from '../src/store/select_store/SelectStorePage.tsx';
import { SessionRepo } from '../src/session/SessionRepo.ts';
import { UserRepo } from '../src/user/UserRepo.ts';
import {
  delay,
  drop,
  lose,
  openApp,
  openHome,
  outwait,
  pressBack,
  refuse,
  reply,
  type Setup,
  drawPhoto,
} from './openApp.tsx';

/**
 * The user is the part of the address before the @, used for the login and for the stored key
 * alike. prepare runs last, so a test can override the phone that is set up here.
 */
async function openBusiness(prepare?: (setup: Setup) => void, user = 'new') {
  const app = await openHome((setup) => {
    setup.config.phone.pickFiles = async () => [await drawPhoto()];
    setup.keyValues.set(`morvath_user_${user}@castova.example`, 'true'); // nobody is asked to take the survey
    prepare?.(setup);
  }, `${user}@castova.example`);
  const { button } = app;
  return {
    ...app,
    openProfile: () => button('Profile').first().click(),
    /** Chooses a picture and cuts it to its frame. */
    pick: async (name: string) => {
      // The second click must not start a second pick: a single Apply has to be enough to make the
      // frame go away.
      await userEvent.dblClick(button(name));
      await button('Apply').click();
      await expect.element(button('Apply')).not.toBeInTheDocument();
      await new Promise((passed) => setTimeout(passed, 300)); // a tap at the same place would count as a repeated one
    },
  };
}
type App = Awaited<ReturnType<typeof openBusiness>>;

/** The logo and the cover that the service has got last. Which one came first is left to chance, but only one is square. */
async function picturesOf({ service }: Pick<App, 'service'>) {
  const pictures = service.data.media.rows.slice(-2).map(async ({ id, file }) => {
    const { width, height } = await createImageBitmap(file);
    return { id, shape: width / height };
  });
  // A square logo has the shape 1 and a 16:9 cover about 1.78, so sorting by shape puts the logo
  // first, whichever upload was stored first.
  return (await Promise.all(pictures)).toSorted((one, other) => one.shape - other.shape).map(({ id }) => id);
}

test('a new owner tells about the business, adds its pictures and is at the home page', async () => {
  const app = await openBusiness();
  const { screen, service, events, openProfile, button, field, sent, pick } = app;
  // A name made of spaces counts as empty.
  await field('Business name').fill('  ');
  await button('Continue').click();
  await app.says('Enter the name of your business');
  await field('Business name').fill(' Blue Door Books ');
  await field('About your business (optional)').fill('Books and quiet reading');
  // Typed the national way: the leading 0 is dropped and 91 put in front, so 098765 43210 is sent
  // as 919876543210.
  await field('WhatsApp number').fill('098765 43210');
  await expect.element(button('Currency Indian Rupee - INR - ₹')).toBeVisible();
  await userEvent.dblClick(button('Continue'));

  await pick('Add cover photo');
  await pick('Add logo');
  await app.says('Blue Door Books');
  // Holds back the answer to Finish, so that the second click and the step back both fall into the
  // time of sending. Neither may leave the page or send the setup again.
  const answered = Promise.withResolvers<void>();
  service.on('bizSetup', delay(answered.promise));
  await userEvent.dblClick(button('Finish'));
  await pressBack();
  await app.says('Almost done');
  answered.resolve();
  await app.isAt('Castova');
  await expect.element(button('Products')).toBeVisible();

  const told = {
    id: 4,
    name: 'Blue Door Books',
    desc: 'Books and quiet reading',
    countryId: 3,
    currency: 'INR',
    mobileNumberWithCallingCode: '919876543210',
  };
  expect(sent('upsertMedia')).toHaveLength(2);
  expect(sent('upsertMedia')[0]!.base64s).toMatch(/^\(data:image\/png;base64,[\w+/]+=*\)$/);
  const [logo, cover] = await picturesOf(app);
  // The first request comes from Continue, where 0 means that there is no picture yet; the second
  // comes from Finish and repeats the details with the ids of the uploads. A double click that
  // counted twice would add a third.
  expect(sent('bizSetup')).toMatchObject([
    { ...told, profilePictureId: 0, coverId: 0 },
    { ...told, profilePictureId: logo, coverId: cover },
  ]);
  // Collects the properties of each completion event. As the expected list has one entry, it also
  // shows that the event is tracked once, although the setup was sent twice.
  const completed = events.flatMap((event) =>
    Array.isArray(event) && event[1] === 'Biz Setup Completed' ? [event[2]] : [],
  );
  expect(completed).toMatchObject([{ 'Biz Name': 'Blue Door Books', 'Biz Mobile Number': '+91 98765 43210' }]);
  // The pages of the setup must be gone, not left underneath the home page.
  expect(document.querySelectorAll('main')).toHaveLength(1);
  await openProfile();
  await expect.element(field('Business name')).toHaveValue('Blue Door Books');
  const pictures = [...screen.container.querySelectorAll<HTMLImageElement>('main:last-of-type img')];
  // An image that has not loaded yet has the size 0 by 0, which gives NaN, so the shapes are
  // polled until both pictures are there.
  const shapes = () => pictures.map(({ naturalWidth, naturalHeight }) => naturalWidth / naturalHeight);
  await expect.poll(shapes).toEqual([1, expect.closeTo(16 / 9, 1)]);
});

test('the setup waits for the country and the currency of the phone', async () => {
  const late = Promise.withResolvers<void>();
  const { button, field, sent } = await openBusiness(({ service, config }) => {
    // One promise holds back both lists, so that Continue is pressed before either is known.
    for (const places of ['countries', 'currencies']) service.on(places, delay(late.promise));
    config.phone.simCountry = async () => 'gr';
  });
  await field('Business name').fill('Blue Door Books');
  await field('WhatsApp number').fill('691 234 5678');
  await button('Continue').click();
  await expect.element(button('Continue')).not.toBeInTheDocument(); // it waits
  late.resolve();
  // The answers are used even though they came after the press: Greece gives its id, the euro, and
  // the calling code 30 in front of 6912345678.
  await expect
    .poll(() => sent('bizSetup'))
    .toMatchObject([{ countryId: 14, currency: 'EUR', mobileNumberWithCallingCode: '306912345678' }]);
});

test('a whole number brings its country to the setup, also when the countries came only after it was sent', async () => {
  // The real function is known only once prepare has run inside openBusiness, so a function that
  // does nothing stands in until then.
  let end = () => {};
  const { press, button, field, says, sent } = await openBusiness((setup) => {
    // The business already has a country, 3, so the test can tell that the number typed below
    // overrules it with 6.
    Object.assign(setup.service.data.businesses.find({ id: 4 }), { countryId: 3 });
    end = setup.service.on('countries', refuse('Not now'));
  });
  await field('Business name').fill('Blue Door Books');
  await field('WhatsApp number').fill('+33 6 12 34 56 78');
  await press('Continue');
  await says('Error: Not now');
  end();
  await press('Continue');
  await says('Almost done');
  // One request for two presses of Continue: without the countries, the first press sent nothing.
  expect(sent('bizSetup')).toMatchObject([{ countryId: 6, mobileNumberWithCallingCode: '33612345678' }]);
  await press('Back');
  await expect.element(button('Country +33 - France')).toBeVisible();
});

test('where no currency is known, the setup asks for one', async () => {
  const { press, button, field, says, sent } = await openBusiness(({ service, config }) => {
    service.on('countries', refuse('Not now')); // it can do without
    // With neither a list of countries nor a currency for this one, the country goes out as 0 and
    // the currency has to be chosen by hand.
    config.phone.simCountry = async () => 'kp';
  });
  await field('Business name').fill('Blue Door Books');
  await button('Continue').click();
  await says('Choose a currency');
  await press(/^Currency/);
  await press(/^Euro/);
  await button('Continue').click();
  await expect.poll(() => sent('bizSetup')).toMatchObject([{ countryId: 0, currency: 'EUR' }]);
});

// Only an explicit false leads to the setup; null, where the service does not say, is treated like
// true.
test.each([
  [true, 'Castova'],
  [null, 'Castova'],
  [false, 'Tell us about your business'],
])('when the service says %s about the setup, a start leads to "%s"', async (isbizSetupCompleted, heading) => {
  const { screen } = await openBusiness(({ service }) => {
    Object.assign(service.data.businesses.find({ id: 4 }), { isbizSetupCompleted });
  });
  // element() throws until there is exactly one heading, and the poll then simply tries again.
  await expect.poll(() => screen.getByRole('heading').element().textContent).toBe(heading);
});

test('a setup that fails keeps everything, and is finished without sending a picture again', async () => {
  const app = await openBusiness(({ service }) => service.on('currencies', drop()));
  const { service, button, field, sent, pick } = app;
  await expect.element(button('Try again')).toBeVisible();
  // The function that would end the dropped answers was returned to openBusiness and not kept, so
  // a handler that passes the usual answer on replaces them.
  service.on('currencies', (answer) => answer());
  await button('Try again').click();
  await expect.element(button('Currency Indian Rupee - INR - ₹')).toBeVisible();
  const end = service.on('bizSetup', drop());
  await field('Business name').fill('Blue Door Books');
  await button('Continue').click();
  await app.says(/No answer has come/);
  end();
  await button('Continue').click();
  await pick('Add logo');
  // Going back and forth with a logo already picked must lose neither the text nor the picture.
  await button('Back').click();
  await expect.element(field('Business name')).toHaveValue('Blue Door Books');
  await button('Continue').click();

  await pick('Add cover photo');
  const refusal = service.on('bizSetup', refuse('Closed for today'));
  await button('Finish').click();
  await app.says('Error: Closed for today');
  refusal();
  await button('Finish').click();
  await app.isAt('Castova');
  // The refused Finish had already uploaded both pictures, so the next one sends just the setup,
  // with the ids it has.
  expect(sent('upsertMedia')).toHaveLength(2);
  const { profilePictureId, coverId } = service.data.businesses.find({ id: 4 });
  expect([profilePictureId, coverId]).toEqual(await picturesOf(app));
});

test('a logo that cannot be sent is taken off after a while, and the setup finished without it', async () => {
  const app = await openBusiness();
  const { service, button, field, sent, pick } = app;
  const end = service.on('bizSetup', lose());
  await field('Business name').fill('Blue Door Books');
  await button('Continue').click();
  await app.says(/No answer has come/);
  end();
  await expect.element(field('Business name')).toHaveValue('Blue Door Books');
  await button('Continue').click();
  await pick('Add logo');
  const late = Promise.withResolvers<void>();
  // From here on an upload gets no answer until late is resolved, which happens after the setup is
  // finished.
  service.on('upsertMedia', delay(late.promise));
  // Tries to finish, and to go back meanwhile, while the upload hangs. It runs twice with a change
  // of page in between, and the single upload counted below shows that the second try does not
  // send the picture again.
  const finishInVain = () =>
    outwait(async () => {
      await userEvent.dblClick(button('Finish'));
      await pressBack();
    });
  await finishInVain();
  await button('Back').click();
  await button('Continue').click();
  await finishInVain();
  // Without the picture there is nothing left to wait for, so Finish works although the upload is
  // still unanswered.
  await button('Remove photo').click();
  await button('Finish').click();
  await app.isAt('Castova');
  late.resolve();
  expect(sent('upsertMedia')).toHaveLength(1);
  // Continue was pressed three times and Finish got through once, which makes four requests. The
  // two vain tries sent no setup, and the removed logo leaves its id at 0.
  expect(sent('bizSetup').map(({ profilePictureId }) => profilePictureId)).toEqual([0, 0, 0, 0]);
});

test('a refused profile stays as it was typed, and is saved without sending a picture again', async () => {
  const app = await openBusiness(undefined, 'maya');
  const { screen, service, events, openProfile, button, field, sent, pick } = app;
  await openProfile();
  await field('Business name').fill('');
  await expect.element(button('Save')).toBeDisabled();
  await field('Business name').fill('Garden Corner ');
  await field('Address (optional)').fill('');
  await button('Remove photo').click();
  await button('Remove').click();
  await pick('Cover photo');
  await button('Gallery').click();
  await button('Choose from gallery').click();
  await button('Apply').click();

  // The logo is refused while the cover is still on its way.
  const late = Promise.withResolvers<void>();
  // A request is listed in sent before its handler runs, so the last entry tells which picture is
  // being answered. The answer is then either held back or refused.
  const end = service.on('upsertMedia', (answer) =>
    sent('upsertMedia').at(-1)!.uploadFor === 'biz_cover' ? delay(late.promise)(answer) : refuse('No logos')(answer),
  );
  await button('Save').click();
  await app.says('Error: No logos');
  // One refused picture is enough to keep the profile itself from being sent.
  expect(sent('upsertCampaign')).toEqual([]);
  // Later uploads are answered as usual, but the cover from the first Save still waits for late.
  end();
  const refusal = service.on('upsertCampaign', refuse('Closed for today'));
  // Sends the logo again and waits for the cover that is already on its way, which gets its answer
  // only after this press.
  await button('Save').click();
  late.resolve();
  await app.says('Error: Closed for today');
  // The field keeps the space at the end, as typed; it is cut off only in the request, where the
  // name is "Garden Corner".
  await expect.element(field('Business name')).toHaveValue('Garden Corner ');
  refusal();
  const answered = Promise.withResolvers<void>();
  // Keeps the save under way during the double click. With the refused save before it, that must
  // make two requests, not three.
  service.on('upsertCampaign', delay(answered.promise));
  await userEvent.dblClick(button('Save'));
  answered.resolve();
  await app.says('Your changes have been saved.');

  const uploadsFor = (purpose: string) => sent('upsertMedia').filter(({ uploadFor }) => uploadFor === purpose);
  // The logo was sent twice, refused and then accepted; the cover was sent once and its id used by
  // both saves.
  expect(uploadsFor('biz_profile_picture')).toHaveLength(2);
  expect(uploadsFor('biz_cover')).toHaveLength(1);
  expect(sent('upsertCampaign')).toHaveLength(2);
  // The order is known here, without sorting by shape: the accepted logo was sent with the second
  // Save, after the cover.
  const [cover, logo] = service.data.media.rows.slice(-2);
  expect(sent('upsertCampaign')[1]).toMatchObject({
    id: 1,
    name: 'Garden Corner',
    address: '',
    profilePictureId: logo!.id,
    coverId: cover!.id,
    countryId: 3,
    timezoneId: 13,
    language: 'en',
  });
  // The analytics get the names, English and India, where the request has "en" and 3.
  expect(events).toContainEqual([
    'track',
    'Biz Profile Updated',
    expect.objectContaining({ 'Biz Name': 'Garden Corner', 'Biz Page Language': 'English', 'Biz Country': 'India' }),
  ]);
  await button('Delete').click(); // the service keeps it by now
  await button('Cancel').click();
  await button('Back').click();
  await expect.element(screen.getByRole('heading', { name: 'Garden Corner' })).toBeVisible();
});

/** Shows what the application knows of the current business. */
function Names() {
  const login = useLogin();
  const { navigateNamed } = useBaseState();
  const [names, setNames] = useState<string>();
  const ask = async () => {
    // Clears the former result, so a test that waits for the names cannot take the old text for a
    // new answer.
    setNames('…');
    // The two questions are asked one after the other, which fixes the order of the requests that
    // the tests compare.
    const business = await firstValueFrom(login.get(BusinessRepo).getCampaignInfo());
    const ofUser = await firstValueFrom(login.get(UserRepo).getUserFullData());
    setNames(`${business.name} | ${ofUser.business.name}`);
  };
  const edit = async () => {
    const business = await firstValueFrom(login.get(BusinessRepo).getCampaignInfo());
    await navigateNamed('/bizProfile', { business, title: 'Profile', isCreateMode: false });
  };
  const chooseAnother = async () => {
    const sessions = login.app.get(SessionRepo);
    // Changes the session directly, without the page for choosing. There has to be a session
    // already, as the result of getSession is used unchecked.
    await sessions.updateSession((await sessions.getSession())!, { business: { id: '3', credits: 0 } });
  };
  return (
    <>
      <Button onClick={ask}>Ask</Button>
      <Button onClick={chooseAnother}>Choose another</Button>
      <Button onClick={edit}>Edit</Button>
      <p>{names}</p>
    </>
  );
}

test('the business is kept until it changes', async () => {
  const { screen, service, button } = await openApp({}, Names);
  for (const _ of [1, 2]) {
    await button('Ask').click();
    await expect.element(screen.getByText('Corner Garden | Corner Garden')).toBeVisible();
  }
  // Two rounds of asking made one request of each kind, so the second round was answered from what
  // is kept.
  expect(service.received.map(({ operation }) => operation)).toEqual(['campaign', 'user']);
  await button('Edit').click();
  await screen.getByLabelText('Business name').fill('Garden Corner');
  await button('Save').click();
  await expect.element(screen.getByText('Your changes have been saved.')).toBeVisible();
  await button('Back').click();
  await button('Ask').click();
  // Both names must follow the change: a copy kept with the user would otherwise still say Corner
  // Garden.
  await expect.element(screen.getByText('Garden Corner | Garden Corner')).toBeVisible();
});

test('a late answer about the previous business is neither shown nor cached', async () => {
  const { screen, service, press } = await openApp({ user: 'omar@castova.example' }, Names);
  const late = Promise.withResolvers<void>();
  const end = service.on('campaign', delay(late.promise));
  await screen.getByRole('button', { name: 'Ask' }).click();
  // The question about the first business has to be on its way before another is chosen, or
  // nothing would be late.
  await expect.poll(() => service.received).toHaveLength(1);
  // Ends the delay for new requests only; the one already received goes on waiting for late.
  end();
  await press('Choose another');
  late.resolve();
  await expect.element(screen.getByText('Coffee & Books | Coffee & Books')).toBeVisible();
  // Ask was pressed once. The late answer about 2 is thrown away and the business asked for again
  // as 3, followed by the user, also for 3.
  expect(service.received.map(({ variables }) => variables.campaignId)).toEqual([2, 3, 3]);
});

test('with several businesses, everything concerns the chosen one, until somebody else logs in', async () => {
  const { screen, service, config, events, press } = await openApp({ user: null }, LoginPage);
  // Searches the whole page rather than screen, because the application is taken down and rendered
  // anew halfway through the test.
  const logInAs = async (email: string) => {
    await page.getByLabelText('Email').fill(email);
    await page.getByLabelText('Password').fill('castova-demo');
    await page.getByRole('button', { name: 'Log in' }).click();
  };
  /** The businesses of what is asked while the profile is looked at. */
  const look = async (name: string) => {
    const before = service.received.length;
    await page.getByRole('button', { name: 'Profile' }).first().click();
    await expect.element(page.getByLabelText('Business name')).toHaveValue(name);
    await press('Save');
    await expect.element(page.getByText('Your changes have been saved.')).toBeVisible();
    await press('Back');
    // Some requests name the business as campaignId, others as id, and some not at all. Without
    // the last and without duplicates, a single id is left if everything concerned the same
    // business.
    const ids = service.received.slice(before).map(({ variables }) => variables.campaignId ?? variables.id);
    return [...new Set(ids)].filter((id) => id !== undefined);
  };
  await logInAs('omar@castova.example');
  // Waits until the analytics have been told of a group before a business is chosen.
  await expect.poll(() => events.flat()).toContain('group');
  await press('Coffee & Books');
  await press('Continue');
  expect(await look('Coffee & Books')).toEqual([3]);
  expect(events).toContainEqual(['track', 'Biz Profile Updated', expect.objectContaining({ campaign_id: '3' })]);

  // A new application with the same config acts as a restart: the choice must come from what was
  // stored, as nobody logs in here.
  await screen.unmount();
  await render(createApp(config, HomePage, { isFromLogin: false }));
  expect(await look('Coffee & Books')).toEqual([3]);
  await press('Account');
  await press('My profile');
  await press('Log out');
  await press('Yes');
  await logInAs('maya@castova.example');
  // The choice of the user before, 3, must not pass to the next one, whose business is 1.
  expect(await look('Corner Garden')).toEqual([1]);
});

/** Leaves India out of the countries to choose from. */
const withoutIndia = async (answer: () => Promise<Response>) => {
  // A body can be read only once, so the answer cannot be passed on after this and a new one is
  // built from the shortened list.
  const { data } = await (await answer()).json();
  const listed = data.countries.data.filter(({ name }: { name: string }) => name !== 'India');
  return Response.json({ data: { countries: { data: listed } } });
};

test.each([
  ['one that is no longer offered becomes that of the phone', 3],
  ['so does a missing one', null],
])('country and language: %s', async (_, countryId) => {
  const { service, openProfile, button, field, says } = await openBusiness(({ service, config }) => {
    service.on('countries', withoutIndia);
    Object.assign(service.data.businesses.find({ id: 1 }), { countryId, language: 'de' });
    config.phone.simCountry = async () => 'gr';
  }, 'maya');
  await openProfile();
  await expect.element(button('Country +30 - Greece')).toBeVisible();
  await expect.element(page.getByText('Automatic')).toBeVisible();
  await field('Address (optional)').fill('2 Market Square');
  await button('Save').click();
  await says('Your changes have been saved.');
  await expect.element(button('Country +30 - Greece')).toBeVisible();
  // Only the address was edited, yet the country shown is saved along with it: 3 or null becomes
  // 14. The language, shown as Automatic, stays "de".
  expect(service.data.businesses.find({ id: 1 })).toMatchObject({ countryId: 14, language: 'de' });
});

test('an answer without the business is a failed load, and the next one counts', async () => {
  const { service, openProfile, button, field, says } = await openBusiness(undefined, 'maya');
  // The status is a success, so the failure has to be noticed from the empty campaign. It must not
  // be kept either, or trying again would not help.
  const end = service.on('campaign', reply(200, '{"data":{"campaign":null}}'));
  await openProfile();
  await says('Error: This item no longer exists.');
  end();
  await button('Try again').click();
  await expect.element(field('Business name')).toHaveValue('Corner Garden');
});

test('the choice among businesses outlives a newer list', async () => {
  // The component shows nothing; the application is opened for its config with a user logged in,
  // around which the modules are then built by hand.
  const { config } = await openApp({ user: 'omar@castova.example' }, () => null);
  const login = new LoginModule(new AppModule(config));
  const bloc = new MyBizBloc(login);
  bloc.begin();
  const selected = () => bloc.selectedBusiness.value?.name;
  await expect.poll(selected).toBe('Old Town Bakery');
  // A list that is not completed counts as empty and would leave other undefined. The poll above
  // rules that out, since a business is selected only once there is a list.
  const [, other] = await firstValueFrom(
    bloc.businesses.state.pipe(map((list) => (list.state === 'completed' ? list.data : []))),
  );
  bloc.selectedBusiness.next(other);
  bloc.businesses.reload();
  // A reload brings new objects, so the selection stops being the same object as other. That its
  // name stays shows that it was found again in the new list, not reset to the first entry.
  await expect.poll(() => bloc.selectedBusiness.value === other).toBe(false);
  expect(selected()).toBe('Coffee & Books');
});

test('nobody goes on without a business', async () => {
  const { screen } = await openApp(
    { prepare: ({ service }) => service.on('campaigns', reply(200, '{"data":{"campaigns":{"data":[]}}}')) },
    SelectStorePage,
  );
  await expect.element(screen.getByRole('button', { name: 'Continue' })).toBeDisabled();
});
