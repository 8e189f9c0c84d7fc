/** Draws what the demo stores sell. Every picture is 200 × 200 and stands on a line at 184. */

const grounds = ['#e4efe2', '#f7ecd9', '#e0ecf2', '#f7e4df', '#ebe7f4', '#eef1d6'];
const pots = ['#c8693f', '#f4f1ea', '#4b6a78', '#dba53f', '#d99c97', '#39705f'];
const greens = ['#2f7d4f', '#57a35f', '#1f6650', '#6fae52', '#3c8c73'];
const petals = ['#e8567c', '#f2994a', '#8e63ce', '#f4c542', '#d64545', '#5b8def'];
const [shade, light, wood, steel] = ['#0000001f', '#ffffff59', '#b98450', '#8d9ba6'];

/** The entries of a list come round again. */
const at = (colors: readonly string[], index: number) => colors[index % colors.length]!;

const shape = (d: string, fill = 'currentColor') => `<path d="${d}" fill="${fill}"/>`;
const line = (d: string, width: number, color = 'currentColor') =>
  `<path d="${d}" fill="none" stroke="${color}" stroke-width="${width}" stroke-linecap="round"/>`;
const dot = (x: number, y: number, radius: number, fill = 'currentColor') =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}"/>`;
const box = (x: number, y: number, width: number, height: number, fill = 'currentColor', round = 4) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${round}" fill="${fill}"/>`;

/** A part that is drawn several times: at x, y, turned by an angle, in a size and a colour of its own. */
const copies = (
  id: string,
  part: string,
  all: readonly (readonly [x: number, y: number, angle?: number, size?: number, color?: string])[],
) =>
  `<defs><g id="${id}">${part}</g></defs>` +
  all
    .map(
      ([x, y, angle = 0, size = 1, color = '']) =>
        `<use href="#${id}" color="${color}" transform="translate(${x} ${y})rotate(${Math.round(angle)})scale(${size})"/>`,
    )
    .join('');

/** Leaves that grow from one point, the middle ones in front. The outer ones have `size`. */
const fan = (part: string, count: number, spread: number, colors: readonly string[], size = 0.85, y = 134) =>
  copies(
    'leaf',
    part,
    Array.from({ length: count }, (_, index) => {
      const side = (index % 2 ? -1 : 1) * (1 - Math.floor(index / 2) / ((count - 1) / 2));
      return [100, y, side * spread, 1 - Math.abs(side) * (1 - size), at(colors, Math.floor((index + 1) / 2))] as const;
    }),
  );

/** A leaf that grows upwards, from this height on. */
const leaf = (length: number, width: number, from = 0, fill?: string) =>
  shape(
    `M0 ${-from}c${-width} ${-length * 0.2} ${-width} ${-length * 0.7} 0 ${-length}c${width} ${length * 0.3} ${width} ${length * 0.8} 0 ${length}`,
    fill,
  ) + line(`M0 ${-from}v${-length * 0.75}`, 1.5, light);

const frond = (length: number, width: number) =>
  line(`M0 0v${-length}`, 3) +
  line(
    Array.from({ length: 7 }, (_, index) => {
      const reach = Math.round(width * (1 - Math.abs(index - 2) * 0.13));
      return `M${-reach} ${Math.round(-length * (0.3 + index * 0.1) - reach * 0.6)}l${reach} ${Math.round(reach * 0.6)}l${reach} ${-Math.round(reach * 0.6)}`;
    }).join(''),
    5,
  );

const blossom = (size: number, fill?: string) =>
  [0, 72, 144, 216, 288]
    .map((angle) => {
      const turn = (angle * Math.PI) / 180;
      return dot(Math.round(Math.sin(turn) * size * 0.7), Math.round(-Math.cos(turn) * size * 0.7), size * 0.55, fill);
    })
    .join('') + dot(0, 0, size * 0.4, '#ffe08a');

type Look = { color: string; greens: readonly string[]; pot: string };

const pot = (color: string) =>
  shape('M62 134h76l-9 46q-1 4-6 4H77q-5 0-6-4z', color) +
  shape('M62 134h76l-2 10H64z', shade) +
  box(57, 124, 86, 13, color, 5) +
  box(57, 124, 86, 13, light, 5);

/** What stands or hangs in a pot; `front` hangs over its rim. */
const potted = (plant: (look: Look) => string, front?: (look: Look) => string) => (look: Look) =>
  plant(look) + pot(look.pot) + (front?.(look) ?? '');

const dome = [
  [100, 92],
  [78, 100],
  [122, 100],
  [62, 116],
  [138, 116],
  [90, 112],
  [112, 114],
  [100, 70],
  [76, 80],
  [124, 80],
] as const;

/** By the word that the lists of what is sold use. */
const drawings: Record<string, (look: Look) => string> = {
  broad: potted(({ greens }) => fan(line('M0 0v-50', 3) + leaf(52, 21, 42), 9, 68, greens)),
  split: potted(({ greens }) =>
    fan(
      line('M0 0v-50', 3) +
        leaf(58, 30, 38) +
        line('M-21 -58l12 5M21 -58l-12 5M-20 -70l11 5M20 -70l-11 5M-14 -81l8 5M14 -81l-8 5', 3, '#ffffffb3'),
      7,
      66,
      greens,
    ),
  ),
  blades: potted(({ greens, color }) => fan(leaf(100, 12, 0, color) + leaf(94, 7), 9, 30, greens, 0.7)),
  palm: potted(({ greens }) => fan(frond(104, 26), 7, 74, greens)),
  fern: potted(({ greens }) => fan(frond(76, 15), 11, 100, greens)),
  vine: potted(
    ({ greens }) => fan(line('M0 0v-30', 3) + leaf(30, 16, 24), 7, 75, greens),
    ({ greens: [a, b] }) =>
      line('M70 128q-18 6-20 44M86 128q-8 10-8 30M128 128q20 4 22 40M112 128q6 10 4 24', 2.5, a) +
      copies('small', leaf(17, 10), [
        [64, 132, 200, 1, b],
        [54, 148, 150, 1, a],
        [52, 162, 210, 1, b],
        [50, 172, 170, 1, a],
        [80, 140, 210, 1, a],
        [79, 154, 160, 1, b],
        [134, 132, 160, 1, a],
        [146, 144, 215, 1, b],
        [149, 158, 150, 1, a],
        [150, 168, 190, 1, b],
        [115, 138, 150, 1, b],
        [116, 150, 200, 1, a],
      ]),
  ),
  herb: potted(({ greens }) =>
    copies(
      'sprig',
      leaf(26, 14) +
        copies('side', leaf(22, 12), [
          [0, 0, -62],
          [0, 0, 62],
        ]),
      dome.map(([x, y], index) => [x, y + 12, (x - 100) * 0.7, 1, at(greens, index)] as const),
    ),
  ),
  flower: potted(
    ({ greens, color }) =>
      fan(leaf(62, 15), 9, 80, greens) +
      line('M100 130V62M98 130L68 82M102 130l32-50', 3, greens[0]) +
      copies('bloom', blossom(17, color), [
        [100, 56],
        [64, 78, 20, 0.85],
        [137, 76, -20, 0.9],
      ]),
  ),
  shrub: potted(
    ({ greens, color }) =>
      copies(
        'sprig',
        dot(0, 0, 22),
        dome.map(([x, y], index) => [x, y, 0, 1, at(greens, index)] as const),
      ) +
      copies('bloom', blossom(10, color), [
        [70, 84],
        [98, 66],
        [126, 82],
        [84, 108],
        [114, 104],
        [136, 112],
        [60, 114],
      ]),
  ),
  cactus: potted(
    ({ greens: [a], color }) =>
      line('M74 112V92q0-8 8-8h14M127 100V80q0-8-8-8H104', 15, a) +
      box(84, 48, 32, 90, a, 16) +
      line('M92 60v70M100 56v74M108 60v70', 2, light) +
      copies('bloom', blossom(9, color), [
        [100, 48],
        [127, 76, 0, 0.7],
      ]),
  ),
  rosette: potted(
    ({ greens }) =>
      fan(leaf(54, 20), 9, 88, greens, 0.9, 132) +
      copies('inner', leaf(36, 16), [
        [100, 130, -35, 1, greens[1]],
        [100, 130, 35, 1, greens[1]],
        [100, 130, 0, 1, greens[2]],
      ]),
  ),
  tree: potted(
    ({ greens, color }) =>
      line('M100 134V84', 8, wood) +
      copies(
        'sprig',
        dot(0, 0, 22),
        dome
          .slice(0, 2)
          .concat(dome.slice(2))
          .map(([x, y], index) => [x * 0.9 + 10, y * 0.72 + 4, 0, 1, at(greens, index)] as const),
      ) +
      copies(
        'fruit',
        dot(0, 0, 8) + dot(-2, -3, 2, light),
        [
          [76, 74],
          [100, 60],
          [124, 78],
          [92, 88],
          [114, 96],
          [66, 94],
        ].map(([x, y]) => [x!, y!, 0, 1, color] as const),
      ),
  ),
  pot: ({ color }) => `<g transform="translate(-48 -88)scale(1.48)">${pot(color)}</g>`,
  seeds: ({ color, greens }) =>
    box(58, 34, 84, 150, '#fffdf7', 6) +
    box(58, 34, 84, 20, color, 6) +
    box(58, 160, 84, 24, color, 6) +
    line('M100 146V96', 4, greens[0]) +
    copies('leaf', leaf(30, 13), [
      [100, 140, -60, 1, greens[0]],
      [100, 140, 60, 1, greens[1]],
    ]) +
    `<g transform="translate(100 90)">${blossom(20, color)}</g>`,
  sack: ({ color, greens }) =>
    shape('M56 62q44-12 88 0l8 116q-52 12-104 0z', color) +
    shape('M56 62q44-12 88 0l-4-22q-40 10-80 0z', color) +
    line('M58 62q42-10 84 0', 4, shade) +
    dot(100, 120, 30, '#fffdf7') +
    copies('leaf', leaf(36, 15), [
      [100, 136, -28, 1, greens[0]],
      [100, 136, 28, 1, greens[1]],
    ]),
  trowel: ({ color }) =>
    `<g transform="rotate(32 100 100)">${box(91, 22, 18, 58, color, 9) + box(96, 76, 8, 26, steel, 0) + shape('M78 102h44v34q0 30-22 44-22-14-22-44z', steel) + line('M100 108v56', 3, light)}</g>`,
  rake: ({ color }) =>
    `<g transform="rotate(32 100 100)">${box(91, 20, 18, 70, color, 9) + line('M100 88v34M76 172v-38q0-12 12-12h24q12 0 12 12v38M100 122v50', 7, steel)}</g>`,
  secateurs: ({ color }) =>
    `<g transform="rotate(28 100 100)">${line('M92 96Q66 130 84 178M108 96q26 34 8 82', 15, color) + shape('M92 104q-12-44 12-78 14 40 4 78z', steel) + shape('M108 104q14-34-4-66-16 30-12 66z', '#b9c4cc') + dot(100, 100, 7, '#55636e')}</g>`,
  can: ({ color }) =>
    line('M132 96q40 4 26 62h-22', 8, color) +
    line('M66 132L34 84', 11, color) +
    shape('M22 82l22-14 6 10-20 14z', color) +
    shape('M66 90h70l6 94H60z', color) +
    shape('M66 90h70l1 12H65z', shade) +
    line('M78 110l-4 60', 5, light),
  bottle: ({ color }) =>
    box(72, 84, 56, 100, color, 16) +
    box(90, 58, 20, 30, color, 3) +
    shape('M70 40h48l10 20H84l-4 14h-8z', '#55636e') +
    box(80, 100, 8, 60, light, 4),
  apron: ({ color, greens }) =>
    line('M84 44q16-34 32 0', 5, wood) +
    shape('M80 42h40l4 40q10 12 26 14l4 88H46l4-88q16-2 26-14z', color) +
    line('M72 130h56v30H72z', 3, light) +
    copies('leaf', leaf(22, 10), [
      [100, 74, -30, 1, greens[1]],
      [100, 74, 30, 1, greens[1]],
    ]),
  gift: ({ color }) =>
    box(48, 96, 104, 88, color, 4) +
    box(42, 76, 116, 26, color, 4) +
    box(42, 98, 116, 6, shade, 0) +
    box(91, 76, 18, 108, '#fffdf7', 0) +
    line('M100 76Q70 30 62 56t38 20q30 6 38-20T100 76', 7, '#fffdf7'),
  book: ({ color, greens }) =>
    box(56, 32, 96, 152, '#fffdf7', 4) +
    box(50, 30, 94, 150, color, 5) +
    box(50, 30, 12, 150, shade, 4) +
    box(76, 52, 54, 8, light) +
    box(76, 66, 36, 6, light) +
    copies('leaf', leaf(44, 18), [
      [102, 152, -40, 1, '#fffdf7'],
      [102, 152, 40, 1, '#fffdf7'],
      [102, 152, 0, 1.2, greens[1]],
    ]),
  loaf: ({ color }) =>
    shape('M34 150q0-62 66-62t66 62q0 32-22 34H56q-22-2-22-34z', color) +
    line('M70 104q10 8 8 26M98 98q10 8 8 28M126 104q10 8 8 26', 7, '#fff1d6'),
  cake: ({ color }) =>
    box(44, 120, 112, 64, '#f6dfb8', 8) +
    shape(
      'M44 132q0-26 24-26h64q24 0 24 26v10q-10 14-18 0-10 16-20 0-8 18-18 0-10 14-20 0-8 16-18 0-8 12-18 0z',
      color,
    ) +
    line('M100 104V84', 5, '#fffdf7') +
    dot(100, 78, 5, '#f4c542'),
  cup: ({ color }) =>
    line('M136 104q34 0 26 28t-34 22', 9, color) +
    shape('M52 92h92v46q0 46-46 46t-46-46z', color) +
    `<ellipse cx="98" cy="92" rx="46" ry="10" fill="#6b4226"/>` +
    line('M82 72q-8-10 0-20t0-20M112 72q-8-10 0-20t0-20', 4, '#ffffffb3'),
};

/** The seed chooses the colours that aren't given. */
export const picture = (drawing: string, seed: number, color = at(petals, seed)) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 200">${box(0, 0, 200, 200, at(grounds, seed), 0)}` +
  `<ellipse cx="100" cy="184" rx="64" ry="7" fill="${shade}"/>${drawings[drawing]!({
    color,
    greens: [0, 1, 2].map((index) => at(greens, seed + index)),
    pot: at(pots, seed),
  })}</svg>`;
export const names = Object.keys(drawings);
