import Help from '@mui/icons-material/HelpOutlineOutlined';
import { IconButton } from '@mui/material';
import type { TextKey } from '../base/AppLocalizations.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { AppDialog } from './AppDialog.tsx';

/** Stands beside something and explains it in a dialog. */
export function HelpButton({ title, text }: { title: TextKey; text: TextKey }) {
  const { translate, showDialog } = useBaseState();
  const explain = () => void showDialog(AppDialog, { title: translate(title), children: translate(text) });
  return (
    <IconButton
      aria-label={`${translate('help')}: ${translate(title)}`}
      onClick={explain}
      sx={{ flex: 'none', width: 44, height: 44 }}
    >
      <Help />
    </IconButton>
  );
}
