import '@fontsource-variable/inter/wght.css'; // imported by a style sheet, it would be missing in the list of licenses
import { createRoot } from 'react-dom/client';
import { config } from './config.ts';
import { createApp } from './createApp.tsx';
import { SplashPage } from './splash/SplashPage.tsx';

createRoot(document.getElementById('root')!).render(createApp(config, SplashPage));
