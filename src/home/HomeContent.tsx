import { Box } from '@mui/material';
import { useDeferredValue } from 'react';
import { AnalyticsHelper } from '../base/AnalyticsHelper.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { useLogin } from '../base/useLogin.ts';
import type { CheckListBloc } from '../checklist/CheckListBloc.ts';
import { CrmCheckListPage, StoreCheckListPage } from '../checklist/CheckListSlider.tsx';
import { isOwnPage } from '../common/links.ts';
import { noStore, type StoreData } from '../store/Store.ts';
import { useSurvey } from '../survey_kit/MorvathHelper.ts';
import { useNext } from '../toolkit/NavigatorView.tsx';
import { useOnce } from '../toolkit/lifetime.ts';
import type { UserFullData } from '../user/User.ts';
import { UiStateWidget } from '../widget/UiStateWidget.tsx';
import { useRolePermission } from '../widget/useRolePermission.ts';
import { AppUpdateDialog } from './AppUpdateDialog.tsx';
import { useEmailVerification, VerificationPage } from './EmailVerification.tsx';
import type { HomeBloc } from './HomeBloc.ts';
import { CrmCardWidget, MyBizCardWidget, OtherBizCardWidget, StoreCardWidget } from './HomeCards.tsx';
import { HomeFooter } from './HomeFooter.tsx';
import { HomePageStoreShareWidget } from './HomePageStoreShareWidget.tsx';
import { AnalyticsShimmerWidget, StoreAnalytics } from './StoreAnalyticsWidget.tsx';
import { useDeepLinks } from './useDeepLinks.ts';
import { useSelection } from './useSelection.ts';

type Props = { home: HomeBloc; checkLists: CheckListBloc; data: UserFullData; isFromLogin: boolean };

/** The home page of a business that is set up. */
export function HomeContent({ home, checkLists, data, isFromLogin }: Props) {
  const { showDialog } = useBaseState();
  const analytics = useLogin().app.get(AnalyticsHelper);
  const ifAllowed = useRolePermission();
  const { business, stores } = data;
  const [store = noStore] = stores;
  const storeData = { business, store };
  const selection = useSelection(storeData);
  const { open, select } = selection;

  // The service may not tell. Then the page is there, but does nothing by itself.
  const isSetUp = business.isBizSetupCompleted === true;
  const start = async () => {
    if (!isFromLogin) analytics.track('APP_OPEN', { campaign_id: business.id });
    if (await home.isUpdateRequired()) await showDialog(AppUpdateDialog);
  };
  useOnce(() => void start(), isSetUp);

  const hasFigures = isSetUp && !!store.id;
  // The font comes in parts: the one with the sign of the currency is fetched before the figures need it.
  useOnce(() => void document.fonts.load("1em 'Inter Variable'", store.currency.symbol).catch(() => {}), hasFigures);

  useNext('/orders', '/products', '/contacts');

  // The cards below the first screen are made when that can be seen.
  const isSeen = useDeferredValue(true, false);
  return (
    <>
      <Box
        sx={{
          flex: 1,
          overflowY: 'auto',
          display: 'flex',
          flexDirection: 'column',
          gap: 2,
          pt: 2,
          px: 2,
          bgcolor: 'grey.100',
        }}
      >
        <HomePageStoreShareWidget
          home={home}
          business={business}
          onLogoTap={ifAllowed('upsert', () => void open('CAMPAIGN'), 'CAMPAIGN')}
        />
        <StoreCheckListPage bloc={checkLists} />
        {hasFigures && (
          <UiStateWidget loaded={home.rights} placeholder={<AnalyticsShimmerWidget />}>
            {() => <StoreAnalytics storeData={storeData} />}
          </UiStateWidget>
        )}
        <StoreCardWidget store={store} onSelect={select} />
        {isSeen && (
          <>
            <CrmCheckListPage bloc={checkLists} />
            <CrmCardWidget onSelect={select} />
            <MyBizCardWidget onSelect={select} />
            <OtherBizCardWidget onSelect={select} />
            <HomeFooter onOpen={open} />
            <Box sx={{ flex: 'none', height: 10, mx: -2, mt: -2, bgcolor: 'primary.main' }} />
          </>
        )}
      </Box>
      {isSetUp && (
        <UiStateWidget loaded={home.rights} placeholder={false}>
          {() => <Arrivals home={home} storeData={storeData} selection={selection} email={data.user.email} />}
        </UiStateWidget>
      )}
    </>
  );
}

type ArrivalProps = {
  home: HomeBloc;
  storeData: StoreData;
  selection: ReturnType<typeof useSelection>;
  email: string;
};

/** What comes to the user without a tap. A link may lead where the role doesn't, so the rights have to be known. */
function Arrivals({ home, storeData, selection, email }: ArrivalProps) {
  const { config } = useBaseState();
  // A verification link is followed first, so that nobody is asked for what is being done.
  useDeepLinks(storeData, {
    ...selection,
    verifyEmail: (url) => isOwnPage(config, url) && home.verificationUrl.next(url),
  });
  useEmailVerification(home);
  useSurvey(email);
  return <VerificationPage home={home} />;
}
