/*
 * Edits one banner, a picture with an optional address. AddBannerBloc supplies the form's values,
 * checks and requests; BannerPicture and UrlField read and write those values, and EditorView runs
 * saving, removal and closing. The picture goes through uploadPicture while the form is open and
 * again within addBanner, which needs the id of the uploaded picture for the banner.
 */
import type { LoginModule } from '../../base/AppModule.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { useTranslate } from '../../base/useTranslate.ts';
import { looksWrong, UrlField } from '../../business/links/UrlField.tsx';
import { isBlank, type Media } from '../../common/Media.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { AddImageWidget } from '../../widget/AddImageWidget.tsx';
import { FieldLabel } from '../../widget/CustomFormTextField.tsx';
import { EditorView } from '../../widget/EditorView.tsx';
import { ErrorText } from '../../widget/fields.tsx';
import { usePicture } from '../../widget/usePicture.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import { bannerProperties, BannerRepo, type StoreBanner } from './BannerRepo.ts';

/**
 * The media is null until a picture is chosen and after it is removed. Such a form can be shown
 * but not saved.
 */
type BannerValues = { media: Media | null; url: string };

class AddBannerBloc extends EditorBloc<StoreBanner, BannerValues> {
  constructor(login: LoginModule, storeData: StoreData, banner?: StoreBanner) {
    const store = storeVariables(storeData);
    const { addBanner, deleteStoreBanner, uploadPicture } = login.get(BannerRepo);
    super(login, {
      item: banner,
      // A new banner starts without a picture and with an empty address, not with undefined, so
      // the fields have a value from the beginning.
      values: (item) => ({ media: item?.media ?? null, url: item?.url ?? '' }),
      checks: { media: (media) => (media ? undefined : 'banner_validation_select_image') },
      // Takes the picture before the form is saved, so that the user needn't wait for all of the
      // upload at the end.
      prepares: ({ media }) => uploadPicture(media),
      // The exclamation mark relies on the check above, which turns a missing picture away.
      // Without an edited banner the id is undefined and a new one is added.
      save: ({ media, url }, edited) => addBanner({ ...store, id: edited?.id, media: media!, url }),
      move: ({ id }) => deleteStoreBanner({ ...store, id }),
      kind: 'STORE_BANNER',
      properties: bannerProperties,
    });
  }
}

type Props = { storeData: StoreData; banner?: StoreBanner; close: Close<StoreBanner> };

/** Adds a banner, or edits the given one. Closes with what was done. */
export function AddBannerPage({ storeData, banner, close }: Props) {
  useBaseState(ScreenConstants.ADD_BANNER_PAGE);
  const bloc = useBloc((login) => new AddBannerBloc(login, storeData, banner));
  return (
    <EditorView
      bloc={bloc}
      title={banner ? 'edit_banner' : 'add_banner'}
      actions={{ delete: ['remove_banner', 'banner_text_confirm_remove', 'remove'] }}
      close={close}
    >
      <BannerPicture form={bloc} />
      <UrlField form={bloc} name="url" label="banner_url" isOptional doubt={looksWrong('common_validation_url')} />
    </EditorView>
  );
}

/** It is as wide as in the store, and has to be removed before another one can be chosen. */
function BannerPicture({ form }: { form: AddBannerBloc }) {
  const translate = useTranslate();
  // The form is passed on with the name of its value, so a picture chosen or removed here changes
  // the same media that the bloc checks and saves. Tapping selects only while the picture is
  // blank.
  const { media, isPreparing, error, select, remove } = usePicture({ form, name: 'media' }, RATIO);
  return (
    <div>
      <FieldLabel>{translate('image')}</FieldLabel>
      <AddImageWidget
        media={media}
        isLoading={isPreparing}
        label={translate('image')}
        width="calc(100% - 48px)"
        ratio={RATIO}
        onTap={isBlank(media) ? select : undefined}
        onRemove={remove}
      />
      <ErrorText error={error} />
    </div>
  );
}
/**
 * Used both for choosing and for showing the picture, so the two agree. It also fits the thumbnail
 * size700x394 of the banner list, as 700 / 394 is about 1.78 too.
 */
const RATIO = 16 / 9;
