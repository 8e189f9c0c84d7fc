import { useRef, useState } from 'react';
import { useBaseState } from '../base/BaseState.ts';
import { compressImage } from '../common/ImagePickerHelper.ts';
import { localMedia, type Media } from '../common/Media.ts';
import { usePermission } from './usePermission.ts';

type Options = {
  /** Takes a new picture instead of choosing among those on the phone. */
  useCamera?: boolean;
  multiple?: boolean;
  /** What can be chosen. */
  accept?: string;
};
/** Width to height of the part that the user cuts out of a picture; null keeps it whole. */
type Ratio = number | null;

/** Lets the user pick files. Each stands for itself afterwards, so that they can be uploaded one by one. */
export function useImagePicker() {
  const { config, translate, navigate, showSnackBar } = useBaseState();
  const requestPermission = usePermission();
  const [isPreparing, setPreparing] = useState(false);
  const isPicking = useRef(false);

  const crop = async (picture: File, ratio: number) => {
    const { CropPage } = await import('./CropPage.tsx');
    const url = URL.createObjectURL(picture);
    const cropped = await navigate(CropPage, { picture, url, ratio });
    URL.revokeObjectURL(url);
    return cropped;
  };

  const fail = () => showSnackBar(translate('common_text_generic_error'), { isError: true });

  /** Makes pictures fit for an upload. One whose cropping the user leaves is left out. */
  const prepareImages = async (files: readonly File[], ratio: Ratio): Promise<readonly Media[]> => {
    const ready: Media[] = [];
    setPreparing(true);
    // One after the other, since a phone has no room for many opened pictures.
    for (const file of files) {
      const type = typeOf(file);
      const result = type !== 'image' ? file : await (ratio ? crop(file, ratio) : compressImage(file)).catch(fail);
      if (result) ready.push(localMedia(result, type));
    }
    setPreparing(false);
    return ready;
  };

  /** Gives the files as they are, and none when the user backs out. */
  const pickFiles = async ({ useCamera: capture = false, ...options }: Options = {}) => {
    if (isPicking.current) return []; // the second tap of a double tap
    isPicking.current = true;
    try {
      return (await requestPermission(capture ? 'camera' : 'photo'))
        ? await config.phone.pickFiles({ capture, ...options })
        : [];
    } finally {
      isPicking.current = false;
    }
  };

  /** The same for pictures, which are cropped and compressed; `accept` may let in other files, too. */
  const pickImages = async ({ ratio = 1, accept = 'image/*', ...options }: Options & { ratio?: Ratio } = {}) =>
    prepareImages(await pickFiles({ accept, ...options }), ratio);

  return { pickFiles, pickImages, prepareImages, isPreparing };
}

const typeOf = ({ type }: File) =>
  (['image', 'video', 'audio'] as const).find((kind) => type.startsWith(kind)) ?? 'document';
