const svg = (width: number, height: number, content: string) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}"
      font-family="sans-serif" font-weight="700">${content}</svg>`,
  )}`;

/** Signs in a field of 32 × 32, by which the companies of the demo can be told apart. */
const signs = [
  'M4 16L16 4l12 12-12 12z',
  'M6 26V14h5v12zM14 26V6h5v20zM22 26V18h5v8z',
  'M16 4a12 12 0 1 0 0 24 12 12 0 1 0 0-24m0 6a6 6 0 1 1 0 12 6 6 0 1 1 0-12',
  'M4 22q6-16 12-8t12-6v8q-6 12-12 6t-12 8z',
  'M5 5h14v8h8v14H13v-8H5z',
  'M16 3l4 9 9 1-7 6 2 10-8-5-8 5 2-10-7-6 9-1z',
  'M5 6h22v5H5zM5 14h16v5H5zM5 22h10v5H5z',
];

/** A company's sign and name, as the address of a picture. */
export function logo(name: string, color: string, sign: number) {
  const width = name.length * 11;
  return svg(
    width + 40,
    32,
    `<path d="${signs[sign % signs.length]}" fill="${color}"/>
    <text x="38" y="23" font-size="20" fill="#1f2937" textLength="${width}" lengthAdjust="spacingAndGlyphs">${name}</text>`,
  );
}

/** What can grow in a pot: the outline of a leaf or flower, and the angles at which it stands. */
const plants = {
  broad: ['c-50-80-50-200 0-260c50 60 50 180 0 260', -70, 70, -42, 42, -14, 14],
  blades: ['c-24-120-12-260 0-340c12 80 24 220 0 340', -34, 34, -20, 20, -7, 7],
  flowers: ['l-4-200a50 50 0 1 1 8 0z', -28, 28, -10, 10],
} as const;

function plant(kind: keyof typeof plants, x: number, size: number, leaf: string, pot: string) {
  const [outline, ...angles] = plants[kind];
  return `<g transform="translate(${x} 790)scale(${size})">
    ${angles
      .map((angle) => `<path d="M0-150${outline}" fill="${leaf}" stroke="#0003" transform="rotate(${angle} 0 -150)"/>`)
      .join('')}
    <path d="M-90-150H90L66 0H-66z" fill="${pot}"/><path d="M-104-190H104v44H-104z" fill="${pot}" stroke="#0002"/>
  </g>`;
}

/** A wide picture with a headline and a line below it, and plants beside them. */
export const banner = (headline: string, line: string, ground: string, leaf: string, pot: string) =>
  svg(
    1600,
    900,
    `<rect width="1600" height="900" fill="${ground}"/><path d="M0 740h1600v160H0z" fill="#0003"/>
    ${plant('blades', 1040, 0.75, leaf, pot)}${plant('flowers', 1420, 0.8, pot, leaf)}
    ${plant('broad', 1235, 1.15, leaf, pot)}
    <text x="90" y="380" font-size="100" fill="#fff">${headline}</text>
    <text x="94" y="470" font-size="52" font-weight="400" fill="#fff">${line}</text>`,
  );
