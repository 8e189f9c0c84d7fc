import { Box, Link } from '@mui/material';
import { useBaseState } from '../../base/useBaseState.ts';
import type { StoreData } from '../Store.ts';

/** Where buyers are told about a new status, and what leads to the choice of which ones. */
export function NotificationHint({ storeData, close }: { storeData: StoreData; close: () => void }) {
  const { translate, navigateNamed } = useBaseState();
  const openSettings = () => {
    close();
    void navigateNamed('/storeNotifications', { storeData });
  };
  return (
    <Box sx={{ p: '12px', borderRadius: 1, fontSize: 12, color: '#FF9800', bgcolor: 'accent.50' }}>
      {translate('order_text_notification_configure')}
      <Link component="button" onClick={openSettings} sx={linkStyle}>
        {translate('here')}
      </Link>
    </Box>
  );
}

/** It can be hit more easily than it looks. */
const linkStyle = { m: '-13px -10px', p: '13px 10px', color: 'inherit', fontSize: 12, fontWeight: 700 };
