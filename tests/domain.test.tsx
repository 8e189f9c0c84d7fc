import { expect, test } from 'vitest';
import { HomePage } from '../src/home/HomePage.tsx';
import { delay, leaveFor, openApp, outwait, type Setup } from './openApp.tsx';

async function openDomain(prepare?: (setup: Setup) => void) {
  const app = await openApp({ prepare }, HomePage, { isFromLogin: false });
  await expect.poll(() => app.sent('campaignUser')).toHaveLength(1);
  await app.press('Domain');
  return { ...app, kind: (name: string | RegExp) => app.screen.getByRole('radio', { name }) };
}

test('a first address goes out with the kind that is shown, and the home page shows it', async () => {
  const { events, press, field, says, sent } = await openDomain(({ service }) => {
    service.data.businesses.find({ id: 1 }).subdomain = '';
  });
  await press('Save');
  await says('Enter a name for your address');
  await field('Subdomain').fill('old-town-bakery');
  await press('Save');
  await says('This address is already taken.');
  await field('Subdomain').fill(' green-corner ');
  await press('Save');
  await says('Your changes have been saved.');
  expect(sent('upsertDomain').at(-1)).toEqual({
    campaignId: 1,
    owner: 'dravik',
    name: null,
    subdomain: 'green-corner',
  });
  const url = 'https://shop.castova.example/green-corner';
  expect(events).toContainEqual([
    'track',
    'Domain Updated',
    expect.objectContaining({
      'Domain Type': 'dravik',
      'Domain URL': url,
      'Domain Name': '',
      Subdomain: 'green-corner',
    }),
  ]);
  await press('Back');
  await says(/shop\.castova\.example\/green-corner/);
});

test('an own domain is checked as it is typed, and each kind keeps its own text', async () => {
  const { service, kind, press, field, says } = await openDomain();
  await kind('Your own domain').click();
  await says('Points to: 203.0.113.20');
  const domain = field('Domain');
  await press('Save');
  await says('Enter your domain');
  await domain.fill('garden');
  await says('Enter the whole domain, for example example.com');
  await domain.fill('garden.');
  await says('Remove the dot at the end');
  await domain.fill('garden.example');
  await field('Subdomain (optional)').fill('shop');
  await kind(/your-name$/).click();
  await expect.element(field('Subdomain')).toHaveValue('corner-garden');
  await kind('Your own domain').click();
  await press('Save');
  await says('Your changes have been saved.');
  expect(service.data.businesses.find({ id: 1 }).ownDomain).toEqual({ name: 'garden.example', subdomain: 'shop' });
  await kind(/your-name$/).click();
  await expect.element(field('Subdomain')).toHaveValue('corner-garden');
});

test('the home page shows the new address also when the answer comes after the page was left', async () => {
  const { service, screen, press, field, says } = await openDomain();
  await field('Subdomain').fill('late-corner');
  const answered = Promise.withResolvers<void>();
  service.on('upsertDomain', delay(answered.promise));
  await outwait(() => press('Save'));
  await press('Back');
  await expect.element(screen.getByRole('heading', { name: 'Domain' })).not.toBeInTheDocument();
  answered.resolve();
  await says(/shop\.castova\.example\/late-corner/);
});

test('what others choose after a save is saved again as they left it', async () => {
  const { service, press, field, says, sent } = await openDomain();
  await field('Subdomain').fill('green-corner');
  await press('Save');
  await says('Your changes have been saved.');
  service.data.businesses.find({ id: 1 }).subdomain = 'rose-corner';
  leaveFor(10);
  await press('Save');
  await expect.poll(() => sent('upsertDomain').at(-1)).toMatchObject({ subdomain: 'rose-corner' });
});
