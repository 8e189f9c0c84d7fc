/*
 * Stores a campaign's ready-made chat answers and lets clients list, save, move, delete and
 * reorder them and add files. The text block of demo replies is parsed into names, messages and
 * links when the module loads; createData turns those matches into rows. Files are kept through
 * keepFile in the media data, and a reply holds just their ids, so the field resolvers look the
 * media up again whenever a reply is read. The operations work on the one quickReplies collection
 * and check their input before they change it.
 */
import { Collection, pageOf, type PageArguments, type Row, type Scope } from '../Collection.ts';
import { invalid, type Context, type Data } from '../feature.ts';
import { drawing, keepFile, mediaOf } from './media.ts';

/**
 * mediaId is the single picture that a client chooses when saving. It is separate from the files
 * list, which grows through addQuickReplyMedia.
 */
type Details = { name: string; message?: string | null; url?: string | null; mediaId?: number | null; type?: string };
/** Its files are named by the ids of their media. */
type QuickReply = Row & Details & { campaignId: number; files?: number[] };

/**
 * Shared by the saved reply and the listed one, so a field added here appears in both. The files
 * and the archive date are offered on the listed type alone.
 */
const details = 'id: ID! name: String message: String url: String media: Picture';

export const typeDefs = /* GraphQL */ `
  scalar Upload
  type SavedQuickReply {
    ${details}
  }
  type QuickReply {
    ${details}
    medias: [Media!]!
    archivedAt: String
  }
  type QuickReplyMedia {
    media: Media
  }
  ${pageOf('QuickReply')}
  ${pageOf('QuickReplyMedia')}
  input QuickReplyFilter {
    archived: Boolean
    type: String
  }
  input QuickReplyInput {
    name: String!
    message: String
    url: String
    mediaId: Int
    type: String
  }
  input QuickReplyMediaInput {
    media: Upload
  }
  extend type Query {
    quickReplies(campaignId: Int!, page: Int, perPage: Int, search: String, filters: QuickReplyFilter): QuickReplyPage!
    quickReplyMedias(campaignId: Int!, quickReplyId: Int!, page: Int, perPage: Int): QuickReplyMediaPage!
  }
  extend type Mutation {
    upsertQuickReply(campaignId: Int!, id: Int, input: QuickReplyInput!): SavedQuickReply!
    moveQuickReply(campaignId: Int!, id: Int!, action: String!): Boolean
    deleteQuickReplyBatch(campaignId: Int!, ids: [Int]!): Boolean
    reorderQuickReply(campaignId: Int!, ids: [Int]): QuickReplyPage!
    addQuickReplyMedia(campaignId: Int!, replyId: Int!, input: QuickReplyMediaInput!): Boolean
  }
`;

/** Name and message of each, some with a link at the end. A slash begins a new line. */
const replies = `
  Welcome: Hello, and welcome to Corner Garden! 🌱 How can we help you and your plants?
  Opening hours: We are open from 9 to 7, Monday to Saturday.
  Price list: Here is our price list. All prices are in rupees & include the pot.
  Plant care: Water it once a week, and keep it out of the midday sun. https://care.corner-garden.example
  On its way: Your order has left our shop. It will be with you today.
  Plant of the month: Our plant of the month is the #Monstera: 10% off until the 31st!
  How to repot: Take a pot that is two fingers wider, fresh soil, and water it well. The pictures show each step.
  Voice greeting: Listen to what is new in the shop this week.
  Where to find us: 14 Lake View Road, next to the post office. / Parking is behind the house.
  Thank you: Thank you for your order! We pack your plants with care.
  Delivery area: We deliver within 12 km of the shop. Beyond that we send plants by courier.
  Delivery costs: Delivery is ₹60, and free from ₹1,500.
  Delivery time: Which suits you better, 10 to 1 or 4 to 7?
  Ready for pickup: Your order is ready. We keep it for you for three days.
  Payment: You can pay by UPI, by card, or in cash on delivery.
  Payment reminder: Your order is still unpaid. Shall we keep it for you?
  Payment received: We have received your payment. Thank you!
  Out of stock: This one is sold out at the moment. Shall we write to you when it is back?
  Back in stock: Good news: the plant that you asked for is back! Shall we put one aside?
  Send us a photo: Please send us a photo of the whole plant and one of a sick leaf, + how often you water it.
  Yellow leaves: Yellow leaves mostly mean too much water. Let the soil dry before you water again.
  Brown tips: Brown tips come from dry air. Spray the leaves in the morning.
  Small flies: Let the soil dry and put yellow stickers into the pot. They are gone in two weeks.
  White spots: That looks like woolly lice. Wipe the leaves with soapy water, and keep the plant apart.
  Safe for pets: Spider plants, palms and orchids are safe for cats & dogs. Lilies are not!
  For dark rooms: A ZZ plant or a snake plant needs next to no light.
  For sunny balconies: Bougainvillea, portulaca and rosemary love the sun.
  Balcony check: We look at your balcony and plan it with you. A visit is ₹400, and free with an order.
  Herb box: Basil, mint, coriander & thyme in one box: ₹450.
  Gift wrapping: Shall we wrap it as a present? Tell us what to write on the card.
  Gift voucher: Our vouchers start at ₹500 and are valid for a year.
  Workshop: The next workshop is on Saturday at 11: plants from cuttings. Shall we keep a place for you?
  Wholesale: For ten plants or more we make you an offer. Which ones do you need, and by when?
  Plant rental: We rent plants for weddings and fairs, delivery included.
  Returns: Did a plant suffer on its way? Send us a photo on the same day, and we replace it.
  Review: Do you like your plants? We would be happy about a review. https://corner-garden.castova.example
  Diwali hours: Over Diwali we are open until 9 in the evening. 🪔
  Monsoon sale: Everything for the rain: 20% off all ferns.
  New shop: We have moved! You now find us at 14 Lake View Road.
  Summer break: We are on holiday and back on Monday.`
  .trim()
  .split('\n')
  .map((line) => /^ *(.+?): (.+?)( https:.+)?$/.exec(line)!);

/**
 * Builds a one-page PDF. Text starts at height 180 and the quote operator steps down 24 units
 * before it shows a line, so the first line sits at 156 and the second at 132; a seventh would
 * land at 12, just above the lower edge. Lines are put between parentheses unescaped, so they must
 * hold no backslash or unbalanced parenthesis.
 */
const pdf = (lines: string[]) =>
  new Blob(
    [
      `%PDF-1.4
      1 0 obj <</Type /Catalog /Pages 2 0 R>> endobj
      2 0 obj <</Type /Pages /Kids [3 0 R] /Count 1>> endobj
      3 0 obj <</Type /Page /Parent 2 0 R /MediaBox [0 0 300 200] /Contents 4 0 R /Resources <</Font <</F 5 0 R>>>>>> endobj
      4 0 obj <<>> stream\nBT /F 16 Tf 24 TL 24 180 Td ${lines.map((line) => `(${line}) '`).join(' ')} ET\nendstream endobj
      5 0 obj <</Type /Font /Subtype /Type1 /BaseFont /Helvetica>> endobj
      trailer <</Root 1 0 R>>`,
    ],
    { type: 'application/pdf' },
  );

/** One second of a bell, as a WAV file. */
function bell() {
  // Samples per second and, as the sound lasts one second at one byte a sample, also the number of
  // samples and of data bytes. A longer sound would need these separated.
  const rate = 8000;
  // Eight-bit WAV samples are unsigned, with silence at 128. The swing of 90 keeps values between
  // 38 and 218, inside a byte. The exponential lets the tone fade to about 37% after 1500 samples,
  // roughly 0.19 seconds.
  const sound = Uint8Array.from(
    { length: rate },
    (_, time) => 128 + 90 * Math.sin(time * 0.7) * Math.exp(-time / 1500),
  );
  // The rate stands here twice because one channel with one byte a sample makes bytes per second
  // equal to samples per second.
  const format = [0x20_74_6d_66, 16, 0x1_0001, rate, rate, 0x8_0001];
  // The header is eleven 32-bit words, 44 bytes. The size field leaves out the first eight of
  // them, hence 36 plus the data: 8036. Uint32Array writes in the byte order of the machine, and
  // WAV expects little-endian.
  const header = Uint32Array.of(0x46_46_49_52, rate + 36, 0x45_56_41_57, ...format, 0x61_74_61_64, rate);
  return new Blob([header, sound], { type: 'audio/wav' });
}

/**
 * Demo files by reply name. A key must equal the parsed name exactly, or the reply simply gets no
 * files. The entries are functions, so the blobs are built when createData runs and not when the
 * module loads.
 */
const files: Partial<Record<string, () => Blob[]>> = {
  'Price list': () => [pdf(['Corner Garden', 'Fern  220', 'Monstera  650', 'Olive tree  1,900'])],
  'Plant of the month': () => [drawing('🪴', '#15803d')],
  'How to repot': () => [
    ...['1', '2', '3'].map((step) => drawing(step, '#a16207')),
    pdf(['How to repot', '1. A wider pot', '2. Fresh soil', '3. Water']),
  ],
  'Voice greeting': () => [bell()],
  'Herb box': () => [drawing('🌿', '#4d7c0f')],
};

/** Forty of the first business; the last four are archived. */
export const createData = (data: Data) => ({
  quickReplies: new Collection<QuickReply>(
    replies.map(([, name, message, url], index) => ({
      id: index + 1,
      campaignId: 1,
      type: 'default',
      name: name!,
      message: message!.replaceAll(' / ', '\n'),
      url: url?.trim(),
      files: files[name!]?.().map((file) => keepFile(data, 1, file).id),
      archivedAt: index < 36 ? null : '2025-11-05T09:00:00.000Z',
    })),
    'name',
    'message',
  ),
});

/**
 * Spelled out, because createData takes a Data itself; an interface that extended its return type
 * would depend on itself.
 */
declare module '../feature.ts' {
  interface Data {
    quickReplies: Collection<QuickReply>;
  }
}

/**
 * Resolves the stored ids within the reply's own campaign. An id whose media is no longer there
 * drops out silently, a reply without a list gives an empty result, and the order is that of the
 * media collection, not of the ids.
 */
const filesOf = ({ campaignId, files = [] }: QuickReply, { media }: Data) =>
  media.in({ campaignId }).filter(({ id }) => files.includes(id));

export const operations = {
  // Without a type filter the row's type is compared with itself and passes. With the filter
  // 'default', a reply of another type is left out.
  quickReplies: (page: PageArguments, { data }: Context) =>
    data.quickReplies.page(page, ({ type }) => type === (page.filters?.type ?? type)),
  quickReplyMedias: ({ quickReplyId, ...page }: PageArguments & { quickReplyId: number }, { data }: Context) => {
    // The page arguments bring the campaign along, so the reply is looked up there. The reply's id
    // is set last and wins over any id among them.
    const reply = data.quickReplies.find({ ...page, id: quickReplyId });
    // Wraps the files in a temporary collection just to get the same paging and pagination data as
    // other lists.
    const { data: found, pagination } = new Collection(filesOf(reply, data)).page(page);
    return { data: found.map((media) => ({ media })), pagination };
  },
  upsertQuickReply: ({ campaignId, id, input }: Scope & { campaignId: number; input: Details }, { data }: Context) => {
    if (!input.name.trim()) throw invalid({ name: 'The name is required.' });
    // A new reply needs a text. A change may leave the message out, but may not send a blank one:
    // with an id, { name: 'Hi' } passes and { name: 'Hi', message: ' ' } is refused.
    if ((!id || 'message' in input) && !input.message?.trim()) throw invalid({ message: 'The message is empty.' });
    // A missing or null mediaId skips the check, as a picture is optional. One that is given must
    // be found in this campaign.
    if (input.mediaId && !mediaOf(data, campaignId, input.mediaId)) throw invalid({ mediaId: 'This file is gone.' });
    // campaignId and id are spread last, so nothing in the input can redirect the save to another
    // row.
    return data.quickReplies.save({ ...input, campaignId, id });
  },
  moveQuickReply: (action: Scope & { action: string }, { data }: Context) => data.quickReplies.act(action),
  deleteQuickReplyBatch: ({ campaignId, ids }: { campaignId: number; ids: number[] }, { data }: Context) => {
    // Looks the whole batch up before the first deletion, so that an id which find rejects stops
    // it while nothing is gone yet.
    for (const id of ids) data.quickReplies.find({ campaignId, id });
    // Stops at the first deletion that reports failure, leaving the later ids untouched. An empty
    // list gives true.
    return ids.every((id) => data.quickReplies.delete({ campaignId, id }));
  },
  reorderQuickReply: (order: Scope & { ids: number[] }, { data }: Context) => {
    // Must come before the page is read, or the answer would show the old order. The same
    // arguments then serve as page arguments; they name no page or size, so the collection's
    // defaults apply.
    data.quickReplies.reorder(order);
    return data.quickReplies.page(order);
  },
  addQuickReplyMedia: (
    { campaignId, replyId, input }: { campaignId: number; replyId: number; input: { media?: File } },
    { data }: Context,
  ) => {
    // Finding the reply before keepFile runs avoids storing a file that no reply refers to.
    const reply = data.quickReplies.find({ campaignId, id: replyId });
    const { media: file } = input;
    if (!file?.name) throw invalid({ media: 'There is no file.' });
    // An empty type counts as unknown too: browsers report it for files that they can't classify.
    if (!file.type || file.type === 'application/octet-stream')
      throw invalid({ media: 'Files of the type application/octet-stream are not accepted.' });
    // Appends the new id, so [4] becomes [4, 9]; a reply without a list starts one.
    reply.files = [...(reply.files ?? []), keepFile(data, campaignId, file).id];
    return true;
  },
};

/**
 * The right that each mutation asks for. The two queries have no entry, so a new mutation has to
 * be added here by hand.
 */
export const rights = {
  upsertQuickReply: 'QUICK_REPLY',
  moveQuickReply: 'QUICK_REPLY',
  deleteQuickReplyBatch: 'QUICK_REPLY',
  reorderQuickReply: 'QUICK_REPLY',
  addQuickReplyMedia: 'QUICK_REPLY',
};

/**
 * Serves both reply types, as the row that save returns and the rows of a page carry the same two
 * ids.
 */
const media = ({ campaignId, mediaId }: QuickReply, _: unknown, { data }: Context) =>
  mediaOf(data, campaignId, mediaId);
export const fields = {
  SavedQuickReply: { media },
  QuickReply: {
    media,
    medias: (reply: QuickReply, _: unknown, { data }: Context) => filesOf(reply, data),
  },
};
