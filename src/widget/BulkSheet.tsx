import { Button, Stack } from '@mui/material';
import { useState, type ReactNode } from 'react';
import icDelete from '../../assets/images/ic_delete.svg';
import type { TextKey } from '../base/AppLocalizations.ts';
import type { Action } from '../base/BaseBloc.ts';
import { News, type Kind } from '../base/News.ts';
import { useShared } from '../base/useLogin.ts';
import { useTranslate } from '../base/useTranslate.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { useRoute } from '../toolkit/NavigatorView.tsx';
import { useConfirmationDialog } from './AppDialog.tsx';
import { BaseBottomSheet } from './BaseBottomSheet.tsx';
import { CustomButton } from './buttons.tsx';
import { RefusalText } from './fields.tsx';
import { IconWidget } from './IconWidget.tsx';
import { useRolePermission } from './useRolePermission.ts';
import { useRunning } from './useRunning.ts';

/** Gives the ids of the items that are ticked by now: one may be gone since the last attempt. */
export type GetIds = () => readonly string[];

type Props = {
  kind: Kind;
  getIds: GetIds;
  /** Changes the ticked items. */
  changing: Action<any, unknown>;
  /** Deletes them, after a question. */
  deletion?: {
    label: TextKey;
    title?: TextKey;
    message: TextKey;
    positive?: TextKey;
    negative?: TextKey;
    onDelete: () => void;
  };
  /** Without it there is only the deletion. */
  onUpdate?: () => void;
  /** What the items have after that. */
  updated?: () => object;
  close: Close<boolean>;
  /** What can be chosen for all of them. */
  children?: ReactNode;
};

/**
 * Changes ticked items together, and closes with true. It stays until the answer, and after a refusal: choice and ticks are
 * still there.
 */
export function BulkSheet({ kind, getIds, changing, deletion, onUpdate, updated, close, children }: Props) {
  const translate = useTranslate();
  const ifAllowed = useRolePermission();
  const confirm = useConfirmationDialog();
  const { navigator } = useRoute();
  const [error, setError] = useState<string>();
  const [isDeletion, setDeletion] = useState(false);
  const news = useShared(News);
  const finish = () => {
    news.updates.next({ kind, ids: getIds(), done: isDeletion ? 'delete' : 'saved', now: updated?.() });
    close(true);
  };
  const isRunning = useRunning(changing.states, finish, setError);
  const run = (isToDelete: boolean, start?: () => void) => {
    if (!getIds().length) return close(true); // somebody else has deleted them
    setDeletion(isToDelete);
    start?.();
  };
  const askToDelete = async ({ label, title = label, positive = label, ...more }: typeof deletion & {}) => {
    if (await confirm(title, more.message, positive, more.negative)) run(true, more.onDelete);
  };
  const footer = (onUpdate || isRunning || error) && (
    <Stack spacing={2} sx={{ flex: 1 }}>
      <RefusalText error={isRunning ? undefined : error} />
      {(onUpdate || isRunning) && (
        <CustomButton isLoading={isRunning} onPressed={onUpdate && ifAllowed('upsert', () => run(false, onUpdate))}>
          {translate('update')}
        </CustomButton>
      )}
    </Stack>
  );
  return (
    <BaseBottomSheet title={translate('bulk_actions')} close={() => navigator.back()} footer={footer}>
      <Stack spacing={2} inert={isRunning}>
        {deletion && (
          <Button
            color="error"
            startIcon={<IconWidget src={icDelete} size={20} />}
            onClick={ifAllowed('delete', () => void askToDelete(deletion))}
            sx={{ bgcolor: 'error.50' }}
          >
            {translate(deletion.label)}
          </Button>
        )}
        {children}
      </Stack>
    </BaseBottomSheet>
  );
}
