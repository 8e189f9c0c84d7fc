import OpenInNew from '@mui/icons-material/OpenInNew';
import { useState } from 'react';
import { useBaseState } from '../base/useBaseState.ts';
import { isWebPage, openInside } from '../common/links.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { useOnce } from '../toolkit/lifetime.ts';
import { DravikAppBar } from './DravikAppBar.tsx';
import { ErrorPage } from './states.tsx';
import { ToolbarButton } from './ToolbarButton.tsx';
import { useLaunchURL } from './useLaunchURL.ts';
import { WebFrame } from './WebFrame.tsx';

type Props = { title: string; url: string; close: Close<undefined> };

/** Shows a web page inside the application: on the phone in a view of its own, elsewhere in a frame. */
export function WebViewPage({ title, url, close }: Props) {
  const { config, translate } = useBaseState();
  const launchURL = useLaunchURL();
  const [isFramed, setFramed] = useState(false);
  const [attempt, setAttempt] = useState(1);
  useOnce(() => void openInside(config, url).then((isShown) => (isShown ? close() : setFramed(true))));
  if (!isFramed) return <div className="loading" />;
  return (
    <>
      <DravikAppBar
        title={title}
        // A page that may not be framed stays empty, and the frame doesn't tell.
        actions={
          <ToolbarButton label={translate('open_in_browser')} icon={<OpenInNew />} onTap={() => void launchURL(url)} />
        }
      />
      {isWebPage(url) ? (
        <WebFrame key={attempt} title={title} url={url} onRetry={() => setAttempt(attempt + 1)} />
      ) : (
        <ErrorPage error={translate('unable_to_open_url')} />
      )}
    </>
  );
}
