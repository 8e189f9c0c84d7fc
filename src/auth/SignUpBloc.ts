import { AnalyticsHelper } from '../base/AnalyticsHelper.ts';
import type { LoginModule } from '../base/AppModule.ts';
import type { Action } from '../base/BaseBloc.ts';
import { FormBloc, passes, required } from '../base/FormBloc.ts';
import { checkValidLength, isValidEmailId } from '../common/Validator.ts';
import { convertToDateTime, timeText } from '../toolkit/formats.ts';
import type { User } from '../user/User.ts';
import { AuthRepo, type AuthData, type SignUpRequest } from './AuthRepo.ts';
import { UserIdentification } from './UserIdentification.ts';

export class SignUpBloc extends FormBloc<SignUpRequest> {
  readonly signUpState: Action<void, AuthData>;

  constructor(login: LoginModule) {
    super(
      { name: '', email: '', password: '' },
      {
        name: required('common_validation_full_name'),
        email: passes(isValidEmailId, 'common_validation_email'),
        password: passes(checkValidLength, 'common_validation_password'),
      },
    );
    const { signUp } = login.get(AuthRepo);
    this.signUpState = this.sends(
      (request) => signUp(request, this.isOpen),
      (data) => {
        login.app.get(AnalyticsHelper).logCompletedRegistration();
        login.get(UserIdentification).identifyUser(data, [
          [1000, 'USER_SIGNUP', newUser],
          [1500, 'LOGIN'],
        ]);
      },
    );
  }
}

const newUser = ({ name, email, uuid, registrationAt }: User) => ({
  'User Name': name,
  'User Email': email,
  'User Created At': registrationAt && timeText(convertToDateTime(Number(registrationAt))!),
  'User UUID': uuid,
});
