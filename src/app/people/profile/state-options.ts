import { signal } from '@angular/core';
import { map } from 'rxjs';
import { CountriesService, StateOption } from '../../core/code-tables/countries.service';
import { ListStateHelper, OptionItem } from '../../core/lists/list-state-helper';
import { chooseFrom } from '../phones/country-options';

/** The states of one country at a time. */
export class StateOptions extends ListStateHelper<StateOption, string> {
  readonly config = chooseFrom('pellix.State', this);
  /** Undefined until they have come. Some countries have none. */
  readonly known = signal<readonly StateOption[] | undefined>(undefined);

  constructor(private readonly countries: CountriesService) {
    super();
  }

  /** A country that is asked for later takes the place of this one. */
  show(countryCode: string, whenKnown: (states: readonly StateOption[]) => void): void {
    this.known.set(undefined);
    this.setLoadMoreFn(() =>
      this.countries.getStateOptionsForCountry(countryCode).pipe(
        map((data) => {
          this.known.set(data);
          whenKnown(data);
          return { data, nextPage: 1, hasMore: false };
        }),
      ),
    );
    this.refreshData();
  }

  protected override toItems(entries: readonly StateOption[]): readonly OptionItem<string>[] {
    return entries.map(({ stateCode, state }) => ({ value: stateCode, label: { value: state } }));
  }
}
