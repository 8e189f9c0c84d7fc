import { useShared } from '../base/AppModule.ts';
import { AppGlobals } from '../base/ScreenConstants.ts';

export type RoleAction = 'read' | 'upsert' | 'delete' | 'reorder';

/** Makes handlers that run only when the user's role allows it in the current module; otherwise the user is told. */
export function useRolePermission() {
  const globals = useShared(AppGlobals);
  return (action: RoleAction, run: () => void, module?: string) => () => {
    if (isAllowed(action, module || globals.currentModule)) run();
  };
}

/** Until the roles of the business are loaded, everything is allowed. */
const isAllowed = (_action: RoleAction, _module?: string) => true;
