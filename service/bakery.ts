import type { Data } from './feature.ts';
import { drawing, keepFile } from './features/media.ts';
import { operations as polls } from './features/polls.ts';
import { operations as reminders } from './features/reminders.ts';
import { storeOf } from './features/stores.ts';
import { BADGE } from './features/tags.ts';
import { operations as tickets } from './features/tickets.ts';

const business = { campaignId: 2 };
const store = storeOf(2);
const status = 'active';
const inHours = (hours: number) => Math.floor(Date.now() / 1000) + hours * 3600;

/** What its owner does. */
const context = (data: Data) => ({ data, userId: data.members.in(business)[0]!.userId });

function fillStore(data: Data) {
  for (const name of ['Fresh today', 'Vegan', 'Without nuts'])
    data.tags.save({ ...business, name, type: BADGE, color: 'green', status });
  const { id: attributeId } = data.attributes.save({ ...store, name: 'Size', uiElement: 'radio' });
  for (const label of ['Half', 'Whole']) data.attributeOptions.save({ ...store, attributeId, label, value: label });
  for (const name of ['Candles', 'Writing on the cake'])
    data.storeCharges.save({ ...store, name, type: 'flat', value: 25 });
  for (const name of ['Old Town', 'Market Square', 'Station'])
    data.shippingLocations.save({ ...store, name, chargeType: 'flat', rate: 30, maxOrderAmount: 400, status });
  const discount = { discountType: 'percentage', discountValue: 10, status, visibleOnStore: true };
  for (const code of ['BREAD10', 'TEATIME10']) data.coupons.save({ ...store, ...discount, code });
  const { id: mediaId } = keepFile(data, 2, drawing('Warm at seven', '#b45309', 800, 450));
  data.storeBanners.save({ ...store, mediaId, url: '' });
}

function fillRelations(data: Data) {
  const tags = ['Regular', 'Office', 'Wedding'].map((name) =>
    data.tags.save({ ...business, name, type: 1, color: 'amber' }),
  );
  const funnels = ['Asked for a cake', 'Has ordered'].map((name) =>
    data.funnels.save({ ...business, name, color: 'orange' }),
  );
  const contacts = data.contacts.in(business);
  for (const [index, contact] of contacts.entries())
    Object.assign(contact, { tagIds: [tags[index % 3]!.id], funnelId: funnels[index % 2]!.id });
  data.quickReplies.save({ ...business, type: 'default', name: 'Opening hours', message: 'We open at seven.' });
  data.quickReplies.save({ ...business, type: 'default', name: 'Pickup', message: 'Your cake is ready.' });
  const statusId = data.ticketStatuses.in(business)[0]!.id;
  const cases = [
    { subject: 'Cake for twenty', description: 'On Saturday, by ten.' },
    { subject: 'Bill for the office', description: 'With the tax number.' },
  ];
  for (const [index, { subject, description }] of cases.entries()) {
    const contactId = contacts[index + 1]!.id;
    const ticket = { subject, description, priority: 'medium', contactId, statusId };
    tickets.upsertTicket({ ...business, input: ticket }, context(data));
    const input = { title: subject, description, remindAt: String(inHours(3 + index)) };
    reminders.upsertReminder({ ...business, contactId, input }, context(data));
  }
}

function fillOthers(data: Data) {
  for (const platform of ['instagram', 'facebook'])
    data.socialLinks.save({ ...business, platform, url: `https://${platform}.example/oldtown` });
  data.otherLinks.save({ ...business, title: 'What is in our bread', url: 'https://old-town.example/bread' });
  data.otherLinks.save({ ...business, title: 'Baking courses', url: 'https://old-town.example/courses' });
  const texts = { name: 'New bread', question: 'Which bread do you miss?', options: ['Rye', 'Buns'], note: '' };
  const rules = { status, privacy: 'public', multipleVotes: 'disallow' };
  polls.upsertPoll({ ...business, input: { ...texts, ...rules } }, context(data));
  const news = { title: 'Your shop is open', description: 'New orders are announced here.' };
  data.notifications.save({ ...business, ...news, userId: context(data).userId, createdAt: String(inHours(-1)) });
}

/** Gives the second business of the demo, a bakery, a few rows of all that it has besides products and orders. */
export function fillBakery(data: Data) {
  fillStore(data);
  fillRelations(data);
  fillOthers(data);
}
