import type { LoginModule } from '../base/AppModule.ts';
import type { Action } from '../base/BaseBloc.ts';
import { FormBloc, passes, type Message } from '../base/FormBloc.ts';
import { checkValidLength, isValidEmailId } from '../common/Validator.ts';
import { AuthUiStateManager } from './AuthRepo.ts';

/** The steps of a reset: a code is sent by e-mail, and with it a new password is set. */
type Mode = 'send_link' | 'verify' | 'success';
type Values = { mode: Mode; email: string; code: string; password: string };

const start: Values = { mode: 'send_link', email: '', code: '', password: '' };

const whenVerifying =
  (check: (text: string) => Message | undefined) =>
  (text: string, { mode }: Values) =>
    mode === 'verify' ? check(text) : undefined;

export class ForgotPasswordBloc extends FormBloc<Values> {
  /** Takes the step that the user is at; only its own success leads to the next one. */
  readonly next: Action<void, true>;

  constructor(login: LoginModule) {
    super(start, {
      email: passes(isValidEmailId, 'common_validation_email'),
      code: whenVerifying(passes(checkValidLength, 'common_text_passcode_validation')),
      password: whenVerifying(passes(checkValidLength, 'common_validation_password')),
    });
    const { sendResendLink, verifyCode } = login.get(AuthUiStateManager);
    this.next = this.sends(
      ({ mode, email, ...secrets }) =>
        mode === 'send_link' ? sendResendLink({ input: { email } }) : verifyCode({ input: { email, ...secrets } }),
      (_done, { mode, email }) => this.reset({ ...start, email, mode: mode === 'send_link' ? 'verify' : 'success' }),
    );
  }
}
