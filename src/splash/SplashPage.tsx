import { useEffectEvent, useLayoutEffect, useRef } from 'react';
import { AppLocalizations } from '../base/AppLocalizations.ts';
import { SharedPreferenceManager } from '../base/SharedPreferenceManager.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { useLogin } from '../base/useLogin.ts';
import { CheckListRepo } from '../checklist/CheckListRepo.ts';
import { AppReviewManager } from '../common/AppReviewManager.ts';
import { LocalizationsRepo } from '../localization/LocalizationsRepo.ts';
import { SessionRepo } from '../session/SessionRepo.ts';
import { useGone } from '../toolkit/lifetime.ts';
import { UserRepo } from '../user/UserRepo.ts';
import { useRoute } from '../toolkit/NavigatorView.tsx';

/** The first page of every start: leaves the logo of `index.html` in sight while it finds out where the user goes. */
export function SplashPage() {
  const { navigateNamed, pushNamedAndRemoveUntil } = useBaseState({ name: 'splash', className: 'Splash' });
  const login = useLogin();
  const { app } = login;
  const { pages } = useRoute().navigator;

  const start = useEffectEvent(async () => {
    const preferences = app.get(SharedPreferenceManager);
    const translations = app.get(LocalizationsRepo);
    const session = app.get(SessionRepo).getSession();
    // The next page's code and data come meanwhile; when that fails, the page says so itself.
    login
      .get(UserRepo)
      .getUserFullData({ useCache: false, isEarly: true })
      .subscribe({ error: () => {} });
    login.get(CheckListRepo).preload();
    const ready = session.then((found) => pages[found ? '/homeScreen' : '/login'].preload()).catch(() => {});
    const language = await preferences.get('user_locale');
    const texts = await translations.getTranslations(language ?? 'en');
    if (texts) app.get(AppLocalizations).show(language ?? 'en', texts);
    else await navigateNamed('/changeLanguage', { isFromSplashScreen: true });
    await ready;
    if (await session) {
      void app.get(AppReviewManager).increaseAppOpenCount();
      pushNamedAndRemoveUntil('/homeScreen', { isFromLogin: false });
    } else pushNamedAndRemoveUntil('/login');
    // They are long: the first page comes before them.
    if (texts && language) setTimeout(() => void translations.refresh(language).catch(() => {}), 3000);
  });
  const isStarted = useRef(false);
  // An effect would wait for the first frame.
  useLayoutEffect(() => {
    if (!isStarted.current) void start();
    isStarted.current = true;
  }, []);
  useGone(() => document.getElementById('splash')?.remove());

  return <div className="loading" />;
}
