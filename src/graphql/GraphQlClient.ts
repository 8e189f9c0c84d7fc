import { defer, finalize, from, map, tap, throwError, timeout, type Observable } from 'rxjs';
import { AppException, NoAnswerException, RefusalException } from '../base/AppException.ts';
import { AppLocalizations } from '../base/AppLocalizations.ts';
import { AppSingleton } from '../base/AppModule.ts';
import { Backoff } from '../base/Backoff.ts';
import type { Json } from '../base/records.ts';
import { UnwrittenException } from '../phone/UnwrittenException.ts';
import type { Session } from '../session/SessionRepo.ts';

type Answer = { data?: Json | null; errors?: { message: string; extensions?: Json }[] };
/** The variables of a document, or what makes them for the session in which it is sent. */
export type Variables = Json | ((session: Session | null) => Json);

export const LOAD_FAILED = 'Failed to load data, try again';
export const UPDATE_FAILED = 'Failed to update data, try again';
const NO_ANSWER = 'Server not responding please go back and try again.';

/** The answers of a service that is too busy: they say nothing about what was asked. */
const BUSY: readonly number[] = [429, 503];

/** What the phone's own client says when a request has failed, unless it couldn't even reach the service. */
const PERHAPS_SENT = /^(?!UnknownHost|Connect|NoRouteToHost)\w+Exception$/;

/** How a change differs from most others. */
export type ChangeOptions = {
  /** How long it may take. */
  seconds?: number;
  /** Sent again, it would make the same thing once more. */
  makesNew?: boolean;
  /** Nobody hears of it by itself: it only prepares another change, or is about nothing that is shown. */
  isQuiet?: boolean;
  /** The page where it is made shows it by itself: before the answer, so that no load waits for it, or after. */
  shown?: 'before' | 'after';
};

/** Makes the error of a request that has no answer which can be read. */
type Lost = (message: string) => AppException;

/** Sends GraphQL documents to an endpoint of the service. Every failure is an `AppException`. */
export abstract class GraphQlClient extends AppSingleton {
  protected readonly backoff = this.app.get(Backoff);
  protected abstract readonly url: string;
  protected abstract offlineText(): string;

  /** In whose name a request goes out. */
  protected getSession(): Promise<Session | null> {
    return Promise.resolve(null);
  }

  /** Learns of every refused request, and of an answer that is no GraphQL, such as the page of a proxy. */
  protected onRefused(_answer: string, _session: Session | null) {}

  /** What is said when nobody knows whether a change was made. `message` says why. */
  protected noAnswerText(message: string, _change: ChangeOptions) {
    return message;
  }

  /** Loads data. The request is cancelled when nobody listens any more. */
  queryString(document: string, variables: Variables = {}, isTimed = true): Observable<Json | null> {
    const lost: Lost = (message) => new AppException(message);
    return defer(() => {
      const left = new AbortController();
      return from(this.#send(document, variables, LOAD_FAILED, lost, left.signal, isTimed)).pipe(
        finalize(() => left.abort()),
      );
    }).pipe(
      within(60),
      tap({
        error: (error) => {
          if (error instanceof AppException && !(error instanceof RefusalException)) this.backoff.pause('failed');
        },
      }),
    );
  }

  /** Changes data, and reads the answer. The request goes on even when nobody waits for that. */
  mutateString<T>(
    document: string,
    variables: Variables,
    read: (answer: Json | null) => T,
    change: ChangeOptions = {},
  ): Observable<T> {
    const lost: Lost = (message) =>
      change.isQuiet ? new AppException(message) : new NoAnswerException(this.noAnswerText(message, change));
    const readOrLose = (answer: Json | null) => {
      try {
        return read(answer);
      } catch (error) {
        const isNothing = !Object.values(answer ?? {})[0]; // the service has changed nothing, and doesn't say why
        if (isNothing || error instanceof AppException) throw error;
        console.error(error);
        throw lost(UPDATE_FAILED);
      }
    };
    return defer(() => this.#send(document, variables, UPDATE_FAILED, lost)).pipe(
      within(change.seconds ?? 60, lost),
      map(readOrLose),
    );
  }

  async #send(query: string, given: Variables, failed: string, lost: Lost, signal?: AbortSignal, isTimed = true) {
    const endTrace = this.#startTrace(isTimed ? query : '');
    const session = await this.getSession();
    const variables = typeof given === 'function' ? given(session) : given;
    const response = await this.#post(bodyOf(query, variables), session, lost, signal);
    const answer = parse(response.text);
    const isRefused = !response.ok || !answer;
    if (isRefused) this.onRefused(response.text, session);
    const { status } = response;
    const Refusal = BUSY.includes(status) ? AppException : RefusalException;
    const [error] = answer?.errors ?? [];
    if (error) throw new Refusal(messageOf(error) || failed, fieldMessages(error.extensions));
    if (isRefused) throw status >= 400 && status < 500 ? new Refusal(failed) : lost(failed);
    void endTrace.then((end) => end());
    return answer.data ?? null;
  }

  async #post(body: string | Blob | FormData, session: Session | null, lost: Lost, signal?: AbortSignal) {
    const headers = {
      ...(!(body instanceof FormData) && { 'content-type': 'application/json' }), // a form brings its own
      accept: 'application/json',
      ...(session && { authorization: `Bearer ${session.token}` }),
    };
    const isOnline = this.app.config.phone.presence.isOnline(); // without a network, nothing is sent
    try {
      const response = await this.app.config.fetch(this.url, { method: 'POST', headers, body, signal });
      const { ok, status } = response;
      if (BUSY.includes(status)) this.backoff.pause('all', retryAfter(response.headers));
      else if (status >= 500) this.backoff.pause('failed');
      return { ok, status, text: await response.text() };
    } catch (error) {
      if (error instanceof UnwrittenException)
        throw new AppException(this.app.get(AppLocalizations).translate('common_text_file_not_written'));
      // Some phones say so long after there is one again, but their own client tells why it has failed.
      const isSent = isOnline || PERHAPS_SENT.test(String((error as { code?: unknown }).code));
      throw isSent ? lost(this.offlineText()) : new AppException(this.offlineText());
    }
  }

  /** Measures how long the service takes. Requests that fail are not counted. */
  async #startTrace(document: string) {
    const name = rootFieldOf(document);
    const none = () => {};
    return name ? this.app.config.phone.screens.startTrace(name).catch(() => none) : none;
  }
}

/**
 * The JSON of a request. Files among the variables are never read into memory as a whole: the text in a blob is put into
 * its place by the browser, and a file that is given as the entry of a form makes the request a form with that entry.
 */
function bodyOf(query: string, variables: Json): string | Blob | FormData {
  const gap = crypto.randomUUID();
  const texts: Blob[] = [];
  const entries: [field: string, file: FormDataEntryValue, path: string][] = [];
  const json = JSON.stringify({ query, variables }, (name, value: unknown) => {
    // What was typed and is no number must not go out as null, which would mean something else.
    if (Number.isNaN(value)) throw new TypeError(`Expected a number for ${name}`);
    if (value instanceof Blob) return texts.push(value) && gap;
    if (!(value instanceof FormData)) return value;
    for (const [field, file] of value) entries.push([field, file, `variables.${name}`]);
    return null;
  });
  if (texts.length) return new Blob(json.split(gap).flatMap((piece, index) => [piece, texts[index] ?? '']));
  if (!entries.length) return json;
  const form = new FormData();
  form.set('operations', json);
  form.set('map', JSON.stringify(Object.fromEntries(entries.map(([field, , path]) => [field, [path]]))));
  for (const [field, file] of entries) form.set(field, file);
  return form;
}

/** The first field that a document asks for. */
const rootFieldOf = (document: string) => /{\s*(\w+)/.exec(document)?.[1];

/** How many seconds a service wants to be left alone. It may name a time instead, by its own clock: the phone's may be wrong. */
function retryAfter(headers: Headers) {
  const asked = headers.get('retry-after') ?? '';
  const isTime = Number.isNaN(Number(asked));
  return Math.max(0, isTime ? (Date.parse(asked) - Date.parse(headers.get('date') ?? '')) / 1000 : Number(asked)) || 0;
}

/** Gives up when the service doesn't answer in time. */
export const within = <T>(seconds: number, lost: Lost = (message) => new AppException(message)) =>
  timeout<T, Observable<never>>({ first: seconds * 1000, with: () => throwError(() => lost(NO_ANSWER)) });

/** Nothing when a text is no GraphQL answer. */
function parse(text: string): Answer | undefined {
  try {
    const answer: Answer | null = JSON.parse(text);
    return answer?.data === undefined && !Array.isArray(answer?.errors) ? undefined : (answer ?? undefined);
  } catch {
    return undefined;
  }
}

const isTexts = (value: unknown): value is string[] => Array.isArray(value) && typeof value[0] === 'string';

/** The service may put a better message than the error's own in front of its details. */
function messageOf({ message, extensions }: { message: string; extensions?: Json }) {
  const [first] = Object.values(extensions ?? {});
  return isTexts(first) ? first[0]! : message;
}

/** The first message of each field, when the service lists messages by field. */
const fieldMessages = (extensions: Json = {}): Record<string, string> =>
  Object.fromEntries(
    Object.entries(extensions).flatMap(([name, messages]) => (isTexts(messages) ? [[name, messages[0]!]] : [])),
  );
