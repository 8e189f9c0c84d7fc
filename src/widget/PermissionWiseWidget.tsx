import { Box } from '@mui/material';
import type { ReactNode } from 'react';
import { useTranslate } from '../base/AppLocalizations.ts';
import { useShared } from '../base/AppModule.ts';
import type { ScreenData } from '../base/RouteAwareAnalytics.ts';
import { RolePermissions } from '../role_permission/RolePermissions.ts';
import { useStream } from '../toolkit/streams.ts';
import { ProCardWidget } from './cards.tsx';

/** Shows what the user may read; otherwise says so. What isn't shown loads nothing either. */
export function PermissionWiseWidget({ screen, children }: { screen: ScreenData; children: ReactNode }) {
  const translate = useTranslate();
  const roles = useShared(RolePermissions);
  const isAllowed = useStream(roles.permissions, () => roles.isAllowed('read', screen.module));
  if (isAllowed) return children;
  return (
    <Box sx={{ p: '12px' }}>
      <ProCardWidget title={translate('oops_access_denied')}>{translate('common_text_unauthorized')}</ProCardWidget>
    </Box>
  );
}
