/*
 * These tests call helper functions directly, without a page: the checks of addresses and links,
 * the search for numbers, file names, periods, relative times and formats. Most are tables of
 * input and expected output, in which neighbouring rows mark a limit or a trap. Where a helper
 * needs the phone, `createConfig` supplies one that records what it was asked to open. The periods
 * depend on the time zone, which their test sets first.
 */
import { lastValueFrom } from 'rxjs';
import { expect, test } from 'vitest';
import type { AppConfig } from '../src/base/AppConfig.ts';
import { AppModule } from '../src/base/AppModule.ts';
import { done, number } from '../src/base/records.ts';
import { convertToBase64, getDefaultCountry, getScreenName, hexToColor } from '../src/common/AppUtils.ts';
import { DeepLinkHelper } from '../src/common/DeepLinkHelper.ts';
import { getDateTimesFor, getDateToDisplay } from '../src/common/FilterHelper.ts';
import { isProductLink, launchURL } from '../src/common/links.ts';
import { redirectToSupport } from '../src/common/NavHelper.ts';
import { validateURL } from '../src/common/ProductVideo.ts';
import { shareOnWhatsApp } from '../src/common/ShareUtils.ts';
import { checkVideoURL, isValidEmailId, isValidUrl } from '../src/common/Validator.ts';
import { operation } from '../src/graphql/operations.ts';
import { downloadInvoicePDF } from '../src/store/order/DownloadUtils.ts';
import {
  convertToDateTime,
  formatDate,
  getRelativesTime,
  getRelativeTime,
  toRoundValue,
  toStringAsFixedAndTrim,
} from '../src/toolkit/formats.ts';
import { soughtNumber } from '../src/toolkit/numbers.ts';
import { setZone } from './setZone.ts';

/** A phone that opens only addresses that begin with one of these texts, and what it was asked to open. */
function createConfig(...openable: string[]) {
  // The phone writes to this same array, so a test that clears it has to empty it in place instead
  // of assigning a new one.
  const opened: string[] = [];
  const phone: Partial<AppConfig['phone']> = {
    openUrl: async (url) => {
      // The address is recorded before the outcome is decided, so failed and refused attempts are
      // listed too.
      opened.push(url);
      if (url.endsWith('broken')) throw new Error('No such activity');
      return openable.some((start) => url.startsWith(start));
    },
    // The name is handed back unchanged, which lets the invoice test see what the file would be
    // called.
    download: async (_url, name) => ({ name: String(name), uri: '' }),
    simCountry: async () => 'IN',
  };
  // The cast hides that only these settings exist; a helper that reads another one gets undefined.
  const config = { webDomain: 'castova.example', developmentHost: 'localhost:8080', phone } as unknown as AppConfig;
  return { config, opened };
}

test('an e-mail address needs a local part and a domain with a name at its end', async () => {
  const long = (length: number) => 'x'.repeat(length);
  // Blanks around an address are accepted. The lengths are the largest allowed: 64 characters
  // before the @ and 63 in one part of the domain.
  const valid = [
    ' maya@castova.example ',
    "first.o'last+tag@shop-1.co.in",
    'jörg@münchen.example',
    '"two words\\" and a quote"@castova.example',
    `${long(64)}@castova.example`,
    `a@${long(63)}.example`,
    'a@[192.168.1.20]',
    'a@[IPv6:2001:db8::1]',
  ];
  // The long entries exceed a limit by little: 65 characters before the @, 64 in one part, and a
  // domain of 125 × 2 + 7 = 257 characters whose parts are all short.
  const wrong = [
    '',
    'maya',
    '@castova.example',
    'maya@castova',
    'maya@castova.example1',
    'maya@castova..example',
    'maya@-castova.example',
    'maya@castova.example.',
    'maya.@castova.example',
    'ma..ya@castova.example',
    'ma ya@castova.example',
    'maya@shop@castova.example',
    'maya@castova.example, tom@castova.example',
    `${long(65)}@castova.example`,
    `a@${long(64)}.example`,
    `a@${'b.'.repeat(125)}example`,
    'a@[256.1.1.1]',
    'a@[1.1.1]',
    'a@[IPv6:1:2:3]',
  ];
  // Filtering for the entries that are judged wrongly makes a failure print exactly those.
  expect(valid.filter((text) => !isValidEmailId(text))).toEqual([]);
  // `filter` also passes the index as a second argument, so the validator must not gain an
  // optional parameter that would take it.
  expect(wrong.filter(isValidEmailId)).toEqual([]);
});

test('a web address names a host that others can reach', () => {
  const valid = [
    'https://castova.example',
    'http://shop.castova.example:8080/a?b=c#d',
    'https://münchen.example/ü',
    'http://10.0.0.1/',
  ];
  // Ports 0 and 65536 lie just outside the valid range. The last address is well formed and is
  // refused for its length alone.
  const wrong = [
    '',
    'castova.example',
    'ftp://castova.example',
    'https://localhost',
    'https://castova..example',
    'https://123',
    'https://castova.example:0',
    'https://castova.example:65536',
    'https://castova.example/a b',
    'javascript:alert("https://castova.example")',
    `https://castova.example/${'x'.repeat(2083)}`,
  ];
  expect(valid.filter((text) => !isValidUrl(text))).toEqual([]);
  expect(wrong.filter(isValidUrl)).toEqual([]);
});

// The sought text has to occur in a number however that was stored, so prefixes that may be
// missing there are left out: "+33 (0)6 23…" loses both the 33 and the 0. Digits of other scripts
// become 0 to 9, and a text with letters in it stays as it is.
test.each([
  ['+91 981 279 8897', '919812798897'],
  ['0981-279 8897', '9812798897'],
  ['+33 (0)6 23 45 67 89', '623456789'],
  ['٩٨١٢', '9812'],
  ['+52 1 55 1234 5678', '5512345678'],
  ['+55 31 8888-8888', '88888888'],
  ['#1299', '1299'],
  ['Asha 2', 'Asha 2'],
])('who searches for "%s" finds what has "%s" in it', (typed, sought) => {
  expect(soughtNumber(typed)).toBe(sought);
});

test('a link to a video gives the video, not another piece of its path', () => {
  const id = 'dQ-4w9_gXcQ';
  // Many links carry a second candidate for the id or the platform, such as `from=vimeo` on a
  // YouTube link, or the group 12 before the post 456.
  const videos = [
    ['youtube', id, `https://www.youtube.com/watch?v=${id}&t=10`],
    ['youtube', id, `https://m.youtube.com/watch?app=desktop&v=${id}`],
    ['youtube', id, `//www.youtube-nocookie.com/embed/${id}?rel=0`],
    ['youtube', id, `youtu.be/${id}?from=vimeo`],
    ['youtube', id, `https://youtube.com/shorts/${id}`],
    ['youtube', id, ` Https://YouTube.com/watch?v=${id}\n`],
    ['vimeo', '76979871', 'https://vimeo.com/76979871?share=copy'],
    ['vimeo', '76979871', 'http://player.vimeo.com/video/76979871'],
    ['vimeo', '76979871', 'https://vimeo.com/groups/small shops/videos/76979871'],
    ['facebook', '10153231379946729', 'https://www.facebook.com/watch/?v=10153231379946729'],
    ['facebook', '10153231379946729', 'https://m.facebook.com/corner.shop/videos/10153231379946729/'],
    ['facebook', 'e1Xa_3b', 'https://fb.watch/e1Xa_3b/'],
    ['facebook', '1DbY8xY6Zx', 'https://www.facebook.com/share/v/1DbY8xY6Zx/'],
    ['facebook', '1DbY8xY6Zx', 'https://www.facebook.com/share/r/1DbY8xY6Zx/?mibextid=wwXIfr'],
    ['facebook', '456', 'https://web.facebook.com/corner-shop/videos/vb.1/456/?type=2'],
    ['facebook', '456', 'https://m.facebook.com/video.php?v=456&set=1'],
    ['facebook', '456', 'https://m.facebook.com/groups/12/posts/456/'],
    ['dailymotion', 'x8abcd', 'https://www.dailymotion.com/video/x8abcd'],
    ['dailymotion', 'x8abcd', 'https://dai.ly/x8abcd'],
    ['wistia', 'j38ihh83m5', 'https://shop.wistia.com/medias/j38ihh83m5?autoplay=1'],
    ['wistia', 'j38ihh83m5', 'https://fast.wistia.net/embed/iframe/j38ihh83m5'],
  ] as const;
  for (const [platform, videoId, link] of videos) {
    expect(validateURL(link), link).toMatchObject({ isValid: true, platform, videoId });
    // The ids consist of letters, digits, hyphens and underscores, so they can go into the pattern
    // without escaping.
    expect(validateURL(link).thumbnailUrl).toMatch(new RegExp(`^https://[^/]+/.*${videoId}`));
  }
  // The known host appears here as part of another host, in a path or in a query, or the link
  // names no video, or something follows the id that does not belong to it.
  const others = [
    '',
    'https://castova.example/video/1',
    'https://notyoutube.com/watch?v=dQ-4w9_gXcQ',
    'https://castova.example/?youtube.com/embed/dQ-4w9_gXcQ',
    'https://www.youtube.com/playlist?list=1',
    'https://www.facebook.com/watch/',
    'https://castova.example/www.facebook.com/share/v/1DbY8xY6Zx/',
    'https://facebook.com.castova.example/share/v/1DbY8xY6Zx/',
    'https://vimeo.com/about',
    'https://www.dailymotion.com/hub/x1abc',
    'https://dai.ly/x8abcd onload=alert(1)',
    'https://shop.wistia.com/medias/x><script>',
  ];
  // A link is listed as soon as one of the two functions accepts it, so both have to refuse.
  expect(others.filter((link) => checkVideoURL(link) || validateURL(link).isValid)).toEqual([]);
});

test('only web, mail, phone and WhatsApp addresses leave the application', async () => {
  const { config, opened } = createConfig('https:', 'tel:');
  expect(await launchURL(config, 'https://castova.example')).toBe(true);
  expect(await launchURL(config, 'tel:+91 98765 43210')).toBe(true);
  // Mail addresses may be opened, but this phone has nothing for them. That gives false, just like
  // the error thrown for the next address.
  expect(await launchURL(config, 'mailto:maya@castova.example')).toBe(false);
  expect(await launchURL(config, 'https://broken')).toBe(false);
  // After this, an empty list proves that the refused addresses did not even reach the phone.
  opened.length = 0;
  const refused = ['javascript:alert(1)', ' javascript:alert(1)', 'intent://scan/#Intent;end', 'file:///a', 'a', ''];
  for (const url of refused) expect(await launchURL(config, url), url).toBe(false);
  expect(opened).toEqual([]);
});

test('a message goes to WhatsApp with all its characters, and to the support by e-mail where there is none', async () => {
  // This phone opens mail only, so both WhatsApp attempts fail and the support falls back from its
  // number to its e-mail address.
  const { config, opened } = createConfig('mailto:');
  const support = { ...config, supportNumber: '+15550100', supportEmail: 'help@castova.example' };
  expect(await shareOnWhatsApp(config, 'Tea & 2+1 free')).toBe(false);
  expect(await shareOnWhatsApp(config, 'Hello world', '+91 98&text=x')).toBe(false);
  expect(await redirectToSupport(support)).toBe(true);
  // In the text a blank becomes "+", so a real plus has to be %2B. The "&" in the phone number is
  // encoded too, or it would start a second `text` parameter. The mail address uses %20, because a
  // plus would stay a plus there.
  expect(opened).toEqual([
    'whatsapp://send?text=Tea+%26+2%2B1+free',
    'whatsapp://send?text=Hello+world&phone=+91%2098%26text%3Dx',
    'whatsapp://send?text=Hello+I+need+help%21+%0A%0A&phone=+15550100',
    'mailto:help@castova.example?subject=Support&body=Hello%20I%20need%20help!%20%0A%0A',
  ]);
});

test('links of the web application lead to pages, links that only mention it do not', () => {
  const { config } = createConfig();
  const helper = new AppModule(config).get(DeepLinkHelper);
  const targetOf = (link: string) => {
    // The stream keeps its last value, so without this reset an ignored link would seem to lead
    // where the one before it led.
    helper.deepLinkStream.next(null);
    helper.handleCastovaDeepLink(link);
    const { type, identifier } = helper.deepLinkStream.value ?? {};
    return identifier ? `${type} ${identifier}` : type;
  };
  const app = 'https://app.castova.example';
  // The page may stand in the path or behind "#", and the first part of the path can be any shop
  // name. The identifier comes after the page, except in `abc/order`, where it comes before.
  const targets = {
    [`${app}/shop/orders/57?x=1`]: 'orders 57',
    [`${app}/#/orders/57?x=1`]: 'orders 57',
    [`${app}/mobile.html#/credits`]: 'credits',
    'https://castova.example/shop/reminders/4#top': 'reminders 4',
    'http://localhost:8080/shop/badges': 'badges',
    [`${app}/abc/order`]: 'order abc',
    'castova.example/shop/orders/57': 'orders 57',
    [`${app}/capital-tea/orders/57`]: 'orders 57',
    [`${app}/shop/settings/tags`]: 'tags',
    [`${app}/shop/products`]: 'products',
    [`${app}/shop/products/88/stock`]: 'stock-updated 88',
    [`${app}/shop/product/88`]: 'stock-updated 88',
    [`${app}/shop/tickets/open/12`]: 'tickets 12',
    [`${app}/shop/verify`]: 'verfiy-email',
    'open whatsapp': 'home',
  };
  for (const [link, target] of Object.entries(targets)) expect(targetOf(link), link).toBe(target);
  // Some of these lack the identifier that their page needs. `constructor` is a name that plain
  // objects inherit, so a careless lookup would find it. The last ones mention the right host but
  // belong to another.
  const ignored = [
    '',
    'shop/orders/57',
    app,
    `${app}/shop/orders`,
    `${app}/shop/orders/`,
    `${app}/shop/products/stock`,
    `${app}/shop/tickets/12`,
    `${app}/shop/settings/profile`,
    `${app}/shop/constructor`,
    `${app}/api/order/7`,
    'https://notcastova.example/shop/badges',
    'https://castova.example.evil.example/shop/badges',
    'https://evil.example/https://app.castova.example/shop/badges',
    'https://app.castova.example@evil.example/shop/badges',
  ];
  expect(ignored.filter(targetOf)).toEqual([]);
  // The host is right here, so the scheme has to be checked as well.
  expect(isProductLink(config, 'javascript://app.castova.example/%0aalert(1)')).toBe(false);
  expect(getScreenName(config, `${app}/#/store/orders?page=2`)).toBe('orders');
});

test('an invoice is saved under a name that stays in its folder', async () => {
  const { config } = createConfig();
  const nameOf = async (...[orderId, name, type]: [string, string, string]) => {
    // The download reports states as it goes on; the last one tells whether it was completed and
    // holds the file.
    const saved = await lastValueFrom(
      downloadInvoicePDF(config, 'https://castova.example/1.pdf', { orderId }, { name }, type),
    );
    return saved.state === 'completed' && saved.file.name;
  };
  expect(await nameOf('1001', 'My Shop', 'invoice')).toBe('my-shop_order_1001_invoice.pdf');
  expect(await nameOf('1001', '', '')).toBe('store_order_1001_.pdf');
  // Slashes, backslashes and line breaks each become a hyphen, so "../Café/" and its line break
  // turn into "..-café--" and the dots no longer lead out of the folder.
  expect(await nameOf('..\\1', '../Café/\n', 'a/4')).toBe('..-café--_order_..-1_a-4.pdf');
});

test('periods begin and end at midnight, also in weeks in which the clocks change', async () => {
  // The expected times hold only in this zone, where clocks change on March 8 and November 1,
  // 2026.
  await setZone('America/New_York');
  const periods = [
    ['yesterday', '2026-03-09T00:30', '2026-03-08T05:00:00Z', '2026-03-09T03:59:59Z', 'Mar 8'],
    ['today', '2026-11-01T23:30', '2026-11-01T04:00:00Z', '2026-11-02T04:59:59Z', 'Nov 1'],
    ['this_week', '2026-03-11T15:30', '2026-03-08T05:00:00Z', '2026-03-15T03:59:59Z', 'Mar 8-14'],
    ['this_week', '2026-04-04T23:59', '2026-03-29T04:00:00Z', '2026-04-05T03:59:59Z', 'Mar 29-4'],
    ['this_month', '2028-02-29T12:00', '2028-02-01T05:00:00Z', '2028-03-01T04:59:59Z', 'Feb 1-29'],
    ['this_year', '2026-07-01T12:00', '2026-01-01T05:00:00Z', '2027-01-01T04:59:59Z', '2026'],
  ] as const;
  for (const [period, time, start, end, text] of periods) {
    // A time without an offset is read in the local zone, so the zone has to be set before this
    // line.
    const now = new Date(time);
    expect(getDateTimesFor(period, now), time).toEqual({ startDate: new Date(start), endDate: new Date(end) });
    expect(getDateToDisplay(period, now, 'en')).toBe(text);
  }
  // A custom period has no dates of its own, and therefore no text.
  expect(getDateTimesFor('custom', new Date())).toEqual({ startDate: null, endDate: null });
  expect(getDateToDisplay('custom', new Date(), 'en')).toBe('');
});

test('times are told relative to now', () => {
  const now = new Date('2026-06-15T12:00');
  const [minute, hour, day] = [60, 3600, 86_400];
  // Each row gives an age in seconds. The steps are not plain rounding: 100 minutes are already 2
  // hours, but 47 hours are still one day. Months count about 30 days, so 200 days give 6.7 and
  // thus 7.
  const times = [
    [44, 'a moment ago'],
    [50, 'a minute ago'],
    [44.4 * minute, '44 minutes ago'],
    [89 * minute, 'about an hour ago'],
    [100 * minute, '2 hours ago'],
    [47 * hour, 'a day ago'],
    [29 * day, '29 days ago'],
    [59 * day, 'about a month ago'],
    [200 * day, '7 months ago'],
    [700 * day, 'about a year ago'],
    [1000 * day, '3 years ago'],
    [-3 * day, '3 days from now'],
  ] as const;
  // A negative age gives a time in the future.
  const before = (seconds: number) => new Date(now.getTime() - seconds * 1000);
  for (const [seconds, text] of times) expect(getRelativesTime(before(seconds), now, 'en')).toBe(text);
  // Unlike `getRelativesTime`, this function does not tell of the future: three days ahead count
  // as a moment ago.
  expect(getRelativeTime(before(-3 * day), now, 'en')).toBe('a moment ago');
  expect(getRelativesTime(before(47 * hour), now, 'fr')).toBe('il y a 1 jour');
  expect(getRelativesTime(before(-3 * day), now, 'pt')).toBe('em 3 dias');
  expect(getRelativeTime(now, now, 'es')).toBe('ahora');
});

test('a list that cannot be searched does not pretend to have found everything', () => {
  const request = { type: 1, search: 'fern' };
  // The query declares only `type`. Passing `search` as well must throw and name the operation,
  // since dropping it silently would return an unfiltered list.
  const [, variablesOf] = operation('query', 'tags', { type: 'Int' }, done)(request);
  expect(() => variablesOf(null)).toThrow('tags');
});

test('dates, amounts and colours are read and written as the service and the user know them', async () => {
  // The service's times may be in seconds or milliseconds, and both of these mean the same moment.
  // A number ten times larger than the milliseconds is refused.
  expect(convertToDateTime(1_700_000_000)).toEqual(convertToDateTime(1_700_000_000_000));
  expect(() => convertToDateTime(17_000_000_000_000)).toThrow('Epoch time: 17000000000000 ');
  const pattern = 'dd/MM/yyyy hh:mm:ss a';
  // Midnight and noon are both written as 12 and differ only in AM and PM.
  expect(formatDate(new Date('2026-02-01T00:05:09'), pattern)).toBe('01/02/2026 12:05:09 AM');
  expect(formatDate(new Date('2026-02-01T12:05:09'), pattern)).toBe('01/02/2026 12:05:09 PM');
  expect(formatDate(new Date('2026-12-01T13:05'), 'dd MMM yy', 'fr')).toBe('01 déc. 26');
  // Whole amounts lose their decimals, others get exactly two, and a missing amount counts as 0.
  expect([12, 12.5, 0.05, null].map(toStringAsFixedAndTrim)).toEqual(['12', '12.50', '0.05', '0']);
  expect([5, 1234].map((amount) => toRoundValue(amount, 'en'))).toEqual(['5.00', '1.23K']);
  // With eight digits the opacity comes first in the input but last in the CSS colour, so 80 moves
  // to the end. An empty text gives white.
  expect(['FF0000', '#1a2b3c', '#801A2B3C', ''].map(hexToColor)).toEqual([
    '#ff0000',
    '#1a2b3c',
    '#1a2b3c80',
    '#ffffff',
  ]);
  // The result contains both "+" and "/", which shows the standard alphabet instead of the one for
  // URLs, and four bytes need "==" as padding.
  expect(await convertToBase64(new Blob([new Uint8Array([251, 255, 0, 1])]))).toBe('+/8AAQ==');
  expect(await convertToBase64(new Blob([]))).toBe('');
  const { config } = createConfig();
  expect(await getDefaultCountry(config)).toBe('in');
  // A phone without a SIM country falls back to "us".
  config.phone.simCountry = async () => '';
  expect(await getDefaultCountry(config)).toBe('us');
});

test.each([
  ['1,250.00', 1250],
  ['-1,250,000.5', -1250000.5],
  ['40', 40],
  ['1,5', null],
  ['12 pieces', null],
  ['', null],
])('the service means %j as %j', (written, meant) => {
  expect(number.fromJson(written)).toBe(meant);
});
