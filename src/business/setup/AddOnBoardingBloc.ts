import { catchError, distinctUntilChanged, forkJoin, map, merge, of, skip, switchMap, take, throwError } from 'rxjs';
import { AnalyticsHelper } from '../../base/AnalyticsHelper.ts';
import { AppException } from '../../base/AppException.ts';
import type { LoginModule } from '../../base/AppModule.ts';
import type { Action } from '../../base/BaseBloc.ts';
import { FormBloc, required, wrongAt } from '../../base/FormBloc.ts';
import type { Business } from '../Business.ts';
import { BusinessRepo, type CreateBusinessRequest } from '../BusinessRepo.ts';
import { located, withCallingCode, type PhoneValues } from '../phoneNumber.ts';

/** What a new owner is asked about the business, on two pages. */
type SetupValues = Omit<CreateBusinessRequest, 'id' | 'whatsAppNumber'> & PhoneValues;

/** Both pages send what is known by then: the business is usable after the first one, whatever becomes of its pictures. */
export class AddOnBoardingBloc extends FormBloc<SetupValues> {
  readonly creating: Action<void, Business>;
  readonly finishing: Action<void, Business>;

  constructor(login: LoginModule, business: Business) {
    const { id, name, details, logo, cover, country } = business;
    super(
      login,
      {
        name,
        details,
        logo,
        cover,
        country: country.id ? country : null,
        currency: null,
        mobile: '',
      },
      { name: required('business_validation_name') },
    );
    const { createBusiness, currencies } = login.get(BusinessRepo);
    /** The phone's country and currency may still be on their way. Without a currency, no product could be added. */
    const create = (values: SetupValues) =>
      forkJoin([
        // Without a number, the countries aren't needed.
        located(login, values).pipe(
          catchError((error) => (values.mobile ? throwError(() => error) : of({ country: undefined }))),
        ),
        values.currency ? of(values.currency) : currencies.pipe(map(({ local }) => local)),
      ]).pipe(
        switchMap(([phone, currency]) => {
          if (!currency) throw wrongAt('currency', 'payment_validation_merchant_currency_code', login);
          const known = { ...values, ...phone, currency };
          return withCallingCode(login, known).pipe(
            switchMap((whatsAppNumber) => createBusiness({ id, ...known, whatsAppNumber })),
          );
        }),
      );
    // New pictures are left to the second page: there, one that can't be sent can be taken off.
    this.creating = this.submits(
      (values) => create({ ...values, logo, cover }),
      (created) =>
        login.app.get(AnalyticsHelper).track('BIZ_SETUP_COMPLETED', {
          'Biz Name': created.name,
          'Biz Description': created.details,
          'Biz Subdomain': created.subDomain,
          'Biz Address': created.address,
          'Biz Country': created.country.name,
          'Biz Mobile Number': created.mobiles[0]?.internationalFormat ?? '',
        }),
    );
    // Whoever changes a picture that is still being sent, or begins anew, wants to finish with something else.
    const changed = this.values.pipe(
      distinctUntilChanged((before, now) => before.logo === now.logo && before.cover === now.cover),
      skip(1),
    );
    const stopped = merge(changed, this.creating.states).pipe(
      map((): never => {
        throw new AppException(''); // without a word
      }),
    );
    this.finishing = this.submits((values) => merge(create(values), stopped).pipe(take(1)));
  }
}
