import type { LoginModule } from '../base/AppModule.ts';
import type { Action } from '../base/BaseBloc.ts';
import { passes, required } from '../base/FormBloc.ts';
import { isValidEmailId } from '../common/Validator.ts';
import { OneSignalHelper } from '../push/OneSignalHelper.ts';
import { AuthFormBloc } from './AuthFormBloc.ts';
import { AuthRepo, type AuthData, type LoginRequest } from './AuthRepo.ts';
import { UserIdentification } from './UserIdentification.ts';

export class LoginBloc extends AuthFormBloc<LoginRequest> {
  readonly loginState: Action<void, AuthData>;
  /** Nobody is asked whether to leave a password behind. */
  override isEdited = () => false;

  constructor(login: LoginModule) {
    super(
      login,
      { email: '', password: '' },
      {
        email: passes(isValidEmailId, 'common_validation_email'),
        password: required('common_validation_password'),
      },
    );
    this.loginState = this.attempts(login.get(AuthRepo).logIn, (data) =>
      login.get(UserIdentification).identifyUser(data, [[1000, 'LOGIN']]),
    );
    login.app.get(OneSignalHelper).start();
  }
}
