import { Box, IconButton, Typography } from '@mui/material';
import type { ReactNode } from 'react';
import icBack from '../../assets/images/ic_back.svg';
import { useTranslate } from '../base/useTranslate.ts';
import { useRoute } from '../toolkit/NavigatorView.tsx';
import { focusTitle } from '../toolkit/PageFrame.tsx';
import { IconWidget } from './IconWidget.tsx';

type Props = {
  title: ReactNode;
  /** What the arrow does; by default the same as the back button. Without an arrow the title stands at the edge. */
  onBack?: (() => void) | 'none';
  /** Takes the place of the arrow. */
  leading?: ReactNode;
  actions?: ReactNode;
  /** A thin line under the bar; pages with tabs under it have none. */
  line?: boolean;
};

export function DravikAppBar({ title, onBack, leading, actions, line = true }: Props) {
  const translate = useTranslate();
  const { navigator } = useRoute();
  return (
    <Box
      component="header"
      sx={{
        flex: 'none',
        display: 'flex',
        alignItems: 'center',
        minHeight: 50,
        borderBottom: line ? '1px solid var(--grey-200)' : 0,
      }}
    >
      {leading ??
        (onBack === 'none' ? (
          <Box sx={{ width: 16 }} />
        ) : (
          // That of a search or a selection is another one: two taps on it don't leave the page, too.
          <IconButton
            key={typeof title}
            aria-label={translate('back')}
            onClick={onBack ?? (() => navigator.back())}
            sx={{ p: '12px' }}
          >
            <IconWidget src={icBack} />
          </IconButton>
        ))}
      <Typography component="h1" variant="h6" noWrap ref={focusTitle} sx={titleStyle}>
        {title}
      </Typography>
      {actions}
    </Box>
  );
}

/** It ends at the margin of the page where no icon stands there. */
const titleStyle = { flex: 1, '&:last-child:not(:has(button))': { mr: 2 } };
