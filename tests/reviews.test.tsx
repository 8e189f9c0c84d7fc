/*
 * Goes through the reviews as a user of the shop's application does: searching, filtering,
 * answering, hiding and deleting them. openReviews starts at the home page, while the last test
 * reaches the reviews of one product through openProduct. The tests check the page together with
 * the requests that the service has received, since a filter or search counts only once it is
 * asked for. Handlers put on the service refuse or delay an answer until the test lets it through.
 */
import { expect, test } from 'vitest';
import { delay, demo, idOf, openHome, pressBack, refuse } from './openApp.tsx';
import { openProduct } from './openProduct.tsx';

async function openReviews() {
  const app = await openHome();
  await app.press('Reviews');
  // This is a function so that a poll reads the newest request each time, and not the one that was
  // last when the page opened.
  return { ...app, lastAsked: () => app.sent('productReviews').at(-1) };
}

test('a review is answered and hidden, also after a refusal, and found again', async () => {
  const { screen, service, events, press, field, sent } = await openReviews();
  await press('Search');
  // The spaces are there on purpose: the request checked further down carries 'lovely' without
  // them, whereas the reply keeps its line break and its last space.
  await screen.getByRole('searchbox').fill(' lovely ');
  await press(/A lovely present.*by Gopal Murthy/);
  await field('Reply').fill('Here is\na voucher. ');
  await screen.getByRole('switch', { name: 'Publish' }).click();
  // The refusal stays in force until accept is called, so the first Save fails and the second goes
  // through with the same input.
  const accept = service.on('updateReviewReply', refuse('Not now'));
  await press('Save');
  await expect.element(screen.getByText('Error: Not now')).toBeVisible();
  // After a refusal the form has to keep both the text and the switch, or the user would have to
  // write the answer again.
  await expect.element(field('Reply')).toHaveValue('Here is\na voucher. ');
  await expect.element(screen.getByRole('switch', { name: 'Publish' })).not.toBeChecked();
  accept();
  await press('Save');
  // The review is found in the list without typing again, so the search has outlasted the visit to
  // the review.
  await press(/A lovely present.*by Gopal Murthy/);
  await expect.element(field('Reply')).toHaveValue('Here is\na voucher. ');
  await expect.element(screen.getByRole('switch', { name: 'Publish' })).not.toBeChecked();
  expect(sent('productReviews').at(-1)).toMatchObject({ page: 1, search: 'lovely' });
  // The event carries the id and the dates as strings of digits, ten of them for a date in
  // seconds, but the rating as a number. Switching Publish off turns up here as the status
  // 'unpublished'.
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
      'Product Review Customer': 'Gopal Murthy',
      'Product Review Product': 'Maidenhair fern',
    }),
  ]);
});

test('a review shows as many stars as it has', async () => {
  const { screen } = await openReviews();
  const ratings = screen.getByRole('img', { name: /^\d\/5$/ });
  await expect.element(ratings.first()).toBeVisible();
  // The children of each rating are its stars, and their fill colour tells the given ones from the
  // rest.
  const colors = ratings.elements().map(({ children }) => [...children].map((star) => star.getAttribute('fill')));
  // Stars with the colour of the first one are counted as given. With three of five, the first
  // three share a colour and the other two do not, which makes '3/5', the same as the label. This
  // relies on a first star that is given.
  const given = colors.map((ofStars) => `${ofStars.filter((color) => color === ofStars[0]).length}/5`);
  expect(given).toEqual(ratings.elements().map(({ ariaLabel }) => ariaLabel));
});

test('whoever may read reviews can try to answer one', async () => {
  const { screen, press, sent } = await openHome(undefined, 'sam@castova.example');
  await press('Reviews');
  await press(/by Arjun Pillai/);
  await press('Save');
  await expect.element(screen.getByText('Error: Your role does not allow this')).toBeVisible();
  // The page does not hold the answer back. The request goes out once and it is the service that
  // refuses it.
  expect(sent('updateReviewReply')).toHaveLength(1);
});

test('a review is deleted once that is confirmed', async () => {
  const { screen, press, confirm, sent } = await openReviews();
  await press(/by Arjun Pillai/);
  await press('Delete');
  // Cancelling has to leave the review open, as Delete is pressed there again. The single request
  // at the end shows that this first round sent nothing.
  await confirm('Cancel');
  await press('Delete');
  await confirm('Delete');
  await expect.element(screen.getByText('by Neha Sabnis')).toBeVisible();
  await expect.element(screen.getByText('by Arjun Pillai')).not.toBeInTheDocument();
  expect(sent('deleteReview')).toHaveLength(1);
});

test('reviews are filtered by stars, a product and a customer, who are looked for on other pages', async () => {
  const { screen, press, button, lastAsked } = await openReviews();
  await press('Filter');
  await press('1');
  // Going back closes the dialog without applying the star that was chosen, so the last request
  // still has no filters.
  await pressBack();
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument();
  expect(lastAsked()).not.toHaveProperty('filters');
  await press('Filter');
  await press('5');
  await press(/^Product/);
  await press(/^Monstera deliciosa/);
  await press(/^Customer/);
  await press('Search');
  await screen.getByRole('searchbox').fill('gok');
  // The locator has to match exactly one element, so this waits until the search has narrowed the
  // customers down to a single one.
  await expect.element(screen.getByRole('listitem')).toBeVisible();
  await press(/^Geeta Gokhale/);
  // The dialog was left twice to choose on other pages. The product and the stars chosen before
  // have to be there still, next to the customer.
  await expect.element(button('Customer Geeta Gokhale')).toBeVisible();
  await expect.element(button('Product Monstera deliciosa')).toBeVisible();
  await expect.element(button('5')).toHaveAttribute('aria-pressed', 'true');
  await press('Apply');
  await expect.element(screen.getByText('by Arjun Pillai')).not.toBeInTheDocument();
  const filters = {
    rating: 5,
    productId: idOf(demo.products, 'Monstera deliciosa'),
    contactId: idOf(demo.contacts, 'Geeta Gokhale'),
  };
  await expect.poll(lastAsked).toMatchObject({ filters });
  await press('Search');
  await screen.getByRole('searchbox').fill('nowhere');
  await expect.element(screen.getByText(/^No results found/)).toBeVisible();
  // A search is asked for together with the filters and does not replace them.
  expect(lastAsked()).toMatchObject({ search: 'nowhere', filters });
  await press('Filter');
  // Reset takes effect at once, without Apply.
  await press('Reset');
  await expect.poll(lastAsked).not.toHaveProperty('filters');
});

test('the reviews of one product stay those under every filter, also before the first ones are there', async () => {
  let arrive = () => {};
  // The promise runs its function immediately, so arrive already resolves it when the next line
  // starts. The empty function before it only gives the variable a value until then.
  const arrival = new Promise<void>((resolve) => (arrive = resolve));
  const { screen, press, sent, button, openTab, stored } = await openProduct('Jade plant', ({ service }) => {
    service.on('productReviews', delay(arrival));
  });
  await openTab('Reviews');
  await press('Filter');
  await press('2');
  // The product is fixed here, so the dialog offers neither a product nor a customer to choose.
  expect(button(/^(Customer|Product)/).elements()).toEqual([]);
  // The fixed product does not count as a filter that could be reset, and neither does a star that
  // is chosen but not applied yet.
  expect(button('Reset').elements()).toEqual([]);
  await press('Apply');
  // The answers are let through only after the filter was applied, so what is shown next has to
  // belong to the filtered list.
  arrive();
  await expect.element(screen.getByText('No reviews found for this Product')).toBeVisible();
  await press('Filter');
  await press('Reset');
  await expect.element(screen.getByText('on Jade plant')).toBeVisible();
  const productId = stored().id;
  // There is one request for the opening, one for Apply and one for Reset. Reset drops the rating
  // but must keep the product, or reviews of other products would appear.
  expect(sent('productReviews').map(({ filters }) => filters)).toEqual([
    { productId },
    { rating: 2, productId },
    { productId },
  ]);
});
