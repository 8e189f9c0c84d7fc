import { createContext, use } from 'react';
import type { LoginModule } from './AppModule.ts';

export const LoginContext = createContext<LoginModule | null>(null);

export function useLogin() {
  const login = use(LoginContext);
  if (!login) throw new Error('Only what createApp shows has a login');
  return login;
}

/** The login's one object of a class, for example a bloc that several pages share. */
export const useShared = <T>(Class: new (login: LoginModule) => T): T => useLogin().get(Class);
