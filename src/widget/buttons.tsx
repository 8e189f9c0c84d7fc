import Add from '@mui/icons-material/Add';
import Archive from '@mui/icons-material/Archive';
import Unarchive from '@mui/icons-material/Unarchive';
import { Box, Button, ButtonBase, CircularProgress, IconButton } from '@mui/material';
import type { ReactNode } from 'react';
import icDelete from '../../assets/images/ic_delete.svg';
import type { PermissionModule } from '../base/PermissionModule.ts';
import { useTranslate } from '../base/useTranslate.ts';
import type { RoleAction } from '../role_permission/RolePermissions.ts';
import { IconWidget } from './IconWidget.tsx';
import { useRolePermission } from './useRolePermission.ts';

type CustomButtonProps = {
  /** Without it, the button submits the form around it. */
  onPressed?: () => void;
  /** Shows a spinner in place of the label. The button can still be pressed: its page decides what that does. */
  isLoading?: boolean;
  isDisabled?: boolean;
  color?: 'primary' | 'secondary' | 'error';
  children: ReactNode;
};

/** The main action of a form or dialog. */
export function CustomButton(props: CustomButtonProps) {
  const { onPressed, isLoading = false, isDisabled = false, color, children } = props;
  return (
    <Button
      fullWidth
      variant="contained"
      color={color}
      type={onPressed ? 'button' : 'submit'}
      disabled={isDisabled}
      aria-busy={isLoading}
      onClick={onPressed}
      sx={{
        mx: 'auto',
        alignSelf: 'center',
        display: 'flex',
        gap: 1,
        minWidth: 44,
        transition: 'width 300ms ease-out, border-radius 300ms ease-out',
        ...(isLoading && { width: 44, borderRadius: '22px', p: 0 }),
      }}
    >
      {isLoading ? <CircularProgress size={24} color="inherit" /> : children}
    </Button>
  );
}

/** The round button that adds an item to a list. */
export function CustomFloatingButton({ label, onTap }: { label: string; onTap: () => void }) {
  const ifAllowed = useRolePermission();
  return (
    <ButtonBase
      aria-label={label}
      onClick={ifAllowed('upsert', onTap)}
      sx={{
        position: 'absolute',
        right: 16,
        bottom: 16,
        width: 50,
        height: 50,
        borderRadius: '50%',
        boxShadow: 6,
        color: 'white',
        background: 'linear-gradient(45deg, var(--primary), #E51162)',
        '@media (max-height: 260px)': { display: 'none' }, // it would lie over what is found while the user types
      }}
    >
      <Add />
    </ButtonBase>
  );
}

type ScreenBottomProps = {
  isCreate: boolean;
  /** While something runs, no button does anything. */
  isLoading: boolean;
  onSave: () => void;
  isIncomplete?: boolean;
  onDelete?: () => void;
  onArchive?: () => void;
  isArchived?: boolean;
  /** The permission module that a deletion is checked against, if it isn't the page's own. */
  deleteModule?: PermissionModule;
  /** The right that is asked for before a save. */
  saveRight?: RoleAction;
};

/** The bar under an add or edit form. Editing offers what `onDelete` and `onArchive` are given for. */
export function ScreenBottomWidget(props: ScreenBottomProps) {
  const { isCreate, isLoading, onSave, isIncomplete, onDelete, onArchive, isArchived = false } = props;
  const { deleteModule, saveRight = 'upsert' } = props;
  const ifAllowed = useRolePermission();
  const translate = useTranslate();
  return (
    <Box component="footer" inert={isLoading} sx={{ flex: 'none', display: 'flex', gap: '6px', m: 2 }}>
      {!isCreate && onDelete && (
        <IconButton
          aria-label={translate('delete')}
          onClick={ifAllowed('delete', onDelete, deleteModule)}
          sx={{ borderRadius: 1, width: 44, bgcolor: 'error.50', color: 'error.main' }}
        >
          <IconWidget src={icDelete} size={18} />
        </IconButton>
      )}
      {!isCreate && onArchive && (
        <IconButton
          aria-label={translate(isArchived ? 'unarchive' : 'archive')}
          onClick={ifAllowed('delete', onArchive)}
          sx={{ borderRadius: 1, width: 46, bgcolor: '#FEFCE8', color: 'orange' }}
        >
          {isArchived ? <Unarchive /> : <Archive />}
        </IconButton>
      )}
      <CustomButton isLoading={isLoading} isDisabled={isIncomplete} onPressed={ifAllowed(saveRight, onSave)}>
        {translate(isCreate ? 'create' : 'save')}
      </CustomButton>
    </Box>
  );
}

/** A round button with an icon. */
export const CircularIcon = (props: {
  label: string;
  color: string;
  size: number;
  onTap?: () => void;
  children: ReactNode;
}) => (
  <ButtonBase
    aria-label={props.label}
    onClick={props.onTap}
    sx={{ flex: 'none', width: props.size, height: props.size, borderRadius: '50%', bgcolor: props.color }}
  >
    {props.children}
  </ButtonBase>
);
