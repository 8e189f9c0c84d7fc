import { App } from '@capacitor/app';

// Without a listener, the back button would do nothing on the first page.
void App.addListener('backButton', ({ canGoBack }) => {
  if (canGoBack) history.back();
  else void App.minimizeApp();
});
