import OpenInNew from '@mui/icons-material/OpenInNew';
import { Box, CircularProgress } from '@mui/material';
import { useEffect, useState } from 'react';
import { useTranslate } from '../base/AppLocalizations.ts';
import { useBaseState } from '../base/BaseState.ts';
import { isWebPage, openInside } from '../common/links.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { useRoute } from '../toolkit/NavigatorView.tsx';
import { DravikAppBar } from './DravikAppBar.tsx';
import { ErrorPage, ErrorRowWidget } from './states.tsx';
import { ToolbarButton } from './ToolbarButton.tsx';
import { useLaunchURL } from './useLaunchURL.ts';

type Props = { title: string; url: string; close: Close<undefined> };

/** Shows a web page inside the application: on the phone in a view of its own, elsewhere in a frame. */
export function WebViewPage({ title, url, close }: Props) {
  const { config, translate } = useBaseState();
  const launchURL = useLaunchURL();
  const [isFramed, setFramed] = useState(false);
  const [attempt, setAttempt] = useState(1);
  useEffect(() => {
    void openInside(config, url).then((isShown) => (isShown ? close() : setFramed(true)));
  }, [config, url, close]);
  if (!isFramed) return <div data-loading />;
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

/** After so many milliseconds, the user sees what there is of the page. */
const PATIENCE = 10_000;

function WebFrame({ title, url, onRetry }: { title: string; url: string; onRetry: () => void }) {
  const translate = useTranslate();
  const [state, setState] = useState<'loading' | 'late' | 'loaded'>('loading');
  useOwnHistory();
  useEffect(() => {
    if (state !== 'loading') return;
    const timer = setTimeout(() => setState('late'), PATIENCE);
    return () => clearTimeout(timer);
  }, [state]);
  return (
    <>
      <Box sx={{ flex: 1, position: 'relative' }}>
        <Box
          component="iframe"
          title={title}
          src={url}
          sandbox={sandboxOf(url)}
          onLoad={() => setState('loaded')}
          sx={{ position: 'absolute', width: '100%', height: '100%', border: 0 }}
        />
        {state === 'loading' && (
          <Box sx={{ position: 'absolute', inset: 0, display: 'flex', bgcolor: 'background.default' }}>
            <CircularProgress sx={{ m: 'auto' }} />
          </Box>
        )}
      </Box>
      {state === 'late' && (
        <ErrorRowWidget error={translate('common_text_internet_connection_issues')} onRetry={onRetry} />
      )}
    </>
  );
}

/** A page may use its own data and nothing of the application's, not even when both come from one place. */
function sandboxOf(url: string) {
  const rights = 'allow-scripts allow-forms allow-popups allow-popups-to-escape-sandbox';
  return new URL(url).origin === location.origin ? rights : `${rights} allow-same-origin`;
}

/** Links that are followed in a frame get entries in the browser's history, which the back button has to skip later. */
function useOwnHistory() {
  const { closed } = useRoute();
  useEffect(() => {
    const before = navigation.entries()[navigation.currentEntry!.index - 1];
    if (before) void closed.promise.then(() => navigation.traverseTo(before.key));
  }, [closed]);
}
