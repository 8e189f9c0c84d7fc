/*
 * Sends JSON requests in the name of the current session and turns the different forms of an error
 * answer into exceptions with one readable message. `send` controls the lifetime of a request,
 * `#send` does the exchange and judges the answer, and the helpers below read bodies of unknown
 * shape.
 */
import { defer, finalize, from, throwError, timeout, type Observable } from 'rxjs';
import { AppSingleton } from '../base/AppModule.ts';
import type { Json } from '../base/records.ts';
import { SessionExpirationHelper } from '../graphql/AppGraphQlClient.ts';
import { SessionRepo } from '../session/SessionRepo.ts';
import { NetworkException, NoInternetException, ServerConnectionException } from './NetworkException.ts';

/** How long the web application has for an answer. */
const PATIENCE = 20_000;

type Request = { readonly method?: 'GET' | 'POST' | 'PUT' | 'DELETE'; readonly body?: Json };

/** Sends requests to the product's web application. Every failure is a `NetworkException`. */
export class RestClient extends AppSingleton {
  /** The path goes on from the web application's address. The request is cancelled when nobody listens any more. */
  send(path: string, request: Request = {}): Observable<unknown> {
    // Each subscription sends a request of its own, with its own abort controller. The time limit
    // covers reading the session as well; when it runs out, unsubscribing triggers `finalize`,
    // which aborts the fetch.
    return defer(() => {
      const left = new AbortController();
      return from(this.#send(path, request, left.signal)).pipe(finalize(() => left.abort()));
    }).pipe(timeout({ first: PATIENCE, with: () => throwError(() => new ServerConnectionException()) }));
  }

  async #send(path: string, { method = 'GET', body }: Request, signal: AbortSignal) {
    const { config } = this.app;
    const session = await this.app.get(SessionRepo).getSession();
    const headers = { 'content-type': 'application/json', ...(session && { token: session.token }) };
    const init = { method, headers, body: body && JSON.stringify(body), signal };
    const response = await config.fetch(config.webAppUrl + path, init).catch(failed);
    const answer = parse(await response.text().catch(failed));
    const { data, error, errors } = isMap(answer) ? answer : ({} as Json);
    if (typeof error === 'string' && /Token expired|Invalid token/.test(error)) {
      // This is the session the request was sent with, which may no longer be the current one.
      void this.app.get(SessionExpirationHelper).refuse(session);
      throw new NetworkException(error);
    }
    if (isMap(data) && 'errors' in data) throw new NetworkException(firstText(data.errors));
    const message = firstText(errors);
    // A status outside 200 to 299 fails even without a message; undefined then selects the default
    // text of `NetworkException`.
    if (message || !response.ok) throw new NetworkException(message);
    return answer;
  }
}

const failed = () => {
  throw new NoInternetException();
};

const isMap = (value: unknown): value is Json => typeof value === 'object' && !!value && !Array.isArray(value);

/** The first of several messages, which may be listed by field. */
function firstText(errors: unknown) {
  // Only the first field counts: { name: ['is taken', 'too long'], email: ['bad'] } gives 'is
  // taken'. A plain list is wrapped here, so the next line takes its first entry.
  const [first] = isMap(errors) ? Object.values(errors) : [errors];
  const text: unknown = Array.isArray(first) ? first[0] : first;
  return typeof text === 'string' && text ? text : undefined;
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    // A body that isn't JSON, an empty one included, is passed on as text.
    return text;
  }
}
