import type { Collection, Row } from './Collection.ts';
import type { Data } from './feature.ts';
import { drawing, keepFile } from './features/media.ts';
import { operations as polls } from './features/polls.ts';
import { operations as reminders } from './features/reminders.ts';
import { storeOf } from './features/stores.ts';
import { BADGE } from './features/tags.ts';
import { operations as tickets } from './features/tickets.ts';

/** Adds rows that differ only in these fields, each of which has a text for every row. */
function add<T extends Row>(list: Collection<T>, shared: Partial<T>, fields: { [Name in keyof T]?: string }) {
  const columns = Object.entries<string>(fields as never).map(([name, texts]) => [name, texts.split(', ')] as const);
  return columns[0]![1].map((_, row) =>
    list.save({ ...shared, ...Object.fromEntries(columns.map(([name, texts]) => [name, texts[row]])) } as never),
  );
}

const business = { campaignId: 2 };
const store = storeOf(2);
const status = 'active';
const inHours = (hours: number) => Math.floor(Date.now() / 1000) + hours * 3600;

/** What its owner does. */
const context = (data: Data) => ({ data, userId: data.members.in(business)[0]!.userId });

function fillStore(data: Data) {
  add(data.tags, { ...business, type: BADGE, color: 'green', status }, { name: 'Fresh today, Vegan, Without nuts' });
  const [size] = add(data.attributes, { ...store, uiElement: 'radio' }, { name: 'Size' });
  add(data.attributeOptions, { ...store, attributeId: size!.id }, { label: 'Half, Whole', value: 'Half, Whole' });
  add(data.storeCharges, { ...store, type: 'flat', value: 25 }, { name: 'Candles, Writing on the cake' });
  const delivery = { ...store, chargeType: 'flat', rate: 30, maxOrderAmount: 400, status };
  add(data.shippingLocations, delivery, { name: 'Old Town, Market Square, Station' });
  const discount = { ...store, discountType: 'percentage', discountValue: 10, status, visibleOnStore: true };
  add(data.coupons, discount, { code: 'BREAD10, TEATIME10' });
  const { id: mediaId } = keepFile(data, 2, drawing('Warm at seven', '#b45309', 800, 450));
  data.storeBanners.save({ ...store, mediaId, url: '' });
}

function fillRelations(data: Data) {
  const tags = add(data.tags, { ...business, type: 1, color: 'amber' }, { name: 'Regular, Office, Wedding' });
  const funnels = add(data.funnels, { ...business, color: 'orange' }, { name: 'Asked for a cake, Has ordered' });
  const contacts = data.contacts.in(business);
  for (const [index, contact] of contacts.entries())
    Object.assign(contact, { tagIds: [tags[index % 3]!.id], funnelId: funnels[index % 2]!.id });
  const replies = { name: 'Opening hours, Pickup', message: 'We open at seven., Your cake is ready.' };
  add(data.quickReplies, { ...business, type: 'default' }, replies);
  const statusId = data.ticketStatuses.in(business)[0]!.id;
  const cases = { 'Cake for twenty': 'On Saturday, by ten.', 'Bill for the office': 'With the tax number.' };
  for (const [index, [subject, description]] of Object.entries(cases).entries()) {
    const contactId = contacts[index + 1]!.id;
    const ticket = { subject, description, priority: 'medium', contactId, statusId };
    tickets.upsertTicket({ ...business, input: ticket }, context(data));
    const input = { title: subject, description, remindAt: String(inHours(3 + index)) };
    reminders.upsertReminder({ ...business, contactId, input }, context(data));
  }
}

function fillOthers(data: Data) {
  const profiles = 'https://instagram.example/oldtown, https://facebook.example/oldtown';
  add(data.socialLinks, business, { platform: 'instagram, facebook', url: profiles });
  const pages = 'https://old-town.example/bread, https://old-town.example/courses';
  add(data.otherLinks, business, { title: 'What is in our bread, Baking courses', url: pages });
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
