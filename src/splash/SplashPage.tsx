import { Box } from '@mui/material';
import { useEffect, useEffectEvent } from 'react';
import logo from '../../assets/images/ic_logo_dark.png';
import { AppLocalizations } from '../base/AppLocalizations.ts';
import { useLogin } from '../base/AppModule.ts';
import { useBaseState } from '../base/BaseState.ts';
import { SharedPreferenceManager } from '../base/SharedPreferenceManager.ts';
import { AppReviewManager } from '../common/AppReviewManager.ts';
import { LocalizationsRepo } from '../localization/LocalizationsRepo.ts';
import { SessionRepo } from '../session/SessionRepo.ts';

/** The first page of every start: shows the logo while it finds out where the user goes. */
export function SplashPage() {
  const { navigateNamed, pushNamedAndRemoveUntil } = useBaseState({ name: 'splash', className: 'Splash' });
  const { app } = useLogin();

  const start = useEffectEvent(async () => {
    const preferences = app.get(SharedPreferenceManager);
    const translations = app.get(LocalizationsRepo);
    const session = app.get(SessionRepo).getSession();
    // The home page's code comes meanwhile; when that fails, the page says so itself.
    void session.then((found) => found && import('../home/HomePage.tsx')).catch(() => {});
    const language = await preferences.get('user_locale');
    const texts = await translations.getTranslations(language ?? 'en');
    if (texts) app.get(AppLocalizations).show(language ?? 'en', texts);
    else await navigateNamed('/changeLanguage', { isFromSplashScreen: true });
    if (await session) {
      void app.get(AppReviewManager).increaseAppOpenCount();
      pushNamedAndRemoveUntil('/homeScreen', { isFromLogin: false });
    } else pushNamedAndRemoveUntil('/login');
    if (texts && language) await translations.refresh(language).catch(() => {});
  });
  useEffect(() => void start(), []);

  return (
    <Box
      component="img"
      src={logo}
      alt={app.config.appName}
      sx={{ m: 'auto', width: 229.3, height: 72.7, objectFit: 'contain' }}
    />
  );
}
