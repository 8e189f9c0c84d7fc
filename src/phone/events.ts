import type { AnalyticsBrowser } from '@segment/analytics-next';
import type { EventProperties } from './Phone.ts';

/** In an object, since the client itself can be awaited. Without a key there is none. */
let client = Promise.resolve<{ analytics: AnalyticsBrowser } | null>(null);

/** Events go to the given address; nothing is fetched from anywhere else. */
export async function start(url: string, writeKey: string) {
  if (writeKey) client = load(url, writeKey);
  await client;
}

export async function identify(userId: string, traits: EventProperties) {
  await (await client)?.analytics.identify(userId, traits);
}

export async function group(groupId: string, traits: EventProperties) {
  await (await client)?.analytics.group(groupId, traits);
}

export async function track(event: string, properties: EventProperties) {
  await (await client)?.analytics.track(event, properties);
}

export async function screen(name: string, properties: EventProperties) {
  await (await client)?.analytics.screen(name, properties);
}

export async function reset() {
  await (await client)?.analytics.reset();
}

async function load(url: string, writeKey: string) {
  const { AnalyticsBrowser } = await import('@segment/analytics-next');
  const { protocol, host, pathname } = new URL(url);
  const apiHost = host + pathname.replace(/\/$/, '');
  const settings = {
    integrations: { 'Segment.io': { apiKey: writeKey, apiHost, protocol: protocol.slice(0, -1) } },
    metrics: { sampleRate: 0 },
  };
  const options = { useQueryString: false, disableClientPersistence: true }; // what it kept would outlive a logout
  return { analytics: AnalyticsBrowser.load({ writeKey, cdnSettings: settings }, options) };
}
