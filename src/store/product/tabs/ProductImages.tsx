/*
 * Lists a product's pictures and videos with their places, and lets the user preview, add and
 * remove them. ProductImagesBloc holds the list; camera pictures and removals are started through
 * its `changing`, whose running state puts a loader beside the list. The gallery and video pages
 * get the same bloc, so what they add goes through it too.
 */
import PlayCircle from '@mui/icons-material/PlayCircle';
import icDelete from '../../../../assets/images/ic_delete.svg';
import { useBaseState } from '../../../base/useBaseState.ts';
import { useBloc } from '../../../base/useBloc.ts';
import { useTranslate } from '../../../base/useTranslate.ts';
import type { Media } from '../../../common/Media.ts';
import { validateURL } from '../../../common/ProductVideo.ts';
import type { Close } from '../../../toolkit/Navigator.ts';
import { useStream } from '../../../toolkit/streams.ts';
import { AppDialog, useConfirmationDialog } from '../../../widget/AppDialog.tsx';
import { CustomImage } from '../../../widget/CustomImage.tsx';
import { IconWidget } from '../../../widget/IconWidget.tsx';
import { ListRow, RowButton, RowNumber } from '../../../widget/ListRow.tsx';
import { ListView, type RowActions } from '../../../widget/ListView.tsx';
import { Loader } from '../../../widget/states.tsx';
import { useImagePicker } from '../../../widget/useImagePicker.ts';
import { ImageChooserDialog } from '../../../widget/usePicture.tsx';
import { useRolePermission } from '../../../widget/useRolePermission.ts';
import { useRunning } from '../../../widget/useRunning.ts';
import { AddProductVideoPage } from '../media/AddProductVideoPage.tsx';
import { GalleryImageListItemWidget } from '../media/GalleryImageListItemWidget.tsx';
import { ProductImagesBloc } from '../media/ProductImagesBloc.ts';
import { playerAddress, VideoPlayer } from '../media/VideoPlayer.tsx';
import { isVideo } from '../Product.ts';
import type { ProductTabProps } from './ProductTabProps.ts';

/** The pictures and videos of a product, in the order in which customers see them. */
export function ProductImages(props: ProductTabProps) {
  const { translate, navigate, showDialog } = useBaseState();
  const bloc = useBloc((login) => new ProductImagesBloc(login, props));
  // The rows need the whole list to work out their places, which ListView does not hand to them.
  const items = useStream(bloc.state, (list) => list.items);
  // The loader below shows while a change runs or while the picker still prepares an image.
  const isChanging = useRunning(bloc.changing.states);
  const { pickImages, isPreparing } = useImagePicker();
  const ifAllowed = useRolePermission();
  const confirm = useConfirmationDialog();

  const takePicture = async () => {
    // When no picture comes back, `picture` is undefined and nothing is uploaded.
    const [picture] = await pickImages({ useCamera: true });
    // The upload is started, not awaited, so `add` may finish while it still runs; the loader
    // follows `changing` instead.
    if (picture?.file) bloc.changing.start(bloc.addImage(picture.file, picture.name));
  };
  // The source is a single value, so at most one branch runs. Closing the dialog without a choice
  // matches none of them, and nothing happens.
  const add = async () => {
    const source = await showDialog(ImageChooserDialog, { hasVideo: true });
    if (source === 'camera') await takePicture();
    if (source === 'gallery') await navigate(GalleryImageListItemWidget, { images: bloc });
    if (source === 'video') await navigate(AddProductVideoPage, { images: bloc });
  };
  const remove = async (media: Media) => {
    // Variants can use a product's pictures, so removing one from a variable product gets a
    // question of its own. A video of the same product, or a picture of a product of another type,
    // gets the plain question.
    const mayHaveVariants = props.product.type === 'variable' && !isVideo(media);
    const question = mayHaveVariants ? 'product_text_confirm_remove_shared_media' : 'product_text_confirm_remove_media';
    // Nothing is removed unless the user confirms.
    if (await confirm('remove_media', question, 'remove')) bloc.changing.start(bloc.remove(media));
  };

  return (
    <>
      <ListView
        bloc={bloc}
        row={(media, { onTap }) => (
          <ProductImageListItemWidget
            media={media}
            place={items.indexOf(media) + 1}
            onTap={onTap}
            onDelete={ifAllowed('delete', () => void remove(media))}
          />
        )}
        open={(media) => void showDialog(PreviewDialog, { media })}
        openEditor={add}
        missing={translate('medias')}
        addLabel={translate('add_media')}
      />
      {(isChanging || isPreparing) && <Loader message={translate('please_wait')} />}
    </>
  );
}

/**
 * The result is a translation key, used for the row's title and for the dialog's.
 */
const kindOf = (media: Media) => (isVideo(media) ? 'video' : 'image');

/**
 * `place` counts from 1: the first item has index 0 and shows 1. It is also part of the delete
 * button's label, which tells apart rows that are all titled "image" or "video".
 */
type ItemProps = { media: Media; place: number; onDelete: () => void } & Pick<RowActions, 'onTap'>;

/**
 * A video's own address is no picture, so the row shows a copy of the media with the thumbnail's
 * address in its place. The original object stays unchanged, which matters because `indexOf` and
 * `onDelete` work with it.
 */
function ProductImageListItemWidget({ media, place, onTap, onDelete }: ItemProps) {
  const translate = useTranslate();
  return (
    <ListRow
      leading={
        <>
          <CustomImage
            media={isVideo(media) ? { ...media, url: validateURL(media.url).thumbnailUrl } : media}
            size="size200x200"
            width={64}
            placeholderIcon={isVideo(media) ? <PlayCircle /> : undefined}
          />
          <RowNumber>{place}</RowNumber>
        </>
      }
      title={translate(kindOf(media))}
      trailing={
        <RowButton label={`${translate('remove_media')} ${place}`} onTap={onDelete}>
          <IconWidget src={icDelete} size={20} />
        </RowButton>
      }
      onTap={onTap}
    />
  );
}

/** Shows a picture whole, or plays a video. */
function PreviewDialog({ media, close }: { media: Media; close: Close<boolean> }) {
  // The title also names the video player. Both kinds take a quarter of the window's height, and
  // `contain` keeps a picture from being cropped to fit it.
  const translate = useTranslate();
  const title = translate(kindOf(media));
  return (
    <AppDialog title={title} close={close}>
      {isVideo(media) ? (
        <VideoPlayer address={playerAddress(media.url)} title={title} height="25vh" />
      ) : (
        <CustomImage media={media} width="100%" fit="contain" style={{ height: '25vh', aspectRatio: 'auto' }} />
      )}
    </AppDialog>
  );
}
