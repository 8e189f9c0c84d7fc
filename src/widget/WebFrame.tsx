import { Box, CircularProgress } from '@mui/material';
import { useEffect, useState, type ReactNode } from 'react';
import { useTranslate } from '../base/useTranslate.ts';
import { ErrorRowWidget } from './states.tsx';

/** After so many milliseconds, the user sees what there is of the page. */
const PATIENCE = 10_000;

type Props = {
  title: string;
  url: string;
  onRetry: () => void;
  /** Called whenever a page has loaded, also when the user has followed a link to it. */
  onLoad?: (page: Window) => void;
  /** What is shown until the first page has loaded. */
  placeholder?: ReactNode;
};

/** A web page inside a page of the application. */
export function WebFrame({ title, url, onRetry, onLoad, placeholder }: Props) {
  const translate = useTranslate();
  const [state, setState] = useState<'loading' | 'late' | 'loaded'>('loading');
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
          onLoad={({ currentTarget }) => {
            setState('loaded');
            onLoad?.(currentTarget.contentWindow!);
          }}
          sx={{ position: 'absolute', width: '100%', height: '100%', border: 0 }}
        />
        {state === 'loading' && (
          <Box
            sx={{
              position: 'absolute',
              inset: 0,
              display: 'flex',
              flexDirection: 'column',
              bgcolor: 'background.default',
            }}
          >
            {placeholder ?? <CircularProgress sx={{ m: 'auto' }} />}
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
