/** What stands between an operation and its answer. */
export type Handler = (answer: () => Promise<Response>) => Promise<Response>;

/** Refuses the operation, as a form is refused when there are messages by field. */
export const refuse =
  (message: string, fields?: Record<string, string[]>): Handler =>
  async () =>
    Response.json({ data: null, errors: [{ message, extensions: fields }] });

/** Loses the connection. */
export const drop = (): Handler => async () => {
  throw new TypeError('Failed to fetch');
};

/** Does what was asked, and loses the answer on its way through a proxy. */
export const lose = (): Handler => async (answer) => {
  await answer();
  return new Response('<h1>Gateway Timeout</h1>', { status: 504 });
};

/** Answers at once, but the answer is on its way until then. */
export const delay =
  (until: Promise<unknown>): Handler =>
  async (answer) => {
    const response = await answer();
    await until;
    return response;
  };

/** Answers something that isn't GraphQL. */
export const reply =
  (status: number, text: string, headers: Record<string, string> = {}): Handler =>
  async () =>
    new Response(text, { status, headers });
