/*
 * Drives the page for the store's address through the whole application, against a service whose
 * data and answers the tests control. `openDomain` opens the page from the home page, and the
 * tests then compare what is shown, what was sent and what the service holds. The last test
 * follows one share message through a chain of moves, so its steps depend on the addresses left by
 * those before them.
 */
import { expect, test } from 'vitest';
import { delay, leaveFor, lose, openHome, outwait, pressBack, refuse, reply, type Setup } from './openApp.tsx';

/**
 * `prepare` is handed to `openHome`, so it can change the data the application starts with. The
 * page is opened after `campaignUser` has been requested once.
 */
async function openDomain(prepare?: (setup: Setup) => void) {
  const app = await openHome(prepare);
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
  // The spaces around the name are dropped before sending, as the expected `green-corner` shows.
  await field('Subdomain').fill(' green-corner ');
  await press('Save');
  await says('Your changes have been saved.');
  // A missing own domain goes to the service as null, but into the tracked event as an empty text.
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
  const { service, kind, press, field, says, sent } = await openDomain();
  await kind('Your own domain').click();
  await says('Points to: 203.0.113.20');
  const domain = field('Domain');
  await press('Save');
  await says('Enter your domain');
  // From here on the messages appear without a press on Save: `garden` has no dot, and `garden.`
  // ends with one.
  await domain.fill('garden');
  await says('Enter the whole domain, for example example.com');
  await domain.fill('garden.');
  await says('Remove the dot at the end');
  await domain.fill('garden.example');
  await field('Subdomain (optional)').fill('shop');
  await kind(/your-name$/).click();
  // The other kind still has the `corner-garden` it started with, not the `shop` typed a moment
  // ago into the field of the own domain.
  await expect.element(field('Subdomain')).toHaveValue('corner-garden');
  await kind('Your own domain').click();
  await press('Save');
  await says('Your changes have been saved.');
  expect(service.data.businesses.find({ id: 1 }).ownDomain).toEqual({ name: 'garden.example', subdomain: 'shop' });
  // An emptied optional field is sent as null rather than as an empty text.
  await field('Subdomain (optional)').fill('');
  await press('Save');
  await expect.poll(() => sent('upsertDomain').at(-1)).toMatchObject({ name: 'garden.example', subdomain: null });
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
  // The answer is released after the page has gone, so the home page can't depend on the form
  // still being there.
  answered.resolve();
  await says(/shop\.castova\.example\/late-corner/);
});

test('what others choose after a save is saved again as they left it', async () => {
  const { service, press, field, says, sent } = await openDomain();
  await field('Subdomain').fill('green-corner');
  await press('Save');
  await says('Your changes have been saved.');
  // Changes the service's data behind the application's back. The next Save sends `rose-corner`
  // without any typing, so the form must have taken it over.
  service.data.businesses.find({ id: 1 }).subdomain = 'rose-corner';
  leaveFor(10);
  await press('Save');
  await expect.poll(() => sent('upsertDomain').at(-1)).toMatchObject({ subdomain: 'rose-corner' });
});

test('the share message goes on naming the store, with the words of others, wherever that moves', async () => {
  const share = (message: string) => ({ campaignId: 1, name: 'Hello', message, type: 'share' });
  const shared: string[] = [];
  const { service, kind, press, field, says, sent, answered } = await openDomain(({ service, config }) => {
    service.data.quickReplies.save(share('Come and see!'));
    const shareText = async (text: string) => (shared.push(text), 'shared' as const);
    config.phone = { ...config.phone, shareText };
  });
  const stored = service.data.quickReplies.rows.find(({ type }) => type === 'share')!;
  const move = async (name: string) => {
    await field('Domain').fill(name);
    await press('Save');
  };
  // Two spellings of one address: with a scheme and a path, and bare with capitals and a full
  // stop. Both become `garden.example`, while `/sale` and the final stop stay.
  stored.message = 'https://shop.castova.example/corner-garden/sale or shop.castova.example/Corner-Garden.';
  await kind('Your own domain').click();
  // It has moved already when the same is tried again.
  const answer = service.on('upsertDomain', lose());
  // The service moves the store but its answer gets lost. The second Save sends the address it
  // already has, and the message must be rewritten all the same.
  await move('garden.example');
  await says(/No answer has come/);
  answer();
  await press('Save');
  await expect.poll(() => stored.message).toBe('https://garden.example/sale or garden.example.');

  // Each of these contains the old address as part of something else: a mail address, a handle, a
  // longer domain or a path. None may be changed.
  const others =
    'me@garden.example, garden.example@bank, mygarden.example, garden.example.org, https://social.example/garden.example';
  stored.message = `_http://garden.example_ ${others}`;
  // The replies can't be loaded during two moves, from `garden.example` to `green.example` to
  // `red.example`. Once they load, the message still names the first address and has to go
  // straight to the last.
  const load = service.on('quickReplies', reply(504, ''));
  await move('green.example');
  await answered();
  await move('red.example');
  await answered();
  load();
  leaveFor(1);
  await expect.poll(() => stored.message).toBe(`_http://red.example_ ${others}`);

  stored.message = 'Come and see!';
  const before = sent('upsertQuickReply').length;
  await move('corner.example');
  // Five in all: `garden.example` twice because of the lost answer, then green, red and corner.
  await expect.poll(() => sent('upsertDomain')).toHaveLength(5);
  await answered();
  // A message that doesn't name the store is not saved again.
  expect(sent('upsertQuickReply')).toHaveLength(before);

  stored.message = 'We are at corner.example';
  // The service refuses the rewritten message, so it keeps the old text. What is shared must name
  // the new address nevertheless.
  const accept = service.on('upsertQuickReply', refuse('Not now'));
  await move('rose.example');
  await expect.poll(() => sent('upsertQuickReply')).toHaveLength(before + 1);
  await pressBack();
  await press('Share');
  await expect.poll(() => shared).toEqual(['We are at rose.example']);

  // A colleague was still writing while the store moved. Who names both addresses means it.
  accept();
  // `garden.example` lies four moves back (green, red, corner, rose), so the earlier addresses
  // have to be remembered, not just the last one.
  stored.message = 'Visit us at garden.example';
  leaveFor(10);
  await expect.poll(() => stored.message).toBe('Visit us at rose.example');
  stored.message = 'From corner.example to rose.example';
  leaveFor(10);
  await press('Share');
  await expect.poll(() => shared.at(-1)).toBe(stored.message);
});
