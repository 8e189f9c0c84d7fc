import { List, ListItemButton } from '@mui/material';
import type { TextKey } from '../base/AppLocalizations.ts';
import { useBaseState } from '../base/BaseState.ts';
import { useInput, type FieldProps } from '../base/useField.ts';
import type { Media } from '../common/Media.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { AddImageWidget } from './AddImageWidget.tsx';
import { AppDialog, useConfirmationDialog } from './AppDialog.tsx';
import { ErrorText } from './fields.tsx';
import { useImagePicker } from './useImagePicker.ts';

type Props<Values extends object> = FieldProps<Values, Media | null> & {
  label?: TextKey;
  width?: number | string;
  ratio?: number;
};

/** The picture of an item. A tap asks where to get another one from. */
export function PictureField<Values extends object>(props: Props<Values>) {
  const { form, name, label = 'add_photo', width, ratio } = props;
  const { translate, showDialog } = useBaseState();
  const { pickImages } = useImagePicker();
  const confirm = useConfirmationDialog();
  const { value, error, onChanged } = useInput<Media | null>(form, name);
  const choose = async () => {
    const source = await showDialog(ImageChooserDialog);
    const [picture] = source ? await pickImages({ useCamera: source === 'camera', ratio }) : [];
    if (picture) onChanged(picture);
  };
  const remove = async () => {
    const isOnlyHere = !!value?.file;
    if (isOnlyHere || (await confirm('remove_picture', 'common_text_confirm_remove_picture', 'remove')))
      onChanged(null);
  };
  return (
    <div>
      <AddImageWidget
        media={value}
        label={translate(label)}
        width={width}
        ratio={ratio}
        onTap={() => void choose()}
        onRemove={() => void remove()}
      />
      <ErrorText error={error} />
    </div>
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
