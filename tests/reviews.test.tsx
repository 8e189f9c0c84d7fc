import { expect, test } from 'vitest';
import { useBloc } from '../src/base/BaseBloc.ts';
import { ListMainBloc } from '../src/base/ListMainBloc.ts';
import { HomePage } from '../src/home/HomePage.tsx';
import type { AppliedReviewFilter } from '../src/store/reviews/Review.ts';
import { ReviewFilterPage } from '../src/store/reviews/ReviewFilterPage.tsx';
import { ReviewsTab } from '../src/store/reviews/ReviewListView.tsx';
import { noStore, type StoreData } from '../src/store/Store.ts';
import { ListAppBar } from '../src/widget/ListAppBar.tsx';
import { delay, openApp, pressBack, refuse } from './openApp.tsx';

async function openReviews() {
  const app = await openApp({}, HomePage, { isFromLogin: true });
  await app.press('Reviews');
  return { ...app, lastAsked: () => app.sent('productReviews').at(-1) };
}

test('a review is answered and hidden, also after a refusal, and found again', async () => {
  const { screen, service, events, press, field, sent } = await openReviews();
  await press('Search');
  await screen.getByRole('searchbox').fill(' lovely ');
  await press(/A lovely present.*by Suresh Gaikwad/);
  await field('Reply').fill('Here is\na voucher. ');
  await screen.getByRole('switch', { name: 'Publish' }).click();
  const accept = service.on('updateReviewReply', refuse('Not now'));
  await press('Save');
  await expect.element(screen.getByText('Error: Not now')).toBeVisible();
  await expect.element(field('Reply')).toHaveValue('Here is\na voucher. ');
  await expect.element(screen.getByRole('switch', { name: 'Publish' })).not.toBeChecked();
  accept();
  await press('Save');
  await press(/A lovely present.*by Suresh Gaikwad/);
  await expect.element(field('Reply')).toHaveValue('Here is\na voucher. ');
  await expect.element(screen.getByRole('switch', { name: 'Publish' })).not.toBeChecked();
  expect(sent('productReviews').at(-1)).toMatchObject({ page: 1, search: 'lovely' });
  expect(events).toContainEqual([
    'track',
    'Product Review Updated',
    expect.objectContaining({
      'Product Review Id': expect.stringMatching(/^\d+$/),
      'Product Review Rating': 5,
      'Product Review Text': 'A lovely present. My mother was delighted.',
      'Product Review Reply': 'Here is\na voucher. ',
      'Product Review Reply Date': expect.stringMatching(/^\d{10}$/),
      'Product Review Created At': expect.stringMatching(/^\d{10}$/),
      'Product Review Status': 'unpublished',
      'Product Review Customer': 'Suresh Gaikwad',
      'Product Review Product': 'Garden apron',
    }),
  ]);
});

test('a review is deleted once that is confirmed', async () => {
  const { screen, press, confirm, sent } = await openReviews();
  await press(/by Rahul Bhatt/);
  await press('Delete');
  await confirm('Cancel');
  await press('Delete');
  await confirm('Delete');
  await expect.element(screen.getByText('by Geeta Gokhale')).toBeVisible();
  await expect.element(screen.getByText('by Rahul Bhatt')).not.toBeInTheDocument();
  expect(sent('deleteReview')).toHaveLength(1);
});

test('reviews are filtered by stars and by a customer, who is looked for on another page', async () => {
  const { screen, press, button, lastAsked } = await openReviews();
  await press('Filter');
  await press('1');
  await pressBack();
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument();
  expect(lastAsked()).not.toHaveProperty('filters');
  await press('Filter');
  await press('5');
  await press(/^Customer/);
  await press('Search');
  await screen.getByRole('searchbox').fill('gok');
  await expect.element(screen.getByRole('listitem')).toBeVisible();
  await press(/^Geeta Gokhale/);
  await expect.element(button('Customer Geeta Gokhale')).toBeVisible();
  await expect.element(button('5')).toHaveAttribute('aria-pressed', 'true');
  await press('Apply');
  await expect.element(screen.getByText('by Rahul Bhatt')).not.toBeInTheDocument();
  expect(lastAsked()).toMatchObject({ filters: { rating: 5, contactId: 34 } });
  await press('Search');
  await screen.getByRole('searchbox').fill('nowhere');
  await expect.element(screen.getByText(/^No results found/)).toBeVisible();
  expect(lastAsked()).toMatchObject({ search: 'nowhere', filters: { rating: 5, contactId: 34 } });
  await press('Filter');
  await press('Reset');
  await expect.poll(lastAsked).not.toHaveProperty('filters');
});

/** The reviews of one customer, as they stand on that customer's page. */
function OfGeeta() {
  const main = useBloc(() => new ListMainBloc<AppliedReviewFilter>({ contactId: '34', contactName: 'Geeta Gokhale' }));
  const storeData = { business: { id: '1' }, store: { ...noStore, id: '1' } } as StoreData;
  return (
    <>
      <ListAppBar main={main} title="" filterPage={(sheet) => <ReviewFilterPage {...sheet} storeData={storeData} />} />
      <ReviewsTab main={main} storeData={storeData} about="contact" />
    </>
  );
}

test('the reviews of one customer stay those under every filter, also before the first ones are there', async () => {
  let arrive = () => {};
  const { screen, press, sent, button } = await openApp(
    {
      prepare: ({ service }) => service.on('productReviews', delay(new Promise<void>((resolve) => (arrive = resolve)))),
    },
    OfGeeta,
  );
  await press('Filter');
  await press('2');
  expect(button(/^Customer/).elements()).toEqual([]);
  await press('Apply');
  arrive();
  await expect.element(screen.getByText('No reviews found for this Contact')).toBeVisible();
  await press('Filter');
  await press('Reset');
  await expect.element(screen.getByText('by Geeta Gokhale').first()).toBeVisible();
  expect(sent('productReviews').map(({ filters }) => filters)).toEqual([
    { contactId: 34 },
    { rating: 2, contactId: 34 },
    { contactId: 34 },
  ]);
});
