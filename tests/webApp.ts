import type { Session } from '../src/session/SessionRepo.ts';
import type { Setup } from './openApp.tsx';

/** Lets the pages of the web application come from the network, where they have an origin of their own. */
export function webAppHost({ config }: Setup) {
  config.developmentHost = `web.localhost:${location.port}`;
}

/** A session with the service that these pages talk to, which isn't that of the test. */
export async function logInToWebApp() {
  const input = { email: 'maya@castova.example', password: 'castova-demo' };
  const query = 'mutation ($input: LoginInput!) { login(input: $input) { token user { id email } } }';
  const body = JSON.stringify({ query, variables: { input } });
  const response = await fetch('/graphql/open', {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body,
  });
  return (await response.json()).data.login as Session;
}
