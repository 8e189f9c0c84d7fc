/*
 * Shows a store's notification events, each with a switch for WhatsApp and one for e-mail, once
 * the permission check lets the page through. One StoreNotificationBloc serves the whole page: its
 * settings fill the list, its switches carry out changes, and its credits decide whether the card
 * for buying more stands on top. A flipped switch goes from the row through a permission check to
 * the bloc, which saves it and puts the saved setting back into the list.
 */
import Email from '@mui/icons-material/EmailOutlined';
import { Box, Typography } from '@mui/material';
import { useState } from 'react';
import icWhatsApp from '../../../assets/images/ic_whatsapp.png';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { useLogin, useShared } from '../../base/useLogin.ts';
import { useSwitched } from '../../base/useSwitched.ts';
import { useUiState } from '../../base/useUiState.ts';
import { DocumentLinks } from '../../common/DocumentLinks.ts';
import { SessionRepo } from '../../session/SessionRepo.ts';
import { useStream } from '../../toolkit/streams.ts';
import { ProCardWidget } from '../../widget/cards.tsx';
import { DravikAppBar } from '../../widget/DravikAppBar.tsx';
import { PermissionWiseWidget } from '../../widget/PermissionWiseWidget.tsx';
import { CardShimmerWidget, ErrorPage } from '../../widget/states.tsx';
import { StatusWidget } from '../../widget/StatusWidget.tsx';
import { CustomSwitch } from '../../widget/toggles.tsx';
import { UiStateWidget } from '../../widget/UiStateWidget.tsx';
import { useRolePermission } from '../../widget/useRolePermission.ts';
import { WebViewPage } from '../../widget/WebViewPage.tsx';
import type { StoreData } from '../Store.ts';
import { StoreNotificationBloc } from './StoreNotificationBloc.ts';
import type { StoreNotificationSettings } from './StoreNotificationRepo.ts';

type Props = { storeData: StoreData };

/** Of which events of a store the service tells on WhatsApp and by e-mail. */
export const NotificationSettingListPage = (props: Props) => (
  <PermissionWiseWidget module="NOTIFICATION_SETTINGS" title="notification">
    <NotificationSettings {...props} />
  </PermissionWiseWidget>
);

/**
 * Kept apart from the exported page so that these hooks run, and the bloc is made, only when
 * PermissionWiseWidget renders its children.
 */
function NotificationSettings({ storeData }: Props) {
  const { translate } = useBaseState(ScreenConstants.NOTIFICATION_SETTING_PAGE);
  const bloc = useBloc((login) => new StoreNotificationBloc(login, storeData));
  // The saves of all rows are watched here, in one place; a row only reads its values and asks for
  // changes.
  useUiState(bloc.switches.states);
  return (
    <>
      <DravikAppBar title={translate('notification')} />
      <Box sx={{ flex: 1, overflowY: 'auto', display: 'flex', flexDirection: 'column', pb: 4 }}>
        <LowCreditCard bloc={bloc} />
        <Box sx={{ p: 2, borderBottom: '3px solid var(--grey-100)' }}>
          <Typography sx={{ fontWeight: 600 }}>{translate('feature_or_activity')}</Typography>
          <Typography sx={{ fontSize: 14, color: 'text.secondary' }}>
            {translate('notification_text_configure')}
          </Typography>
        </Box>
        <Box aria-hidden sx={{ ...rowStyle, height: 44 }}>
          <span />
          <img src={icWhatsApp} width={28} alt="" />
          <Email sx={{ fontSize: 28, color: 'text.secondary' }} />
        </Box>
        <UiStateWidget loaded={bloc.settings} placeholder={<CardShimmerWidget />}>
          {(settings) =>
            settings.length ? (
              settings.map((setting) => <NotificationListItemWidget key={setting.id} setting={setting} bloc={bloc} />)
            ) : (
              <ErrorPage error="Notification settings not found" />
            )
          }
        </UiStateWidget>
      </Box>
    </>
  );
}

/** Messages on WhatsApp are paid with credits. */
function LowCreditCard({ bloc }: { bloc: StoreNotificationBloc }) {
  const { translate, navigate, navigateNamed } = useBaseState();
  const { app } = useLogin();
  const documentLinks = useShared(DocumentLinks);
  // The initializer runs once, when the card is mounted, even while it is hidden. The promise is
  // kept, so later presses of the buy button wait for the same session instead of reading it
  // again.
  const [session] = useState(() => app.get(SessionRepo).getSession());
  // Only a loaded count of exactly 0 shows the card. While the credits are loading, after a
  // failure, or when the count is null or undefined, it stays hidden, so nobody is told to buy on
  // a guess.
  const isLow = useStream(bloc.credits.state, (credits) => credits.state === 'completed' && credits.data === 0);
  if (!isLow) return null;

  // Without a session no page is opened, but the credits are still fetched again. The refetch
  // comes after the awaited navigation, and the card goes away once the count is no longer 0.
  const buy = async () => {
    const found = await session;
    if (found) await navigateNamed('/credits', { session: found });
    bloc.credits.refetch();
  };
  const openHelp = () =>
    navigate(WebViewPage, { title: translate('credit_help'), url: documentLinks.addressOf('credits') });
  return (
    <ProCardWidget
      title={translate('notification_title_low_credit')}
      buttons={{ onBuyNow: () => void buy(), onKnowMore: () => void openHelp() }}
    >
      {translate('notification_text_low_credit')}
    </ProCardWidget>
  );
}

type ItemProps = { setting: StoreNotificationSettings; bloc: StoreNotificationBloc };

function NotificationListItemWidget({ setting, bloc }: ItemProps) {
  const { translate } = useBaseState();
  const ifAllowed = useRolePermission();
  // The switches are drawn from what useSwitched returns, not straight from `setting`. A channel
  // about which the service said nothing is null and is drawn as off, without being changed to
  // false. The event 'order_created_to_admin' gets a label in place of its e-mail switch, so here
  // only its WhatsApp switch can be flipped.
  const { id, title, isWhatsappEnabled, isEmailEnabled } = useSwitched(bloc.switches, setting);
  // ifAllowed returns a guarded function, which is called at once. `changed` holds just the
  // flipped channel, such as { isEmailEnabled: true }; the whole setting goes along because the
  // bloc's save sends both channels together.
  const change = (changed: Partial<StoreNotificationSettings>) =>
    ifAllowed('upsert', () => bloc.switches.change(setting, changed))();
  return (
    <Box sx={{ ...rowStyle, minHeight: 56, borderTop: '2px solid var(--grey-100)', fontSize: 14 }}>
      <span style={{ justifySelf: 'start' }}>{title}</span>
      <CustomSwitch
        label={`${translate('whatsapp')} ${title}`}
        value={!!isWhatsappEnabled}
        onToggle={(isOn) => change({ isWhatsappEnabled: isOn })}
      />
      {id === 'order_created_to_admin' ? (
        <StatusWidget color="var(--grey-600)">{translate('coming_soon')}</StatusWidget>
      ) : (
        <CustomSwitch
          label={`${translate('email')} ${title}`}
          value={!!isEmailEnabled}
          onToggle={(isOn) => change({ isEmailEnabled: isOn })}
        />
      )}
    </Box>
  );
}

/**
 * Shared by the icon header and the rows, so that each icon stands above its column of switches.
 * Both must have exactly three children: the header fills the wide first column with an empty
 * span, and a row puts the label there when it has no e-mail switch. Another child would wrap onto
 * a new line of the grid.
 */
const rowStyle = {
  flex: 'none',
  display: 'grid',
  gridTemplateColumns: '1fr 64px 72px',
  alignItems: 'center',
  justifyItems: 'center',
  px: 2,
};
