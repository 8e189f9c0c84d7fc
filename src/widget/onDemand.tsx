import { LinearProgress } from '@mui/material';
import { useEffect, useState, type ComponentType } from 'react';
import type { Page } from '../toolkit/Navigator.ts';
import { DravikAppBar } from './DravikAppBar.tsx';
import { ErrorPage } from './states.tsx';

/**
 * A page whose code is loaded when it is first opened, or before that by `preload`. Until then the page below it stays
 * in sight.
 */
export function onDemand<P extends Page>(load: () => Promise<P>) {
  let Loaded: ComponentType<object> | undefined;
  const preload = async () => void (Loaded = (await load()) as ComponentType<object>);

  function OnDemand(props: object) {
    const [state, setState] = useState<'loading' | 'loaded' | 'failed'>(Loaded ? 'loaded' : 'loading');
    useEffect(() => {
      if (state === 'loading')
        preload().then(
          () => setState('loaded'),
          () => setState('failed'),
        );
    }, [state]);

    if (Loaded) return <Loaded {...props} />;
    if (state === 'loading') return <Loading />;
    return (
      <>
        <DravikAppBar title="" />
        <ErrorPage onRetry={() => setState('loading')} />
      </>
    );
  }
  return Object.assign(OnDemand as P, { preload });
}

/** It shows nothing at first, since that seldom takes long. */
function Loading() {
  const [isSlow, setSlow] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setSlow(true), 300);
    return () => clearTimeout(timer);
  }, []);
  return <div className="loading">{isSlow && <LinearProgress />}</div>;
}
