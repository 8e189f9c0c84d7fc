import { Box } from '@mui/material';
import { useState } from 'react';
import { useTranslate } from '../../base/useTranslate.ts';
import { WebAppChannel } from '../../widget/WebAppChannel.ts';
import { WebAppView } from '../../widget/WebAppView.tsx';
import type { Session } from '../../session/SessionRepo.ts';
import { useUnsaved } from '../../toolkit/place.ts';

/** The colours of a store, which are set in the web application. */
export function ColorPage({ session }: { session: Session }) {
  const translate = useTranslate();
  const [channel] = useState(() => new WebAppChannel(session.token));
  useUnsaved(() => true); // nobody knows here what has been chosen there and isn't saved
  if (!session.token) return <Box sx={{ m: 'auto' }}>{translate('color')}</Box>;
  return <WebAppView title={translate('color')} path="/settings/theme/colors" channel={channel} />;
}
