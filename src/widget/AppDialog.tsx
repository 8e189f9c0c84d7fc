import Cancel from '@mui/icons-material/Cancel';
import { Box, Button, CircularProgress, IconButton, Typography } from '@mui/material';
import type { ReactNode } from 'react';
import type { TextKey } from '../base/AppLocalizations.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { useTranslate } from '../base/useTranslate.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { useRoute } from '../toolkit/NavigatorView.tsx';
import { titleId } from '../toolkit/OverlayFrame.tsx';

type Props = {
  title: string;
  children: ReactNode;
  positiveText?: string;
  negativeText?: string;
  positiveColor?: string;
  showCloseIcon?: boolean;
  /** Covers everything but the title while something runs. */
  isLoading?: boolean;
  close: Close<boolean>;
};

/** The frame of every dialog. Its buttons close it with true or false, its close icon without a result. */
export function AppDialog(props: Props) {
  const { title, children, positiveText, negativeText, positiveColor = 'primary.main', close } = props;
  const { showCloseIcon = true, isLoading = false } = props;
  const translate = useTranslate();
  const route = useRoute();
  return (
    <>
      <Box
        component="header"
        sx={{ display: 'flex', alignItems: 'center', pl: 2, borderBottom: '1px solid var(--grey-100)' }}
      >
        <Typography id={titleId(route)} component="h2" variant="h6" sx={{ flex: 1, py: 2 }}>
          {title}
        </Typography>
        {showCloseIcon && (
          <IconButton aria-label={translate('close')} onClick={() => close()}>
            <Cancel />
          </IconButton>
        )}
      </Box>
      <Box sx={{ position: 'relative', overflowY: 'auto' }}>
        <Box inert={isLoading} sx={{ p: 2 }}>
          {children}
        </Box>
        {positiveText && (
          <Box inert={isLoading} sx={{ display: 'flex', gap: '12px', mx: 2, mb: 2 }}>
            {negativeText && (
              <Button fullWidth color="secondary" variant="contained" onClick={() => close(false)}>
                {negativeText}
              </Button>
            )}
            <Button fullWidth variant="contained" sx={{ bgcolor: positiveColor }} onClick={() => close(true)}>
              {positiveText}
            </Button>
          </Box>
        )}
        {isLoading && (
          <Box sx={{ position: 'absolute', inset: 0, display: 'flex', bgcolor: 'rgb(255 255 255 / 60%)' }}>
            <CircularProgress sx={{ m: 'auto' }} />
          </Box>
        )}
      </Box>
    </>
  );
}

/** Asks the user; gives true only when the positive button was pressed. */
export function useConfirmationDialog() {
  const { translate, showDialog } = useBaseState();
  return async (
    title: TextKey,
    message: TextKey | { readonly text: string },
    positive: TextKey,
    negative: TextKey = 'cancel',
    positiveColor?: string,
  ) =>
    (await showDialog(AppDialog, {
      title: translate(title),
      children: typeof message === 'string' ? translate(message) : message.text,
      positiveText: translate(positive),
      negativeText: translate(negative),
      positiveColor,
    })) === true;
}
