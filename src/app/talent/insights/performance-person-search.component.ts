import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input, linkedSignal } from '@angular/core';
import { gql } from 'apollo-angular';
import { Subject } from 'rxjs';
import { NavigationService } from '../../core/navigation/navigation.service';
import { Keyboard } from '../../platform';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { LivePages } from '../performance/live-pages';
import {
  PageInfo,
  PerformanceAccessMode,
  PerformancePermission,
  PerformancePerson,
} from '../performance/performance.model';
import { PerformancePipesModule } from '../performance/performance.pipes';

export interface PerformanceSearchPerson extends PerformancePerson {
  readonly jobTitle?: string | null;
}

interface Found {
  readonly people?: readonly PerformanceSearchPerson[] | null;
  readonly page?: PageInfo | null;
}
interface SearchVariables {
  readonly query: string;
  /** Only people who may use it in this way are found. */
  readonly feature: PerformancePermission;
  readonly permission: PerformanceAccessMode;
  readonly page: number;
  readonly size: number;
}
const SEARCH = gql<{ searchPerformancePersons?: Found | null }, SearchVariables>`
  query searchPerformancePersons($query: String!, $feature: String!, $permission: String!, $page: Int, $size: Int) {
    searchPerformancePersons(query: $query, feature: $feature, permission: $permission, page: $page, size: $size) {
      people {
        id
        name {
          firstName
          lastName
          preferredName
        }
        jobTitle
      }
      page {
        number
        size
        totalElements
        totalPages
      }
    }
  }
`;
const PAGE_SIZE = 20;

/** Finds people by name, and hands on who is tapped. */
@Component({
  selector: 'pxa-performance-person-search',
  imports: [PerformancePipesModule, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-search-bar
      [query]="query()"
      [filterEnabled]="false"
      (inputChanged)="onSearchInputChange($event)"
      (keydown.enter)="hideKeyboard()"
    />
    @if (displayEmptyState() && !query()) {
      <section>
        <img alt="" src="./assets/images/performance-images/no-feedback-given-es.svg" />
        <p>{{ placeholder() }}</p>
      </section>
    } @else {
      <pxa-infinite-list
        lblEmptyToken="mobile.search.noResultsMessage"
        lblErrorToken="mobile.core.error"
        [items]="people()"
        [loading]="found.loading()"
        [hasMore]="found.hasMore()"
        [error]="found.error()"
        [wrapInCard]="false"
        [wrapInList]="false"
        (loadMore)="found.loadMore()"
        (reload)="searchRefresh()"
        (refreshData)="searchRefresh()"
      >
        <ul pxaRows>
          @for (person of people(); track person.id) {
            <li>
              <button pxaRow type="button" (click)="handleSelectPerson(person)">
                <orvo-avatar rowIcon aria-hidden="true" [initials]="person | performanceFullName | pxaInitials" />
                {{ person | performanceFullName }}
                @if (person.jobTitle) {
                  <span rowLine>{{ person.jobTitle }}</span>
                }
              </button>
            </li>
          }
        </ul>
      </pxa-infinite-list>
    }
  `,
  styleUrl: '../check-ins/empty-state.css',
  styles: `
    orvo-avatar[rowIcon] {
      width: 2.5rem;
    }
  `,
})
export class PerformancePersonSearchComponent implements OnInit {
  private readonly navigation = inject(NavigationService);
  private readonly keyboard = inject(Keyboard);

  /** Ids of people who are never offered. */
  readonly excludedPersonList = input<readonly string[]>([]);
  readonly filterOptions = input.required<{
    readonly feature: PerformancePermission;
    readonly permission: PerformanceAccessMode;
  }>();
  /** Gets whoever is chosen. */
  readonly personAdded$ = input.required<Subject<PerformanceSearchPerson>>();
  readonly displayEmptyState = input(false);
  /** Translated. */
  readonly placeholder = input('');
  readonly currentSearchQuery = input('');
  /** Keeps what was typed in the address, for the way back. */
  readonly updateQueryParam = input(false);

  protected readonly query = linkedSignal(() => this.currentSearchQuery());
  protected readonly found = new LivePages(
    SEARCH,
    ({ searchPerformancePersons }): Found => searchPerformancePersons ?? {},
  );
  protected readonly people = computed(() =>
    this.found
      .answers()
      .flatMap(({ value }) => value?.people ?? [])
      .filter(({ id }) => !this.excludedPersonList().includes(id)),
  );

  ngOnInit(): void {
    this.searchRefresh();
  }

  protected onSearchInputChange(event: Event): void {
    const query = ((event.target as HTMLInputElement).value ?? '').trim();
    if (query === this.query()) return;
    this.query.set(query);
    // the people of another name would look like an answer
    this.found.clear();
    this.searchRefresh();
    if (this.updateQueryParam()) this.navigation.replaceQueryParams({ q: query || undefined }, false);
  }

  protected searchRefresh(): void {
    const query = this.query();
    if (query || !this.displayEmptyState()) this.found.start({ ...this.filterOptions(), query, size: PAGE_SIZE });
  }

  protected handleSelectPerson(person: PerformanceSearchPerson): void {
    this.personAdded$().next(person);
  }

  protected hideKeyboard(): void {
    void this.keyboard.hide();
  }
}
