/** Draws what the demo stores sell. A picture is 200 × 200, and what it shows stands on a line at 184. */

const grounds = ['#e4efe2', '#f7ecd9', '#e0ecf2', '#f7e4df', '#ebe7f4', '#eef1d6'];
const pots = ['#c8693f', '#f4f1ea', '#4b6a78', '#dba53f', '#d99c97', '#39705f'];
/**
 * Five greens against six colours in each of the other lists: ground and pot come back together
 * every six seeds, but with the same greens only after thirty.
 */
const leaves = ['#2f7d4f', '#57a35f', '#1f6650', '#6fae52', '#3c8c73'];
const petals = ['#e8567c', '#f2994a', '#8e63ce', '#f4c542', '#d64545', '#5b8def'];
/**
 * The first two have an alpha value, so that they darken or lighten whatever colour lies beneath
 * them.
 */
const [shade, light, paper, wood, steel, iron] = ['#0000001f', '#ffffff59', '#fffdf7', '#b98450', '#8d9ba6', '#55636e'];

/** The entries of a list come round again. */
const at = (colors: readonly string[], index: number) => colors[index % colors.length]!;

/**
 * Without a fill, a part takes currentColor, which copies sets anew for each place. A part drawn
 * outside copies should therefore be given its own fill.
 */
const shape = (d: string, fill = 'currentColor') => `<path d="${d}" fill="${fill}"/>`;
const line = (d: string, width: number, color = 'currentColor') =>
  `<path d="${d}" fill="none" stroke="${color}" stroke-width="${width}" stroke-linecap="round"/>`;
const dot = (x: number, y: number, radius: number, fill = 'currentColor') =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}"/>`;
const box = (x: number, y: number, width: number, height: number, fill: string, round = 4) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${round}" fill="${fill}"/>`;
const moved = (transform: string, ...parts: string[]) => `<g transform="${transform}">${parts.join('')}</g>`;

/** Draws a part at several places: each is written as "x y", perhaps with an angle and a size. */
const copies = (name: string, part: string, places: string, colors: readonly string[]) =>
  `<defs><g id="${name}">${part}</g></defs>` +
  places
    .split(', ')
    .map((place, index) => {
      // "64 78 20 .85" means x 64 and y 78, turned by 20 degrees, at 0.85 of the size.
      const [x, y, angle = 0, size = 1] = place.split(' ');
      // A part is scaled and turned around its own origin and only then moved to its place. That
      // is why parts for copies are drawn around 0 0.
      const transform = `translate(${x} ${y})rotate(${angle})scale(${size})`;
      return `<use href="#${name}" color="${at(colors, index)}" transform="${transform}"/>`;
    })
    .join('');

/** Draws a part several times around the foot of a plant, from the outside to the middle. */
function fan(part: string, count: number, spread: number, colors: readonly string[], outerSize = 0.85) {
  // The sides come in pairs from the edge inwards: for a count of 9 they are 1, -1, 0.75, -0.75
  // and so on down to 0. Later copies cover earlier ones, so the upright one lies on top. The
  // count must be odd for the last side to be 0, and more than 1, or the division is by zero.
  const sides = Array.from(
    { length: count },
    (_, index) => (index % 2 ? -1 : 1) * (1 - (index - (index % 2)) / (count - 1)),
  );
  // All grow from 100 134, which lies behind the rim of the pot. With a spread of 68 and an outer
  // size of 0.85, side 0.75 is turned by 51 degrees and about 0.89 as large.
  const places = sides.map((side) => `100 134 ${Math.round(side * spread)} ${1 - Math.abs(side) * (1 - outerSize)}`);
  return copies('leaf', part, places.join(', '), colors);
}

/** A leaf that grows upwards, from this height on. */
const leaf = (length: number, width: number, from = 0, fill?: string) =>
  shape(
    `M0 ${-from}c${-width} ${-length / 5} ${-width} ${-length * 0.7} 0 ${-length}` +
      `c${width} ${length * 0.3} ${width} ${length * 0.8} 0 ${length}`,
    fill,
  ) + line(`M0 ${-from}v${-length * 0.75}`, 1.5, light);
/**
 * The leaves are defined under the id "pair", so a picture can hold pairs of one length only: each
 * use finds its part by that id.
 */
const twoLeaves = (x: number, y: number, length: number, colors: readonly string[]) =>
  copies('pair', leaf(length, length * 0.42), `${x} ${y} -35, ${x} ${y} 35`, colors);

/** A stem with narrow leaves on both sides. */
function frond(length: number, width: number) {
  const pairs = [5, 6, 7, 6, 5, 4, 3].map((part, index) => {
    const reach = Math.round((width * part) / 7);
    // Each pair is a V whose point lies on the stem. The lowest one of the palm has a reach of 19
    // and becomes "M-19 -46l19 9.5l19 -9.5", which meets the stem at a height of 36.5.
    return `M${-reach} ${Math.round(-length * (0.35 + index / 10) - reach / 2)}l${reach} ${reach / 2}l${reach} ${-reach / 2}`;
  });
  return line(`M0 0v${-length}`, 3) + line(pairs.join(''), 5);
}

/**
 * The petals' places are given for size 10 and grow with the size. The petals take the fill, or
 * else the colour of the copy; the heart stays yellow.
 */
const blossom = (size: number, fill?: string) =>
  [
    [0, -7],
    [7, -2],
    [4, 6],
    [-4, 6],
    [-7, -2],
  ]
    .map(([x, y]) => dot((x! * size) / 10, (y! * size) / 10, size * 0.55, fill))
    .join('') + dot(0, 0, size * 0.4, '#ffe08a');

/** Round leafage. */
const crown = (greens: readonly string[]) =>
  copies(
    'crown',
    dot(0, 0, 22),
    '100 92, 78 100, 122 100, 62 116, 138 116, 90 112, 112 114, 100 70, 76 80, 124 80',
    greens,
  );

type Look = { color: string; greens: readonly string[]; pot: string };

/**
 * Reaches from the rim at 124 down to the line at 184. Shade and light are see-through and have to
 * follow the body and the rim that they tint.
 */
const pot = (color: string) =>
  shape('M62 134h76l-9 46q-1 4-6 4H77q-5 0-6-4z', color) +
  shape('M62 134h76l-2 10H64z', shade) +
  box(57, 124, 86, 13, color, 5) +
  box(57, 124, 86, 13, light, 5);

/**
 * The pot is drawn after the plant, so that its rim hides the foot of the stems.
 */
const potted = (plant: (look: Look) => string) => (look: Look) => plant(look) + pot(look.pot);

const drawings: Record<string, (look: Look) => string> = {
  broad: potted(({ greens }) => fan(line('M0 0v-50', 3) + leaf(52, 21, 42), 9, 68, greens)),
  split: potted(({ greens }) => {
    // The cuts are part of the leaf and use its coordinates, so they turn and shrink with every
    // copy.
    const cuts = 'M-21 -58l12 5M21 -58l-12 5M-20 -70l11 5M20 -70l-11 5M-14 -81l8 5M14 -81l-8 5';
    return fan(line('M0 0v-50', 3) + leaf(58, 30, 38) + line(cuts, 3, '#ffffffb3'), 7, 66, greens);
  }),
  blades: potted(({ greens, color }) => fan(leaf(100, 12, 0, color) + leaf(94, 7), 9, 30, greens, 0.7)),
  palm: potted(({ greens }) => fan(frond(104, 26), 7, 74, greens)),
  fern: potted(({ greens }) => fan(frond(76, 15), 11, 100, greens)),
  // Only the upright leaves go through potted. The hanging stems and leaves are added afterwards,
  // so that they fall in front of the pot.
  vine: (look) =>
    potted(({ greens }) => fan(line('M0 0v-30', 3) + leaf(30, 16, 24), 7, 75, greens))(look) +
    line('M70 128q-18 6-20 44M86 128q-8 10-8 30M128 128q20 4 22 40M112 128q6 10 4 24', 2.5, look.greens[0]) +
    copies(
      'hanging',
      leaf(17, 10),
      '64 132 200, 54 148 150, 52 162 210, 50 172 170, 80 140 210, 79 154 160, 134 132 160, 146 144 215, 149 158 150, ' +
        '150 168 190, 115 138 150, 116 150 200',
      look.greens,
    ),
  herb: potted(({ greens }) =>
    copies(
      'sprig',
      leaf(26, 14) + twoLeaves(0, 0, 24, ['']),
      '100 104, 78 112 -15, 122 112 15, 62 128 -27, 138 128 27, 90 124 -7, 112 126 8, 100 82, 76 92 -17, 124 92 17',
      greens,
    ),
  ),
  flower: potted(
    ({ greens, color }) =>
      fan(leaf(62, 15), 9, 80, greens) +
      line('M100 130V62M98 130L68 82M102 130l32-50', 3, greens[0]) +
      copies('bloom', blossom(17), '100 56, 64 78 20 .85, 137 76 -20 .9', [color]),
  ),
  shrub: potted(
    ({ greens, color }) =>
      crown(greens) + copies('bloom', blossom(10), '70 84, 98 66, 126 82, 84 108, 114 104, 136 112, 60 114', [color]),
  ),
  cactus: potted(
    ({ greens: [green], color }) =>
      line('M74 112V92q0-8 8-8h14M127 100V80q0-8-8-8H104', 15, green) +
      box(84, 48, 32, 90, green!, 16) +
      line('M92 60v70M100 56v74M108 60v70', 2, light) +
      copies('bloom', blossom(9), '100 48, 127 76 0 .7', [color]),
  ),
  rosette: potted(
    ({ greens }) =>
      fan(leaf(54, 20), 9, 88, greens, 0.9) + copies('inner', leaf(36, 16), '100 130 -35, 100 130 35, 100 130', greens),
  ),
  tree: potted(
    ({ greens, color }) =>
      line('M100 134V84', 8, wood) +
      moved('translate(15 -4)scale(.85)', crown(greens)) +
      copies('fruit', dot(0, 0, 8) + dot(-2, -3, 2, light), '76 72, 100 58, 124 76, 92 86, 114 94, 68 92', [color]),
  ),
  // A pot for sale takes the product's colour, not the one that the seed chose for pots. Made 1.48
  // times as large and moved up by 88, its foot comes to 184 × 1.48 − 88, about 184, and so stays
  // on the line.
  pot: ({ color }) => moved('translate(-48 -88)scale(1.48)', pot(color)),
  // The blossom is moved, not copied, so its colour has to be handed over as a fill.
  seeds: ({ color, greens }) =>
    box(58, 34, 84, 150, paper, 6) +
    box(58, 34, 84, 20, color, 6) +
    box(58, 160, 84, 24, color, 6) +
    line('M100 146V96', 4, greens[0]) +
    twoLeaves(100, 144, 30, greens) +
    moved('translate(100 90)', blossom(20, color)),
  sack: ({ color, greens }) =>
    shape('M60 40q40 10 80 0l4 22 8 116q-52 12-104 0l8-116z', color) +
    line('M58 62q42-10 84 0', 4, shade) +
    dot(100, 120, 30, paper) +
    twoLeaves(100, 136, 36, greens),
  // Drawn upright, which keeps the numbers simple, and then turned as a whole about the middle of
  // the picture.
  trowel: ({ color }) =>
    moved(
      'rotate(32 100 100)',
      box(91, 22, 18, 58, color, 9),
      box(96, 76, 8, 26, steel, 0),
      shape('M78 102h44v34q0 30-22 44-22-14-22-44z', steel),
      line('M100 108v56', 3, light),
    ),
  rake: ({ color }) =>
    moved(
      'rotate(32 100 100)',
      box(91, 20, 18, 70, color, 9),
      line('M100 88v34M76 172v-38q0-12 12-12h24q12 0 12 12v38M100 122v50', 7, steel),
    ),
  secateurs: ({ color }) =>
    moved(
      'rotate(28 100 100)',
      line('M92 96Q66 130 84 178M108 96q26 34 8 82', 15, color),
      shape('M92 104q-12-44 12-78 14 40 4 78z', steel),
      shape('M108 104q14-34-4-66-16 30-12 66z', '#b9c4cc'),
      dot(100, 100, 7, iron),
    ),
  // Handle and spout come first, so that the body covers their ends.
  can: ({ color }) =>
    line('M132 96q40 4 26 62h-22', 8, color) +
    line('M66 132L34 84', 11, color) +
    shape('M22 82l22-14 6 10-20 14zM66 90h70l6 94H60z', color) +
    shape('M66 90h70l1 12H65z', shade) +
    line('M78 110l-4 60', 5, light),
  bottle: ({ color }) =>
    box(72, 84, 56, 100, color, 16) +
    box(90, 58, 20, 30, color) +
    shape('M70 40h48l10 20H84l-4 14h-8z', iron) +
    line('M84 104v52', 7, light),
  apron: ({ color, greens }) =>
    line('M84 44q16-34 32 0', 5, wood) +
    shape('M80 42h40l4 40q10 12 26 14l4 88H46l4-88q16-2 26-14z', color) +
    line('M72 130h56v30H72z', 3, light) +
    twoLeaves(100, 76, 22, greens),
  gift: ({ color }) =>
    box(48, 96, 104, 88, color) +
    box(42, 76, 116, 26, color) +
    box(42, 98, 116, 6, shade, 0) +
    line('M100 76V184M100 76Q70 30 62 56t38 20q30 6 38-20T100 76', 8, paper),
  // The pages are drawn before the cover and reach 8 further to the right and 4 further down,
  // which leaves an edge of paper in sight.
  book: ({ color }) =>
    box(56, 32, 96, 152, paper) +
    box(50, 30, 94, 150, color, 5) +
    box(50, 30, 12, 150, shade) +
    line('M80 54h46M80 68h28', 6, light) +
    copies('sprout', leaf(46, 18), '102 156 -48, 102 156 48, 102 156', [paper]),
  loaf: ({ color }) =>
    shape('M34 150q0-62 66-62t66 62q0 32-22 34H56q-22-2-22-34z', color) +
    line('M70 104q10 8 8 26M98 98q10 8 8 28M126 104q10 8 8 26', 7, '#fff1d6'),
  cake: ({ color }) =>
    box(44, 120, 112, 64, '#f6dfb8', 8) +
    shape(
      'M44 142v-10q0-26 24-26h64q24 0 24 26v10q-9 14-19 0-9 18-19 0-9 14-19 0-9 18-19 0-9 14-18 0-9 14-18 0',
      color,
    ) +
    line('M100 104V84', 5, paper) +
    dot(100, 78, 5, '#f4c542'),
  cup: ({ color }) =>
    line('M136 104q34 0 26 28t-34 22', 9, color) +
    shape('M52 92h92v46q0 46-46 46t-46-46z', color) +
    shape('M52 92q46 20 92 0-46-20-92 0', '#6b4226') +
    line('M82 72q-8-10 0-20t0-20M112 72q-8-10 0-20t0-20', 4, '#ffffffb3'),
};

/** The seed chooses the colours, as far as none is given. */
export function picture(drawing: string, seed: number, color = at(petals, seed)) {
  // Three neighbouring greens, going round at the end of the list: seed 4 gives the entries 4, 0
  // and 1.
  const greens = [0, 1, 2].map((index) => at(leaves, seed + index));
  const ground = box(0, 0, 200, 200, at(grounds, seed), 0) + shape('M36 184q64-14 128 0-64 14-128 0', shade);
  // The ground comes first, since later shapes cover earlier ones. A drawing that has no entry
  // above throws here.
  const content = ground + drawings[drawing]!({ color, greens, pot: at(pots, seed) });
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 200">${content}</svg>`;
  return new Blob([svg], { type: 'image/svg+xml' });
}
