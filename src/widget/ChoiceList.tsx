import { Box } from '@mui/material';
import type { ReactNode } from 'react';
import { ListRow } from './ListRow.tsx';

type Choice = { label: string; icon?: ReactNode; onTap: () => void };

/** What a sheet or dialog lets the user do. Its rows reach from one edge of that to the other. */
export const ChoiceList = ({ choices }: { choices: readonly Choice[] }) => (
  <Box role="list" sx={{ mx: -2, my: -1, '& > :last-child > *': { border: 0 } }}>
    {choices.map(({ label, icon, onTap }) => (
      <div key={label} role="listitem">
        <ListRow leading={icon} title={label} onTap={onTap} />
      </div>
    ))}
  </Box>
);
