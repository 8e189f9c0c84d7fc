/*
 * Answers with an HTML page whose script is the source text of `run`, called at once with the
 * credit packs as JSON. In the page, nothing is drawn until a port has arrived and a message on it
 * sets the token or reports a purchase; `receive` then calls `show`, which asks the service for
 * the businesses and fills `main`. The port, the token and the two elements are shared by the
 * inner functions, and errors from drawing or saving end up in the status line.
 */
import { packs } from './features/credits.ts';

/**
 * Runs in the page, so it can use nothing of this file. The application around the page hands it one end of a channel,
 * tells the session when it is asked, and buys credits.
 */
function run(creditPacks: typeof packs) {
  type Business = { id: string; name: string; credits: number; stores: { id: string }[] };
  // Undefined until the surrounding application hands over a port; `tell` drops its message until
  // then.
  let port: MessagePort | undefined;
  let token = '';
  const [status, main] = [document.querySelector('p')!, document.querySelector('main')!];

  // Properties are set before the children are appended, because setting textContent afterwards
  // would remove them: a label gets its text first, then its input.
  const make = (tag: string, properties: object, ...children: Node[]) => {
    const element = Object.assign(document.createElement(tag), properties);
    element.append(...children);
    return element;
  };
  const tell = (action: string, payload = {}) => port?.postMessage(JSON.stringify({ action, payload }));

  async function ask(query: string, variables = {}) {
    const headers = { 'Content-Type': 'application/json', Authorization: `Bearer ${token}` };
    const body = JSON.stringify({ query, variables });
    const response = await fetch('/graphql', { method: 'POST', headers, body });
    const { data, errors, error } = await response.json();
    // A request refused before GraphQL runs brings a single `error`, such as the 401 of the
    // service, while GraphQL itself sends a list of `errors`. The HTTP status isn't looked at.
    if (!data) throw new Error(errors?.[0].message ?? error);
    return data;
  }

  const credits = ({ credits: left }: Business) => [make('div', { textContent: `${left} credits left` })];

  async function colors({ id, stores }: Business) {
    // The keys serve as the fields of the query and as the names of the inputs, so the form data
    // has the shape of the mutation's input. The values are the labels.
    const fields = { primaryColor: 'Buttons and links', backgroundColor: 'Background' };
    // Ids arrive as strings, but the variables are declared as Int, which doesn't accept strings.
    // The first store exists because `show` leaves out businesses without one.
    const scope = { campaignId: Number(id), storeId: Number(stores[0]!.id) };
    const { storeTheme } = await ask(
      `query ($campaignId: Int, $storeId: Int) {
        storeTheme(campaignId: $campaignId, storeId: $storeId) { ${Object.keys(fields).join(' ')} }
      }`,
      scope,
    );
    const save = async (event: SubmitEvent) => {
      // Without this the browser would submit the form itself and load the page anew, losing the
      // port and the token. It has to come before the first await, while the event is still being
      // dispatched.
      event.preventDefault();
      const input = Object.fromEntries(new FormData(event.target as HTMLFormElement));
      await ask(
        `mutation ($campaignId: Int!, $storeId: Int, $input: StoreThemeInput!) {
          upsertStoreTheme(campaignId: $campaignId, storeId: $storeId, input: $input) { id }
        }`,
        { ...scope, input },
      );
      status.textContent = 'Saved';
    };
    const inputs = Object.entries(fields).map(([name, textContent]) =>
      make('label', { textContent }, make('input', { type: 'color', name, value: storeTheme?.[name] ?? '#ffffff' })),
    );
    // The handler returns nothing to wait for, so a failed save has to be caught here to be shown.
    const onsubmit = (event: SubmitEvent) => void save(event).catch(fail);
    return [make('form', { onsubmit }, ...inputs, make('button', { textContent: 'Save' }))];
  }

  const fail = (error: unknown) => (status.textContent = String(error));

  /** Shows the page that the address names, with a box for each of the user's businesses that has a store. */
  async function show() {
    const isCredits = location.hash === '#/credits';
    const buy = creditPacks.map(({ name, price, productId }) =>
      make('button', { textContent: `${name} for ₹${price}`, onclick: () => tell('credit-add', { productId }) }),
    );
    // Clears the previous drawing before the request. On the credits page the buttons are there at
    // once, and the sections appended later still appear above them through `order: -1` in the
    // style.
    main.replaceChildren(...(isCredits ? buy : []));
    const { campaigns } = await ask('{ campaigns { data { id name credits stores { id } } } }');
    for (const business of (campaigns.data as Business[]).filter(({ stores }) => stores.length)) {
      // Themes are fetched one after another, so the sections keep the order of the businesses.
      const content = isCredits ? credits(business) : await colors(business);
      main.append(make('section', {}, make('h2', { textContent: business.name }), ...content));
    }
  }

  /** What the page itself said comes back, too. */
  function receive({ data }: MessageEvent<string>) {
    // Other actions end in the `return`. That includes the page's own 'credit-add' and
    // 'get-castova-mobile' when they come back, which would otherwise cause a redraw. After a
    // purchase, the redraw fetches the new number of credits.
    const { action, payload } = JSON.parse(data);
    if (action === 'castova-mobile') token = payload.token;
    else if (action === 'credit-buy-success') status.textContent = 'Thank you! The credits are yours.';
    else if (action === 'credit-buy-error') status.textContent = payload;
    else return;
    show().catch(fail);
  }

  addEventListener('message', ({ data, ports: [given] }) => {
    if (data !== 'capturePort' || !given) return;
    port = given;
    // Assigning `onmessage` also starts the port, which addEventListener wouldn't do. It is set
    // before the session is asked for, so the answer finds its receiver.
    port.onmessage = receive;
    tell('get-castova-mobile');
  });
}

/** The pages of the product's web application that open inside this one. They need an origin of their own. */
export const webApp = () =>
  new Response(
    `<!doctype html>
    <html lang="en">
      <meta charset="utf-8">
      <meta name="viewport" content="width=device-width">
      <title>Castova</title>
      <style>
        body { margin: 16px; font: 16px sans-serif; color: #1f2937 }
        h2 { margin: 0; font-size: 18px }
        main, section, form { display: grid; gap: 12px }
        section { order: -1; padding: 16px; border: 1px solid #e5e7eb; border-radius: 8px }
        label { display: flex; justify-content: space-between; align-items: center }
        button { padding: 14px; border: 0; border-radius: 8px; background: #0f766e; color: #fff; font: inherit }
      </style>
      <p role="status"></p>
      <main></main>
      <script>(${String(run)})(${JSON.stringify(packs)})</script>
    </html>`,
    { headers: { 'Content-Type': 'text/html' } },
  );
