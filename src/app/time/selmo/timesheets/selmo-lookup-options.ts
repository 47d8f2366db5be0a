import { Store } from '@ngrx/store';
import { Observable, map } from 'rxjs';
import {
  OptionSelectorMode,
  SelectorConfig,
  SelectorOption,
  SelectorSource,
} from '../../../ui-kit/selector/selector.model';
import { SelmoNamed } from '../foundation/selmo-records';
import { workDayOf } from './selmo-timesheet-status';
import { SelmoLookup, SelmoLookupActions, selectLookupItems, selectLookupPage } from './selmo-timesheet-lookups.state';
import { SelmoLookupEntryField, SelmoLookupEntryType, SelmoWorkSummary } from './selmo-timesheet.model';

/** A list of the server to choose from, for one field of an entry. Nothing is asked for before somebody opens it. */
export class SelmoLookupOptions implements SelectorSource {
  private readonly lookup: SelmoLookup;
  private searchTerm?: string;

  /** `known` is what the field holds already: it has a name before the list has come. */
  constructor(
    private readonly store: Store,
    day: SelmoWorkSummary,
    entryType: SelmoLookupEntryType,
    entryField: SelmoLookupEntryField,
    private readonly known?: SelmoNamed | null,
  ) {
    const parameters = { empId: day.empId, wrksId: day.id, date: workDayOf(day) };
    this.lookup = { entryType, entryField, parameters };
  }

  items(): Observable<readonly SelectorOption[]> {
    return this.store.select(selectLookupItems(this.lookup)).pipe(
      map((items) => {
        const { known } = this;
        const all = known && !items.some(({ name }) => name === known.name) ? [known, ...items] : items;
        return all.map(({ name, locName }) => ({ value: name, label: { value: locName } }));
      }),
    );
  }
  loading(): Observable<boolean> {
    return this.store.select(selectLookupPage(this.lookup)).pipe(map(({ loading }) => loading));
  }
  hasMore(): Observable<boolean> {
    return this.store.select(selectLookupPage(this.lookup)).pipe(map(({ hasMoreResults }) => hasMoreResults));
  }
  error(): Observable<unknown> {
    return this.store.select(selectLookupPage(this.lookup)).pipe(map(({ error }) => error));
  }
  loadMore(): void {
    this.store.dispatch(SelmoLookupActions.loadMoreSelmoLookup({ payload: this.searched() }));
  }
  refreshData(): void {
    this.store.dispatch(SelmoLookupActions.searchSelmoLookup({ payload: this.searched() }));
  }

  /** The list is about to be shown. */
  readonly open = (): void => {
    this.searchTerm = undefined;
    this.store.dispatch(SelmoLookupActions.loadSelmoLookup({ payload: this.lookup }));
  };

  /** Whoever types finds at once what is there, and soon what the server has beyond it. */
  toConfig(title: string): SelectorConfig {
    return {
      mode: OptionSelectorMode.SINGLE_SELECT,
      title: { translationKey: title },
      enableSearch: true,
      searchPlaceholder: { translationKey: 'selmo.mob_search' },
      forceClientSearch: true,
      optionsSource: this,
      onSearchInput: (text) => {
        this.searchTerm = text || undefined;
        this.refreshData();
      },
      actions: [{ label: { translationKey: 'selmo.mob_save' }, isPrimary: true }],
    };
  }

  private searched(): SelmoLookup {
    const { searchTerm, lookup } = this;
    return searchTerm ? { ...lookup, parameters: { ...lookup.parameters, searchTerm } } : lookup;
  }
}
