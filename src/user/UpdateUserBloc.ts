import type { AnalyticsEvent } from '../base/AnalyticsEventHelper.ts';
import { AnalyticsHelper } from '../base/AnalyticsHelper.ts';
import type { LoginModule } from '../base/AppModule.ts';
import type { Action, Loaded } from '../base/BaseBloc.ts';
import { FormBloc, type Checks } from '../base/FormBloc.ts';
import type { User, UserFullData } from './User.ts';
import { UserUiStateManager, type UpdateUserRequest } from './UserRepo.ts';

/** Changes what the form has fields for: the user's name, or also the password. */
export class UpdateUserBloc<Values extends UpdateUserRequest> extends FormBloc<Values> {
  readonly fullData: Loaded<UserFullData>;
  readonly saving: Action<UpdateUserRequest, User>;

  constructor(login: LoginModule, event: AnalyticsEvent, empty: Values, checks: Checks<Values>) {
    super(empty, checks);
    const users = login.get(UserUiStateManager);
    /** Shows the name as the service has it, and forgets the passwords. */
    const show = ({ name }: User) => this.reset({ ...empty, name });
    this.fullData = this.loads(
      () => users.getUserFullData({ useCache: false }),
      ({ user }) => show(user),
    );
    this.saving = this.does(users.updateUserData, (user) => {
      show(user);
      login.app.get(AnalyticsHelper).track(event, { 'User Name': user.name, 'User Email': user.email });
    });
    this.listen(this.saving.states, (state) => state.state === 'error' && this.refuse(state.fields));
  }

  save = () => {
    const values = this.submit();
    if (values) this.saving.start(values);
  };
}
