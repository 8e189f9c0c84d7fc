/*
 * Leads through steps that build on each other: a dialog gives the prefix, then the permission is
 * asked for, and a bottom sheet gets filters and prefix and returns the end that picks the
 * message.
 */
import { useBaseState } from '../base/useBaseState.ts';
import { usePermission } from '../widget/usePermission.ts';
import type { AppliedContactFilter } from './ContactProfile.ts';
import { ContactSyncBottomSheet } from './ContactSyncBottomSheet.tsx';
import { ContactSyncDialog } from './ContactSyncDialog.tsx';

/** Lets the user write contacts into the phone's address book, and says how that has ended. */
export function useContactSync() {
  const { translate, showDialog, showBottomSheet, showSnackBar } = useBaseState();
  const askPermission = usePermission();
  return async (filters: AppliedContactFilter) => {
    const prefix = await showDialog(ContactSyncDialog);
    // An empty prefix goes on, as only undefined stops here.
    if (prefix === undefined || !(await askPermission('contacts'))) return;
    const end = await showBottomSheet(ContactSyncBottomSheet, { filters, prefix });
    // Without an end, neither message is shown.
    if (end?.state === 'completed') showSnackBar(translate('successfully_synced_contacts'));
    if (end?.state === 'error') showSnackBar(end.error ?? translate('common_text_generic_error'), { isError: true });
  };
}
