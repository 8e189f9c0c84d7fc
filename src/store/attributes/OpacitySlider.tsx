/*
 * Shows the last two digits of a hex colour as a percentage and writes them anew when the slider
 * moves, leaving the first seven characters as they are. It keeps no state: the percentage is
 * worked out from color on each render.
 */
import { Box, Slider } from '@mui/material';
import checkerboard from '../../../assets/images/grid.png';

type Props = { color: string; onColorChanged: (color: string) => void };

/** Changes only how much shows through a colour. */
export function OpacitySlider({ color, onColorChanged }: Props) {
  const opaque = color.slice(0, 7);
  // A colour without the extra digits counts as ff, which is 100%. Rounding down undoes the
  // rounding up in change: 50% is written as 128, or 80 in hex, and 128 * 100 / 255 = 50.2 is read
  // as 50.
  const percent = Math.floor((Number.parseInt(color.slice(7) || 'ff', 16) * 100) / 255);
  const change = (changed: number) => {
    // Rounded up, each percent can be read from its two digits again.
    const digits = Math.ceil((changed * 255) / 100).toString(16);
    // 1% gives 3, a single digit; without the padding the colour would be one character short and
    // invalid.
    onColorChanged(opaque + digits.padStart(2, '0'));
  };
  return (
    <Box sx={{ px: 1 }}>
      <Box sx={{ fontWeight: 500 }}>Opacity</Box>
      <Box sx={{ display: 'flex', alignItems: 'center', gap: 3, pl: '14px' }}>
        <Slider
          aria-label="Opacity"
          value={percent}
          onChange={(_, value) => change(value)}
          track={false}
          slotProps={{
            rail: {
              style: {
                background: `linear-gradient(to right, transparent 5%, ${opaque} 95%), url("${checkerboard}") 0 0 / 26px`,
              },
            },
            thumb: { style: { background: `linear-gradient(${color}, ${color}), white` } },
          }}
          sx={sliderStyle}
        />
        <Box sx={{ flex: 'none', width: 60, p: 1, textAlign: 'center', borderRadius: 2, bgcolor: 'white' }}>
          {percent}%
        </Box>
      </Box>
    </Box>
  );
}

const sliderStyle = {
  '& .MuiSlider-rail': { left: -14, width: 'calc(100% + 28px)', height: 26, borderRadius: '13px', opacity: 1 },
  '& .MuiSlider-thumb': { width: 20, height: 20, border: '2px solid white', boxShadow: 1 },
};
