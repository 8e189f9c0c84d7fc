/*
 * Draws one answer as a button across the full width, with its text and an icon that shows whether
 * it is chosen. It keeps no state: the caller says what is selected and handles the tap.
 */
import CheckBox from '@mui/icons-material/CheckBox';
import CheckBoxOutlineBlank from '@mui/icons-material/CheckBoxOutlineBlank';
import CheckCircle from '@mui/icons-material/CheckCircle';
import RadioButtonUnchecked from '@mui/icons-material/RadioButtonUnchecked';
import { Box, ButtonBase } from '@mui/material';

type Props = {
  /** "radio" or "checkbox". */
  type: string;
  text: string;
  isSelected: boolean;
  onTap: () => void;
};

/** One of the answers to a question. */
export function OptionWidget({ type, text, isSelected, onTap }: Props) {
  // Any type other than "radio" gets the square boxes.
  const [Selected, Unselected] =
    type === 'radio' ? [CheckCircle, RadioButtonUnchecked] : [CheckBox, CheckBoxOutlineBlank];
  // The type is used as the ARIA role too, so it has to be a valid one. With aria-checked, a
  // screen reader learns what others see from the icon and the colours.
  return (
    <ButtonBase
      role={type}
      aria-checked={isSelected}
      onClick={onTap}
      sx={{
        display: 'flex',
        gap: 2,
        width: '100%',
        minHeight: 52,
        mb: 1,
        px: 2,
        py: 1,
        borderRadius: '9px',
        fontSize: 16,
        textAlign: 'start',
        bgcolor: isSelected ? '#E8F5E9' : 'grey.100',
        color: isSelected ? 'success.dark' : 'text.primary',
      }}
    >
      <Box sx={{ flex: 1 }}>{text}</Box>
      {isSelected ? <Selected color="success" /> : <Unselected sx={{ color: 'grey.300' }} />}
    </ButtonBase>
  );
}
