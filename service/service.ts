import type { IncomingMessage, ServerResponse } from 'node:http';
import { identify } from './access.ts';
import { mailbox, openSession, withEmail } from './features/accounts.ts';
import type { Handler } from './faults.ts';
import { webFonts } from './features/themes.ts';
import { createData, downloads, endpoints } from './schemas.ts';
import { translations } from './translations.ts';
import { webApp } from './webApp.ts';

type Received = { operation: string; variables: Record<string, unknown>; token?: string };

const ownPaths = new RegExp(
  `^/((survey/)?graphql(/open)?|items/tl_items|mails|webfonts/v1/webfonts|mobile.html|(${Object.keys(downloads).join('|')})/.+)$`,
);
const rootField = /(?:^\s*|\b(?:query|mutation)\b[^{]*)\{\s*(?:\w+\s*:\s*)?(\w+)/;

/** What was sent, as far as it can be read: an error here would show a part of it in the log. */
function read(body: unknown): { query?: string; variables?: Record<string, unknown> } {
  try {
    if (!(body instanceof FormData)) return JSON.parse(body as string) ?? {};
    const { query, variables } = read(body.get('operations'));
    const files = Object.entries<string[]>(JSON.parse(body.get('map') as string)).map(([field, [path]]) => [
      path!.replace('variables.', ''),
      body.get(field),
    ]);
    return { query, variables: { ...variables, ...Object.fromEntries(files) } };
  } catch {
    return {};
  }
}

/** A stand-in of the service with its own data. */
export function createService() {
  const data = createData();
  const received: Received[] = [];
  const handlers: { operation: string; handler: Handler }[] = [];

  function receive(request: Received, answer: () => Promise<Response>) {
    received.push(request);
    const handler = handlers.findLast(({ operation }) => operation === request.operation)?.handler;
    return handler ? handler(answer) : answer();
  }

  /** Runs up to the handler of its operation at once, so that requests are received in the order of their sending. */
  async function answer(url: URL, init: RequestInit = {}, origin?: string) {
    const { pathname, searchParams } = url;
    const token = new Headers(init.headers).get('Authorization')?.replace('Bearer ', '');
    if (pathname === '/items/tl_items')
      return receive({ operation: 'tl_items', variables: Object.fromEntries(searchParams), token }, () =>
        translations(searchParams),
      );
    if (pathname === '/mails') return mailbox(data, url.origin);
    if (pathname === '/mobile.html') return webApp();
    if (pathname === '/webfonts/v1/webfonts')
      return receive({ operation: 'webfonts', variables: Object.fromEntries(searchParams), token }, async () =>
        Response.json({ items: webFonts }),
      );
    const [, folder = '', path = ''] = /^\/(\w+)\/(.+)$/.exec(pathname) ?? [];
    if (downloads[folder]) return downloads[folder](path, data, searchParams);
    const endpoint = endpoints.get(pathname);
    if (!endpoint) return new Response('Not found', { status: 404 });
    if (init.method === 'OPTIONS') return endpoint.fetch(new Request(url, init), { data, origin, userId: 0 });
    const { query = '', variables = {} } = read(init.body instanceof Blob ? await init.body.text() : init.body);
    return receive({ operation: rootField.exec(query)?.[1] ?? '', variables, token }, async () => {
      const { userId = 0, error } = pathname === '/graphql' ? identify(data, token) : {};
      if (error) return Response.json({ error }, { status: 401 });
      const undeclared = Object.keys(variables).find((name) => !query.includes(`$${name}`));
      if (undeclared) return Response.json({ error: `${undeclared} isn't declared` }, { status: 400 });
      return endpoint.fetch(new Request(url, init), { data, origin, userId });
    });
  }

  return {
    data,
    /** What arrived, in this order. */
    received,
    /** Lets a handler stand between an operation, named by its root field, and its answer, until the result is called. */
    on(operation: string, handler: Handler) {
      const entry = { operation, handler };
      handlers.push(entry);
      return () => void handlers.splice(handlers.indexOf(entry), 1);
    },
    /** The token of a new session. */
    logIn: (email = 'maya@castova.example') => openSession(data, withEmail(data, email)!.id),
    /** Answers what a page would send over the network. */
    fetch: async (url: string | URL, init?: RequestInit): Promise<Response> => {
      const { signal } = init ?? {};
      signal?.throwIfAborted();
      const aborted = new Promise<never>((_, reject) => {
        signal?.addEventListener('abort', () => reject(signal.reason));
      });
      return Promise.race([answer(new URL(url, globalThis.location?.origin ?? 'http://localhost'), init), aborted]);
    },
    /** The same for requests to a server; those to other paths go on to `next`. */
    listener: async (request: IncomingMessage, response: ServerResponse, next: (error?: unknown) => void) => {
      const url = new URL(request.url!, `http://${request.headers.host}`);
      if (!ownPaths.test(url.pathname)) return next();
      try {
        const chunks: Buffer[] = [];
        for await (const chunk of request) chunks.push(chunk);
        const headers = new Headers(
          Object.entries(request.headersDistinct).map(([name, values]) => [name, values!.join()]),
        );
        const sent = new Response(Buffer.concat(chunks), { headers });
        const isForm = headers.get('Content-Type')?.startsWith('multipart/');
        if (isForm) headers.delete('Content-Type'); // the form is written anew
        const body = isForm ? await sent.formData() : (await sent.text()) || undefined;
        const answered = await answer(url, { method: request.method, headers, body }, url.origin);
        response.writeHead(answered.status, {
          'access-control-allow-origin': '*',
          ...Object.fromEntries(answered.headers),
        });
        response.end(Buffer.from(await answered.arrayBuffer()));
      } catch (error) {
        next(error);
      }
    },
  };
}
