import type { Context } from './feature.ts';

/** The address of a page outside of the application. Over the network, the stand-in has a small one in its place. */
export const pageAt = (site: 'help' | 'shop', path: string, { origin }: Context) =>
  origin ? `${origin}/${site}/${path}` : `https://${site}.castova.example/${path}`;

/** A small web page with these lines. An address in them is a link. */
export function webPage(title: string, ...lines: string[]) {
  const [heading, ...rest] = [title, ...lines].map((text) =>
    text
      .replaceAll('&', '&amp;')
      .replaceAll('<', '&lt;')
      .replaceAll(/https?:[^\s"]+/g, '<a href="$&">$&</a>'),
  );
  return new Response(
    `<!doctype html>
    <html lang="en">
      <meta charset="utf-8">
      <meta name="viewport" content="width=device-width">
      <title>Castova</title>
      <body style="max-width: 600px; margin: 32px auto; padding: 0 16px; font: 16px/1.5 sans-serif; color: #1f2937">
      <h1>${heading}</h1>
      ${rest.map((line) => `<p>${line}</p>`).join('')}
    </html>`,
    { headers: { 'Content-Type': 'text/html' } },
  );
}
