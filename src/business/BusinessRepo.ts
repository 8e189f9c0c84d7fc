import { forkJoin, map, of, switchMap, tap } from 'rxjs';
import { LoginSingleton } from '../base/AppModule.ts';
import { mapped } from '../base/BaseUiState.ts';
import { MediaRepo } from '../common/MediaRepo.ts';
import { SessionRepo } from '../session/SessionRepo.ts';
import { UserRepo } from '../user/UserRepo.ts';
import { BusinessGraphQlEntityMapper, type Business } from './Business.ts';
import { BusinessGraphQlSource, type CreateBusinessRequest } from './BusinessGraphQlSource.ts';
import { CountryGraphQlEntityMapper, CurrencyGraphQlEntityMapper } from './places.ts';

export class BusinessRepo extends LoginSingleton {
  readonly #source = this.login.get(BusinessGraphQlSource);
  readonly #sessions = this.login.app.get(SessionRepo);
  readonly #media = this.login.get(MediaRepo);
  #kept: { business?: Business } = {};

  /** The businesses that the user belongs to. */
  getBusinesses = () =>
    this.#source
      .getBusinesses({})
      .pipe(map(({ data }): readonly Business[] => data.map(BusinessGraphQlEntityMapper.map)));

  /** The same when the current one is no longer among them. */
  getOthers = () =>
    this.#sessions.loadCurrent(({ business }) =>
      this.getBusinesses().pipe(map((all) => (all.some(({ id }) => id === business.id) ? [] : all))),
    );

  /** The current business. The kept copy may answer once the business is set up. */
  getCampaignInfo = ({ useCache = true } = {}) =>
    this.#sessions.loadCurrent((session) => {
      const kept = this.#kept; // replaced when the business changes before its details arrive
      const { business } = kept;
      const isUsable = useCache && business?.isBizSetupCompleted === true && business.id === session.business.id;
      if (isUsable) return of(business);
      return this.#source.getBusinessInfo().pipe(
        map((entity): Business => BusinessGraphQlEntityMapper.map(entity)),
        tap((loaded) => (kept.business = loaded)),
      );
    });

  /** Completes the first setup; this may be done again with other data. */
  createBusiness = (request: CreateBusinessRequest) =>
    this.#withPictures(request).pipe(
      switchMap(this.#source.createBusinessInfo),
      tap(() => this.#forget()),
      map((entity): Business => BusinessGraphQlEntityMapper.map(entity)),
    );

  /** Gives the business as it was saved, with the pictures as the service keeps them. */
  updateBusiness = (changed: Business) =>
    this.#withPictures(changed).pipe(
      switchMap((business) => this.#source.updateBusinessInfo(business).pipe(map(() => business))),
      tap(() => this.#forget()),
    );

  /** What a search finds among all countries, currencies and time zones; without a text it is all of them. */
  getCountries = mapped(this.#source.getCountries, ({ data }) => data.map(CountryGraphQlEntityMapper.map));
  getCurrency = mapped(this.#source.getCurrency, ({ data }) => data.map(CurrencyGraphQlEntityMapper.map));
  getTimezones = mapped(this.#source.getTimezones, ({ data }) => data);

  #withPictures<Changed extends Pick<Business, 'logo' | 'cover'>>(business: Changed) {
    const logo = this.#media.uploadPicture(business.logo, 'biz_profile_picture');
    const cover = this.#media.uploadPicture(business.cover, 'biz_cover');
    return forkJoin({ logo, cover }).pipe(map((pictures) => ({ ...business, ...pictures })));
  }

  /** Whoever asks next gets the business as it is now. */
  #forget() {
    this.#kept = {};
    this.login.get(UserRepo).forgetFullData();
  }
}
