import { useDeferredValue, useEffect, useState } from 'react';
import icAddContact from '../../assets/images/add_contact_dual.svg';
import icOrders from '../../assets/images/orders_dual.svg';
import { RefusalException } from '../base/AppException.ts';
import { Backoff } from '../base/Backoff.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { useAction, useBloc } from '../base/useBloc.ts';
import { useLogin, useShared } from '../base/useLogin.ts';
import type { Business } from '../business/Business.ts';
import { BusinessRepo } from '../business/BusinessRepo.ts';
import { CheckListBloc } from '../checklist/CheckListBloc.ts';
import { AppReviewManager } from '../common/AppReviewManager.ts';
import { DocumentLinks } from '../common/DocumentLinks.ts';
import { isOwnPage } from '../common/links.ts';
import { DeviceTokenHelper } from '../push/DeviceTokenHelper.ts';
import { OneSignalHelper } from '../push/OneSignalHelper.ts';
import { CreditPurchases } from '../credits/CreditPurchases.ts';
import { RolePermissions } from '../role_permission/RolePermissions.ts';
import { useRoute } from '../toolkit/NavigatorView.tsx';
import { openPart, PlaceContext, usePlace } from '../toolkit/place.ts';
import { useListen, useStream } from '../toolkit/streams.ts';
import { useFollow } from '../toolkit/useFollow.ts';
import { useOnce } from '../toolkit/lifetime.ts';
import { onDemand } from '../widget/onDemand.tsx';
import { ErrorPage } from '../widget/states.tsx';
import { useLaunchURL } from '../widget/useLaunchURL.ts';
import { WebViewPage } from '../widget/WebViewPage.tsx';
import { CustomRateDialog } from './CustomRateDialog.tsx';
import { HomeAppBar } from './HomeAppBar.tsx';
import { HomeBloc } from './HomeBloc.ts';
import { HomeContent } from './HomeContent.tsx';
import { HomePageShimmerWidget } from './HomePageShimmerWidget.tsx';

const AddOnBoardingPageOne = onDemand(
  async () => (await import('../business/setup/AddOnBoardingPageOne.tsx')).AddOnBoardingPageOne,
);

/**
 * So many milliseconds after its data are there, or can't be, the push service starts: until that is ready, the phone answers
 * nothing else, and the page still asks for its figures.
 */
const PUSH_DELAY = 1500;

/** One element for all: it isn't drawn again when the page below it is. */
const appBar = <HomeAppBar />;

type Props = { isFromLogin: boolean };

/** What the owner sees first, and from where everything is opened. `isFromLogin`: the user has just logged in. */
export function HomePage({ isFromLogin }: Props) {
  const page = usePlace();
  const [{ number, place, close }, setAttempt] = useState(() => ({ number: 1, ...openPart(page) }));
  const tryAgain = () => {
    close();
    setAttempt({ number: number + 1, ...openPart(page) });
  };
  return (
    <PlaceContext value={place}>
      <Home key={number} isFromLogin={isFromLogin} onRetry={tryAgain} />
    </PlaceContext>
  );
}

/** One attempt to show the page. What kept the user's data away may have kept the rest away, too: all is loaded again. */
function Home({ isFromLogin, onRetry }: Props & { onRetry: () => void }) {
  const { config, navigate, navigateNamed, pushNamedAndRemoveUntil, showDialog } = useBaseState({
    name: 'home-page',
    className: 'Home',
  });
  const login = useLogin();
  const { app } = login;
  const launchURL = useLaunchURL();
  const home = useBloc((login) => new HomeBloc(login));
  const checkLists = useBloc((login) => new CheckListBloc(login));
  const { navigator } = useRoute();
  const roles = useShared(RolePermissions);
  const deviceTokens = useShared(DeviceTokenHelper);
  const documentLinks = useShared(DocumentLinks);
  const loaded = useStream(home.fullData.state);
  /** The setup stays until its end, though the service may call it complete before. */
  const [toSetUp, setToSetUp] = useState<Business>();

  useOnce(() => {
    void deviceTokens.updateTokenIfRequired();
    void documentLinks.getDocumentLink();
    login.get(CreditPurchases);
    void app
      .get(AppReviewManager)
      .requestReviewIfRequired(() => showDialog(CustomRateDialog))
      .catch(() => {});
    const actions = [
      { id: 'action_main', title: 'View Orders', icon: icOrders },
      { id: 'action_add_contact', title: 'Add Contact', icon: icAddContact },
    ];
    void config.phone.quickActions.set(actions).catch(() => {});
  });

  const isLoading = loaded.state === 'loading';
  const isLate = useDeferredValue(isLoading, false); // the splash page may have loaded the data already
  useEffect(() => {
    if (isLoading) return;
    const timer = setTimeout(() => app.get(OneSignalHelper).start(), PUSH_DELAY);
    return () => clearTimeout(timer);
  }, [app, isLoading]);
  useFollow(app.get(OneSignalHelper).notificationOpened, (target) => {
    switch (target.screen) {
      case 'order_details':
        return void navigateNamed('/orderDetails', { orderPartialData: target, isFromNotification: true });
      case 'whats_new':
        // A foreign page inside could pass for one of the product: its address isn't seen there.
        return void (isOwnPage(config, target.url) ? navigate(WebViewPage, target) : launchURL(target.url));
      case 'poll_voters':
        return void navigateNamed('/pollDetail', { pollId: target.pollId });
    }
  });

  // Whoever was taken out of the business that was open last goes on with another one.
  const others = useAction(login.get(BusinessRepo).getOthers, ({ length }) => {
    if (length) pushNamedAndRemoveUntil('/selectStoreScreen');
  });
  useListen(
    home.fullData.state,
    (end) => end.state === 'error' && end.cause instanceof RefusalException && others.start(),
  );
  useListen(app.get(OneSignalHelper).playerIdChanged, deviceTokens.updateTokenIfRequired);
  const { isBack, mayWork } = app.get(Backoff);
  useListen(mayWork, deviceTokens.askAgain);
  useListen(mayWork, roles.tryAgain);
  useListen(isBack, roles.refetchExpired);
  useListen(navigator.visiblePage, roles.tryAgain);
  useListen(navigator.visiblePage, roles.refetchExpired);

  if (toSetUp) return <AddOnBoardingPageOne business={toSetUp} />;
  const business = loaded.state === 'completed' ? loaded.data.business : undefined;
  if (business?.isBizSetupCompleted === false) setToSetUp(business);
  return (
    <>
      {appBar}
      {loaded.state === 'completed' && (
        <HomeContent home={home} checkLists={checkLists} data={loaded.data} isFromLogin={isFromLogin} />
      )}
      {isLoading && isLate && <HomePageShimmerWidget />}
      {loaded.state === 'error' && <ErrorPage error={loaded.error} onRetry={onRetry} />}
    </>
  );
}
