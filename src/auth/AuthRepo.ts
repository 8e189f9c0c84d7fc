import { defer, switchMap } from 'rxjs';
import { AppException } from '../base/AppException.ts';
import { LoginSingleton } from '../base/AppModule.ts';
import { uiStatesOf } from '../base/BaseUiState.ts';
import { done, list, mapper, record, text } from '../base/records.ts';
import { SharedPreferenceManager } from '../base/SharedPreferenceManager.ts';
import { BusinessGraphQlEntity, BusinessGraphQlEntityMapper } from '../business/Business.ts';
import { GraphQlSource } from '../graphql/GraphQlSource.ts';
import { DeviceTokenHelper } from '../notification/DeviceTokenHelper.ts';
import { SessionRepo } from '../session/SessionRepo.ts';
import type { DeviceFacts } from '../phone/Phone.ts';
import { UserGraphQlEntity } from '../user/User.ts';

export type LoginRequest = { email: string; password: string };
export type SignUpRequest = { name: string; email: string; password: string };
type SendResetLinkRequest = { email: string };
type VerifyCodeRequest = { email: string; code: string; password: string };
/** The business that is meant is always named, since its data can't be brought back. */
export type BusinessRequest = { campaignId: number };

const AuthEntity = record({
  token: text,
  user: record({ ...UserGraphQlEntity.fields, campaigns: list(BusinessGraphQlEntity) }),
});

/** Who has logged in, and the user's businesses. */
const LoginEntityMapper = mapper(AuthEntity, ({ token, user: { campaigns, ...user } }) => ({
  token,
  user,
  businesses: campaigns.map(BusinessGraphQlEntityMapper.map),
}));
export type AuthData = ReturnType<typeof LoginEntityMapper.map>;

const AuthGraphQlRequests = {
  loginQuery: `
    mutation login($email: String!, $password: String!, $source: String, $appVersion: String, $appOs: String,
                   $deviceId: String, $appDetails: String, $deviceVersion: String) {
      login(input: { email: $email, password: $password, source: $source, appVersion: $appVersion, appOs: $appOs,
                     deviceId: $deviceId, appDetails: $appDetails, deviceVersion: $deviceVersion }) {
        ${AuthEntity.selection}
      }
    }`,
  signUpQuery: `
    mutation signup($name: String!, $email: String!, $password: String!) {
      signup(input: { name: $name, email: $email, password: $password }) { ${AuthEntity.selection} }
    }`,
  forgotPassword: `
    mutation forgotPassword($email: String!) { forgotPassword(input: { email: $email }) }`,
  resetPassword: `
    mutation resetPassword($email: String!, $code: String!, $password: String!) {
      resetPassword(input: { email: $email, code: $code, password: $password })
    }`,
  resendVerificationEmail: `
    mutation resendVerificationEmail { resendVerificationEmail }`,
  deleteAccount: `
    mutation deleteAccount($campaignId: Int!) { deleteAccount(campaignId: $campaignId) }`,
  wipeData: `
    mutation wipeData($campaignId: Int!) { wipeData(campaignId: $campaignId) }`,
};

class AuthGraphQlSource extends GraphQlSource {
  logIn = (request: LoginRequest, { appVersion, model, osVersion }: DeviceFacts) => {
    const device = { appVersion, appOs: 'android', appDetails: model, deviceVersion: osVersion, deviceId: '' };
    return this.openMutate(AuthGraphQlRequests.loginQuery, { ...request, ...device, source: 'mobile' }, AuthEntity);
  };
  signUp = (request: SignUpRequest) => this.openMutate(AuthGraphQlRequests.signUpQuery, request, AuthEntity);
  sendResendLink = (request: SendResetLinkRequest) =>
    this.openMutate(AuthGraphQlRequests.forgotPassword, request, done);
  verifyCode = (request: VerifyCodeRequest) => this.openMutate(AuthGraphQlRequests.resetPassword, request, done);
  resendVerificationEmail = () => this.mutate(AuthGraphQlRequests.resendVerificationEmail, {}, done);
  deleteAccount = (request: BusinessRequest) => this.mutate(AuthGraphQlRequests.deleteAccount, request, done);
  wipeData = (request: BusinessRequest) => this.mutate(AuthGraphQlRequests.wipeData, request, done);
}

/** Signing in and out, and the account itself. */
export class AuthRepo extends LoginSingleton {
  readonly #source = this.login.get(AuthGraphQlSource);
  readonly #sessions = this.login.app.get(SessionRepo);
  readonly #preferences = this.login.app.get(SharedPreferenceManager);

  /** Opens the session on this phone, with the first of the user's businesses. */
  readonly #open = switchMap(async (entity: ReturnType<typeof AuthEntity.fromJson>) => {
    const data = LoginEntityMapper.map(entity);
    const [business] = data.businesses;
    if (!data.token || !business) throw new AppException('Failed to load data, try again');
    await this.#sessions.saveSession({ token: data.token, user: { ...data.user, isKorrin: false }, business });
    return data;
  });

  logIn = (request: LoginRequest) =>
    defer(() => this.login.app.config.phone.device()).pipe(
      switchMap((device) => this.#source.logIn(request, device)),
      this.#open,
    );
  signUp = (request: SignUpRequest) => this.#source.signUp(request).pipe(this.#open);
  sendResendLink = this.#source.sendResendLink;
  verifyCode = this.#source.verifyCode;
  resendVerificationEmail = this.#source.resendVerificationEmail;
  deleteAccount = this.#source.deleteAccount;
  wipeData = this.#source.wipeData;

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
  }
}

export class AuthUiStateManager extends uiStatesOf(AuthRepo) {}
