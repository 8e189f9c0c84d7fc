/*
 * Edits one piece of content of a digital product, which is either a link or an uploaded file,
 * with an optional thumbnail. A chosen file first enters the form as local media without an id;
 * the bloc sees it in `values`, uploads it and puts the media with its id in the same place.
 * Saving then sends just the ids. Until an upload is through, the page counts the form as
 * incomplete.
 */
import OpenInNew from '@mui/icons-material/OpenInNew';
import { Box, Button, CircularProgress } from '@mui/material';
import { useId } from 'react';
import { distinctUntilChanged, filter, map, pairwise, Subject, switchMap, tap } from 'rxjs';
import icDelete from '../../../../assets/images/ic_delete.svg';
import type { LoginModule } from '../../../base/AppModule.ts';
import { uiStates, type ActionState } from '../../../base/BaseUiState.ts';
import { EditorBloc } from '../../../base/EditorBloc.ts';
import { required } from '../../../base/FormBloc.ts';
import type { Identified } from '../../../base/ListRequest.ts';
import { useBaseState } from '../../../base/useBaseState.ts';
import { useBloc } from '../../../base/useBloc.ts';
import { useField } from '../../../base/useField.ts';
import { useUiState } from '../../../base/useUiState.ts';
import { isWebAddress, UrlField } from '../../../business/links/UrlField.tsx';
import { localMedia, PictureGraphQlEntityMapper, type Media } from '../../../common/Media.ts';
import type { Close } from '../../../toolkit/Navigator.ts';
import { useStream } from '../../../toolkit/streams.ts';
import { useStay } from '../../../toolkit/useStay.ts';
import { ChipsField } from '../../../widget/ChipsField.tsx';
import { CustomFormTextField, FieldLabel } from '../../../widget/CustomFormTextField.tsx';
import { EditorView } from '../../../widget/EditorView.tsx';
import { CustomTextField } from '../../../widget/fields.tsx';
import { IconWidget } from '../../../widget/IconWidget.tsx';
import { PictureField } from '../../../widget/PictureField.tsx';
import { Loader } from '../../../widget/states.tsx';
import { CustomToggleButton } from '../../../widget/toggles.tsx';
import { ToolbarButton } from '../../../widget/ToolbarButton.tsx';
import { useImagePicker } from '../../../widget/useImagePicker.ts';
import { useLaunchURL } from '../../../widget/useLaunchURL.ts';
import { storeVariables, type StoreData } from '../../Store.ts';
import type { Product, ProductContent } from '../Product.ts';
import { ProductRepo } from '../ProductRepo.ts';

/**
 * The order matters: index 0 is the link and 1 the file wherever the code picks or compares a
 * kind. The words are also the keys of the translated labels.
 */
const KINDS = ['external_url', 'upload_file'] as const;

/**
 * `url` and `file` stand side by side, so switching the kind back and forth loses neither. Only
 * `kind` decides which of them is checked and saved.
 */
type Values = {
  name: string;
  description: string;
  thumb: Media | null;
  kind: string;
  url: string;
  file: Media | null;
};

/**
 * The address of a link is kept in `file.url`, so it is read from there when `isUrl` is set, and
 * `file` stays null. New content has no `isUrl` and starts as an upload. A file without an id
 * counts as none.
 */
const valuesOf = (content?: Partial<ProductContent>): Values => ({
  name: content?.name ?? '',
  description: content?.description ?? '',
  thumb: content?.thumb ?? null,
  kind: KINDS[content?.isUrl ? 0 : 1],
  url: (content?.isUrl && content.file?.url) || '',
  file: (!content?.isUrl && content?.file?.id && content.file) || null,
});

const mediaAt = (url: string) => PictureGraphQlEntityMapper.fromJson({ url });

/** Whether a file was chosen that the service doesn't have yet. */
const isOnItsWay = (media: Media | null) => !!media?.file && !media.id;

/**
 * The keys are in lower case and have no dot, as `typeOf` looks them up that way.
 */
const TYPES = new Map([
  ['mp4', 'video/mp4'],
  ['jpg', 'image/jpg'],
  ['jpeg', 'image/jpg'],
  ['png', 'image/png'],
  ['pdf', 'application/pdf'],
  ['mp3', 'audio/mpeg'],
  ['zip', 'application/zip'],
]);

/** What the buyers' browsers are told about a file. They must not run it as a page of the store. */
function typeOf({ name, type }: File) {
  // A type that names html or svg is dropped, so "page.html" with text/html ends as
  // application/octet-stream, which browsers don't show as a page.
  const own = /html|svg/.test(type) ? '' : type;
  // The ending goes before the type the browser reports: "Clip.MP4" becomes video/mp4 whatever
  // `type` says. An ending not in the table, as in "notes.txt", keeps its text/plain. `split`
  // gives at least one part, so `at(-1)` is there even for a name without a dot.
  return TYPES.get(name.split('.').at(-1)!.toLowerCase()) ?? (own || 'application/octet-stream');
}

/** Files are uploaded as soon as they are chosen. */
class AddContentBloc extends EditorBloc<Identified & Partial<ProductContent>, Values> {
  /**
   * Carries the states of both uploads; `about` tells which field one belongs to.
   */
  readonly uploads = new Subject<ActionState<Media>>();
  readonly #products;

  constructor(login: LoginModule, storeData: StoreData, product: Product, content?: ProductContent) {
    const products = login.get(ProductRepo);
    const owner = { ...storeVariables(storeData), productId: product.id };
    super(login, {
      kind: 'PRODUCT_CONTENT',
      item: content,
      values: valuesOf,
      together: [['kind', 'url', 'file']],
      checks: {
        name: required('please_provide_valid_name'),
        // Each of the two checks looks at its field only while its kind is chosen, so a half-typed
        // address can't block the saving of a file.
        url: (url, { kind }) => (kind === KINDS[0] ? isWebAddress(url) : undefined),
        // A file has to have its id: one that is still being uploaded doesn't pass.
        file: (file, { kind }) => (kind === KINDS[1] && !file?.id ? 'common_validation_upload_file' : undefined),
      },
      // For a link `fileId` is null, so that no file goes out with it, even if one was uploaded
      // before the kind was switched.
      save: ({ name, description, thumb, kind, url, file }, edited) => {
        const isUrl = kind === KINDS[0];
        const input = { name, description, isUrl, thumbId: thumb?.id };
        return products.addProductContent({
          ...owner,
          id: edited?.id,
          input: isUrl ? { ...input, url, fileId: null } : { ...input, url: edited?.file?.url ?? '', fileId: file?.id },
        });
      },
      // Turns the typed values into the shape of saved content. The address goes into `file`,
      // where `valuesOf` looks for it when the content is edited again.
      sent: ({ name, description, thumb, kind, url, file }) => {
        const isUrl = kind === KINDS[0];
        return { name, description, isUrl, thumb: thumb ?? mediaAt(''), file: isUrl || !file ? mediaAt(url) : file };
      },
      move: ({ id }) => products.deleteProductContent({ ...owner, id }),
    });
    // The field can't be set before `super` has returned, so the functions above use the local
    // constant instead.
    this.#products = products;
    this.#upload('thumb', () => 'image/png');
    this.#upload('file', typeOf);
  }

  /** What can't be uploaded gives way to what was there before. */
  #upload(name: 'thumb' | 'file', type: (file: File) => string) {
    // Typing in another field leaves this media the same object, so `distinctUntilChanged` holds
    // it back. Going from null to a chosen file gives the pair of null and that file, which starts
    // the upload. The finished media has an id and is stopped by the filter; without that test it
    // would be uploaded again. Choosing another file makes `switchMap` drop the earlier upload.
    const uploads = this.values.pipe(
      map((values) => values[name]),
      distinctUntilChanged(),
      pairwise(),
      filter(([, chosen]) => isOnItsWay(chosen)),
      switchMap(([before, chosen]) => {
        const file = chosen!.file!;
        // The content and name stay the same; a new File is made because the type of an existing
        // one can't be changed.
        const typed = localMedia(new File([file], file.name, { type: type(file) }));
        // Clearing the field doesn't pass the filter above, so a running upload isn't stopped by
        // it. Comparing with `chosen` keeps its result from filling the field again.
        return uiStates(this.#products.addContentFile)(typed).pipe(
          filter(() => this.values.value[name] === chosen), // it may have been taken off meanwhile
          tap((sent) => {
            // The local `file` is kept beside the new id. By it `FileField` knows a file chosen
            // just now and goes on showing its name.
            if (sent.state === 'completed') this.set(name, { ...sent.data, name: file.name, file });
            if (sent.state === 'error') this.set(name, before);
          }),
        );
      }),
    );
    this.listen(uploads, (sent) => this.uploads.next({ ...sent, about: name }));
  }
}

type Props = { storeData: StoreData; product: Product; content?: ProductContent; close: Close<Identified> };

/** Adds a link or file to what the buyers of a digital product get, or edits the given one. */
export function AddProductContentPage({ storeData, product, content, close }: Props) {
  const { translate } = useBaseState({
    name: 'add-product-content-page',
    className: 'AddProductContentPage',
    module: 'PRODUCT_CONTENT',
  });
  const bloc = useBloc((login) => new AddContentBloc(login, storeData, product, content));
  const { kind, thumb, file } = useStream(bloc.values);
  useUiState(bloc.uploads);
  const isKept = useStay(isOnItsWay(thumb));
  // A thumbnail on its way holds up both kinds, since no check looks at it and it would be saved
  // without its id. A file does so only while its kind is chosen.
  return (
    <>
      <EditorView
        bloc={bloc}
        title={content ? 'edit_content' : 'add_content'}
        actions={{ delete: ['delete_content', 'product_text_confirm_delete_content', 'delete'] }}
        isIncomplete={isOnItsWay(thumb) || (kind === KINDS[1] && isOnItsWay(file))}
        close={close}
      >
        <CustomFormTextField form={bloc} name="name" label="name" />
        <CustomFormTextField form={bloc} name="description" label="description" isOptional lines={5} />
        <PictureField form={bloc} name="thumb" label="upload_thumb" isOptional />
        <ChipsField form={bloc} name="kind" label="how_to_add_content" items={KINDS} columns={2}>
          {(item, chip) => <CustomToggleButton {...chip} title={translate(item)} selectedColor="var(--primary)" />}
        </ChipsField>
        {kind === KINDS[0] ? (
          <UrlField
            form={bloc}
            name="url"
            label="url"
            note="product_hint_redirect_to_link"
            example="https://www.example.com"
          />
        ) : (
          <FileField form={bloc} />
        )}
      </EditorView>
      {isKept && <Loader message={translate('please_wait')} />}
    </>
  );
}

/** The file that is sold. One that the service has can be looked at; only without it another one can be chosen. */
function FileField({ form }: { form: AddContentBloc }) {
  const { translate } = useBaseState();
  const launchURL = useLaunchURL();
  const { pickFiles } = useImagePicker();
  const { value, error, onChanged } = useField(form, 'file');
  const id = useId();
  // Giving up the choice leaves `file` undefined and the field as it was. Otherwise `onChanged` is
  // enough to start the upload, as the bloc watches the value.
  const choose = async () => {
    const [file] = await pickFiles();
    if (file) onChanged(localMedia(file, 'document'));
  };
  // Media without a local `file` came from the service and have an address to open. Removing it
  // sets null, which brings back the field to choose another.
  if (value && !value.file)
    return (
      <div role="group" aria-labelledby={id}>
        <FieldLabel id={id}>{translate('file')}</FieldLabel>
        <Button startIcon={<OpenInNew />} onClick={() => void launchURL(value.url)}>
          {translate('view')}
        </Button>
        <ToolbarButton label={translate('remove')} icon={<IconWidget src={icDelete} />} onTap={() => onChanged(null)} />
      </div>
    );
  // A local file shows a spinner until it has an id, then its name. The button stays beside the
  // name, so a file uploaded just now can still be exchanged.
  return (
    <div>
      <FieldLabel htmlFor={id}>{translate('upload_file')}</FieldLabel>
      {isOnItsWay(value) ? (
        <Box sx={{ height: 44 }}>
          <CircularProgress size={28} />
        </Box>
      ) : (
        <CustomTextField
          isReadOnly
          value={value?.name ?? ''}
          hint={translate('no_file_selected')}
          errorText={error}
          note={translate('common_hint_upload_file')}
          onChanged={() => {}}
          input={{ id }}
          suffix={
            <Button onClick={() => void choose()} sx={{ flex: 'none' }}>
              {translate('search_file')}
            </Button>
          }
        />
      )}
    </div>
  );
}
