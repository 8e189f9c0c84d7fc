import { AnalyticsHelper } from '../base/AnalyticsHelper.ts';
import type { LoginModule } from '../base/AppModule.ts';
import type { Action } from '../base/BaseBloc.ts';
import { passes, required } from '../base/FormBloc.ts';
import { checkValidLength, isValidEmailId } from '../common/Validator.ts';
import { convertToDateTime, timeText } from '../toolkit/formats.ts';
import type { User } from '../user/User.ts';
import { AuthFormBloc } from './AuthFormBloc.ts';
import { AuthRepo, type AuthData, type SignUpRequest } from './AuthRepo.ts';
import { UserIdentification } from './UserIdentification.ts';

export class SignUpBloc extends AuthFormBloc<SignUpRequest> {
  readonly signUpState: Action<void, AuthData>;

  constructor(login: LoginModule) {
    super(
      login,
      { name: '', email: '', password: '' },
      {
        name: required('common_validation_full_name'),
        email: passes(isValidEmailId, 'common_validation_email'),
        password: passes(checkValidLength, 'common_validation_password'),
      },
    );
    this.signUpState = this.attempts(login.get(AuthRepo).signUp, (data) => {
      login.app.get(AnalyticsHelper).logCompletedRegistration();
      login.get(UserIdentification).identifyUser(data, [
        [1000, 'USER_SIGNUP', newUser],
        [1500, 'LOGIN'],
      ]);
    });
  }
}

/** A time with its milliseconds. */
const exactly = (time: Date) => timeText(time) + time.toISOString().slice(-5, -1);

const newUser = ({ name, email, uuid, registrationAt }: User) => ({
  'User Name': name,
  'User Email': email,
  'User Created At': registrationAt && exactly(convertToDateTime(Number(registrationAt))!),
  'User UUID': uuid,
});
