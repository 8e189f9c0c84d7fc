import { Extension, Mark, Node, type Attribute } from '@tiptap/react';

/** The blocks and formats that the editor knows. */
const BLOCKS = 'p, h1, h2, h3, h4, h5, h6, ul, ol, li, blockquote, hr, pre:not(:has(:not(code)))';
const FORMATS = 'b:not([style*=normal]), strong, i, em, u, s, del, strike';
/** What stands around words or blocks, and has no look of its own. */
const FRAMES = 'div, section, article, header, footer, main, aside, nav, address, center, dl, dt, dd';
/** What it can't draw, between blocks and among words. */
const BLOCK_BOXES = 'table, figure, details, form, fieldset, pre';
const BOXES =
  'img, picture, svg, math, video, audio, canvas, iframe, object, embed, map, input, select, textarea, button, style';

/** What the editor calls its blocks. */
const BLOCK_NAMES = 'paragraph heading bulletList orderedList listItem blockquote codeBlock horizontalRule'.split(' ');

/** Formats that may be written as a style, and the elements by which the editor knows them. */
const STYLES = [
  ['font-weight', /^(bold|[6-9]00)/, 'b'],
  ['font-style', /italic/, 'i'],
  ['text-decoration', /underline/, 'u'],
  ['text-decoration', /line-through/, 's'],
] as const;

const LOOKS: Partial<Record<string, string>> = {
  a: 'color: var(--primary)',
  mark: 'background-color: yellow',
  code: 'font-family: monospace',
  sub: 'vertical-align: sub; font-size: smaller',
  sup: 'vertical-align: super; font-size: smaller',
};

/**
 * What a note has that the editor doesn't know: pictures, tables, colours, links, classes and more. The editor gets only
 * their keys, and what it makes of the note gets them back. They never stand in the page, where they could run or load.
 */
export class NoteParts {
  readonly #parts = new Map<string, Element>();

  /** The note as the editor gets it. */
  takeOut(note: string) {
    const { template, elements } = parse(note, '*');
    for (const element of elements) if (template.content.contains(element)) this.#takeOut(element);
    // Only from behind a box can it be deleted.
    if (template.content.lastElementChild?.matches('div[data-box]'))
      template.content.append(document.createElement('p'));
    return template.innerHTML;
  }

  /** The editor's note as it is saved. One that the editor hasn't changed stays as it is. */
  putBack(note: string) {
    const { template, elements } = parse(note, '[data-part], [data-box]');
    for (const element of elements) {
      const { part, box } = element.dataset;
      const original = this.#parts.get(part ?? box!);
      if (!original) continue;
      if (box) element.replaceWith(original.cloneNode(true));
      else if (element.matches('span')) replace(element, original.cloneNode() as Element);
      else takeAttributes(element, original);
    }
    return elements.length ? template.innerHTML : note;
  }

  /** Teaches the editor to keep the keys. A box is called by the given name. */
  extensions = (boxName: string) => {
    /** What was copied from another note has keys that this one doesn't know. */
    const isKnown = (key = '') => this.#parts.has(key);
    const part: Attribute = {
      default: null,
      parseHTML: ({ dataset }) => (isKnown(dataset.part) ? dataset.part : null),
      renderHTML: ({ part: key }) => key && { 'data-part': key, style: this.#lookOf(key) },
    };
    const box = (name: string, group: 'block' | 'inline', tag: string) =>
      Node.create({
        name,
        group,
        inline: group === 'inline',
        atom: true,
        selectable: false, // else the next key would replace it
        addAttributes: () => ({
          box: { parseHTML: ({ dataset }) => dataset.box, renderHTML: ({ box: key }) => ({ 'data-box': key }) },
        }),
        parseHTML: () => [{ tag: `${tag}[data-box]`, getAttrs: ({ dataset }) => isKnown(dataset.box) && null }],
        renderHTML: ({ HTMLAttributes }) => [tag, { ...HTMLAttributes, role: 'img', 'aria-label': boxName }],
      });
    return [
      Extension.create({
        name: 'parts',
        addGlobalAttributes: () => [{ types: BLOCK_NAMES, attributes: { part } }],
      }),
      Mark.create({
        name: 'part',
        excludes: '', // they can stand in each other
        addAttributes: () => ({ part }),
        parseHTML: () => [{ tag: 'span[data-part]', getAttrs: ({ dataset }) => isKnown(dataset.part) && null }],
        renderHTML: ({ HTMLAttributes }) => ['span', HTMLAttributes, 0],
      }),
      Node.create({
        name: 'frame',
        group: 'block',
        content: 'block+',
        addAttributes: () => ({ part }),
        parseHTML: () => [{ tag: 'div[data-part]' }],
        renderHTML: ({ HTMLAttributes }) => ['div', HTMLAttributes, 0],
      }),
      box('blockBox', 'block', 'div'),
      box('inlineBox', 'inline', 'span'),
    ];
  };

  #takeOut(element: HTMLElement) {
    const make = (tag: string) => element.ownerDocument.createElement(tag);
    if (element.matches('br, pre > code')) return;
    if (element.matches('script')) element.remove();
    else if (element.matches(BLOCKS)) this.#takeOutAttributes(element);
    else if (element.matches(FRAMES)) {
      if (element.matches('center')) element.setAttribute('align', 'center');
      const hasBlocks = element.querySelector([BLOCKS, FRAMES, BLOCK_BOXES].join());
      this.#takeOutAttributes(replace(element, takeAttributes(make(hasBlocks ? 'div' : 'p'), element)));
    } else if (element.matches(`${BLOCK_BOXES}, ${BOXES}`)) {
      const box = make(element.matches(BLOCK_BOXES) ? 'div' : 'span');
      box.dataset.box = this.#keep(element);
      element.replaceWith(box);
    } else if (!element.matches(FORMATS)) this.#takeOutFormat(element, make);
    else if (element.attributes.length) {
      const inner = takeAttributes(make('span'), element);
      takeAttributes(element, make('span'));
      wrapContent(element, inner);
      this.#takeOutFormat(inner, make);
    }
  }

  #takeOutFormat(element: HTMLElement, make: (tag: string) => HTMLElement) {
    const style = styleOf(element);
    const known = STYLES.filter(([name, pattern]) => pattern.test(style.getPropertyValue(name)));
    for (const [, , tag] of known) wrapContent(element, make(tag));
    for (const [name] of known) style.removeProperty(name);
    if (known.length) element.setAttribute('style', style.cssText);
    if (!element.getAttribute('style')) element.removeAttribute('style');
    if (!element.attributes.length && element.matches('span, font')) element.replaceWith(...element.childNodes);
    else {
      const span = make('span');
      span.dataset.part = this.#keep(element);
      replace(element, span);
    }
  }

  #takeOutAttributes(element: HTMLElement) {
    if (!element.attributes.length) return;
    const part = this.#keep(element.cloneNode() as Element);
    for (const name of element.getAttributeNames()) if (name !== 'start') element.removeAttribute(name);
    element.dataset.part = part;
  }

  #keep(part: Element) {
    const key = crypto.randomUUID();
    this.#parts.set(key, part);
    return key;
  }

  /** How the editor shows a part, as far as it can. */
  #lookOf(key: string) {
    const part = this.#parts.get(key)!;
    const { color, backgroundColor, textAlign } = styleOf(part);
    const { style } = document.createElement('span');
    style.cssText = LOOKS[part.localName] ?? '';
    style.color = color || part.getAttribute('color') || style.color;
    style.backgroundColor = backgroundColor || style.backgroundColor;
    style.textAlign = textAlign || (part.getAttribute('align') ?? '');
    return style.cssText;
  }
}

/** The elements of a note, in a document of their own, in which nothing runs or loads. */
function parse(note: string, selector: string) {
  const template = document.createElement('template');
  template.innerHTML = note;
  return { template, elements: template.content.querySelectorAll<HTMLElement>(selector) };
}

function replace<Other extends Element>(element: Element, other: Other) {
  other.append(...element.childNodes);
  element.replaceWith(other);
  return other;
}

function wrapContent(element: Element, wrapper: Element) {
  wrapper.append(...element.childNodes);
  element.append(wrapper);
}

/** Gives an element the attributes of another one, in place of its own. */
function takeAttributes<Taker extends Element>(element: Taker, other: Element) {
  for (const name of element.getAttributeNames()) element.removeAttribute(name);
  for (const attribute of other.attributes) element.setAttributeNode(attribute.cloneNode() as Attr);
  return element;
}

/** The element's own style, which a built page wouldn't read from its attribute. */
function styleOf(element: Element) {
  const { style } = document.createElement('span');
  style.cssText = element.getAttribute('style') ?? '';
  return style;
}
