/*
 * Shows the name and description from the first page together with the pictures, which can be
 * added or removed here. Both pages share one form, so going back loses none of its values.
 * Finishing sends the form a second time, now with the chosen pictures, and then leads to the home
 * screen.
 */
import { Box, Button } from '@mui/material';
import { useBaseState } from '../../base/useBaseState.ts';
import { useUiState } from '../../base/useUiState.ts';
import { isBlank } from '../../common/Media.ts';
import { useInFront, useRoute } from '../../toolkit/NavigatorView.tsx';
import { useStay } from '../../toolkit/useStay.ts';
import { AddTextImageWidget } from '../../widget/AddImageWidget.tsx';
import { CustomButton } from '../../widget/buttons.tsx';
import { usePicture } from '../../widget/usePicture.tsx';
import type { AddOnBoardingBloc } from './AddOnBoardingBloc.ts';
import { OnBoardingPanel } from './OnBoardingPanel.tsx';

/** Shows the new business as its customers will see it, and takes its pictures. */
export function AddOnBoardingPageTwo({ form }: { form: AddOnBoardingBloc }) {
  const { translate, pushNamedAndRemoveUntil } = useBaseState({
    name: 'add-on-boarding-two-page',
    className: 'AddOnBoardingPageTwo',
    recordedAs: 'Biz Setup Two',
  });
  const { navigator } = useRoute();
  const isInFront = useInFront();
  // The callback asks isInFront at the end of the save, so that a late answer doesn't pull the
  // user away from another page.
  const isSaving = useUiState(form.finishing.states, () => {
    if (isInFront()) pushNamedAndRemoveUntil('/homeScreen', { isFromLogin: false });
  });
  const isKept = useStay(isSaving);
  // Both pictures live in the form, where the bloc watches them: changing either one while
  // finishing runs stops that run, and the user has to finish again with the new choice.
  const cover = usePicture({ form, name: 'cover' }, 16 / 9);
  const logo = usePicture({ form, name: 'logo' });
  // Read once per render without listening for changes, which is enough because this page has no
  // field for either of them.
  const { name, details } = form.values.value;
  // A picture can be chosen only while its place is blank; one that is there has to be removed
  // first. The logo's box is moved up by 64 pixels, half of its width of 128, so that it overlaps
  // the lower edge of the cover.
  return (
    <OnBoardingPanel
      title={translate('almost_done')}
      isSaving={isKept}
      buttons={
        <>
          <Button fullWidth color="secondary" variant="contained" onClick={() => navigator.back()}>
            {translate('back')}
          </Button>
          <CustomButton isLoading={isSaving} onPressed={form.finishing.start}>
            {translate('finish')}
          </CustomButton>
        </>
      }
    >
      <AddTextImageWidget
        media={cover.media}
        isLoading={cover.isPreparing}
        label={translate('add_cover_photo')}
        width="100%"
        ratio={16 / 9}
        onTap={isBlank(cover.media) ? cover.select : undefined}
        onRemove={cover.remove}
      />
      <Box
        sx={{ position: 'relative', width: 128, mx: 'auto', mt: '-64px', p: '4px', borderRadius: 2, bgcolor: 'white' }}
      >
        <AddTextImageWidget
          media={logo.media}
          isLoading={logo.isPreparing}
          label={translate('add_logo')}
          onTap={isBlank(logo.media) ? logo.select : undefined}
          onRemove={logo.remove}
        />
      </Box>
      <Box sx={{ mt: 1, textAlign: 'center', overflowWrap: 'anywhere', whiteSpace: 'pre-line' }}>
        <Box sx={{ fontSize: 18, fontWeight: 600 }}>{name}</Box>
        <Box sx={{ mt: '4px', fontSize: 14, color: 'text.secondary' }}>{details}</Box>
      </Box>
    </OnBoardingPanel>
  );
}
