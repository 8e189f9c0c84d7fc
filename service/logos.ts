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

/** A company's sign, and its name where that stands nowhere else, as the address of a picture. */
export function logo(sign: number, color: string, name = '') {
  const width = name.length * 11;
  return `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" width="${name ? width + 40 : 32}" height="32" font-family="sans-serif">
      <path d="${signs[sign % signs.length]}" fill="${color}"/>
      <text x="38" y="23" font-size="20" font-weight="700" fill="#1f2937" textLength="${width}"
        lengthAdjust="spacingAndGlyphs">${name}</text></svg>`,
  )}`;
}
