import AddPhotoAlternate from '@mui/icons-material/AddPhotoAlternate';
import { ButtonBase, List, ListItemButton } from '@mui/material';
import { useBaseState } from '../base/BaseState.ts';
import { useInput, type FieldProps } from '../base/useField.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { AppDialog } from './AppDialog.tsx';

/** A picture of the service, or one on the phone, which has a file. */
export type Picture = { readonly url: string; readonly file?: File };

/** The picture of an item; a tap asks where to get another one from. */
export function PictureField<Values extends object>({ form, name }: FieldProps<Values, Picture | null>) {
  const { config, translate, showDialog } = useBaseState();
  const { value, onChanged } = useInput<Picture | null>(form, name);
  const choose = async () => {
    const source = await showDialog(ImageChooserDialog);
    const [file] = source ? await config.phone.pickFiles({ accept: 'image/*', capture: source === 'camera' }) : [];
    if (file) onChanged({ file, url: URL.createObjectURL(file) });
  };
  return (
    <ButtonBase
      aria-label={translate('add_photo')}
      onClick={choose}
      sx={{ width: 100, height: 100, borderRadius: 1, bgcolor: '#F3F4F6', color: 'text.secondary', overflow: 'hidden' }}
    >
      {value ? <img src={value.url} alt="" width="100%" /> : <AddPhotoAlternate />}
    </ButtonBase>
  );
}

function ImageChooserDialog({ close }: { close: Close<'camera' | 'gallery'> }) {
  const { translate } = useBaseState();
  return (
    <AppDialog title={translate('add_photo')} close={() => close()}>
      <List disablePadding>
        <ListItemButton onClick={() => close('camera')}>{translate('take_photo')}</ListItemButton>
        <ListItemButton onClick={() => close('gallery')}>{translate('choose_image_from_gallery')}</ListItemButton>
      </List>
    </AppDialog>
  );
}
