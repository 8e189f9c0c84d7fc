import { Button, Stack } from '@mui/material';
import { useEffect, useEffectEvent } from 'react';
import { firstValueFrom } from 'rxjs';
import { useLogin, useShared } from '../base/AppModule.ts';
import { BaseBloc, useBloc } from '../base/BaseBloc.ts';
import { useBaseState } from '../base/BaseState.ts';
import type { Business } from '../business/Business.ts';
import { AddOnBoardingPageOne } from '../business/setup/AddOnBoardingPageOne.tsx';
import { AppReviewManager } from '../common/AppReviewManager.ts';
import { checkIfUpdateRequired } from '../common/AppUpdateHelper.ts';
import { CommonRepo } from '../common/CommonRepo.ts';
import { DeviceTokenHelper } from '../notification/DeviceTokenHelper.ts';
import { RolePermissions } from '../role_permission/RolePermissions.ts';
import type { StoreData } from '../store/Store.ts';
import { useStream } from '../toolkit/streams.ts';
import { MyProfilePage } from '../user/MyProfilePage.tsx';
import { UserUiStateManager } from '../user/UserRepo.ts';
import { AppUpdateDialog } from '../widget/AppUpdateDialog.tsx';
import { CustomRateDialog } from '../widget/CustomRateDialog.tsx';
import { DravikAppBar } from '../widget/DravikAppBar.tsx';
import { UiStateWidget } from '../widget/UiStateWidget.tsx';

class HomeBloc extends BaseBloc {
  readonly fullData;

  constructor(users: UserUiStateManager) {
    super();
    this.fullData = this.loads(() => users.getUserFullData());
  }
}

/** Opens what exists. `isFromLogin` says that the user has just logged in. */
export function HomePage(_props: { isFromLogin: boolean }) {
  const { config, translate, navigate, navigateNamed, showDialog } = useBaseState({ name: 'home', className: 'Home' });
  const bloc = useBloc((login) => new HomeBloc(login.get(UserUiStateManager)));
  const roles = useShared(RolePermissions);
  useEffect(() => void roles.getCampaignUser(), [roles]);
  const deviceTokens = useShared(DeviceTokenHelper);
  const reviews = useLogin().app.get(AppReviewManager);
  const versions = useShared(CommonRepo);
  const checkVersion = async () => {
    const newest = await firstValueFrom(versions.getAppVersion());
    if (await checkIfUpdateRequired(config, newest)) await showDialog(AppUpdateDialog);
  };
  const start = useEffectEvent(() => {
    void checkVersion().catch(() => {});
    void deviceTokens.updateTokenIfRequired().catch(() => {});
    void reviews.requestReviewIfRequired(() => showDialog(CustomRateDialog)).catch(() => {});
  });
  useEffect(() => start(), []);
  const openProfile = async (business: Business) => {
    const isChanged = await navigateNamed('/bizProfile', { business, title: translate('info'), isCreateMode: false });
    if (isChanged) bloc.fullData.reload();
  };
  const fullData = useStream(bloc.fullData.state);
  if (fullData.state === 'completed' && fullData.data.business.isBizSetupCompleted === false)
    return <AddOnBoardingPageOne business={fullData.data.business} />;
  return (
    <>
      <DravikAppBar title={config.appName} onBack="none" />
      <UiStateWidget loaded={bloc.fullData}>
        {({ business, stores: [store] }) => {
          const storeData = store && ({ business, store } satisfies StoreData);
          return (
            <Stack spacing={2} sx={{ flex: 1, overflowY: 'auto', p: 2 }}>
              {storeData && (
                <>
                  <Button onClick={() => navigateNamed('/tagsScreen', { storeData })}>{translate('tags')}</Button>
                  <Button onClick={() => navigateNamed('/reminders', { storeData })}>{translate('reminders')}</Button>
                  <Button onClick={() => navigateNamed('/coupons', { storeData })}>{translate('coupons')}</Button>
                  <Button onClick={() => navigateNamed('/shipping', { storeData })}>{translate('shipping')}</Button>
                  <Button onClick={() => navigateNamed('/charges', { storeData })}>{translate('charges')}</Button>
                  <Button onClick={() => navigateNamed('/funnel', { storeData })}>{translate('funnels')}</Button>
                </>
              )}
              <Button onClick={() => openProfile(business)}>{translate('biz_profile')}</Button>
              <Button onClick={() => navigateNamed('/bizContacts', { business })}>{translate('numbers')}</Button>
              <Button onClick={() => navigateNamed('/userList')}>{translate('users')}</Button>
              <Button onClick={() => navigateNamed('/changeLanguage')}>{translate('languages')}</Button>
              <Button onClick={() => navigate(MyProfilePage)}>{translate('my_profile')}</Button>
            </Stack>
          );
        }}
      </UiStateWidget>
    </>
  );
}
