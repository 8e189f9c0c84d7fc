import Edit from '@mui/icons-material/Edit';
import { Box, IconButton } from '@mui/material';
import { useRef, useState, type ComponentProps, type KeyboardEvent } from 'react';
import { ColorPicker } from './ColorPicker.tsx';

type Props = Omit<ComponentProps<typeof ColorPicker>, 'onClose'> & { label: string };

const WIDTH = 316;
const HEIGHT = 520;

/** Lets the user mix a colour in a panel over the page, which stays usable meanwhile. */
export function ColorButton({ label, onColorSelected, ...picker }: Props) {
  const button = useRef<HTMLButtonElement>(null);
  const [place, setPlace] = useState<ReturnType<typeof placeBeside>>();
  const close = () => {
    setPlace(undefined);
    button.current!.focus();
  };
  const closeByKey = (event: KeyboardEvent) => {
    if (event.key !== 'Escape') return;
    event.stopPropagation();
    close();
  };
  return (
    <div>
      <IconButton
        ref={button}
        aria-label={label}
        aria-haspopup="dialog"
        aria-expanded={!!place}
        onClick={() => setPlace(placeBeside(button.current!))}
        sx={{ width: 40, height: 40, border: '1px solid var(--grey-450)' }}
      >
        <Edit />
      </IconButton>
      {place && (
        <Box
          role="dialog"
          aria-label={label}
          popover="manual"
          tabIndex={-1}
          ref={show}
          onKeyDown={closeByKey}
          sx={{ ...panelStyle, '@media (min-width: 600px) and (min-height: 600px)': { m: 0, ...place } }}
        >
          <ColorPicker
            {...picker}
            onClose={close}
            onColorSelected={(color) => {
              close();
              onColorSelected(color);
            }}
          />
        </Box>
      )}
    </div>
  );
}

/** In the middle of the screen, above the keyboard; only tablets have room for it beside the button. */
const panelStyle = {
  width: WIDTH,
  maxHeight: `min(${HEIGHT}px, 100% - 48px)`,
  p: 0,
  border: 0,
  outline: 0,
  borderRadius: 2,
  fontSize: 14,
  bgcolor: '#F0F0F0',
  boxShadow: '0 0 10px 5px #33333344',
};

/** Unlike what merely lies above the page, a popover goes away and out of sight with it. */
function show(panel: HTMLElement | null) {
  panel?.showPopover();
  panel?.focus();
}

function placeBeside(button: HTMLElement) {
  const { x, y } = button.getBoundingClientRect();
  const isRoomBehind = x + 48 + WIDTH < innerWidth - 30;
  return {
    // Not beyond the edge of a tablet that is turned meanwhile.
    left: `min(${isRoomBehind ? x + 48 : Math.max(x - 48 - WIDTH, 8)}px, 100vw - ${WIDTH + 30}px)`,
    top: `clamp(50px, ${y - 260}px, 100vh - ${HEIGHT + 50}px)`,
  };
}
