import { useEffect, useEffectEvent } from 'react';
import { AppLocalizations } from '../base/AppLocalizations.ts';
import { useLogin } from '../base/AppModule.ts';
import { useBaseState } from '../base/BaseState.ts';
import { SharedPreferenceManager } from '../base/SharedPreferenceManager.ts';
import { AppReviewManager } from '../common/AppReviewManager.ts';
import { LocalizationsRepo } from '../localization/LocalizationsRepo.ts';
import { SessionRepo } from '../session/SessionRepo.ts';
import { useRoute } from '../toolkit/NavigatorView.tsx';

/** The first page of every start: leaves the logo of `index.html` in sight while it finds out where the user goes. */
export function SplashPage() {
  const { navigateNamed, pushNamedAndRemoveUntil } = useBaseState({ name: 'splash', className: 'Splash' });
  const { app } = useLogin();
  const { pages } = useRoute().navigator;

  const start = useEffectEvent(async () => {
    const preferences = app.get(SharedPreferenceManager);
    const translations = app.get(LocalizationsRepo);
    const session = app.get(SessionRepo).getSession();
    // The next page's code comes meanwhile; when that fails, the page says so itself.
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
    if (texts && language) await translations.refresh(language).catch(() => {});
  });
  useEffect(() => {
    void start();
    return () => document.getElementById('splash')?.remove();
  }, []);

  return <div className="loading" />;
}
