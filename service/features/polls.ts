/*
 * Keeps the polls of a business and the votes on them, and serves both over GraphQL. `upsertPoll`
 * checks and saves a poll with its options inside, while votes stand in a collection of their own
 * and point to poll, option and contact by id. Numbers of votes aren't stored but counted from
 * that collection when asked for. An option's votes are counted by its id alone, so option ids
 * must differ across polls, not just within one.
 */
import { Collection, pageOf, type PageArguments, type Row, type Scope } from '../Collection.ts';
import { invalid, type Context, type Data } from '../feature.ts';
import { send } from './accounts.ts';
import { phoneNumber } from './places.ts';

/**
 * The values that `upsertPoll` accepts. The demo polls pick from these lists by index, so a new
 * order here changes them.
 */
const choices = {
  status: ['active', 'inactive'],
  privacy: ['public', 'private'],
  multipleVotes: ['allow', 'disallow', 'override'],
};
/**
 * Literal names, so that `poll[key]` and `choices[key]` keep their types. The order decides which
 * wrong choice is reported first.
 */
const keys = ['status', 'privacy', 'multipleVotes'] as const;

type Details = Record<'name' | 'question' | 'note' | keyof typeof choices, string>;
/** Votes arrive at a number of the business ("customer") or at the service's own ("dravik"). */
type Channel = { votesChannel: string; votesOnMobileNumber: string };
type Poll = Row &
  Details &
  Channel & { campaignId: number; options: { id: number; label: string }[]; createdAt: number };
/**
 * Options arrive as bare labels; `upsertPoll` gives them their ids.
 */
type Input = Details & Partial<Channel> & { options?: string[] };
type Vote = Row & { campaignId: number; pollId: number; optionId: number; contactId: number };

const common = `name: String question: String status: String privacy: String multipleVotes: String note: String
  votesChannel: String`;

export const typeDefs = /* GraphQL */ `
  type PollOption { id: ID! label: String votes: Int }
  type Poll {
    id: ID! ${common} options: [PollOption!]! votesOn: PhoneNumber voteCount: Int message: String createdAt: Int
    archivedAt: String
  }
  type PollVote { option: PollOption voter: Contact }
  ${['Poll', 'PollVote'].map(pageOf).join('\n')}
  type PollOrderPagination { to: Int }
  type PollOrder { pagination: PollOrderPagination! }
  input PollFilter { archived: Boolean status: String privacy: String multipleVotes: String }
  input PollVoteFilter { optionId: Int }
  input PollInput { ${common} options: [String] votesOnMobileNumber: String }
  extend type Query {
    polls(campaignId: Int!, page: Int, perPage: Int, search: String, filters: PollFilter): PollPage!
    poll(campaignId: Int!, id: Int): Poll!
    pollVotes(
      campaignId: Int!, pollId: Int, page: Int, perPage: Int, search: String, filters: PollVoteFilter
    ): PollVotePage!
    pollVotersExport(campaignId: Int!, pollId: Int, mimetype: String, filters: PollVoteFilter): Boolean
  }
  extend type Mutation {
    upsertPoll(campaignId: Int!, id: Int, input: PollInput!): Poll!
    movePoll(campaignId: Int!, id: Int, action: String): Boolean
    reorderPoll(campaignId: Int!, ids: [Int]): PollOrder!
  }
`;

/** Name, question and options of each. */
const questions = `
  Spring plants|Which plants shall we order for spring?|Tulips|Daffodils|Hyacinths|All of them, please!
  Workshop|What would you like to learn in our next workshop?|Plants from cuttings|Bonsai|Balcony vegetables
  Sunday opening|Shall we open on Sundays?|Yes, in the morning|Yes, all day|No, have a rest
  New pots|Which pots do you like best?|Terracotta|Glazed|Woven baskets
  Delivery slot|When should we deliver?|Before work|At noon|In the evening
  Plant swap|Would you come to a plant swap in our yard?|Yes, with plants|Yes, to look|No
  Herb box|Which herb is missing in our box?|Lemongrass|Curry leaves|Sage|Oregano
  Newsletter|How often would you like to hear from us?|Weekly|Monthly|Only about offers
  Plant of the year|Which one is your plant of the year?|Monstera|Snake plant|Peace lily|Fern
  Repotting service|Would you let us repot your plants?|Yes|No, I like doing it
  Shop music|What shall we play in the shop?|Jazz|Ragas|Birds|Nothing
  Seeds|Which seeds do you want in small bags?|Tomato|Chilli|Okra|Spinach
  Plastic|Can we leave out the plastic around your plants?|Yes!|Only for small ones
  Gift cards|Which picture should be on our gift cards?|The shop|A bouquet|Our cat
  Garden tour|Where should our garden tour go?|Botanical garden|A rose farm|The hills
  Rain barrels|Do you need a rain barrel?|Yes, a small one|Yes, a large one|No
  Christmas trees|Shall we sell small Christmas trees?|Yes|No
  Diwali lights|Which lights go with your plants?|Oil lamps|Fairy lights
  Old logo|Which logo do you prefer?|The leaf|The pot`
  .trim()
  .split('\n')
  .map((line) => line.trim().split('|') as [name: string, question: string, ...options: string[]]);

/**
 * Whole seconds, since `createdAt` is a GraphQL `Int` of 32 bits.
 */
const secondsNow = () => Math.floor(Date.now() / 1000);

/** Polls of the first business, with the votes of its contacts. The newest has none yet, the last two are archived. */
export const createData = ({ contacts, numbers }: Data) => {
  // Contacts and numbers must be in `data` before this runs, and business 1 needs at least one
  // number, as some of the polls below read its `mobile`.
  const [number] = numbers.in({ campaignId: 1 });
  const voters = contacts.in({ campaignId: 1 }).slice(0, 24);
  // Options of the poll at index 2 get the ids 21, 22 and so on, which leaves room for ten a poll.
  // The first poll is 80000 seconds old and each next one 720000 older, so the rows run from the
  // newest to the oldest.
  const polls = questions.map(([name, question, ...options], index) => ({
    id: index + 1,
    campaignId: 1,
    name,
    question,
    options: options.map((label, place) => ({ id: index * 10 + place + 1, label })),
    status: choices.status[Number(index % 5 === 4)]!,
    privacy: choices.privacy[index % 2]!,
    multipleVotes: choices.multipleVotes[index % 3]!,
    note: index % 4 ? 'Tap an option and send the message that opens.' : '',
    votesChannel: index % 6 === 1 ? 'customer' : 'dravik',
    votesOnMobileNumber: index % 6 === 1 ? number!.mobile : '',
    createdAt: secondsNow() - (index * 9 + 1) * 80_000,
    archivedAt: index < questions.length - 2 ? null : '2025-11-05T09:00:00.000Z',
  }));
  const votes = polls.flatMap(({ id, options, multipleVotes }, index) =>
    voters.flatMap((voter, place) => {
      // Decides who votes at all. At index 1 the right side is 4, so remainders 0 to 3 vote and 4
      // to 8 don't. At multiples of 5 it is 0, and nobody votes.
      if ((place * 5 + index) % 9 >= (index * 4) % 10) return [];
      // Squaring a fraction below 1 pulls it towards 0, so the votes gather on one option, and
      // adding `index` moves that option from poll to poll. With three options at index 3, a
      // fraction of 0.9 gives 3 + 2 = 5, which the remainder below turns into place 2.
      const favourite = index + Math.floor(((place * 0.618 + index * 0.3) % 1) ** 2 * options.length);
      // Where several votes are allowed, voters at places divisible by 6 take two neighbouring
      // options. These stay different after the remainder, as each demo poll has at least two.
      const chosen = multipleVotes === 'allow' && place % 6 === 0 ? [favourite, favourite + 1] : [favourite];
      return chosen.map((option) => ({
        campaignId: 1,
        pollId: id,
        optionId: options[option % options.length]!.id,
        contactId: voter.id,
      }));
    }),
  );
  return {
    polls: new Collection<Poll>(polls, 'name', 'question'),
    pollVotes: new Collection<Vote>(votes.map((vote, index) => ({ id: index + 1, ...vote }))),
  };
};

declare module '../feature.ts' {
  // Written out, because `createData` takes `Data` itself and deriving the interface from its
  // result would be circular.
  interface Data {
    polls: Collection<Poll>;
    pollVotes: Collection<Vote>;
  }
}

type Votes = PageArguments & { pollId: number; filters?: { optionId?: number | null } | null };

const votesFor = ({ pollId, filters, ...page }: Votes, { polls, pollVotes }: Data) => {
  // Looks the poll up within the caller's scope first; if that throws, no votes are read. The
  // result isn't used.
  polls.find({ ...page, id: pollId });
  const optionId = filters?.optionId;
  // Without an option filter a vote is compared with its own option and passes.
  return pollVotes.page(page, (vote) => vote.pollId === pollId && vote.optionId === (optionId ?? vote.optionId));
};

export const operations = {
  // With `||`, an empty string in a filter means no filter, just like null.
  polls: (page: PageArguments, { data }: Context) =>
    data.polls.page(page, (poll) => keys.every((key) => poll[key] === (page.filters?.[key] || poll[key]))),
  poll: (scope: Scope, { data }: Context) => data.polls.find(scope),
  pollVotes: (votes: Votes, { data }: Context) => votesFor(votes, data),
  /** The file is made later, and sent to whoever asks for it. */
  pollVotersExport: (votes: Votes, { data, userId }: Context) => {
    // Goes through `votesFor`, so the number in the mail follows the same option filter as the
    // list.
    const { total } = votesFor(votes, data).pagination;
    return send(data, data.users.find({ id: userId }).email, 'The voters of your poll', `${total} votes`);
  },
  upsertPoll: ({ campaignId, id, input }: Scope & { campaignId: number; input: Input }, { data }: Context) => {
    const { options = [], votesChannel = 'dravik', votesOnMobileNumber = '', ...details } = input;
    // The highest option id in the polls of all businesses, from which new ones count on: 182
    // among the demo polls, so the next is 183. The 0 is for an empty list, where `Math.max` would
    // give -Infinity.
    const lastId = Math.max(0, ...data.polls.rows.flatMap((poll) => poll.options.map((option) => option.id)));
    /** What can't be changed any more. */
    const fixed = id
      ? data.polls.find({ campaignId, id })
      : {
          options: options.map((label, index) => ({ id: lastId + index + 1, label })),
          votesChannel,
          votesOnMobileNumber,
          createdAt: secondsNow(),
        };
    // For an old poll `fixed` is the whole stored row, so fields left out of the input keep their
    // values. Options and channel were split off from `details`, so sending them for an old poll
    // has no effect.
    const poll = { ...fixed, ...details };
    for (const field of ['name', 'question'] as const)
      if (!poll[field]?.trim()) throw invalid({ [field]: `The ${field} is required.` });
    if (poll.options.length < 2 || poll.options.some(({ label }) => !label.trim()))
      throw invalid({ options: 'A poll needs at least two options, each with a text.' });
    // Checks the merged poll: a new one must send all three choices, an old one may leave them
    // out.
    for (const key of keys) if (!choices[key].includes(poll[key])) throw invalid({ [key]: 'This is not a choice.' });
    if (
      !id && // an old one may have a number that is gone by now
      poll.votesChannel === 'customer' &&
      !data.numbers.in({ campaignId }).some(({ mobile }) => mobile === poll.votesOnMobileNumber)
    )
      throw invalid({ votesOnMobileNumber: 'This is no number of your business.' });
    // The first write; an error thrown by the checks above leaves the polls as they were.
    const saved = data.polls.save({ ...poll, campaignId, id });
    // The saved row is taken out by identity before it goes in front, so it doesn't stand there
    // twice.
    if (!id) data.polls.rows = [saved, ...data.polls.rows.filter((other) => other !== saved)]; // the newest is the first
    return saved;
  },
  movePoll: (action: Scope & { action?: string }, { data }: Context) => data.polls.act(action),
  reorderPoll: (order: Scope & { ids: number[] }, { data }: Context) => {
    data.polls.reorder(order);
    return { pagination: { to: order.ids.length } };
  },
};

export const rights = { upsertPoll: 'POLL', movePoll: 'POLL', reorderPoll: 'POLL' };

/**
 * Goes through the votes of all polls on each call, once for a poll's total and once more for each
 * option.
 */
const countVotes = ({ pollVotes }: Data, belongs: (vote: Vote) => boolean) => pollVotes.rows.filter(belongs).length;

export const fields = {
  Poll: {
    votesOn: ({ votesOnMobileNumber }: Poll) => votesOnMobileNumber && phoneNumber(votesOnMobileNumber),
    voteCount: ({ id }: Poll, _: unknown, { data }: Context) => countVotes(data, ({ pollId }) => pollId === id),
    // The question, then a link for each option that carries the ids of poll and option, with a
    // blank line between the parts.
    message: ({ id, question, options }: Poll) =>
      [
        `*${question}*`,
        ...options.map((option) => `${option.label}: https://vote.castova.example/${id}/${option.id}`),
      ].join('\n\n'),
  },
  PollOption: {
    votes: ({ id }: Row, _: unknown, { data }: Context) => countVotes(data, ({ optionId }) => optionId === id),
  },
  PollVote: {
    // Gives undefined when the poll or the option is gone, which the schema allows.
    option: ({ pollId, optionId }: Vote, _: unknown, { data }: Context) =>
      data.polls.rows.find(({ id }) => id === pollId)?.options.find(({ id }) => id === optionId),
    voter: ({ contactId }: Vote, _: unknown, { data }: Context) =>
      data.contacts.rows.find(({ id }) => id === contactId),
  },
};
