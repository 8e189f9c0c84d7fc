import type { LoginModule } from '../base/AppModule.ts';
import type { Action } from '../base/BaseBloc.ts';
import { passes, type Message } from '../base/FormBloc.ts';
import { checkValidLength, isValidEmailId } from '../common/Validator.ts';
import { AuthFormBloc } from './AuthFormBloc.ts';
import { AuthRepo, type AuthData } from './AuthRepo.ts';
import { UserIdentification } from './UserIdentification.ts';

/** The steps of a reset: a code is sent by e-mail, and with it a new password is set. */
type Mode = 'send_link' | 'verify' | 'success';
type Values = { mode: Mode; email: string; code: string; password: string };

const start: Values = { mode: 'send_link', email: '', code: '', password: '' };

const whenVerifying =
  (check: (text: string) => Message | undefined) =>
  (text: string, { mode }: Values) =>
    mode === 'verify' ? check(text) : undefined;

export class ForgotPasswordBloc extends AuthFormBloc<Values> {
  /**
   * Takes the step that the user is at; only its own success leads to the next one. It gives the login when the password
   * turns out to be set already.
   */
  readonly next: Action<void, true | AuthData>;

  constructor(login: LoginModule) {
    super(login, start, {
      email: passes(isValidEmailId, 'common_validation_email'),
      code: whenVerifying(passes(checkValidLength, 'common_text_passcode_validation')),
      password: whenVerifying(passes(checkValidLength, 'common_validation_password')),
    });
    const { sendResendLink, verifyCode } = login.get(AuthRepo);
    this.next = this.attempts(
      ({ mode, email, ...secrets }, isAwaited) =>
        mode === 'send_link' ? sendResendLink({ input: { email } }) : verifyCode({ email, ...secrets }, isAwaited),
      (done, { mode, email }) => {
        if (done === true) this.reset({ ...start, email, mode: mode === 'send_link' ? 'verify' : 'success' });
        else login.get(UserIdentification).identifyUser(done, [[1000, 'LOGIN']]);
      },
    );
  }
}
