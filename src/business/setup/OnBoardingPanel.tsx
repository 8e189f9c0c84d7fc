/*
 * Lays out a setup page in two parts: a scrolling area with the title, an illustration and the
 * content, and below it a footer for the buttons that stays in place. Both parts are returned in a
 * fragment, so their flex values take effect only inside a flex container that the caller
 * provides.
 */
import { Box, Typography } from '@mui/material';
import type { ReactNode } from 'react';
import openShop from '../../../assets/images/open_shop.svg';
import { focusTitle } from '../../toolkit/PageFrame.tsx';

type Props = {
  title: string;
  /** While something runs, nothing can be changed. */
  isSaving: boolean;
  children: ReactNode;
  /**
   * Each button gets a column of equal width, so two of them share the row in halves. They stand
   * outside the inert box, so `isSaving` alone doesn't block them.
   */
  buttons: ReactNode;
};

/** The frame of the setup pages. */
export const OnBoardingPanel = ({ title, isSaving, children, buttons }: Props) => (
  <>
    <Box
      inert={isSaving}
      sx={{ flex: 1, display: 'flex', flexDirection: 'column', overflowY: 'auto', bgcolor: 'primary.50' }}
    >
      <Box sx={{ display: 'flex', alignItems: 'center', justifyContent: 'space-between', px: 2, py: 1 }}>
        <Typography component="h1" ref={focusTitle} variant="h5">
          {title}
        </Typography>
        <img src={openShop} width={128} height={96} alt="" />
      </Box>
      <Box sx={{ flex: '1 0 auto', px: 2, pt: 3, pb: 1, borderRadius: '28px 28px 0 0', bgcolor: 'white' }}>
        {children}
      </Box>
    </Box>
    <Box
      component="footer"
      sx={{ flex: 'none', display: 'grid', gridAutoFlow: 'column', gridAutoColumns: '1fr', gap: '12px', p: 2, pt: 1 }}
    >
      {buttons}
    </Box>
  </>
);
