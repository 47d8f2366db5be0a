import { Injectable, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { CountriesService, CountryOption } from '../../core/code-tables/countries.service';
import { ListStateHelper, OptionItem } from '../../core/lists/list-state-helper';
import { OptionSelectorMode, SelectorConfig, SelectorSource } from '../../ui-kit/selector/selector.model';

/** One of a list that a server has. The choice itself tells when the list doesn't come, and asks again. */
export const chooseFrom = (titleKey: string, optionsSource: SelectorSource, enableSearch = false): SelectorConfig => ({
  mode: OptionSelectorMode.SINGLE_SELECT,
  title: { translationKey: titleKey },
  enableSearch,
  useClientSearchLogic: true,
  optionsSource,
  actions: [
    { label: { translationKey: 'mobile.common.cancel' }, role: 'cancel' },
    { label: { translationKey: 'mobile.common.ok' }, isPrimary: true },
  ],
});

/** All countries, for every form that asks for one. */
@Injectable({ providedIn: 'root' })
export class CountryOptions extends ListStateHelper<CountryOption, string> {
  private isThere = false;
  readonly config = chooseFrom('pellix.Country', this, true);
  /** Without the list a field can only show the code that it holds. */
  readonly failure = toSignal(this.error());

  constructor() {
    super();
    const countries = inject(CountriesService);
    this.setLoadMoreFn(() =>
      countries.getCountries().pipe(
        map((data) => {
          this.isThere = data.length > 0;
          return { data, nextPage: 1, hasMore: false };
        }),
      ),
    );
  }

  /** A form calls it when it opens: an earlier failure doesn't last. */
  load(): void {
    if (!this.isThere) this.loadMore();
  }

  protected override toItems(entries: readonly CountryOption[]): readonly OptionItem<string>[] {
    return entries.map(({ countryCode, country }) => ({ value: countryCode, label: { value: country } }));
  }
}
