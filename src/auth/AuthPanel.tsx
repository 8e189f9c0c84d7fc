import { Box, ButtonBase, Stack, Typography } from '@mui/material';
import type { ReactNode } from 'react';
import logo from '../../assets/images/ic_logo_dark.png';
import { useBaseState } from '../base/useBaseState.ts';
import { useLanguage } from '../base/useTranslate.ts';
import { focusTitle } from '../toolkit/PageFrame.tsx';
import { useAwaited } from '../toolkit/useStay.ts';
import { Form } from '../widget/Form.tsx';

type Props = {
  title: string;
  /** While something runs, only the back button does anything. */
  isLoading: boolean;
  onSubmit: () => void;
  children: ReactNode;
};

/** The frame of the pages before the login: the logo above a form. */
export function AuthPanel({ title, isLoading, onSubmit, children }: Props) {
  const { config } = useBaseState();
  return (
    <Box sx={{ flex: 1, overflowY: 'auto', display: 'flex', flexDirection: 'column', bgcolor: 'primary.50' }}>
      {/* The logo leaves room for the form when the keyboard is open. */}
      <Box sx={{ flex: 'none', height: '28vh', maxHeight: 179, display: 'flex' }}>
        <Box
          component="img"
          src={logo}
          alt={config.appName}
          sx={{ m: 'auto', width: 239, height: 45, objectFit: 'contain' }}
        />
      </Box>
      <Form onSubmit={onSubmit} sx={{ flex: '1 0 auto', p: 3, borderRadius: '28px 28px 0 0', bgcolor: 'white' }}>
        <Stack spacing={2} inert={useAwaited(isLoading)}>
          <Typography component="h1" ref={focusTitle} variant="h5">
            {title}
          </Typography>
          {children}
        </Stack>
      </Form>
    </Box>
  );
}

type LinkRowProps = { prompt: string; action: string; icon: ReactNode; onTap: () => void };

/** A question, and beside it what to do about it. */
export function LinkRow({ prompt, action, icon, onTap }: LinkRowProps) {
  /** Spanish marks where it begins, too. A text that is also used as a title doesn't. */
  const question = useLanguage() === 'es' ? prompt.replace(/^¿?/, '¿') : prompt;
  return (
    <ButtonBase
      onClick={onTap}
      sx={{ display: 'flex', flexWrap: 'wrap', width: '100%', columnGap: 1, py: '10px', fontSize: 13, lineHeight: 1.4 }}
    >
      <Box sx={{ flex: 1, minWidth: '40%', textAlign: 'start', color: 'text.secondary' }}>{question}</Box>
      <Box
        sx={{
          ml: 'auto',
          display: 'flex',
          alignItems: 'center',
          gap: 1,
          fontSize: 14,
          fontWeight: 700,
          color: 'primary.main',
        }}
      >
        {action}
        {icon}
      </Box>
    </ButtonBase>
  );
}
