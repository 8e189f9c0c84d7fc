/*
 * Takes the survey through the app in a browser and checks three sides of it: what the user sees,
 * which operations reached the service, and what the analytics were told. `openSurvey` opens the
 * app on `Home`, the page that calls `useSurvey`, and returns the app's handles together with
 * readers for requests and events. A test changes how the service answers with `service.on`,
 * either in `prepare`, before the page asks anything, or later between two clicks. The function
 * that `service.on` returns takes that change back, which lets a test go from a failure to a
 * working service. The last tests turn to the real home page and to a survey that arrives while
 * another page is open.
 */
import { Button } from '@mui/material';
import { expect, test } from 'vitest';
import { useBaseState } from '../src/base/useBaseState.ts';
import { useSurvey } from '../src/survey_kit/MorvathHelper.ts';
import { delay, drop, lose, openApp, openHome, pressBack, refuse, reply, type Setup } from './openApp.tsx';

const email = 'new@castova.example';

const Orders = () => 'Orders';

/** Stands for the page on which the survey is offered. */
function Home() {
  const { navigate } = useBaseState();
  useSurvey(email);
  return <Button onClick={() => navigate(Orders)}>Home</Button>;
}

/**
 * `prepare` goes to `openApp` and not to the code after it, because `Home` asks the service as
 * soon as it is shown. The returned `home` is a locator, looked up anew at each use, so it can be
 * held while the survey covers the page.
 */
async function openSurvey(prepare?: (setup: Setup) => void) {
  const app = await openApp({ prepare }, Home);
  const { screen, service, events } = app;
  return {
    ...app,
    home: screen.getByRole('button', { name: 'Home' }),
    answer: (name: string) => screen.getByText(name).click(),
    // Reads the list at each call, so the function itself can be handed to `expect.poll`.
    asked: () => service.received.map(({ operation }) => operation),
    /** What the product analytics learned of the survey. */
    completed: () =>
      events.flatMap((event) =>
        Array.isArray(event) && event[1] === 'Biz Survey Completed' ? [event[2] as Record<string, string>] : [],
      ),
  };
}

/**
 * As the wait of `delay` it holds an answer back for good, since it neither resolves nor rejects.
 */
const never = new Promise(() => {});
/**
 * Without arguments `fields` is an empty list, which gives a form that loads well but has no
 * questions.
 */
const formOf = (...fields: object[]) => reply(200, JSON.stringify({ data: { form: { fields } } }));
/**
 * As the only question of a form it is also the last one, so "Finish" and "Skip" are there at
 * once.
 */
const optional = { hash: 'q', name: 'Any wishes?', type: 'checkbox', options: [{ hash: 'q1', text: 'Many' }] };

test('the survey asks one question after the other, and its answers are sent once', async () => {
  const { screen, service, home, button, answer, completed } = await openSurvey();
  await expect.element(button('Continue')).toBeDisabled();
  await answer('In my shop');
  // The first question takes one answer: this click replaces "In my shop", and the data sent below
  // holds a single value for `wh`.
  await answer('On WhatsApp');
  await expect.element(screen.getByRole('radio', { checked: true })).toHaveTextContent('On WhatsApp');
  await button('Continue').click();

  await answer('Collecting payments');
  // The second click takes the tick off again, so the question is unanswered and "Continue" must
  // be disabled.
  await answer('Collecting payments');
  await expect.element(button('Continue')).toBeDisabled();
  await answer('Finding new customers');
  await answer('Answering messages');
  await button('Back').click();
  await expect.element(screen.getByRole('radio', { checked: true })).toHaveTextContent('On WhatsApp');
  await expect.element(button('Back')).not.toBeInTheDocument();
  // Going back must not lose the two ticks: "Continue" is pressed on the second question without
  // ticking again, and both values still appear in what is sent.
  await button('Continue').click();
  await expect.element(button('Skip')).not.toBeInTheDocument();
  // A double click may go forward by one question only. From question 2 it has to end at "3 of 4";
  // if both clicks counted, question 3 would be passed over.
  await button('Continue').dblClick();

  await expect.element(screen.getByText('3 of 4')).toBeVisible();
  await button('Skip').click();
  await answer('I am just starting');
  // The answer is held until `answered` resolves, so that further clicks fall into the time in
  // which the request is under way.
  const answered = Promise.withResolvers<void>();
  service.on('submitSurvey', delay(answered.promise));
  // The DOM element is clicked directly because two calls in a row leave React no turn to render
  // between them. The second click therefore meets the button in the state in which the first one
  // found it.
  const finish = button('Finish').element() as HTMLElement;
  finish.click();
  finish.click();
  await expect.poll(() => service.received.at(-1)).toMatchObject({ operation: 'submitSurvey', token: undefined });
  finish.click();
  answered.resolve();
  await expect.element(home).toBeVisible();
  const sent = service.received.filter(({ operation }) => operation === 'submitSurvey');
  // One entry in this list shows that three clicks made one request. The skipped question is sent
  // too, with `null`, while the analytics below leave it out.
  expect(sent.map(({ variables }) => variables)).toEqual([
    {
      email,
      data: [
        { fieldHash: 'wh', value: ['wh1'] },
        { fieldHash: 'ti', value: ['ti5', 'ti1'] },
        { fieldHash: 'or', value: null },
        { fieldHash: 'st', value: ['st1'] },
      ],
    },
  ]);
  expect(completed()).toEqual([
    {
      'Where do most of your customers find you?': 'On WhatsApp',
      'What takes most of your time?': 'Answering messages',
      'How long have you been selling online?': 'I am just starting',
      Platform: 'android',
    },
  ]);
});

const taken = JSON.stringify({ data: { formEntryExist: true } });

// Each row holds the end of the title, the operations expected in that order, and the preparation.
// The form is asked for only after `formEntryExist` was answered with no entry; a mark among the
// key values saves even that first request.
test.each<[string, string[], (setup: Setup) => void]>([
  ['who has taken it', ['formEntryExist'], ({ service }) => service.on('formEntryExist', reply(200, taken))],
  ['who has taken it before', [], ({ keyValues }) => keyValues.set(`morvath_user_${email}`, 'true')],
  ['while its service is down', ['formEntryExist'], ({ service }) => service.on('formEntryExist', drop())],
  ['while its service hangs', ['formEntryExist'], ({ service }) => service.on('formEntryExist', delay(never))],
  ['when it cannot be loaded', ['formEntryExist', 'form'], ({ service }) => service.on('form', refuse('Closed'))],
  ['when it has no questions', ['formEntryExist', 'form'], ({ service }) => service.on('form', formOf())],
])('the survey is not offered to a user %s', async (_, requests, prepare) => {
  const { screen, home, asked, completed } = await openSurvey(prepare);
  await expect.poll(asked).toEqual(requests);
  // A survey that came late would still open after the last request, so the test gives it 100 ms
  // before it looks.
  await new Promise((resolve) => setTimeout(resolve, 100));
  await home.click();
  await expect.element(screen.getByText('Orders')).toBeVisible();
  expect(completed()).toEqual([]);
});

test.each<[string, (app: Awaited<ReturnType<typeof openSurvey>>) => Promise<unknown>]>([
  ['skipping its last question', ({ button }) => button('Skip').click()],
  ['the back button', pressBack],
])('%s leaves the survey without an answer', async (_, leave) => {
  // The tick set next makes the case meaningful: an answer exists at the moment of leaving and
  // still must reach neither the service nor the analytics.
  const app = await openSurvey(({ service }) => service.on('form', formOf(optional)));
  await app.answer('Many');
  await leave(app);
  await expect.element(app.home).toBeVisible();
  // Leaving is reported as well, but the event carries the platform alone.
  await expect.poll(app.completed).toEqual([{ Platform: 'android' }]);
  expect(app.asked()).toEqual(['formEntryExist', 'form']);
});

test('answers that could not be sent are kept, and those that the service did not understand are left out', async () => {
  const { screen, service, home, button, answer, completed } = await openSurvey(({ service }) =>
    service.on('form', formOf(optional)),
  );
  await answer('Many');
  const reopen = service.on('submitSurvey', refuse('Closed for today'));
  await button('Finish').click();
  await expect.element(screen.getByText('Error: Closed for today')).toBeVisible();
  // The tick outlasts the failed request, so "Finish" can be pressed again without answering anew.
  await expect.element(screen.getByRole('checkbox', { checked: true })).toBeVisible();
  reopen();
  // The event is built from the pairs in the reply. A `null` text becomes an empty string, as for
  // "Which?", while a pair without an option or without a field is left out.
  const pairs = [
    { field: { name: 'Any wishes?' }, option: { text: 'Many' } },
    { field: { name: 'Which?' }, option: { text: null } },
    { field: { name: 'Else?' } },
    {},
  ];
  service.on('submitSurvey', reply(200, JSON.stringify({ data: { submitSurvey: { fields: pairs } } })));
  await button('Finish').click();
  await expect.element(home).toBeVisible();
  await expect.poll(completed).toEqual([{ 'Any wishes?': 'Many', 'Which?': '', Platform: 'android' }]);
});

test('answers whose arrival nobody confirmed are not sent again when the service has them', async () => {
  const { service, home, button, answer, completed, asked, says } = await openSurvey();
  await answer('On WhatsApp');
  await button('Continue').click();
  await answer('Finding new customers');
  await answer('Answering messages');
  await button('Continue').click();
  await button('Skip').click();
  await answer('I am just starting');
  // The request arrives and its entry is stored, but the app sees a failure. The checks at the end
  // show this: one `submitSurvey` was received and one entry exists.
  service.on('submitSurvey', lose());
  await button('Finish').click();
  await says('Error: Failed to update data, try again');
  // After an unconfirmed attempt "Finish" first asks whether an entry exists. While that question
  // fails as well, nothing is sent again and the user sees the connection error.
  const reconnect = service.on('formEntryExist', drop());
  await button('Finish').click();
  await says('Error: Connectivity issue, Please try again.');
  reconnect();
  // Now the service can say that it has the entry. The survey closes without a second
  // `submitSurvey`, and the analytics still get the answers.
  await button('Finish').click();
  await expect.element(home).toBeVisible();
  expect(asked().filter((operation) => operation === 'submitSurvey')).toHaveLength(1);
  expect(service.data.surveyEntries.filter(({ submitter }) => submitter.email === email)).toHaveLength(1);
  await expect.poll(completed).toEqual([
    {
      'Where do most of your customers find you?': 'On WhatsApp',
      'What takes most of your time?': 'Answering messages',
      'How long have you been selling online?': 'I am just starting',
      Platform: 'android',
    },
  ]);
});

test('the home page offers the survey once, and only when the business is set up', async () => {
  const isSetUp = await openHome(undefined, 'asha@castova.example');
  const tags = isSetUp.screen.getByRole('button', { name: 'Tags' });
  await expect.element(isSetUp.screen.getByRole('button', { name: 'Continue' })).toBeVisible();
  await pressBack();
  // Leaving the home page and coming back must not ask the service again; the single
  // `formEntryExist` below covers both visits.
  await tags.click();
  await pressBack();
  await expect.element(tags).toBeVisible();
  const asked = ({ service }: Setup) => service.received.filter(({ operation }) => operation === 'formEntryExist');
  expect(asked(isSetUp)).toHaveLength(1);
  await isSetUp.screen.unmount();

  const isNew = await openHome(undefined, email);
  // Waits until the page is there, since an empty list of requests would prove nothing before
  // that.
  await expect.element(isNew.screen.getByRole('heading')).toBeVisible();
  expect(asked(isNew)).toEqual([]);
});

test('the survey waits until nothing covers the page that offers it', async () => {
  // Holds the form back until "Orders" lies over the page. The survey is then ready but may open
  // only after the user has gone back.
  const loaded = Promise.withResolvers<void>();
  const { screen, home, button } = await openSurvey(({ service }) => service.on('form', delay(loaded.promise)));
  await home.click();
  loaded.resolve();
  await new Promise((resolve) => setTimeout(resolve, 100));
  await expect.element(screen.getByText('Orders')).toBeVisible();
  await pressBack();
  await expect.element(button('Continue')).toBeVisible();
});
