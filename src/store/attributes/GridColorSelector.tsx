/*
 * Lays out a fixed table of hex shades as a group of radio buttons and reports the one clicked.
 * The table is worked out once, when the module loads, and is flat: a shade's index is its row
 * times twelve plus its column, which the arrow keys count on. Arrow keys move the focus without
 * choosing anything. The mark follows the color prop, so the caller has to pass the new colour
 * back.
 */
import { Box } from '@mui/material';
import { hslToRgb, rgbToHex } from '@mui/material/styles';
import type { KeyboardEvent } from 'react';

const COLUMNS = 12;
/** The hue and saturation of each row; the first one holds the greys. */
const ROWS = [
  [0, 0],
  [4.1, 89.6],
  [339.6, 82.2],
  [291.2, 63.7],
  [261.6, 51.9],
  [230.8, 48.4],
  [206.6, 89.7],
  [198.7, 97.6],
  [186.8, 100],
  [174.4, 100],
  [122.4, 39.4],
  [87.8, 50.2],
  [65.5, 70],
  [53.9, 100],
  [45, 100],
  [35.8, 100],
  [14.4, 100],
  [15.9, 25.4],
  [199.5, 18.3],
] as const;

/** From light to dark. Only the greys begin with white and end with black. */
const SHADES = ROWS.flatMap(([hue, saturation], row) =>
  Array.from({ length: COLUMNS }, (_, column) => {
    // For the greys, columns 0 to 11 give 0 to 1. The other rows divide by 13, so their lightness
    // runs from about 92% (1/13 dark) to 8% (12/13 dark) and the hue stays visible.
    const darkness = row ? (column + 1) / (COLUMNS + 1) : column / (COLUMNS - 1);
    return rgbToHex(hslToRgb(`hsl(${hue}, ${saturation}%, ${100 * (1 - darkness)}%)`));
  }),
);

const STEPS: Partial<Record<string, number>> = {
  ArrowLeft: -1,
  ArrowRight: 1,
  ArrowUp: -COLUMNS,
  ArrowDown: COLUMNS,
};

/** Many shades to choose from. The arrow keys go from one to the next. */
export function GridColorSelector({ color, onColorChanged }: { color: string; onColorChanged: (c: string) => void }) {
  // A colour that isn't in the table gives -1: no button is checked, and the first one takes the
  // tab stop, so that the keyboard can still reach the grid.
  const selected = SHADES.indexOf(color);
  const move = (event: KeyboardEvent) => {
    const step = STEPS[event.key];
    if (!step) return;
    event.preventDefault();
    // Beyond either end there is no cell and the focus stays: from index 5, up looks for -7. Right
    // from index 11 leads to 12, the start of the next row.
    const cells = [...event.currentTarget.children] as HTMLElement[];
    cells[cells.indexOf(event.target as HTMLElement) + step]?.focus();
  };
  return (
    <Box role="radiogroup" aria-label="Colors" onKeyDown={move} sx={gridStyle}>
      {SHADES.map((shade, index) => (
        <button
          key={shade}
          type="button"
          role="radio"
          aria-label={shade}
          aria-checked={index === selected}
          tabIndex={index === Math.max(selected, 0) ? 0 : -1}
          style={{ background: shade }}
          onClick={() => onColorChanged(shade)}
        />
      ))}
    </Box>
  );
}

const gridStyle = {
  display: 'grid',
  gridTemplateColumns: `repeat(${COLUMNS}, 1fr)`,
  m: 1,
  mt: 0,
  aspectRatio: 1.1,
  overflowY: 'auto',
  borderRadius: 2,
  '& > button': { p: 0, border: 0, aspectRatio: 1, outlineOffset: '-3px' },
  '& > [aria-checked=true]': { border: '3px solid white', boxShadow: 'inset 0 0 0 1px rgb(0 0 0 / 30%)' },
};
