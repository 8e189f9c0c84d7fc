import { catchError, defer, filter, pipe, switchMap, tap, type Observable } from 'rxjs';
import { AppException, RefusalException } from '../base/AppException.ts';
import { done, list, mapper, record, text } from '../base/records.ts';
import { SharedPreferenceManager } from '../base/SharedPreferenceManager.ts';
import { BusinessGraphQlEntityMapper } from '../business/Business.ts';
import { GraphQlSource } from '../graphql/GraphQlSource.ts';
import { DeviceTokenHelper } from '../push/DeviceTokenHelper.ts';
import { SessionRepo } from '../session/SessionRepo.ts';
import { UserGraphQlEntity } from '../user/User.ts';

export type LoginRequest = { email: string; password: string };
export type SignUpRequest = { name: string; email: string; password: string };
/** The business that is meant is always named, since its data can't be brought back. */
export type Erase = (request: { campaignId: string }) => Observable<true>;

/** Who has logged in, and the user's businesses. */
const LoginEntityMapper = mapper(
  record({
    token: text,
    user: record({ ...UserGraphQlEntity.fields, campaigns: list(BusinessGraphQlEntityMapper) }),
  }),
  ({ token, user: { campaigns, ...user } }) => ({ token, user, businesses: campaigns }),
);
export type AuthData = ReturnType<typeof LoginEntityMapper.map>;

/** Signing in and out, and the account itself. */
export class AuthRepo extends GraphQlSource {
  readonly #logIn = this.openSends(
    'login',
    {
      input: {
        email: 'String!',
        password: 'String!',
        source: '= "mobile"',
        appVersion: 'String',
        appOs: '= "android"',
        deviceId: '= ""',
        appDetails: 'String',
        deviceVersion: 'String',
      },
    },
    LoginEntityMapper,
  );
  readonly #signUp = this.openSends(
    'signup',
    { input: { name: 'String!', email: 'String!', password: 'String!' } },
    LoginEntityMapper,
  );
  readonly #sessions = this.login.app.get(SessionRepo);
  readonly #preferences = this.login.app.get(SharedPreferenceManager);

  /** Opens the session on this phone, with the first of the user's businesses, unless the user has gone back. */
  readonly #open = (isAwaited: () => boolean) =>
    pipe(
      filter<AuthData>(isAwaited),
      switchMap(async (data) => {
        const [business] = data.businesses;
        if (!data.token || !business) throw new AppException('Failed to load data, try again');
        await this.#sessions.saveSession({ token: data.token, user: { ...data.user, isKorrin: false }, business });
        this.login.number++; // an attempt that was given up before concerns nobody any more
        return data;
      }),
    );

  /**
   * For a change after which the user can log in. It may have been made unless the service has refused it: the next try
   * then begins with the login, and ends with that when it works.
   */
  readonly #orLogIn = <Input extends LoginRequest, T>(
    change: (request: { input: Input }, isAwaited: () => boolean) => Observable<T>,
  ) => {
    let isUnsure = false;
    const send = (input: Input, isAwaited: () => boolean) => {
      const wasUnsure = isUnsure;
      isUnsure = true;
      const onError = (error: unknown) => {
        if (error instanceof RefusalException) isUnsure = wasUnsure;
      };
      return change({ input }, isAwaited).pipe(tap({ next: () => (isUnsure = false), error: onError }));
    };
    return (input: Input, isAwaited: () => boolean) =>
      defer((): Observable<T | AuthData> => {
        if (!isUnsure) return send(input, isAwaited);
        const { email, password } = input;
        return this.logIn({ email, password }, isAwaited).pipe(
          catchError((error: unknown) => {
            if (error instanceof RefusalException) return send(input, isAwaited);
            throw error;
          }),
        );
      });
  };

  logIn = (request: LoginRequest, isAwaited = () => true) =>
    defer(() => this.login.app.config.phone.device()).pipe(
      switchMap(({ appVersion, model, osVersion }) =>
        this.#logIn({ input: { ...request, appVersion, appDetails: model, deviceVersion: osVersion } }),
      ),
      this.#open(isAwaited),
    );
  signUp = this.#orLogIn((request: { input: SignUpRequest }, isAwaited) =>
    this.#signUp(request).pipe(this.#open(isAwaited)),
  );
  sendResendLink = this.openSends('forgotPassword', { input: { email: 'String!' } }, done);
  verifyCode = this.#orLogIn(
    this.openSends('resetPassword', { input: { email: 'String!', code: 'String!', password: 'String!' } }, done),
  );
  resendVerificationEmail = this.sends('resendVerificationEmail', {}, done);
  deleteAccount: Erase = this.sends('deleteAccount', { campaignId: 'Int!' }, done);
  wipeData: Erase = this.sends('wipeData', { campaignId: 'Int!' }, done);

  /**
   * Ends the login on this phone, whatever the network and the phone say. With `deleteToken`, the service forgets the
   * phone, too. Another page has to take the place of all that are open.
   */
  async logout({ deleteToken = true } = {}) {
    const { phone } = this.login.app.config;
    if (deleteToken) await this.login.get(DeviceTokenHelper).deleteUserToken();
    await this.#sessions.clearSession().catch(() => {});
    await this.#preferences.clear().catch(() => {});
    this.login.logout();
    void phone.clearBadge().catch(() => {});
    void phone.push.logout().catch(() => {});
    void phone.clearCache().catch(() => {});
  }
}
