import { useBaseState } from '../base/useBaseState.ts';
import { useInput, type FieldProps } from '../base/useField.ts';
import type { Media } from '../common/Media.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { AppDialog, useConfirmationDialog } from './AppDialog.tsx';
import { ChoiceList } from './ChoiceList.tsx';
import { useImagePicker } from './useImagePicker.ts';

/** The picture of a form, and what the user can do with it. It is cut to `ratio`, its width to its height. */
export function usePicture<Values extends object>({ form, name }: FieldProps<Values, Media | null>, ratio?: number) {
  const { showDialog } = useBaseState();
  const { pickImages, isPreparing } = useImagePicker();
  const confirm = useConfirmationDialog();
  const { value, error, onChanged } = useInput<Media | null>(form, name);
  const pick = async (useCamera = false) => {
    const [picture] = await pickImages({ useCamera, ratio });
    if (picture) onChanged(picture);
  };
  return {
    media: value,
    isPreparing,
    error,
    /** Lets the user choose among the pictures on the phone. */
    select: () => void pick(),
    /** Asks first whether to take a new one. */
    choose: async () => {
      const source = await showDialog(ImageChooserDialog);
      if (source) await pick(source === 'camera');
    },
    remove: async () => {
      const isOnlyHere = !!value?.file;
      if (isOnlyHere || (await confirm('remove_picture', 'common_text_confirm_remove_picture', 'remove')))
        onChanged(null);
    },
  };
}

type ChooserProps = {
  /** Offers any file of the phone in place of its pictures. */
  isFile?: boolean;
  /** Offers the link of a video, too. */
  hasVideo?: boolean;
  close: Close<'camera' | 'gallery' | 'video'>;
};

/** Asks where something to upload is to come from. */
export function ImageChooserDialog({ isFile = false, hasVideo = false, close }: ChooserProps) {
  const { translate } = useBaseState();
  const title = isFile ? 'add_new_file' : hasVideo ? 'add_media' : 'add_photo';
  return (
    <AppDialog title={translate(title)} close={() => close()}>
      <ChoiceList
        choices={[
          { label: translate('take_photo'), onTap: () => close('camera') },
          {
            label: translate(isFile ? 'choose_file_from_device' : 'choose_image_from_gallery'),
            onTap: () => close('gallery'),
          },
          ...(hasVideo ? [{ label: translate('add_video'), onTap: () => close('video') }] : []),
        ]}
      />
    </AppDialog>
  );
}
