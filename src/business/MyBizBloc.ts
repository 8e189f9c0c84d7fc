/*
 * Loads the user's businesses, keeps which one is selected, and writes that choice into the stored
 * session. A finished load sets the selection first and saves it at once only if the list holds
 * exactly one business; with several, the choice waits for saveSelectedBusiness. The session is
 * updated before analytics is switched to the business.
 */
import { BehaviorSubject, from } from 'rxjs';
import { AnalyticsHelper } from '../base/AnalyticsHelper.ts';
import { AppException } from '../base/AppException.ts';
import type { LoginModule } from '../base/AppModule.ts';
import { BaseBloc, type Action } from '../base/BaseBloc.ts';
import type { Loaded } from '../base/Loaded.ts';
import { SessionRepo } from '../session/SessionRepo.ts';
import type { Business } from './Business.ts';
import { BusinessRepo } from './BusinessRepo.ts';

/** The choice among the user's businesses. The only one is chosen at once. */
export class MyBizBloc extends BaseBloc {
  readonly businesses: Loaded<readonly Business[]>;
  readonly selectedBusiness = new BehaviorSubject<Business | undefined>(undefined);
  readonly saving: Action<Business, void>;

  constructor(login: LoginModule) {
    super(login);
    this.businesses = this.loads(() => login.get(BusinessRepo).getBusinesses({}), {
      onCompleted: (businesses) => {
        const selectedId = this.selectedBusiness.value?.id;
        // After a reload the selection is found again by id, so it points to the newly loaded
        // object. If that id is gone, the first business takes its place; an empty list gives
        // undefined, and then nothing is saved.
        this.selectedBusiness.next(businesses.find(({ id }) => id === selectedId) ?? businesses[0]);
        if (businesses.length === 1) this.saveSelectedBusiness();
      },
    });
    const sessions = login.app.get(SessionRepo);
    const save = async (business: Business) => {
      const session = await sessions.getSession();
      // Without a session, or when the update yields nothing truthy, the save fails and analytics
      // keeps the business it had.
      const isSaved = session && (await sessions.updateSession(session, { business }));
      if (!isSaved) throw new AppException('Failed to update data, try again');
      login.app.get(AnalyticsHelper).replaceBusiness(business);
    };
    this.saving = this.does((business: Business) => from(save(business)));
  }

  /** Everything from now on is about the selected business. */
  saveSelectedBusiness = () => {
    const business = this.selectedBusiness.value;
    if (business) this.saving.start(business);
  };
}
