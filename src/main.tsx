import '@fontsource-variable/inter/wght.css';
import { createRoot } from 'react-dom/client';
import { createApp } from './createApp.tsx';
import { phone } from './phone/facilities.ts';
import { request } from './phone/request.ts';
import { settings } from './settings.ts';
import { SplashPage } from './splash/SplashPage.tsx';

const config = {
  ...settings,
  appName: 'Castova',
  texts: { common_text_generic_error: 'Something went wrong. Please try again.', try_again: 'Try again' },
  fetch: request,
  now: () => new Date(),
  phone,
};
createRoot(document.getElementById('root')!).render(createApp(config, SplashPage));
