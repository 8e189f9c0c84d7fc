/*
 * Tells a business which first steps it has done and which are still open. Nothing about progress
 * is stored: each query looks in the other collections for a row that proves the step. The keys in
 * steps lead to the tests in results, so a new step needs an entry in both.
 */
import type { Row } from '../Collection.ts';
import type { Context, Data } from '../feature.ts';
import { PAY_LATER } from './payments.ts';
import { BADGE } from './tags.ts';

export const typeDefs = /* GraphQL */ `
  type ChecklistItem {
    id: Int!
    title: String
    key: String
    desc: String
    route: String
    icon: String
  }
  type Checklist {
    id: Int!
    items: [ChecklistItem!]!
  }
  input ChecklistFilter {
    isComplete: Boolean
  }
  extend type Query {
    checklist(campaignId: Int!, key: String!, filters: ChecklistFilter): Checklist!
  }
`;

/**
 * The encoding is needed because the colour starts with a hash sign, which would otherwise end the
 * data of the address and begin a fragment.
 */
const icon = (path: string) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24" fill="none" stroke="#F97316" stroke-width="2"
      stroke-linecap="round" stroke-linejoin="round"><path d="${path}"/></svg>`,
  )}`;

/** The steps that every new business has: key, title, description, page of the web application, icon. */
const steps = {
  STORE_ONBOARDING: [
    [
      'ADD_PRODUCT',
      'Add your first product',
      'Show your customers what they can order.',
      '/products',
      'M4 8l8-4 8 4v8l-8 4-8-4zM4 8l8 4 8-4M12 12v8',
    ],
    [
      'ADD_PAYMENT',
      'Accept online payments',
      'Let your customers pay by card, UPI or bank transfer.',
      '/settings/payment-modes',
      'M3 6h18v12H3zM3 10h18M7 15h3',
    ],
    [
      'ADD_BANNER',
      'Design a banner',
      'At the top of your store it tells all visitors about your offers.',
      '/banners',
      'M3 5h18v14H3zM3 16l5-5 4 4 3-3 6 5',
    ],
  ],
  CRM_ONBOARDING: [
    [
      'ADD_TAG',
      'Create a tag',
      'It helps you to find the right contacts again.',
      '/settings/tags',
      'M4 4h8l8 8-8 8-8-8zM8 8h.1',
    ],
    [
      'ADD_QUICK_REPLY',
      'Write a quick reply',
      'Keep the texts that you send again and again.',
      '/settings/quick-replies',
      'M4 5h16v11H9l-5 4zM8 9h8M8 12h5',
    ],
    [
      'CHROME_EXT_INSTALL',
      'Work in your browser',
      'Install the extension on your computer.',
      '/extension',
      'M4 5h16v11H4zM9 20h6',
    ],
  ],
} satisfies Record<string, string[][]>;

/**
 * Items of the second list start at 11, since place 1 adds 10: its first item gets 1 + 0 + 10. Ids
 * stay unique as long as no list but the last has more than ten steps.
 */
const checklists = Object.entries(steps).map(([key, rows], place) => ({
  id: place + 1,
  key,
  items: rows.map(([step, title, desc, route, path], index) => ({
    id: 1 + index + place * 10,
    key: step!,
    title,
    desc,
    route,
    icon: icon(path!),
  })),
}));

/** What a business has once it has done a step. Nobody knows who has installed the extension. */
const results: Record<string, (data: Data) => Row[]> = {
  ADD_PRODUCT: ({ products }) => products.rows,
  // Paying later is no online payment, so it doesn't complete the step, and neither does a
  // provider that is switched off.
  ADD_PAYMENT: ({ paymentModes }) =>
    paymentModes.rows.filter(({ providerId, isEnabled }) => isEnabled && providerId !== PAY_LATER),
  ADD_BANNER: ({ storeBanners }) => storeBanners.rows,
  // Badges share the collection with the tags and must not count as one.
  ADD_TAG: ({ tags }) => tags.rows.filter(({ type }) => type !== BADGE),
  ADD_QUICK_REPLY: ({ quickReplies }) => quickReplies.rows.filter(({ type }) => type !== 'share'),
  // With no rows the step stays open, and a filter for completed steps leaves it out.
  CHROME_EXT_INSTALL: () => [],
};

type Request = { campaignId: number; key: string; filters?: { isComplete?: boolean } };

export const operations = {
  checklist: ({ campaignId, key, filters }: Request, { data }: Context) => {
    // The key has to be one of those in steps; with another one the destructuring throws.
    const { id, items } = checklists.find((checklist) => checklist.key === key)!;
    const isWanted = (step: string) => {
      const isDone = results[step]!(data).some((row) => row.campaignId === campaignId);
      // Without a filter, isDone is compared with itself and each step passes. With isComplete
      // false, a finished step compares true with false and drops out.
      return isDone === (filters?.isComplete ?? isDone);
    };
    return { id, items: items.filter((step) => isWanted(step.key)) };
  },
};
