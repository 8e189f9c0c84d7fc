import { Box } from '@mui/material';
import type { ReactNode } from 'react';
import { useShared } from '../base/AppModule.ts';
import type { ScreenData } from '../base/ScreenConstants.ts';
import { RolePermissions } from '../role_permission/RolePermissions.ts';
import { useStream } from '../toolkit/streams.ts';

/** Shows what the user may read; otherwise says so. What isn't shown loads nothing either. */
export function PermissionWiseWidget({ screen, children }: { screen: ScreenData; children: ReactNode }) {
  const roles = useShared(RolePermissions);
  const isAllowed = useStream(roles.permissions, () => roles.isAllowed('read', screen.module));
  return isAllowed ? children : <Box sx={{ p: '12px' }} />;
}
