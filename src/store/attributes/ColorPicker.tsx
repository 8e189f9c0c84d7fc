/*
 * Keeps a draft colour as one string and lets three controls rewrite it: the grid, the opacity
 * slider and the digits field. The grid and the field get the first seven characters and hand back
 * seven, so a shade or typed digits bring back full opacity, while the slider also reads and
 * writes the two digits after them. The caller hears of the draft when OK is pressed; the cross
 * just calls onClose, and the draft is dropped.
 */
import Close from '@mui/icons-material/Close';
import { Box, IconButton } from '@mui/material';
import { useState } from 'react';
import { useTranslate } from '../../base/useTranslate.ts';
import { useBack } from '../../toolkit/NavigatorView.tsx';
import { CustomButton } from '../../widget/buttons.tsx';
import { GridColorSelector } from './GridColorSelector.tsx';
import { OpacitySlider } from './OpacitySlider.tsx';

type Props = {
  /** As in "#1a2b3c", with two more digits for its opacity unless that is full. */
  color: string;
  /**
   * OK calls this and not onClose, so closing is left to the receiver, as in ColorButton's
   * handler.
   */
  onColorSelected: (color: string) => void;
  onClose: () => void;
};

/** The panel in which any colour can be mixed. */
export function ColorPicker({ color: first, onColorSelected, onClose }: Props) {
  const translate = useTranslate();
  // Lower case is needed because the grid finds the current shade by exact text, and its shades
  // are in lower case. The prop counts for the first render alone; a later change of it leaves the
  // draft as it is.
  const [color, setColor] = useState(first.toLowerCase());
  const opaque = color.slice(0, 7);
  useBack(onClose);
  return (
    <>
      <Box sx={{ display: 'flex', alignItems: 'center', justifyContent: 'space-between', pl: 1, fontWeight: 500 }}>
        Colors
        <IconButton aria-label={translate('close')} onClick={onClose} sx={{ color: 'primary.main' }}>
          <Close />
        </IconButton>
      </Box>
      <GridColorSelector color={opaque} onColorChanged={setColor} />
      <OpacitySlider color={color} onColorChanged={setColor} />
      <Box sx={{ display: 'flex', justifyContent: 'space-between', p: 1, mt: 1, borderTop: '1px solid #999999' }}>
        <Box
          style={{ background: color }}
          sx={{ width: 96, height: 36, borderRadius: 2, boxShadow: '0 0 3px 1px #10101066' }}
        />
        <HexColorField color={opaque} onColorChanged={setColor} />
      </Box>
      <Box sx={{ width: 100, mx: 'auto', my: '10px' }}>
        <CustomButton onPressed={() => onColorSelected(color)}>OK</CustomButton>
      </Box>
    </>
  );
}

/** The colour in six digits. What was typed counts when the field is left; missing digits are zeros. */
function HexColorField({ color, onColorChanged }: { color: string; onColorChanged: (color: string) => void }) {
  const translate = useTranslate();
  const [typed, setTyped] = useState<string>();
  // Enter gets here too, by blurring the input. If nothing was typed the draft must not be set, or
  // merely passing through the field would cost it its opacity. "1A2" becomes "#1a2000".
  const submit = () => {
    setTyped(undefined);
    if (typed !== undefined) onColorChanged(`#${typed.padEnd(6, '0').toLowerCase()}`);
  };
  return (
    <Box sx={digitsStyle}>
      #ff
      <input
        aria-label={translate('color')}
        value={typed ?? color.slice(1)}
        onChange={({ target }) => setTyped(target.value.replace(/[^a-f\d]/gi, '').slice(0, 6))}
        onBlur={submit}
        onKeyDown={({ key, currentTarget }) => key === 'Enter' && currentTarget.blur()}
        autoComplete="off"
        spellCheck={false}
        enterKeyHint="done"
      />
    </Box>
  );
}

const digitsStyle = {
  display: 'flex',
  alignItems: 'center',
  width: 106,
  px: 1,
  borderRadius: 2,
  fontSize: 15,
  bgcolor: 'white',
  '&:focus-within': { outline: '1px solid var(--primary)' },
  '& > input': { flex: 1, minWidth: 0, p: 0, border: 0, outline: 0, font: 'inherit' },
};
