import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { map } from 'rxjs';
import { PageTitleService } from '../../core/browser/page-title.service';
import { SearchFilter } from '../../core/employee-data/people/px-employee.service';
import { FilterChoices, FilterGroup, FilterType } from '../../ui-kit/filters/filter-group';
import { FiltersService } from '../../ui-kit/filters/filters.service';
import { EmployeeListItemComponent } from '../../ui-kit/people/employee-list-item.component';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import {
  InitDirectorySearch,
  LoadMoreDirectoryResults,
  RefreshDirectorySearch,
  SetDirectoryFilters,
  SetDirectoryQuery,
} from '../../core/employee-data/directory/directory.actions';
import { selectDirectoryFilters, selectFound, selectSearch } from '../../core/employee-data/directory/directory.state';

/** The filters that the company offers. The search takes one value of each. */
class DirectoryFilterGroup extends FilterGroup {
  constructor(
    private readonly store: Store,
    private readonly instanceId: string,
    offered: readonly SearchFilter[],
  ) {
    const chosen$ = store.select(selectSearch(instanceId)).pipe(map(({ currentFilters }) => currentFilters));
    super({
      filters: offered.map(({ key, label, values }) => ({
        name: key,
        label: { value: label },
        type: FilterType.SingleSelect,
        clearable: true,
        options: values.map(({ code, description }) => ({ value: code, label: { value: description } })),
      })),
      currentValues: Object.fromEntries(
        offered.map(({ key }) => [key, { fromObservable: chosen$.pipe(map((chosen) => chosen[key])) }]),
      ),
    });
  }

  save(choices: FilterChoices): void {
    const filters = Object.fromEntries(
      Object.entries(choices).map(([key, values]) => [key, values.filter((value) => typeof value === 'string')]),
    );
    this.store.dispatch(SetDirectoryFilters({ instanceId: this.instanceId, filters }));
  }
}

/** Everybody at the company, by name and by filters. */
@Component({
  selector: 'pxa-directory-page',
  imports: [EmployeeListItemComponent, IonContent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/home" [pageTitle]="'pellix.Directory' | transloco" />
    <ion-content class="lum-list" [class.has-filters]="hasFilters()">
      <pxa-search-bar
        [query]="search().query"
        [filterEnabled]="!!filters()"
        (inputChanged)="onSearchInput($event)"
        (showFilter)="showDirectoryFilter()"
      />
      @if (hasFilters()) {
        <pxa-filter-bar [filterGroup]="filters()" />
      }
      <pxa-infinite-list
        lblEmptyToken="mobile.search.noResultsMessage"
        lblErrorToken="mobile.core.error"
        [items]="people()"
        [loading]="loading()"
        [hasMore]="hasMore()"
        [error]="error()"
        (loadMore)="loadMore()"
        (reload)="refresh()"
        (refreshData)="refresh()"
      >
        <ul pxaRows>
          @for (person of people(); track person.id) {
            <li><pxa-employee-list-item showTerminated [employee]="person" [highlight]="search().query" /></li>
          }
        </ul>
      </pxa-infinite-list>
    </ion-content>
  `,
  styles: `
    pxa-search-bar {
      display: block;
      margin-block: var(--orvo_sys_space_m);
    }
  `,
})
export class DirectoryPage {
  private readonly store = inject<Store<object>>(Store);
  private readonly filterPanel = inject(FiltersService);
  private readonly query = inject(ActivatedRoute).snapshot.queryParamMap;
  /** A link may open the search of another screen. */
  private readonly instanceId = this.query.get('instanceId') ?? 'directory';
  private readonly found = selectFound(this.instanceId);

  protected readonly search = this.store.selectSignal(selectSearch(this.instanceId));
  protected readonly people = this.store.selectSignal(this.found.people);
  protected readonly loading = this.store.selectSignal(this.found.loading);
  protected readonly hasMore = this.store.selectSignal(this.found.hasMore);
  protected readonly error = this.store.selectSignal(this.found.error);
  protected readonly filters = toSignal(
    this.store
      .select(selectDirectoryFilters)
      .pipe(
        map((offered) => (offered?.length ? new DirectoryFilterGroup(this.store, this.instanceId, offered) : null)),
      ),
  );
  protected readonly hasFilters = computed(() =>
    Object.values(this.search().currentFilters).some((values) => values.length > 0),
  );

  constructor() {
    inject(PageTitleService).setTitleByKey('pellix.Directory');
    this.store.dispatch(InitDirectorySearch({ instanceId: this.instanceId, query: this.query.get('query') ?? '' }));
  }

  protected onSearchInput(event: Event): void {
    const query = ((event.target as HTMLInputElement).value ?? '').trim();
    this.store.dispatch(SetDirectoryQuery({ instanceId: this.instanceId, query }));
  }
  protected showDirectoryFilter(): void {
    const filters = this.filters();
    if (filters) void this.filterPanel.show(filters);
  }
  protected loadMore(): void {
    this.store.dispatch(LoadMoreDirectoryResults({ instanceId: this.instanceId }));
  }
  protected refresh(): void {
    this.store.dispatch(RefreshDirectorySearch({ instanceId: this.instanceId }));
  }
}
