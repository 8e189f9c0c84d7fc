import type { LoginModule } from '../base/AppModule.ts';
import type { Action } from '../base/BaseBloc.ts';
import { FormBloc, required } from '../base/FormBloc.ts';
import { isValidEmailId } from '../common/Validator.ts';
import { AuthUiStateManager, type AuthData } from './AuthRepo.ts';
import { UserIdentification } from './UserIdentification.ts';

type Values = { email: string; password: string };

export class LoginBloc extends FormBloc<Values> {
  readonly loginState: Action<Values, AuthData>;

  constructor(login: LoginModule) {
    super(
      { email: '', password: '' },
      {
        email: (email) => (isValidEmailId(email) ? undefined : 'common_validation_email'),
        password: required('common_validation_password'),
      },
    );
    this.loginState = this.does(login.get(AuthUiStateManager).logIn, (data) =>
      login.get(UserIdentification).identifyUser(data, [[1000, 'LOGIN']]),
    );
  }

  onLoginTapped = () => {
    const values = this.submit();
    if (values) this.loginState.start(values);
  };
}
