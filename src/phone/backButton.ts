import { App } from '@capacitor/app';

// Whether a page is below is known by the depth that each entry of the history has. The phone itself leaves out those that
// were made before the user has touched anything, and `history.back` would stop at each link that was followed in a frame.
void App.addListener('backButton', () => {
  if (history.state?.depth) navigation.back();
  else void App.minimizeApp();
});
