/*
 * Starts the application on a page of its own that logs a user in and then moves on to the page
 * under test. The address carries both choices, as `page` and `user`. Session, business and store
 * are fetched first, because the named page receives them as arguments.
 */
import '@fontsource-variable/inter/wght.css';
import { useEffect, useEffectEvent } from 'react';
import { createRoot } from 'react-dom/client';
import { lastValueFrom } from 'rxjs';
import en from '../../assets/localization/en.json';
import { AuthRepo } from '../../src/auth/AuthRepo.ts';
import { useBaseState } from '../../src/base/useBaseState.ts';
import { useLogin } from '../../src/base/useLogin.ts';
import { config } from '../../src/config.ts';
import { createApp } from '../../src/createApp.tsx';
import { SessionRepo } from '../../src/session/SessionRepo.ts';
import { noStore } from '../../src/store/Store.ts';
import type { NamedPages } from '../../src/toolkit/Navigator.ts';
import { UserRepo } from '../../src/user/UserRepo.ts';

const search = new URLSearchParams(location.search);
const name = search.get('page') as keyof NamedPages;

/** Logs in, and opens the page that the address names over the home page, with all that the home page gives to others. */
function LookPage() {
  const { navigateNamed, pushNamedAndRemoveUntil } = useBaseState();
  const login = useLogin();
  const start = useEffectEvent(async () => {
    const email = search.get('user');
    // An empty user skips the login and puts the named page up alone.
    if (!email) return pushNamedAndRemoveUntil(name as '/login');
    await lastValueFrom(login.get(AuthRepo).logIn({ email, password: 'castova-demo' }));
    const session = (await login.app.get(SessionRepo).getSession())!;
    const { business, stores } = await lastValueFrom(login.get(UserRepo).getUserFullData());
    // A user without stores gets `noStore`, so the page still receives a store.
    const [store = noStore] = stores;
    // The home page replaces this one first, so that the named page has it underneath. When the
    // home page itself is wanted, nothing more is opened.
    pushNamedAndRemoveUntil('/homeScreen', { isFromLogin: true });
    if (name !== '/homeScreen') void navigateNamed(name as '/theme', { storeData: { business, store }, session });
  });
  // The empty list runs this on mounting and not on later renders, which would log in again.
  // `useEffectEvent` lets `start` stay out of the list.
  useEffect(() => void start(), []);
  return <div className="loading" />;
}

// The English texts are built in and take the place of those in `config`.
createRoot(document.getElementById('root')!).render(createApp({ ...config, texts: en }, LookPage));
