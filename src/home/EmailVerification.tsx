import { useEffect, useRef, useState } from 'react';
import { ResendVerificationEmailDialog } from '../auth/ResendVerificationEmailDialog.tsx';
import { useBaseState } from '../base/useBaseState.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { useListen, useStream } from '../toolkit/streams.ts';
import type { HomeBloc } from './HomeBloc.ts';

/** Asks once for the e-mail address to be verified, and says when the link from the e-mail has done that. */
export function useEmailVerification(home: HomeBloc) {
  const { translate, showDialog, showSnackBar } = useBaseState();
  const isAsked = useRef(false);
  useListen(home.fullData.state, (state) => {
    if (state.state !== 'completed') return;
    const { email, verifiedAt } = state.data.user;
    if (home.verificationUrl.value) {
      if (!verifiedAt) return;
      home.verificationUrl.next(null);
      showSnackBar(translate('email_verified_successfully'));
    } else if (email && !verifiedAt && !isAsked.current) {
      isAsked.current = true;
      void showDialog(VerifyEmailDialog, { home, email });
    }
  });
}

type DialogProps = { home: HomeBloc; email: string; close: Close<undefined> };

/** Closes by itself once the address is verified, which may happen in another application. */
function VerifyEmailDialog({ home, email, close }: DialogProps) {
  const { config } = useBaseState();
  useListen(config.phone.presence.cameToFront, home.refresh);
  useListen(home.fullData.state, (state) => {
    if (state.state === 'completed' && state.data.user.verifiedAt) close();
  });
  return <ResendVerificationEmailDialog email={email} close={close} />;
}

/** Loads the page of a verification link where nobody sees it. */
export function VerificationPage({ home }: { home: HomeBloc }) {
  const url = useStream(home.verificationUrl);
  return url && <HiddenPage key={url} url={url} onLoaded={home.refresh} />;
}

const TRIES = 3;
const PAUSE = 5000;

/** A frame doesn't tell whether its page has come, so it is loaded again as long as it is still needed. */
function HiddenPage({ url, onLoaded }: { url: string; onLoaded: () => void }) {
  const [loaded, setLoaded] = useState(0);
  const [attempt, setAttempt] = useState(1);
  useEffect(() => {
    if (loaded < attempt || attempt === TRIES) return;
    const timer = setTimeout(() => setAttempt(attempt + 1), PAUSE);
    return () => clearTimeout(timer);
  }, [loaded, attempt]);
  return (
    <iframe
      key={attempt}
      src={url}
      title=""
      aria-hidden
      tabIndex={-1}
      sandbox="allow-scripts allow-forms allow-same-origin" // and no windows, which could have any address
      style={{ position: 'absolute', width: 1, height: 1, border: 0, opacity: 0 }}
      onLoad={() => {
        setLoaded(attempt);
        onLoaded();
      }}
    />
  );
}
