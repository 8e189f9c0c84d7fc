/*
 * Collects pictures from the device, compresses them, shows them with a strip of thumbnails, and
 * uploads them to the product one after the other. The list and the position of the large picture
 * live together in `picked`, and each change publishes a new value from which the page is drawn. A
 * picture carries a promise, `ready`, that both display and upload wait for, so an upload may
 * start before everything is prepared. Pictures leave the list once they have arrived, so what
 * remains is what the next upload tries.
 */
import AddAPhoto from '@mui/icons-material/AddPhotoAlternate';
import Crop from '@mui/icons-material/Crop';
import { Box, ButtonBase, Typography } from '@mui/material';
import { Suspense, use, type ComponentProps } from 'react';
import { BehaviorSubject, defer, from, lastValueFrom, switchMap } from 'rxjs';
import icDelete from '../../../../assets/images/ic_delete.svg';
import { AppException } from '../../../base/AppException.ts';
import { AppLocalizations } from '../../../base/AppLocalizations.ts';
import type { LoginModule } from '../../../base/AppModule.ts';
import { BaseBloc } from '../../../base/BaseBloc.ts';
import { uiStates, type BaseUiState } from '../../../base/BaseUiState.ts';
import { useBaseState } from '../../../base/useBaseState.ts';
import { useBloc } from '../../../base/useBloc.ts';
import { compressImage } from '../../../common/ImagePickerHelper.ts';
import { localMedia, type Media } from '../../../common/Media.ts';
import type { Close } from '../../../toolkit/Navigator.ts';
import { useStream } from '../../../toolkit/streams.ts';
import { useOnce } from '../../../toolkit/lifetime.ts';
import { useConfirmationDialog } from '../../../widget/AppDialog.tsx';
import { CircularIcon, CustomButton } from '../../../widget/buttons.tsx';
import { CustomImage } from '../../../widget/CustomImage.tsx';
import { DravikAppBar } from '../../../widget/DravikAppBar.tsx';
import { ErrorText } from '../../../widget/fields.tsx';
import { IconWidget } from '../../../widget/IconWidget.tsx';
import { ToolbarButton } from '../../../widget/ToolbarButton.tsx';
import { useImagePicker } from '../../../widget/useImagePicker.ts';
import { useRunning } from '../../../widget/useRunning.ts';
import type { ProductImagesBloc } from './ProductImagesBloc.ts';

type Refused = Extract<BaseUiState<unknown>, { state: 'error' }>;
/**
 * A change replaces the object with a copy, so `key` is what identifies a picture. `file` stays
 * the one that was chosen, even after cropping.
 */
type Picked = {
  readonly key: string;
  readonly file: File;
  /** The picture as it is sent, and shown until then: ten of them as they were taken are too much for a phone. */
  readonly ready: Promise<Media | null>;
  /** Why it is still here after an upload. */
  readonly refused?: Refused;
};

/** The pictures that were chosen and haven't arrived yet. */
class GalleryBloc extends BaseBloc {
  /** `place` is that of the one that is shown large. */
  readonly picked = new BehaviorSubject<{ pictures: readonly Picked[]; place: number }>({ pictures: [], place: 0 });
  readonly uploading = this.does<void, void>(
    () => from(this.#upload()),
    undefined,
    (state) => (state.state === 'error' ? { ...state, isAtFields: true } : state), // it stands at the pictures
  );
  readonly #translate;
  readonly #send;

  constructor(login: LoginModule, { addImage }: ProductImagesBloc) {
    super(login);
    this.#translate = login.app.get(AppLocalizations).translate;
    // Gives the outcome of an attempt as a state rather than a thrown error, so that `#upload` can
    // look at it and decide whether to go on with the next picture.
    this.#send = uiStates(({ ready }: Picked) =>
      defer(() => ready).pipe(
        switchMap((media) => {
          // Null means that `pick` couldn't prepare the picture. Throwing makes this an error of
          // that picture alone, and nothing is sent for it.
          if (!media) throw new TypeError('Expected a picture');
          // Another try sends the same `File` object unless the picture was cropped in between,
          // because `ready` has settled on one media. `ProductImagesBloc` relies on that identity
          // to recognise a file whose answer was lost.
          return addImage(media.file!);
        }),
      ),
    );
  }

  /**
   * Replaces the whole list, so the page offers it only while there are no pictures.
   */
  pick = (files: readonly File[]) => {
    let before: Promise<unknown> = Promise.resolve();
    // Each file waits for the one before it, so a selection is compressed one at a time. A failure
    // becomes null instead of a rejection; otherwise one unreadable file would also reject those
    // chained after it.
    const prepare = (file: File) => before.then(() => compressImage(file)).then(localMedia, () => null);
    // The assignment inside the literal moves the chain on: with files A, B and C, B waits for A's
    // promise and C for B's.
    const pictures = files.map((file) => ({ key: crypto.randomUUID(), file, ready: (before = prepare(file)) }));
    this.picked.next({ pictures, place: 0 });
  };

  show = (place: number) => this.picked.next({ ...this.picked.value, place });

  change = ({ key }: Picked, changes: Partial<Picked>) => {
    const { pictures, place } = this.picked.value;
    // The caller may hold an older copy, hence the search by key. If the picture was removed in
    // the meantime, nothing matches, so a late crop can't bring it back.
    const changed = pictures.map((picture) => (picture.key === key ? { ...picture, ...changes } : picture));
    this.picked.next({ pictures: changed, place });
  };

  remove = ({ key }: Picked) => {
    const { pictures, place } = this.picked.value;
    const rest = pictures.filter((picture) => picture.key !== key);
    const isBefore = pictures.findIndex((picture) => picture.key === key) < place;
    // Keeps the same picture large when one before it goes, and steps back when the last in the
    // row was shown and goes. With three pictures and place 2, removing the first or the third
    // gives place 1; with place 1, removing the second leaves 1, now the former third. Removing
    // the only picture gives -1, for which `pictures[place]` is undefined.
    this.picked.next({ pictures: rest, place: isBefore || place === rest.length ? place - 1 : place });
  };

  /**
   * One by one, so that they arrive in their order. What is refused waits for another try, and so do all others as soon
   * as an answer is missing: of two such pictures, nobody could tell which one has arrived.
   */
  async #upload() {
    let hasFailed = false;
    // Runs over the array as it was at the start. `change` and `remove` publish new arrays instead
    // of altering this one, so no picture is skipped when another leaves.
    for (const picture of this.picked.value.pictures) {
      this.change(picture, { refused: undefined });
      const sent = await lastValueFrom(this.#send(picture));
      if (sent.state === 'completed') this.remove(picture);
      if (sent.state !== 'error') continue;
      hasFailed = true;
      this.change(picture, { refused: sent });
      // With A, B, C and D, where A arrives, B is refused and C gets no answer, the loop ends
      // before D. B, C and D remain, with B and C marked, and the next upload begins at B.
      if (sent.isUnknown) break;
    }
    // Thrown only after the loop, so a refusal that did get an answer doesn't keep later pictures
    // from being sent. It lets the upload as a whole end as an error although the single errors
    // were caught.
    if (hasFailed) throw new AppException(this.#translate('product_text_images_missing')); // for who has left
  }
}

/** Lets the user choose several pictures at once, look at them, crop them, and add them to the product. */
export function GalleryImageListItemWidget({ images, close }: { images: ProductImagesBloc; close: Close<undefined> }) {
  const { translate } = useBaseState({ name: 'product-images-gallery-page', className: 'ProductImagesGallery' });
  const bloc = useBloc((login) => new GalleryBloc(login, images));
  const { pictures, place } = useStream(bloc.picked);
  const isUploading = useRunning(bloc.uploading.states, () => close());
  const { pickFiles, prepareImages } = useImagePicker();
  const confirm = useConfirmationDialog();
  // Undefined when the list is empty, which switches the page to the button for choosing pictures.
  const current = pictures[place];

  const pick = async () => {
    const files = await pickFiles({ accept: 'image/*', multiple: true });
    if (files.length) bloc.pick(files);
  };
  useOnce(() => void pick());
  const crop = async (picture: Picked) => {
    // Starts from the file as it was chosen, not from the compressed or previously cropped
    // picture, so a second crop can take in more than the first.
    const [media] = await prepareImages([picture.file], 1);
    // An earlier refusal concerned the previous version, so it goes together with it.
    if (media) bloc.change(picture, { ready: Promise.resolve(media), refused: undefined });
  };
  const remove = async (picture: Picked) => {
    if (await confirm('Are you sure you want to delete this item?', { text: '' }, 'delete')) bloc.remove(picture);
  };

  return (
    <>
      <DravikAppBar
        title={translate('gallery')}
        actions={
          current && (
            <Box inert={isUploading}>
              <ToolbarButton
                label={translate('delete')}
                icon={
                  <Box sx={{ display: 'flex', color: 'error.main' }}>
                    <IconWidget src={icDelete} />
                  </Box>
                }
                onTap={() => void remove(current)}
              />
              <ToolbarButton label={translate('crop_photo')} icon={<Crop />} onTap={() => void crop(current)} />
            </Box>
          )
        }
      />
      {current ? (
        <>
          <Box sx={{ flex: 1, minHeight: 0, p: 2 }}>
            <PreparedImage
              ready={current.ready}
              width="100%"
              fit="contain"
              style={{ height: '100%', aspectRatio: 'auto' }}
            />
          </Box>
          {current.refused && (
            <Box role="alert" sx={{ mx: 2 }}>
              <ErrorText error={current.refused.error ?? translate('common_text_unreadable_image')} />
            </Box>
          )}
          <Box sx={{ flex: 'none', display: 'flex', gap: '6px', overflowX: 'auto', px: 2, py: 1 }}>
            {pictures.map(({ key, ready, refused }, index) => (
              <ButtonBase
                key={key}
                aria-label={`${translate('image')} ${index + 1}`}
                aria-pressed={index === place}
                onClick={() => bloc.show(index)}
                sx={{
                  flex: 'none',
                  borderRadius: '13px',
                  border: '3px solid',
                  borderColor: refused ? 'error.main' : index === place ? 'primary.main' : 'transparent',
                }}
              >
                <PreparedImage ready={ready} width={72} style={{ borderRadius: 10 }} />
              </ButtonBase>
            ))}
          </Box>
          <Box component="footer" sx={{ flex: 'none', m: 2 }}>
            <CustomButton isLoading={isUploading} onPressed={() => bloc.uploading.start()}>
              {translate('Upload')}
            </CustomButton>
          </Box>
        </>
      ) : (
        <Box sx={{ m: 'auto', textAlign: 'center' }}>
          <Typography sx={{ mb: 2 }}>{translate('No Images Found')}</Typography>
          <CircularIcon
            label={translate('choose_image_from_gallery')}
            color="var(--grey-100)"
            size={56}
            onTap={() => void pick()}
          >
            <AddAPhoto />
          </CircularIcon>
        </Box>
      )}
    </>
  );
}

type ImageProps = Pick<Picked, 'ready'> & Omit<ComponentProps<typeof CustomImage>, 'media'>;

/**
 * Until the promise settles, the same image component is drawn without a media but with the same
 * look, so size and style stay in place.
 */
const PreparedImage = (props: ImageProps) => (
  <Suspense fallback={<CustomImage {...props} />}>
    <ReadyImage {...props} />
  </Suspense>
);

/**
 * `use` suspends the component that calls it, so this has to be a child of the `Suspense` above.
 * The promise must be the same one on each render, which holds because it is kept in `picked`; one
 * created while rendering would suspend again and again.
 */
const ReadyImage = ({ ready, ...look }: ImageProps) => <CustomImage {...look} media={use(ready)} />;
