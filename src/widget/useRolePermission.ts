import type { PermissionModule } from '../base/PermissionModule.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { useShared } from '../base/useLogin.ts';
import { usePlace } from '../toolkit/place.ts';
import { RolePermissions, type RoleAction } from '../role_permission/RolePermissions.ts';
import { AppDialog } from './AppDialog.tsx';

/**
 * Makes handlers that run only when the user's role allows it, in the module of the page or tab that they stand in or in
 * the given one; otherwise the user is told.
 */
export function useRolePermission() {
  const roles = useShared(RolePermissions);
  const { moduleOfActions, business } = usePlace();
  const { translate, showDialog } = useBaseState();
  return (action: RoleAction, run: () => void, module?: PermissionModule) => () => {
    if (roles.isAllowed(action, module || moduleOfActions(), business())) return run();
    void showDialog(AppDialog, {
      title: translate('oops'),
      children: translate('common_text_unauthorized'),
      positiveText: translate('ok'),
    });
  };
}
