/** A line of text: how it begins, and what stands at its end. */
export type PdfLine = { text?: string; end?: string; size?: number; isBold?: boolean };

/** The characters beyond ASCII that the fonts have are written by their codes. */
const written = (text: string) =>
  text.replace(/[\\()]/g, '\\$&').replace(/[^\x20-\x7e]/g, (character) => {
    const code = character.charCodeAt(0);
    return code < 256 ? `\\${code.toString(8).padStart(3, '0')}` : '?';
  });

/** About as wide as the font sets it; figures exactly. */
const widthOf = (text: string, size: number) =>
  (text.length * 0.556 - (text.match(/[.,:/ ilI'!|-]/g)?.length ?? 0) * 0.278) * size;

/** A document of one page, which is as wide as asked, in points, and at least as high. */
export function pdf(width: number, minHeight: number, lines: readonly PdfLine[]) {
  const margin = width / 14;
  const base = width < 300 ? 8 : 11;
  let depth = margin;
  const placed = lines.map(({ text = '', end = '', size = 1, isBold }) => {
    const points = base * size;
    depth += points * 1.5;
    const room = width - 2 * margin - widthOf(end, points) - points;
    let begin = text;
    while (widthOf(begin, points) > room) begin = begin.slice(0, -1);
    return { points, begin, end, depth, font: isBold ? 'F2' : 'F1' };
  });
  const height = Math.max(minHeight, Math.ceil(depth + margin));
  const show = (font: string, points: number, x: number, y: number, text: string) =>
    text && `BT /${font} ${points} Tf ${x.toFixed(1)} ${(height - y).toFixed(1)} Td (${written(text)}) Tj ET\n`;
  const content = placed
    .map(
      ({ font, points, begin, end, depth: y }) =>
        show(font, points, margin, y, begin) + show(font, points, width - margin - widthOf(end, points), y, end),
    )
    .join('');
  const font = (name: string) => `<< /Type /Font /Subtype /Type1 /BaseFont /${name} /Encoding /WinAnsiEncoding >>`;
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 ${width} ${height}] /Contents 4 0 R
      /Resources << /Font << /F1 5 0 R /F2 6 0 R >> >> >>`,
    `<< /Length ${content.length} >>\nstream\n${content}endstream`,
    font('Helvetica'),
    font('Helvetica-Bold'),
  ];
  let file = '%PDF-1.4\n';
  const table = objects.map((object, index) => {
    const start = file.length;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(start).padStart(10, '0')} 00000 n \n`;
  });
  const size = objects.length + 1;
  return `${file}xref\n0 ${size}\n0000000000 65535 f \n${table.join('')}trailer\n<< /Size ${size} /Root 1 0 R >>
startxref\n${file.length}\n%%EOF\n`;
}
