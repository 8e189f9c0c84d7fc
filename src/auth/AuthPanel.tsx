import { Box, ButtonBase, Stack, Typography } from '@mui/material';
import type { ReactNode } from 'react';
import logo from '../../assets/images/ic_logo_dark.png';
import { useBaseState } from '../base/BaseState.ts';

type Props = { title: string; onSubmit: () => void; children: ReactNode };

/** The frame of the pages before the login: the logo above a form. The keyboard's own key submits it too. */
export function AuthPanel({ title, onSubmit, children }: Props) {
  const { config } = useBaseState();
  return (
    <Box sx={{ flex: 1, overflowY: 'auto', bgcolor: '#EEF1FF' }}>
      <Box sx={{ height: 179, display: 'flex' }}>
        <Box
          component="img"
          src={logo}
          alt={config.appName}
          sx={{ m: 'auto', width: 239, height: 45, objectFit: 'contain' }}
        />
      </Box>
      <Stack
        component="form"
        noValidate
        spacing={2}
        onSubmit={(event) => {
          event.preventDefault();
          onSubmit();
        }}
        sx={{ minHeight: 'calc(100% - 179px)', p: 3, borderRadius: '28px 28px 0 0', bgcolor: 'white' }}
      >
        <Typography component="h1" variant="h5">
          {title}
        </Typography>
        {children}
      </Stack>
    </Box>
  );
}

type LinkRowProps = { prompt: string; action: string; icon: ReactNode; color?: string; onTap: () => void };

/** A question, and beside it what to do about it. */
export const LinkRow = ({ prompt, action, icon, color = 'primary.main', onTap }: LinkRowProps) => (
  <ButtonBase onClick={onTap} sx={{ display: 'flex', width: '100%', gap: 1, py: '10px', fontSize: 13 }}>
    <Box sx={{ flex: 1, textAlign: 'start', color: 'text.secondary' }}>{prompt}</Box>
    <Box sx={{ fontSize: 14, fontWeight: 700, color }}>{action}</Box>
    <Box sx={{ display: 'flex', color }}>{icon}</Box>
  </ButtonBase>
);
