import { Box, type SxProps } from '@mui/material';
import type { ReactNode } from 'react';

/** Fields with the button that sends them. The keyboard's own key does the same. */
export const Form = ({ onSubmit, ...box }: { onSubmit: () => void; sx?: SxProps; children: ReactNode }) => (
  <Box
    {...box}
    component="form"
    noValidate
    onSubmit={(event) => {
      event.preventDefault();
      onSubmit();
    }}
  />
);
