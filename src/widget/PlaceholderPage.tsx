import { Box } from '@mui/material';
import type { ReactNode } from 'react';
import { useBaseState } from '../base/BaseState.ts';
import type { TextKey } from '../base/AppLocalizations.ts';
import { DravikAppBar } from './DravikAppBar.tsx';

/** Stands for a page that isn't built yet. */
export function PlaceholderPage({ title, children }: { title: TextKey; children?: ReactNode }) {
  const { translate } = useBaseState();
  return (
    <>
      <DravikAppBar title={translate(title)} />
      <Box sx={{ p: 2 }}>{children}</Box>
    </>
  );
}
