import {
  BehaviorSubject,
  combineLatest,
  distinctUntilChanged,
  EMPTY,
  map,
  skip,
  switchMap,
  type Observable,
} from 'rxjs';
import type { LoginModule } from '../base/AppModule.ts';
import { BaseBloc } from '../base/BaseBloc.ts';
import type { FormOf } from '../base/FormBloc.ts';
import type { Loaded } from '../base/Loaded.ts';
import { BusinessRepo, type Offer } from './BusinessRepo.ts';
import { splitNumber, type PhoneValues } from './phoneNumber.ts';
import type { Country } from './places.ts';

/** Loads what a search finds; without a text that is everything. */
export type Find<Item> = (request: { search: string }) => Observable<readonly Item[]>;

/** What the user can choose from, narrowed by a search. */
export class LookupBloc<Item> extends BaseBloc {
  readonly searchQuery = new BehaviorSubject('');
  readonly found: Loaded<readonly Item[]>;

  constructor(login: LoginModule, find: Find<Item>) {
    super(login);
    const sought = () => this.searchQuery.value.trim(); // a keyboard's suggestion adds a blank
    this.found = this.loads(() => find({ search: sought() }));
    this.listen(this.searchQuery.pipe(map(sought), distinctUntilChanged(), skip(1)), this.found.reload);
  }
}

/** A form with a country, and perhaps a phone number. */
type PlacedValues = Pick<PhoneValues, 'country'> & Partial<PhoneValues>;

/** The countries for a form. A whole phone number in the form brings its own, which goes with it. */
export class CountryBloc extends BaseBloc {
  readonly offered: Loaded<Offer<Country>>;

  constructor(login: LoginModule, form: FormOf<PlacedValues>) {
    super(login);
    let local: Country | undefined;
    this.offered = this.loads(() => login.get(BusinessRepo).countries, { onCompleted: (offer) => ({ local } = offer) });
    // A form that finds fault with the country has loaded them itself by then.
    this.listen(form.errors, ({ country }) => country && this.offered.isDue() && this.offered.refetch());
    const split = combineLatest([form.values, this.offered.state]).pipe(
      switchMap(([values, offer]) =>
        values.mobile?.startsWith('+') && offer.state !== 'loading'
          ? splitNumber({ mobile: '', ...values }, offer.state === 'completed' ? offer.data.all : [])
          : EMPTY,
      ),
    );
    let brought: Country | null = null;
    let before: PhoneValues['country'] = null;
    this.listen(split, (phone) => {
      if (!phone?.country) return;
      const { country } = form.values.value;
      if (country !== brought) before = country;
      brought = phone.country;
      form.set('country', brought);
      form.set('mobile', phone.mobile);
    });
    // Else the next number, typed without a calling code, could be that of a stranger.
    this.listen(form.values, ({ country, mobile }) => {
      if (mobile || !brought) return;
      const isStill = country === brought;
      brought = null;
      if (isStill) form.set('country', before ?? local ?? null);
    });
  }
}

/** The same for the country of a business. That of the phone takes the place of one that is missing or no longer offered. */
export class BusinessCountryBloc extends CountryBloc {
  constructor(login: LoginModule, form: FormOf<PlacedValues>) {
    super(login, form);
    this.listen(combineLatest([form.values, this.offered.state]), ([{ country }, offer]) => {
      if (offer.state !== 'completed' || !offer.data.local) return;
      const { all, local } = offer.data;
      if (!all.some(({ id, callingCode }) => id === country?.id && callingCode)) form.fill({ country: local });
    });
  }
}
