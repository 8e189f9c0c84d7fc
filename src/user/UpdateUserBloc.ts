import type { AnalyticsEvent } from '../base/AnalyticsEventHelper.ts';
import { AnalyticsHelper } from '../base/AnalyticsHelper.ts';
import type { LoginModule } from '../base/AppModule.ts';
import type { Action } from '../base/BaseBloc.ts';
import { FormBloc, type Checks } from '../base/FormBloc.ts';
import type { Loaded } from '../base/Loaded.ts';
import type { User, UserFullData } from './User.ts';
import { UserRepo, type UpdateUserRequest } from './UserRepo.ts';

/** Changes what the form has fields for: the user's name, or also the password. */
export class UpdateUserBloc<Values extends UpdateUserRequest> extends FormBloc<Values> {
  readonly fullData: Loaded<UserFullData>;
  readonly saving: Action<void, Omit<User, 'registrationAt'>>;

  constructor(login: LoginModule, event: AnalyticsEvent, empty: Values, checks: Checks<Values>) {
    super(login, empty, checks);
    const users = login.get(UserRepo);
    this.fullData = this.keepsFresh(() => users.getUserFullData({ useCache: false }), {
      onCompleted: ({ user: { name } }) => this.fill({ ...this.values.value, name }),
    });
    this.saving = this.submits(
      users.updateUserData,
      (user) => {
        this.reset({ ...empty, name: user.name }); // without the passwords
        login.app.get(AnalyticsHelper).track(event, { 'User Name': user.name, 'User Email': user.email });
      },
      this.fullData.upToDate,
    );
  }
}
