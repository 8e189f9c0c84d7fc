import { BehaviorSubject, combineLatest, from, skip, type Observable } from 'rxjs';
import type { LoginModule } from '../base/AppModule.ts';
import { BaseBloc, type Loaded } from '../base/BaseBloc.ts';
import type { BaseUiState } from '../base/BaseUiState.ts';
import { getDefaultCountry } from '../common/AppUtils.ts';
import { BusinessUiStateManager } from './BusinessRepo.ts';
import type { Country } from './places.ts';

/** Loads what a search finds; without a text that is everything. */
export type Find<Item> = (search: string) => Observable<BaseUiState<readonly Item[]>>;

/** What the user can choose from, narrowed by a search. */
export class LookupBloc<Item> extends BaseBloc {
  readonly searchQuery = new BehaviorSubject('');
  readonly found: Loaded<readonly Item[]>;

  constructor(find: Find<Item>) {
    super();
    this.found = this.loads(() => find(this.searchQuery.value));
    this.listen(this.searchQuery.pipe(skip(1)), this.found.reload);
  }
}

/** The countries, of which the one where the phone is used is selected as soon as they are loaded. */
export class CountryBloc extends LookupBloc<Country> {
  readonly selectedCountry = new BehaviorSubject<Country | undefined>(undefined);

  constructor(login: LoginModule) {
    super(login.get(BusinessUiStateManager).getCountries);
    const defaultCountry = from(getDefaultCountry(login.app.config));
    this.listen(combineLatest([this.found.state, defaultCountry]), ([found, code]) => {
      const countries = found.state === 'completed' ? found.data : [];
      this.selectedCountry.next(countries.find(({ iso }) => iso === code));
    });
  }
}
