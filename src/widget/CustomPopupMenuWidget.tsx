import MoreVert from '@mui/icons-material/MoreVert';
import { Badge, IconButton, ListItemIcon, Menu, MenuItem } from '@mui/material';
import type { ReactNode } from 'react';
import { useMenu } from '../toolkit/useMenu.ts';

export type MenuEntry = {
  label: string;
  icon: ReactNode;
  onTap: () => void;
  /** Marks an entry whose effect is in force. */
  isActive?: boolean;
};

type Props = {
  label: string;
  /** Until there are any, it only keeps its place. */
  entries: readonly MenuEntry[];
};

/** The three-dot menu of an app bar. */
export function CustomPopupMenuWidget({ label, entries }: Props) {
  const { menu, open, close } = useMenu();
  return (
    <>
      <IconButton
        aria-label={label}
        aria-haspopup="menu"
        onClick={open}
        sx={{ visibility: entries.length ? undefined : 'hidden' }}
      >
        <MoreVert />
      </IconButton>
      <Menu {...menu}>
        {entries.map((entry) => (
          <MenuItem
            key={entry.label}
            sx={{ height: 48, fontSize: 12 }}
            onClick={() => {
              close();
              entry.onTap();
            }}
          >
            <ListItemIcon>
              <Badge variant="dot" color="error" invisible={!entry.isActive}>
                {entry.icon}
              </Badge>
            </ListItemIcon>
            {entry.label}
          </MenuItem>
        ))}
      </Menu>
    </>
  );
}
