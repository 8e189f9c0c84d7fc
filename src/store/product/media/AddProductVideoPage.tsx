/*
 * Takes the link of a video, checks it, and adds it to the product through the given
 * `ProductImagesBloc`. The form's value feeds two paths: `playerAddress` derives a player's
 * address from it as it changes, and on submit the link goes to `addVideo`. The player keeps the
 * last address that could be built, while saving takes what the form holds. Fields and footer are
 * inert during a save, so the link can't be edited under it.
 */
import { Box, Button } from '@mui/material';
import { useState } from 'react';
import type { LoginModule } from '../../../base/AppModule.ts';
import { FormBloc, passes } from '../../../base/FormBloc.ts';
import { useBaseState } from '../../../base/useBaseState.ts';
import { useBloc } from '../../../base/useBloc.ts';
import { UrlField } from '../../../business/links/UrlField.tsx';
import { parseUrl } from '../../../common/links.ts';
import { checkVideoURL } from '../../../common/Validator.ts';
import type { Close } from '../../../toolkit/Navigator.ts';
import { useStream } from '../../../toolkit/streams.ts';
import { CustomButton } from '../../../widget/buttons.tsx';
import { DravikAppBar } from '../../../widget/DravikAppBar.tsx';
import { Form } from '../../../widget/Form.tsx';
import { useRunning } from '../../../widget/useRunning.ts';
import type { ProductImagesBloc } from './ProductImagesBloc.ts';
import { playerAddress, VideoPlayer } from './VideoPlayer.tsx';

class AddProductVideoBloc extends FormBloc<{ url: string }> {
  readonly saving;

  constructor(login: LoginModule, { addVideo }: ProductImagesBloc) {
    super(login, { url: '' }, { url: passes(checkVideoURL, 'product_validation_video_url') });
    // Where `parseUrl` gives nothing, the text goes out as it was typed. The string sent is also
    // the key under which `ProductImagesBloc` remembers an attempt without an answer, so the same
    // link has to give the same string on every try.
    this.saving = this.submits(({ url }: { url: string }) => addVideo(parseUrl(url)?.href ?? url));
  }
}

/** Adds the link of a video to a product, and plays it first. */
export function AddProductVideoPage({ images, close }: { images: ProductImagesBloc; close: Close<undefined> }) {
  const { translate, hideKeyboard } = useBaseState({
    name: 'add-product-video-widget',
    className: 'AddProductVideoWidget',
  });
  const bloc = useBloc((login) => new AddProductVideoBloc(login, images));
  const isSaving = useRunning(bloc.saving.states, () => close());
  const address = useStream(bloc.values, ({ url }) => playerAddress(url));
  const [shown, setShown] = useState('');
  // Setting state during render is allowed here because the comparison ends it: the next pass
  // finds both equal. An empty address is passed over, so a half-edited link leaves the last
  // player in place instead of removing it.
  if (address && address !== shown) setShown(address);
  return (
    <>
      <DravikAppBar title={translate('add_video')} />
      <Form onSubmit={bloc.saving.start} sx={{ flex: 1, minHeight: 0, display: 'flex', flexDirection: 'column' }}>
        <Box inert={isSaving} sx={{ flex: 1, overflowY: 'auto', p: 2 }}>
          <UrlField form={bloc} name="url" label="video_url" note="product_text_supported_media_platform" />
          <Box sx={{ mt: 2 }}>{shown && <VideoPlayer address={shown} title={translate('video')} height="380px" />}</Box>
        </Box>
        <Box
          component="footer"
          inert={isSaving}
          sx={{ flex: 'none', display: 'grid', gridTemplateColumns: '1fr 1fr', gap: 1, m: 2, mt: 0 }}
        >
          <Button fullWidth color="secondary" variant="contained" onClick={hideKeyboard}>
            {translate('preview')}
          </Button>
          <CustomButton isLoading={isSaving}>{translate('save')}</CustomButton>
        </Box>
      </Form>
    </>
  );
}
