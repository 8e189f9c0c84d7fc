import { createRoot } from 'react-dom/client';
import { config } from './config.ts';
import { createApp } from './createApp.tsx';
import { SplashPage } from './splash/SplashPage.tsx';

createRoot(document.getElementById('root')!).render(createApp(config, SplashPage));
