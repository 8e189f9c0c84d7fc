import { Box } from '@mui/material';

/** A picture of one colour, drawn in the colour of the text around it. */
export const IconWidget = ({ src, size = 24 }: { src: string; size?: number }) => (
  <Box
    component="span"
    aria-hidden
    style={{ width: size, height: size, maskImage: `url("${src}")` }}
    sx={{ flex: 'none', display: 'inline-block', bgcolor: 'currentcolor', mask: 'no-repeat center / contain' }}
  />
);
