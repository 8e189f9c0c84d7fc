import { useBaseState } from '../base/useBaseState.ts';
import { WebViewPage } from './WebViewPage.tsx';

const PATHS = { terms_of_use: 'terms/', privacy_policy: 'privacy-policy/' };

/** Opens one of the web site's pages on what users agree to. */
export function useLegalPage() {
  const { config, translate, navigate } = useBaseState();
  return (title: keyof typeof PATHS) =>
    navigate(WebViewPage, { title: translate(title), url: config.webSiteUrl + PATHS[title] });
}
