import type { ReactNode } from 'react';
import { catchError, concat, defer, ignoreElements, retry, switchMap, take, throwError, timeout } from 'rxjs';
import type { AppConfig } from '../base/AppConfig.ts';
import { AppException } from '../base/AppException.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { useLoaded } from '../base/useBloc.ts';
import { UiStateWidget } from './UiStateWidget.tsx';
import { WebFrame } from './WebFrame.tsx';
import type { WebAppChannel } from './WebAppChannel.ts';

/** How long, in milliseconds, the web application may take to answer. */
const PATIENCE = 10_000;

/** Where a page of the web application is found. */
const addressOf = ({ flavor, developmentHost, webAppUrl }: AppConfig, path: string) =>
  `${flavor === 'dev' ? `${location.protocol}//${developmentHost}/mobile.html` : webAppUrl}#${path}`;

type Props = {
  title: string;
  path: `/${string}`;
  channel: WebAppChannel;
  /** What is shown until the page is there. */
  placeholder?: ReactNode;
};

/** A page of the product's web application inside this one. */
export function WebAppView({ title, path, channel, placeholder }: Props) {
  const { config, translate } = useBaseState();
  const url = addressOf(config, path);
  // A frame tells neither that its page can't be reached nor that the page may not stand in one.
  const answer = defer(() => config.fetch(url, { mode: 'no-cors', cache: 'no-store' })).pipe(
    retry({ count: 2, delay: 500 }),
    timeout(PATIENCE),
  );
  const firstWord = channel.opened.pipe(
    take(1),
    switchMap(() => channel.asked.pipe(take(1), timeout(PATIENCE))),
    ignoreElements(),
  );
  const reached = useLoaded(() =>
    concat(answer, firstWord).pipe(
      catchError(() => throwError(() => new AppException(translate('common_text_internet_connection_issues')))),
    ),
  );
  return (
    <UiStateWidget loaded={reached} placeholder={placeholder}>
      {() => (
        <WebFrame
          title={title}
          url={url}
          onRetry={reached.reload}
          onLoad={(page) => channel.open(page, new URL(url).origin)}
          placeholder={placeholder}
        />
      )}
    </UiStateWidget>
  );
}
