import { Box } from '@mui/material';
import type { ReactNode } from 'react';
import type { TextKey } from '../base/AppLocalizations.ts';
import type { PermissionModule } from '../base/PermissionModule.ts';
import { useShared } from '../base/useLogin.ts';
import { useTranslate } from '../base/useTranslate.ts';
import { RolePermissions } from '../role_permission/RolePermissions.ts';
import { useAbout, usePlace } from '../toolkit/place.ts';
import { useStream } from '../toolkit/streams.ts';
import { ProCardWidget } from './cards.tsx';
import { DravikAppBar } from './DravikAppBar.tsx';

type Props = {
  /** The permission module. What has none is for everybody. */
  module: PermissionModule | undefined;
  /** Stands in the app bar over the notice. A tab has none, since its page has one. */
  title?: TextKey;
  /** The id of the business that a page is about, if that may be another one than the current. */
  business?: string;
  children: ReactNode;
};

/**
 * Stands around a page or tab that only those see who may read its module; the others are told so, and nothing is loaded
 * for them. Rights that arrive later than the page count from then on.
 */
export function PermissionWiseWidget({ module, title, business, children }: Props) {
  const translate = useTranslate();
  const roles = useShared(RolePermissions);
  const place = usePlace();
  useAbout(business);
  const isAllowed = useStream(roles.permissions, () => roles.isAllowed('read', module, business ?? place.business()));
  if (isAllowed) return children;
  return (
    <>
      {title && <DravikAppBar title={translate(title)} />}
      <Box sx={{ p: 2 }}>
        <ProCardWidget title={translate('oops_access_denied')}>{translate('common_text_unauthorized')}</ProCardWidget>
      </Box>
    </>
  );
}
