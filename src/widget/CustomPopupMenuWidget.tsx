import MoreVert from '@mui/icons-material/MoreVert';
import { Badge, IconButton, ListItemIcon, Menu, MenuItem } from '@mui/material';
import { useState, type ReactNode } from 'react';
import { useBack } from '../toolkit/NavigatorView.tsx';

export type MenuEntry = {
  label: string;
  icon: ReactNode;
  onTap: () => void;
  /** Marks an entry whose effect is in force. */
  isActive?: boolean;
};

/** The three-dot menu of an app bar. */
export function CustomPopupMenuWidget({ label, entries }: { label: string; entries: readonly MenuEntry[] }) {
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  const close = () => setAnchor(null);
  useBack(anchor ? close : undefined);
  return (
    <>
      <IconButton aria-label={label} aria-haspopup="menu" onClick={(event) => setAnchor(event.currentTarget)}>
        <MoreVert />
      </IconButton>
      <Menu open={!!anchor} anchorEl={anchor} onClose={close}>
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
