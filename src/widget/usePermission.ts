import { useLogin } from '../base/useLogin.ts';
import { PermissionManager, type RuntimePermission } from '../common/PermissionManager.ts';
import { useConfirmationDialog } from './AppDialog.tsx';

/** Asks for a permission of the phone and gives whether it is granted. A refusal has been explained by then. */
export function usePermission() {
  const confirm = useConfirmationDialog();
  const permissions = useLogin().app.get(PermissionManager);
  return (permission: RuntimePermission) =>
    permissions.requestPermission(permission, (reason) => confirm('Permission(s) required', reason, 'ok'));
}
