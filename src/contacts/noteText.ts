import DOMPurify from 'dompurify';

const FORMATS = ['p', 'br', 'div', 'h1', 'h2', 'h3', 'b', 'strong', 'i', 'em', 'u', 's', 'ul', 'ol', 'li'];

/** A note as it can stand in a list: in nothing of it can anything run, load or be followed. */
export const toShownHtml = (note: string) => DOMPurify.sanitize(note, { ALLOWED_TAGS: FORMATS, ALLOWED_ATTR: [] });

/** What a note says, with each paragraph and list item on a line of its own. */
export function toPlainText(note: string) {
  const { body } = new DOMParser().parseFromString(DOMPurify.sanitize(note), 'text/html');
  for (const end of body.querySelectorAll('p, br, div, h1, h2, h3, li')) end.after('\n');
  for (const start of body.querySelectorAll('ul, ol')) start.before('\n');
  return body.textContent.replaceAll(/\s*\n\s*/g, '\n').trim();
}
