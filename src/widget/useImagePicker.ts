import { useRef, useState } from 'react';
import type { TextKey } from '../base/AppLocalizations.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { compressImage } from '../common/ImagePickerHelper.ts';
import { localMedia, type Media } from '../common/Media.ts';
import { useRoute } from '../toolkit/NavigatorView.tsx';
import { usePermission } from './usePermission.ts';

type Options = {
  /** Takes a new picture instead of choosing among those on the phone. */
  useCamera?: boolean;
  multiple?: boolean;
  /** What can be chosen. */
  accept?: string;
};
const PICTURES = 'image/*';
/** Width to height of the part that the user cuts out of a picture; null keeps it whole. */
type Ratio = number | null;

/**
 * Lets the user pick files. Each stands for itself afterwards, so that they can be uploaded one by one. While it works on
 * one wish, it takes no other: the second tap of a double tap, for example.
 */
export function useImagePicker() {
  const { config, translate, navigate } = useBaseState();
  const { navigator } = useRoute();
  const requestPermission = usePermission();
  const [isPreparing, setPreparing] = useState(false);
  const isBusy = useRef(false);
  const ifFree = async <T>(work: () => Promise<readonly T[]>): Promise<readonly T[]> => {
    if (isBusy.current) return [];
    isBusy.current = true;
    return work().finally(() => (isBusy.current = false));
  };

  const takeBack = useRef(() => {});
  const say = (text: TextKey) => () => void (takeBack.current = navigator.showError(translate(text)));

  const crop = async (picture: File, ratio: number) => {
    const { CropPage } = await import('./CropPage.tsx');
    const url = URL.createObjectURL(picture);
    const cropped = await navigate(CropPage, { picture, url, ratio, onFail: say('common_text_unreadable_image') });
    URL.revokeObjectURL(url);
    return cropped;
  };

  const prepareOne = (picture: File, ratio: Ratio) =>
    ratio
      ? crop(picture, ratio).catch(say('common_text_generic_error'))
      : compressImage(picture).catch(say('common_text_unreadable_image'));

  /** Makes pictures fit for an upload. One whose cropping the user leaves, or that is no picture, is left out. */
  const prepare = async (files: readonly File[], ratio: Ratio, hasOthers = false): Promise<readonly Media[]> => {
    const ready: Media[] = [];
    if (files.length) takeBack.current(); // another one was chosen instead
    setPreparing(true);
    // One after the other, since a phone has no room for many opened pictures.
    for (const file of files) {
      const type = hasOthers ? typeOf(file) : 'image'; // the phone may call a picture something else
      const result = type !== 'image' ? file : await prepareOne(file, ratio);
      if (result) ready.push(localMedia(result, type));
    }
    setPreparing(false);
    return ready;
  };

  /** The phone is asked last: a camera or file chooser opens only shortly after a tap. */
  const pick = async ({ useCamera: capture = false, ...options }: Options) => {
    const files = await config.phone.pickFiles({ capture, ...options });
    return files.length && (await requestPermission(capture ? 'camera' : 'photo')) ? files : [];
  };

  return {
    /** Gives the files as they are, and none when the user backs out. */
    pickFiles: (options: Options = {}) => ifFree(() => pick(options)),
    /** The same for pictures, which are cropped and compressed; `accept` may let in other files, too. */
    pickImages: ({ ratio = 1, accept = PICTURES, ...options }: Options & { ratio?: Ratio } = {}) =>
      ifFree(async () => prepare(await pick({ accept, ...options }), ratio, accept !== PICTURES)),
    prepareImages: (files: readonly File[], ratio: Ratio) => ifFree(() => prepare(files, ratio)),
    /** Whether a picture is being opened or cropped. */
    isPreparing,
  };
}

const typeOf = ({ type }: File) =>
  (['image', 'video', 'audio'] as const).find((kind) => type.startsWith(kind)) ?? 'document';
