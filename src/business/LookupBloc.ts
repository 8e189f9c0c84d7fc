import { BehaviorSubject, combineLatest, EMPTY, from, skip, switchMap, type Observable } from 'rxjs';
import type { LoginModule } from '../base/AppModule.ts';
import { BaseBloc } from '../base/BaseBloc.ts';
import type { FormBloc } from '../base/FormBloc.ts';
import type { Loaded } from '../base/Loaded.ts';
import { getDefaultCountry } from '../common/AppUtils.ts';
import { BusinessRepo } from './BusinessRepo.ts';
import { splitNumber, type PhoneValues } from './phoneNumber.ts';
import type { Country, ListedCurrency } from './places.ts';

/** Loads what a search finds; without a text that is everything. */
export type Find<Item> = (request: { search: string }) => Observable<readonly Item[]>;

/** What the user can choose from, narrowed by a search. */
export class LookupBloc<Item> extends BaseBloc {
  readonly searchQuery = new BehaviorSubject('');
  readonly found: Loaded<readonly Item[]>;

  constructor(find: Find<Item>) {
    super();
    this.found = this.loads(() => find({ search: this.searchQuery.value }));
    this.listen(this.searchQuery.pipe(skip(1)), this.found.reload);
  }
}

/** The same with the item of the country where the phone is used, selected as soon as they are loaded. */
class LocalLookupBloc<Item> extends LookupBloc<Item> {
  protected readonly selected = new BehaviorSubject<Item | undefined>(undefined);

  constructor({ app }: LoginModule, find: Find<Item>, countryCodeOf: (item: Item) => string) {
    super(find);
    this.listen(combineLatest([this.found.state, from(getDefaultCountry(app.config))]), ([found, code]) => {
      const items = found.state === 'completed' ? found.data : [];
      this.selected.next(items.find((item) => countryCodeOf(item) === code));
    });
  }
}

/** The countries for a form. A whole phone number in the form brings its own, which goes with it. */
export class CountryBloc extends LocalLookupBloc<Country> {
  readonly selectedCountry = this.selected;

  constructor(login: LoginModule, form: FormBloc<PhoneValues>) {
    super(login, login.get(BusinessRepo).getCountries, ({ iso }) => iso);
    const split = combineLatest([form.values, this.found.state]).pipe(
      switchMap(([values, found]) =>
        values.mobile?.startsWith('+') && found.state !== 'loading'
          ? splitNumber(values, found.state === 'completed' ? found.data : [])
          : EMPTY,
      ),
    );
    let brought: Country | null = null;
    let before: Country | null = null;
    this.listen(split, (phone) => {
      if (phone?.country) {
        const { country } = form.values.value;
        if (country !== brought) before = country;
        brought = phone.country;
        form.set('country', brought);
        form.set('mobile', phone.mobile);
      } else if (phone) form.judge('country');
    });
    // Else the next number, typed without a calling code, could be that of a stranger.
    this.listen(form.values, ({ country, mobile }) => {
      if (mobile || !brought) return;
      const isStill = country === brought;
      brought = null;
      if (isStill) form.set('country', before ?? this.selected.value ?? null);
    });
  }
}

export class CurrencyBloc extends LocalLookupBloc<ListedCurrency> {
  readonly selectedCurrency = this.selected;

  constructor(login: LoginModule) {
    super(login, login.get(BusinessRepo).getCurrency, ({ countryIso }) => countryIso);
  }
}
