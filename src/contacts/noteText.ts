import DOMPurify from 'dompurify';

const FORMATS = 'p br div h1 h2 h3 b strong i em u s ul ol li table tbody tr th td'.split(' ');
const MEDIA = ['img', 'svg', 'video', 'audio', 'iframe'];

/**
 * A note as it can stand in a list: in nothing of it can anything run, load or be followed. In the place of
 * a picture or a film stands a word for it.
 */
export function toShownHtml(note: string, picture: string, media: string) {
  const allowed = { ALLOWED_TAGS: [...FORMATS, ...MEDIA], ALLOWED_ATTR: ['start'] }; // "12. MG Road" begins a list
  const shown = DOMPurify.sanitize(note, { ...allowed, RETURN_DOM: true })!;
  for (const place of shown.querySelectorAll(MEDIA.join())) {
    const word = document.createElement('mark');
    word.textContent = place.matches('img, svg') ? picture : media;
    place.replaceWith(word);
  }
  return shown.innerHTML;
}

/** Whether there is a text in a note, or anything else to see. In the editor, a box stands for that. */
export const saysAnything = (note: string) =>
  !!toPlainText(note) || new RegExp(`<(${MEDIA.join('|')}|table|\\w+ data-box)\\b`, 'i').test(note);

/** What a note says, with each paragraph, list item and table row on a line of its own. */
export function toPlainText(note: string) {
  const { body } = new DOMParser().parseFromString(DOMPurify.sanitize(note), 'text/html');
  for (const end of body.querySelectorAll('p, br, div, h1, h2, h3, li, tr')) end.after('\n');
  for (const start of body.querySelectorAll('ul, ol')) start.before('\n');
  for (const cell of body.querySelectorAll('th, td')) cell.after(' ');
  return body.textContent.replaceAll(/\s*\n\s*/g, '\n').trim();
}
