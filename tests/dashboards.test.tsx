/*
 * Checks which period the dashboards ask for, how they write figures and charts, and what they
 * load again when a day or month has ended. The function open shows the store dashboard with a
 * clock that a test moves by setting clock.now, choosePeriod works the filter, and asked turns the
 * seconds in the requests back into dates to compare. Replies made by answer must be in place
 * before the request they are for. The last three tests start from the home page instead, two of
 * them without stores to reach the figures on tickets and funnels.
 */
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { DashboardPage } from '../src/store/dashboard/DashboardPage.tsx';
import { noStore, type StoreData } from '../src/store/Store.ts';
import { delay, leaveFor, openApp, openHome, refuse, reply, type Setup } from './openApp.tsx';
import { setZone } from './setZone.ts';

const storeData = {
  business: { id: '1' },
  store: { ...noStore, id: '11', currency: { ...noStore.currency, symbol: '₹' } },
} as StoreData;

/** Opens a dashboard on a phone whose clock can be set. */
async function open(time = '2026-05-07T23:00', prepare?: (setup: Setup) => void) {
  // An object, because config.now reads it at each call and so sees a later change. The time has
  // no offset and counts in the zone of the browser.
  const clock = { now: new Date(time) };
  const prepareAll = (setup: Setup) => {
    setup.config.now = () => clock.now;
    prepare?.(setup);
  };
  const app = await openApp({ prepare: prepareAll }, DashboardPage, { storeData });
  const choosePeriod = async (period: RegExp) => {
    await app.press('Filter');
    await app.press(period);
    await app.press('Apply');
  };
  /** The periods that an operation was asked for, one after the other. */
  const asked = (operation: string) =>
    app.sent(operation).map(({ start, end }) => [start, end].map((second) => new Date(Number(second) * 1000)));
  return { ...app, clock, choosePeriod, asked };
}

/**
 * Ends at 23:59:59, since the requests carry whole seconds. With a time but no offset, the text is
 * read as local time.
 */
const day = (date: string) => [new Date(`${date}T00:00`), new Date(`${date}T23:59:59`)];

const answer = (storeDashboard: object) =>
  reply(200, JSON.stringify({ data: { storeDashboard, matomoStoreAnalytics: null } }));

test('everything on a dashboard belongs to its period, whatever comes late or fails', async () => {
  const late = Promise.withResolvers<void>();
  const app = await open('2026-05-07T12:00', ({ service }) => {
    const ofMay = answer({ counters: [{ label: 'Orders', value: 'of May' }] });
    // Holds back the figures of May, which the page asks for first, until late is resolved.
    service.on('storeDashboard', async (request) => {
      await late.promise;
      return ofMay(request);
    });
    service.on('topSellingProducts', delay(late.promise));
  });
  const { screen, service, press, choosePeriod, asked } = app;
  const orderByPaymentStatus = [{ id: '2', label: 'Paid', value: '7' }];
  // Serves the requests from now on. The one for May is already waiting in the earlier handler and
  // will still be answered with its own figures.
  service.on(
    'storeDashboard',
    answer({ counters: [{ label: 'Orders', value: 'of yesterday' }], orderByPaymentStatus }),
  );
  const accept = service.on('topSellingProducts', refuse('Not now'));
  await choosePeriod(/^Yesterday/);
  await expect.element(screen.getByText('of yesterday')).toBeVisible();
  expect(screen.getByText('Paid').element().closest('section')!.textContent).toMatch(/^Payment status/);
  // Lets the answers for May in only after yesterday's figures are on the page, where they must
  // change nothing.
  late.resolve();
  await expect.element(screen.getByText('Error: Not now')).toBeVisible();
  await expect.element(screen.getByText('Nothing to show yet')).toBeVisible(); // in the other list
  accept();
  await press('Refresh Top products');
  await expect.element(screen.getByText('Nothing to show yet').nth(1)).toBeVisible();
  expect(screen.getByText('of May').elements()).toEqual([]);
  const may = [new Date('2026-05-01T00:00'), new Date('2026-05-31T23:59:59')];
  expect(asked('storeDashboard')).toEqual([may, day('2026-05-06')]);
  // The month at the start, then yesterday, which is refused, then yesterday again through the
  // refresh button.
  expect(asked('topSellingProducts')).toEqual([may, day('2026-05-06'), day('2026-05-06')]);
});

test('a day that is over stays until the page is refreshed, and then goes from everything', async () => {
  const { screen, press, clock, choosePeriod, asked } = await open('2026-05-07T23:00');
  await choosePeriod(/^Today/);
  clock.now = new Date('2026-05-08T08:00');
  await press('Refresh Top customers');
  // Leaves out the first load, which was for the month. The other two are the choice of Today and
  // the refresh after midnight, which must both ask for 7 May, or one list would differ from the
  // rest of the page.
  await expect.poll(() => asked('storeCustomers').slice(1)).toEqual([day('2026-05-07'), day('2026-05-07')]);
  await expect.element(screen.getByRole('button', { name: 'Today May 7' })).toBeVisible();
  await press('Filter');
  // Applying the filter again without a new choice is what works out Today afresh, as 8 May.
  await press('Apply');
  await expect.element(screen.getByRole('button', { name: 'Today May 8' })).toBeVisible();
  for (const operation of ['storeDashboard', 'topSellingProducts', 'storeCustomers'])
    await expect.poll(() => asked(operation).at(-1)).toEqual(day('2026-05-08'));
});

test.each([
  [/^Today/, 'Today May 31', 'Today Jun 1', ['2026-06-01', '2026-06-01']],
  [/^This month/, 'This month May 1-31', 'This month Jun 1-30', ['2026-06-01', '2026-06-30']],
])('who looks again in the morning sees the figures of %s', async (period, before, now, [first, last]) => {
  const { button, clock, choosePeriod, asked, answered } = await open('2026-05-31T23:00');
  await choosePeriod(period);
  await expect.element(button(before)).toBeVisible();
  await answered();
  // Counts the loads so far, so that the last check sees only those caused by coming back, and
  // there must be exactly one.
  const loads = asked('storeDashboard').length;
  clock.now = new Date('2026-06-01T08:00');
  leaveFor(9 * 60);
  await expect.element(button(now)).toBeVisible();
  await answered();
  // For the month this runs from 1 June at 0:00 to 30 June at 23:59:59, for the day it covers 1
  // June alone.
  expect(asked('storeDashboard').slice(loads)).toEqual([[day(first!)[0], day(last!)[1]]]);
});

test('chosen days are whole days, also when the clocks change, and a week may end in the new year', async () => {
  await setZone('America/New_York');
  const { screen, press, field, sent } = await open('2026-12-29T12:00');
  await press('Filter');
  await press(/^This week/);
  // 29 December 2026 is a Tuesday, and its week ends on Saturday, 2 January. The field must accept
  // that day although it lies ahead and in another year.
  await expect.element(field('End date')).toHaveValue('2027-01-02');
  await expect.element(field('End date')).toBeValid();
  await field('Start date').fill('2026-03-03');
  await field('End date').fill('2026-03-08');
  await press('Apply');
  await expect.element(screen.getByRole('button', { name: 'Custom 03 Mar 26 - 08 Mar 26' })).toBeVisible();
  // New York moves its clocks on 8 March 2026, so the period starts at UTC-5 and ends at UTC-4.
  // Adding 24 hours to the last midnight would end it an hour late, at 04:59:59 UTC.
  const [start, end] = ['2026-03-03T05:00:00Z', '2026-03-09T03:59:59Z'].map((time) => String(Date.parse(time) / 1000));
  await expect.poll(() => sent('storeDashboard').at(-1)).toMatchObject({ start, end });
});

test('a touched point tells its day and figure inside the graph; what is no number is left out', async () => {
  const at = (date: string) => Date.parse(date) / 1000;
  const { screen } = await open(undefined, ({ service }) => {
    // The entry "none" and the one without x drop out. The other three stay, although one has a
    // fraction in its seconds and a comma in its figure.
    const value = [
      { x: at('2025-03-02T12:00'), y: 'none' },
      { x: `${at('2025-03-04T12:00')}.5`, y: '1,250' },
      { x: null, y: '7' },
      { x: at('2025-03-05T12:00'), y: 12 },
      { x: at('2025-03-06T12:00'), y: '-3.25' },
    ];
    service.on('storeDashboard', answer({ counters: [{ label: 'Orders', value: 12 }], orderRevenueChart: { value } }));
  });
  await expect.element(screen.getByText('12', { exact: true })).toBeVisible();
  const days = screen.getByText(/Mar/).elements();
  expect(days.map(({ textContent }) => textContent)).toEqual(['05/Mar/25', '06/Mar/25']); // each once
  const graph = document.querySelector('main svg[class*=Charts]')!.parentElement!.parentElement!;
  const { width } = graph.getBoundingClientRect();
  // One point near each edge of the graph, where a box centred on the point could stick out.
  for (const [x, text] of [
    [50, '04/Mar/25\nRevenue:1250.0 ₹'],
    [width - 40, '06/Mar/25\nRevenue:-3.25 ₹'],
  ] as const) {
    await userEvent.hover(graph, { position: { x, y: 150 } });
    const box = screen.getByText(/Revenue:/);
    await expect.poll(() => box.element().textContent).toBe(text);
    const { left, right } = box.element().getBoundingClientRect();
    expect(left).toBeGreaterThanOrEqual(graph.getBoundingClientRect().left);
    expect(right).toBeLessThanOrEqual(graph.getBoundingClientRect().right);
  }
});

test('what the service writes in another way counts, and what it leaves out is 0', async () => {
  const { screen } = await openHome(({ service }) => {
    // Indian grouping: the text stands for -123456.50, which in thousands is rounded to -123.46K.
    const counters = [{ id: 'net_revenue', label: 'Net revenue', value: '-1,23,456.50' }];
    service.on('storeDashboard', answer({ counters }));
    // Fern has a revenue but no sales, and Palm has no figures at all; both must be listed with 0
    // for what is missing.
    const data = [
      { id: 1, name: 'Fern', storeAnalytics: { revenue: '1250.5' } },
      { id: 2, name: 'Palm' },
    ];
    service.on('topSellingProducts', reply(200, JSON.stringify({ data: { topSellingProducts: { data } } })));
  });
  await expect.element(screen.getByText('₹-123.46K')).toBeVisible();
  await expect.element(screen.getByText('Total Views')).toBeVisible();
  await screen.getByRole('button', { name: 'Dashboard' }).first().click();
  await expect.element(screen.getByRole('button', { name: /^Fern .*Sales 0 Revenue ₹1250.50$/ })).toBeVisible();
  await expect.element(screen.getByRole('button', { name: /^Palm .*Sales 0 Revenue ₹0.00$/ })).toBeVisible();
});

test('tickets are counted by priority for a status; what is used most keeps to no period', async () => {
  const group = (title: string, ...counters: object[]) => ({ title, counters });
  const { screen, service, press, button, sent } = await openHome(({ service: { data } }) => {
    data.stores.rows = [];
    data.funnels.rows[1]!.name = data.funnels.rows[0]!.name;
  });
  await press('Dashboard');
  await expect.element(button(/^Overdue/)).toHaveAttribute('aria-pressed', 'false');
  const ticketPriorities = group('', { id: 'urgent_priority_ticket', label: 'Urgent', value: '1,200' });
  // Set after the first load, so the 1,200 urgent tickets, written as 1.20K, can come only from
  // pressing Overdue.
  service.on('crmDashboard', reply(200, JSON.stringify({ data: { crmDashboard: { ticketPriorities } } })));
  await press(/^Overdue/);
  await expect.element(screen.getByText('1.20K')).toBeVisible();
  await expect.element(button(/^Overdue/)).toHaveAttribute('aria-pressed', 'true');
  await expect.element(screen.getByText('New lead').nth(1)).toBeInTheDocument();
  await press('Refresh Funnel');
  await press('Filter');
  await press(/^This year/);
  await press('Apply');
  // The page asks once without a status and once for the tickets. Overdue repeats only the second
  // request, and the new period repeats both and keeps the chosen status.
  await expect
    .poll(() => sent('crmDashboard').map(({ ticketStatus }) => ticketStatus))
    .toEqual([undefined, 'total_ticket', 'overdue_ticket', undefined, 'overdue_ticket']);
  // The second request for funnels is from the refresh button. Choosing This year adds none to
  // these three.
  expect([sent('topFunnels'), sent('topContactTags'), sent('topSentQuickReplies')].map(({ length }) => length)).toEqual(
    [2, 1, 1],
  );
});

test('a chart writes big figures in short, and shows that it has the focus', async () => {
  const value = [{ x: 'New lead', y: '480000' }];
  const { screen, press, button } = await openHome(({ service }) => {
    service.data.stores.rows = [];
    service.on('topFunnels', reply(200, JSON.stringify({ data: { topFunnels: { value } } })));
  });
  await press('Dashboard');
  await expect.element(screen.getByText('400K')).toBeInTheDocument();
  // Focus is set on the button before the chart so that one press of Tab moves on to it, as it
  // would for somebody using the keyboard.
  button('Refresh Funnel').element().focus();
  await userEvent.tab();
  const chart = document.activeElement!.closest('.MuiChartsSurface-root')!;
  expect(getComputedStyle(chart).outlineStyle).toBe('solid');
});
