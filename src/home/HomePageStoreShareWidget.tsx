/*
 * Shows a business with its logo, name and address, and lets the user open the address, share it
 * or edit the message that is shared. A tap on share starts bloc.finding; its result comes back in
 * the callback of useUiState, and from there the text goes to shareText. An edited message takes
 * the other way, from the dialog's reply into bloc.shareReply.
 */
import OpenInNew from '@mui/icons-material/OpenInNew';
import { Box, Button, ButtonBase, IconButton, Typography } from '@mui/material';
import { concatMap, map } from 'rxjs';
import icShare from '../../assets/images/ic_share.svg';
import { AnalyticsHelper } from '../base/AnalyticsHelper.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { useBloc } from '../base/useBloc.ts';
import { useLogin } from '../base/useLogin.ts';
import { useUiState } from '../base/useUiState.ts';
import type { Business } from '../business/Business.ts';
import { useInFront } from '../toolkit/NavigatorView.tsx';
import { CustomStoreLogoImage } from '../widget/CustomImage.tsx';
import { IconWidget } from '../widget/IconWidget.tsx';
import { useLaunchURL } from '../widget/useLaunchURL.ts';
import { useRolePermission } from '../widget/useRolePermission.ts';
import { useShare } from '../widget/useShare.ts';
import { defaultMessage, EditShareMessageBloc } from './EditShareMessageBloc.ts';
import { EditShareMessageDialog } from './EditShareMessageDialog.tsx';
import type { HomeBloc } from './HomeBloc.ts';

type Props = { home: HomeBloc; business: Business; onLogoTap: () => void };

/** The business and its web address, which the owner opens and shares from here. */
export function HomePageStoreShareWidget({ home, business, onLogoTap }: Props) {
  const { translate, showDialog } = useBaseState({
    name: 'home-page-store-share-widget',
    className: 'HomePageStoreShareWidget',
  });
  const analytics = useLogin().app.get(AnalyticsHelper);
  // It gives back a handler and runs nothing yet. Editing the share message takes the right to
  // upsert quick replies.
  const ifAllowed = useRolePermission();
  const launchURL = useLaunchURL();
  const shareText = useShare();
  const bloc = useBloc((login) => {
    // Each state becomes a list of one address or of none, and concatMap passes on what is in it.
    // States that are not completed, or have no address, therefore emit nothing.
    const addresses = home.fullData.state.pipe(
      concatMap((now) => (now.state === 'completed' && now.data.business.url ? [now.data.business.url] : [])),
    );
    return new EditShareMessageBloc(login, defaultMessage(translate, business), addresses);
  });

  const isInFront = useInFront();
  const isFinding = useUiState(bloc.finding.states, ([message, latest]) => {
    // The user may have left the page while the message was being found, so isInFront is asked now
    // and not at the tap. The fallback text is made from the business that was found, which can be
    // newer than the one in the props.
    if (isInFront()) void shareText(message || defaultMessage(translate, latest));
  });
  // While this runs, isFinding puts the button into its loading state, in which MUI disables it,
  // so a second tap can't start another finding. The tap is tracked before there is a result, and
  // so counts even when nothing gets shared.
  const share = () => {
    analytics.track('CLICKED_HERO_SHARE', { Location: 'Home Screen Hero' });
    bloc.finding.start(home.fullData.upToDate().pipe(map((data) => data.business)));
  };
  const edit = async () => {
    const reply = await showDialog(EditShareMessageDialog, { business });
    // A dialog closed without a reply leaves the message as it was.
    if (reply) bloc.shareReply.state.next({ state: 'completed', data: reply });
  };

  // The selector for MuiButton-root meets the two text buttons but not the icon button, so those
  // two share the rest of the row. The minWidth of 0 lets noWrap cut a long address, as a flex
  // item otherwise doesn't get narrower than its content.
  return (
    <Box component="section" sx={{ p: 2, borderRadius: 2, bgcolor: 'white' }}>
      <Box sx={{ display: 'flex', alignItems: 'center', gap: 2 }}>
        <ButtonBase aria-label={translate('biz_profile')} onClick={onLogoTap}>
          <CustomStoreLogoImage media={business.logo} />
        </ButtonBase>
        <Box sx={{ minWidth: 0 }}>
          <Box component="h2" sx={{ m: 0, fontSize: 16, fontWeight: 700, textTransform: 'uppercase' }}>
            {business.name}
          </Box>
          <Typography noWrap variant="body2" color="textSecondary" sx={{ mt: '4px' }}>
            {business.url}
          </Typography>
        </Box>
      </Box>
      <Box sx={{ display: 'flex', flexWrap: 'wrap', gap: 1, mt: 2, '& > .MuiButton-root': buttonStyle }}>
        <IconButton aria-label={translate('open_in_browser')} onClick={() => void launchURL(business.url)}>
          <OpenInNew />
        </IconButton>
        <Button
          variant="contained"
          loading={isFinding}
          loadingPosition="start"
          onClick={share}
          startIcon={<IconWidget src={icShare} size={18} />}
        >
          {translate('share')}
        </Button>
        <Button onClick={ifAllowed('upsert', edit, 'QUICK_REPLY')}>{translate('edit_share_message')}</Button>
      </Box>
    </Box>
  );
}

/** Of the same width, unless a word needs more. */
const buttonStyle = { flex: 1, minWidth: 'min-content' };
