import { map, type Observable } from 'rxjs';
import { AppException } from '../base/AppException.ts';
import { LoginSingleton } from '../base/AppModule.ts';
import { News } from '../base/News.ts';
import { toInt, type Json, type Reader } from '../base/records.ts';
import type { Session } from '../session/SessionRepo.ts';
import { AppGraphQlClient } from './AppGraphQlClient.ts';
import { AppOpenGraphQlClient } from './AppOpenGraphQlClient.ts';
import type { ChangeOptions, Variables } from './GraphQlClient.ts';
import { operation, type Arguments, type ValuesOf } from './operations.ts';
import { RunningChanges } from './RunningChanges.ts';

/** How many seconds a change may take that brings a file: a video needs them on a slow network. */
export const UPLOAD_SECONDS = 600;

/**
 * Base of the features' sources. A document has one root field, whose value is read. Its variable `campaignId`, if it
 * has one, is the business of the session in which it is sent.
 */
export abstract class GraphQlSource extends LoginSingleton {
  readonly #client = this.login.app.get(AppGraphQlClient);
  /** Where the documents go that need no login. */
  protected readonly openClient = this.login.app.get(AppOpenGraphQlClient);
  /** What is loaded here follows these changes. Two sources of the same data share them. */
  readonly changes: RunningChanges = new RunningChanges(this.login.get(News));
  #isOver = false;

  /**
   * Makes what asks the service for something, from the name of its operation, its arguments and its answer. It isn't timed
   * where that would mix with the figure of another one.
   */
  protected asks = <const All extends Arguments, T>(
    name: string,
    all: All,
    answer: Reader<T>,
    { isTimed = true } = {},
  ) => {
    const request = operation('query', name, all, answer);
    return (values: ValuesOf<All>) => this.query(...request(values), answer, isTimed);
  };

  /** The same for an operation that also does something, such as sending a file by e-mail: it goes out only once. */
  protected asksOnce = <const All extends Arguments, T>(name: string, all: All, answer: Reader<T>) => {
    const request = operation('query', name, all, answer);
    return (values: ValuesOf<All>) => this.#ask(...request(values), rootField(answer));
  };

  /** The same for a change. An item that is saved without an id is a new one. */
  protected sends = <const All extends Arguments, T>(
    name: string,
    all: All,
    answer: Reader<T>,
    change?: ChangeOptions,
  ) => {
    const request = operation('mutation', name, all, answer);
    return (values: ValuesOf<All>) =>
      this.mutate(...request(values), answer, {
        makesNew: makesNew(name, all, values as Json),
        shown: /^reorder/i.test(name) ? 'after' : undefined,
        ...change,
      });
  };

  /** What asks for something that needs no login. */
  protected openAsks = <const All extends Arguments, T>(name: string, all: All, answer: Reader<T>) => {
    const request = operation('query', name, all, answer);
    return (values: ValuesOf<All>) => this.openQuery(...request(values), answer);
  };

  /** What changes something that needs no login. */
  protected openSends = <const All extends Arguments, T>(name: string, all: All, answer: Reader<T>) => {
    const request = operation('mutation', name, all, answer);
    return (values: ValuesOf<All>) => this.openClient.mutateString(...request(values), rootField(answer));
  };

  protected query = <T>(document: string, variables: Variables, answer: Reader<T>, isTimed?: boolean): Observable<T> =>
    this.#load(document, variables, rootField(answer), isTimed);

  /** The same for a document with several root fields: the whole answer is read. */
  protected queryAll = <T>(document: string, variables: Variables, { fromJson }: Reader<T>): Observable<T> =>
    this.#load(document, variables, fromJson);

  #load = <T>(document: string, variables: Variables, read: (answer: Json | null) => T, isTimed?: boolean) =>
    this.changes.settled(this.#ask(document, variables, read, isTimed));

  #ask = <T>(document: string, variables: Variables, read: (answer: Json | null) => T, isTimed?: boolean) =>
    this.#client.queryString(document, this.#complete(document, variables), isTimed).pipe(
      map((answer) => {
        try {
          return read(answer);
        } catch (error) {
          throw Object.values(answer ?? {}).includes(null) ? this.login.get(News).gone() : error;
        }
      }),
    );

  protected mutate = <T>(
    document: string,
    variables: Variables,
    answer: Reader<T>,
    change: ChangeOptions = {},
  ): Observable<T> => {
    const sent = this.#client.mutateString(document, this.#complete(document, variables), rootField(answer), change);
    if (change.isQuiet) return sent;
    return this.changes.follow(sent, {
      isWaitedFor: !change.seconds && change.shown !== 'before', // what takes long is the upload of a video
      isShown: !!change.shown,
    });
  };

  /** Follows what another source changes in the same data. */
  protected follows = <T>(change: Observable<T>) => this.changes.follow(change, { isWaitedFor: true, isShown: false });

  /** The same for documents that need no login. */
  protected openQuery = <T>(document: string, variables: Variables, answer: Reader<T>): Observable<T> =>
    this.openClient.queryString(document, variables).pipe(map(rootField(answer)));

  /** What was still to be sent when the login ended must not go out in the name of the next user. */
  dispose() {
    this.#isOver = true;
  }

  #complete(document: string, variables: Variables) {
    return (session: Session | null): Json => {
      if (this.#isOver) throw new AppException('Failed to load data, try again');
      const given = typeof variables === 'function' ? variables(session) : variables;
      return document.includes('$campaignId') ? { campaignId: toInt(session?.business.id), ...given } : given;
    };
  }
}

const rootField =
  <T>({ fromJson }: Reader<T>) =>
  (answer: Json | null) =>
    fromJson(Object.values(answer ?? {})[0]);

/** Whether a change would make another item each time that it is sent: what is new has no id yet. */
function makesNew(name: string, all: Arguments, values: Json) {
  const idOf = ({ id, input, variantId }: Json): unknown => id ?? variantId ?? (input && idOf(input as Json));
  const type = idOf(all);
  return /^(add|insert)/.test(name) || (typeof type === 'string' && type.startsWith('Int') && !idOf(values));
}
