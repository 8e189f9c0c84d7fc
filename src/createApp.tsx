/*
 * Builds the login and the navigator outside React and wraps them in an element, so rendering
 * again keeps the same two objects. DravikApp hands them down to the pages, and in one effect
 * connects links, quick actions and session streams with the helpers and the navigator. When a
 * session is replaced, it first takes the pages away and then restarts the phone's app.
 */
import { CssBaseline, ThemeProvider } from '@mui/material';
import DefaultPropsProvider from '@mui/material/DefaultPropsProvider';
import { StrictMode, useEffect, useMemo, useState, type ReactNode } from 'react';
import { exhaustMap } from 'rxjs';
import { AppPages } from './AppPages.tsx';
import { SessionExpiredDialog } from './auth/SessionExpiredDialog.tsx';
import { AnalyticsHelper } from './base/AnalyticsHelper.ts';
import type { AppConfig } from './base/AppConfig.ts';
import { AppLocalizations } from './base/AppLocalizations.ts';
import { AppModule, LoginModule } from './base/AppModule.ts';
import { LoginContext, useLogin } from './base/useLogin.ts';
import { DeepLinkHelper } from './common/DeepLinkHelper.ts';
import { isProductLink } from './common/links.ts';
import { SessionExpirationHelper } from './graphql/AppGraphQlClient.ts';
import { OneSignalHelper } from './push/OneSignalHelper.ts';
import { SessionRepo } from './session/SessionRepo.ts';
import { theme } from './theme.ts';
import { Navigator, type ArgumentsOf, type Page } from './toolkit/Navigator.ts';
import { NavigatorView } from './toolkit/NavigatorView.tsx';
import { useStream } from './toolkit/streams.ts';
import { ErrorPage } from './widget/states.tsx';

/** The whole application, opened at one page and ready to be rendered. */
export function createApp<Home extends Page>(config: AppConfig, home: Home, ...args: ArgumentsOf<Home>) {
  const login = new LoginModule(new AppModule(config));
  const navigator = new Navigator(AppPages);
  // Pushed before the first render, so the navigator has been given its home page by the time
  // NavigatorView is drawn.
  void navigator.push('page', home, ...args);
  return (
    <StrictMode>
      <DravikApp login={login} navigator={navigator} />
    </StrictMode>
  );
}

/** What stands around all pages, and what goes on whatever page is open. */
function DravikApp({ login, navigator }: { login: LoginModule; navigator: Navigator }) {
  // Is only ever set to true. The render that follows leaves out NavigatorView, and the restart
  // waits in an effect because effects run after that render has been applied.
  const [isReplaced, setReplaced] = useState(false);
  useEffect(() => {
    const { app } = login;
    const { config } = app;
    app.get(AnalyticsHelper);
    app.get(OneSignalHelper);
    config.phone.onLink((link) => {
      if (isProductLink(config, link)) app.get(DeepLinkHelper).handleCastovaDeepLink(link);
    });
    config.phone.quickActions.onTapped((id) => app.get(DeepLinkHelper).quickAction.next(id));
    // If three expirations arrive while the first one's dialog is still open, exhaustMap drops the
    // second and third; one that comes after the push has ended opens a dialog again.
    const expirations = app.get(SessionExpirationHelper).expirationSubject;
    // Several requests are refused at the same time, but the user is told once.
    const dialogs = expirations.pipe(exhaustMap(() => navigator.push('dialog', SessionExpiredDialog)));
    // The two later subscriptions are added to this one, so the single unsubscribe in the cleanup
    // ends all three.
    const subscription = dialogs.subscribe();
    subscription.add(app.get(SessionRepo).replaced.subscribe(() => setReplaced(true)));
    const texts = app.get(AppLocalizations).table;
    subscription.add(texts.subscribe(({ language }) => (document.documentElement.lang = language)));
    return () => subscription.unsubscribe();
  }, [login, navigator]);
  useEffect(() => {
    // By now, all pages are gone, and the browser doesn't ask about what was typed in them.
    if (isReplaced) login.app.config.phone.restart();
  }, [login, isReplaced]);
  // The order of nesting matters: WithNames needs the login from the context around it, and has to
  // be inside ThemeProvider so that its default props are the nearest ones for the pages.
  return (
    <LoginContext value={login}>
      <ThemeProvider theme={theme}>
        <CssBaseline />
        <WithNames>
          {!isReplaced && <NavigatorView navigator={navigator} failure={(retry) => <ErrorPage onRetry={retry} />} />}
        </WithNames>
      </ThemeProvider>
    </LoginContext>
  );
}

/** Names whatever shows that something is loading, for screen readers. */
function WithNames({ children }: { children: ReactNode }) {
  const loading = useStream(useLogin().app.get(AppLocalizations).table, ({ texts }) => texts.please_wait);
  // An inner provider's value replaces the outer one instead of being merged with it, so the
  // theme's own components are spread in first. Keeping the object until the text changes spares
  // everything that reads it a needless render.
  const components = useMemo(() => {
    const named = { 'aria-label': loading };
    return { ...(theme.components as object), MuiCircularProgress: named, MuiLinearProgress: named };
  }, [loading]);
  return <DefaultPropsProvider value={components}>{children}</DefaultPropsProvider>;
}
