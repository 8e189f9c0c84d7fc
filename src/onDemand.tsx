import { LinearProgress } from '@mui/material';
import { useEffect, useState, type ComponentType } from 'react';
import type { Page } from './toolkit/Navigator.ts';
import { DravikAppBar } from './widget/DravikAppBar.tsx';
import { ErrorPage } from './widget/states.tsx';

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
    if (state === 'loading')
      return <LinearProgress className="loading" sx={{ opacity: 0, animation: 'appear 0s 0.3s forwards' }} />;
    return (
      <>
        <DravikAppBar title="" />
        <ErrorPage onRetry={() => setState('loading')} />
      </>
    );
  }
  return Object.assign(OnDemand as P, { preload });
}
