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
      // The keyboard closes now. Whoever has used its key finds the focus at the button that does the same.
      (event.nativeEvent as SubmitEvent).submitter?.focus({ preventScroll: true });
      onSubmit();
    }}
  />
);
