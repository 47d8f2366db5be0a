import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  booleanAttribute,
  computed,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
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
  fullNameOf,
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

/** The order in which chosen people stand. */
export const comparePerformancePersons = (one: PerformancePerson, other: PerformancePerson): number =>
  fullNameOf(one).localeCompare(fullNameOf(other));

/** Finds people by name, and hands on who is tapped. Its page keeps who is chosen, where several can be. */
@Component({
  selector: 'pxa-performance-person-search',
  imports: [IonButton, IonContent, PerformancePipesModule, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div class="search">
      @if (inset()) {
        <ion-button
          fill="clear"
          shape="round"
          data-automation="person-search-back"
          [attr.aria-label]="'pellix.BackButton' | transloco"
          (click)="handleBackButton()"
        >
          <orvo-icon name="arrow-back" aria-hidden="true" />
        </ion-button>
      }
      <pxa-search-bar
        [query]="query()"
        [filterEnabled]="false"
        (inputChanged)="onSearchInputChange($event)"
        (keydown.enter)="hideKeyboard()"
      />
    </div>
    @if (selectable() && selectedPersonList().length > 0) {
      <orvo-chip-group class="chosen">
        @for (person of selectedPersonList(); track person.id) {
          <orvo-chip (orvoOnDismiss)="dismissChip($event, person)">{{ person | performanceFullName }}</orvo-chip>
        }
      </orvo-chip-group>
    }
    <ng-template #content>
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
          (loadMore)="found.loadMore()"
          (reload)="searchRefresh()"
          (refreshData)="searchRefresh()"
        >
          <ul pxaRows>
            @for (person of people(); track person.id) {
              <li>
                <button
                  pxaRow
                  type="button"
                  [attr.aria-pressed]="selectable() ? isSelectedPerson(person) : null"
                  [disabled]="isDisabled(person)"
                  (click)="handleSelectPerson(person)"
                >
                  <orvo-avatar rowIcon aria-hidden="true" [initials]="person | performanceFullName | pxaInitials" />
                  {{ person | performanceFullName }}
                  @if (selectable()) {
                    <orvo-checkbox-icon
                      rowValue
                      role="presentation"
                      parent
                      [checked]="isSelectedPerson(person)"
                      [disabled]="isDisabled(person)"
                    />
                  }
                  @if (person.jobTitle) {
                    <span rowLine>{{ person.jobTitle }}</span>
                  }
                </button>
              </li>
            }
          </ul>
        </pxa-infinite-list>
      }
    </ng-template>
    @if (inset()) {
      <ion-content><ng-container [ngTemplateOutlet]="content" /></ion-content>
    } @else {
      <ng-container [ngTemplateOutlet]="content" />
    }
  `,
  host: { '[class.inset]': 'inset()' },
  styleUrl: '../check-ins/empty-state.css',
  styles: `
    :host(.inset) {
      display: flex;
      flex-direction: column;
      height: 100%;
    }
    .search {
      display: flex;
      align-items: center;
    }
    pxa-search-bar {
      flex: 1;
      min-width: 0;
    }
    ion-content {
      flex: 1;
    }
    .chosen {
      flex: none;
      overflow-y: auto;
      max-height: 7rem;
      padding: var(--orvo_sys_space_s) var(--orvo_sys_page_side);
    }
    [disabled] {
      opacity: 0.5;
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
  /** Gets the ids of those who are given up again. */
  readonly personRemoved$ = input<Subject<string>>();
  /** Several people can be chosen: these are. */
  readonly selectable = input(false, { transform: booleanAttribute });
  readonly selectedPersonList = input<readonly PerformancePerson[]>([]);
  readonly maxSelectable = input(Infinity);
  /** It stands in a drawer, which it fills, and has the way out of that. */
  readonly inset = input(false, { transform: booleanAttribute });
  readonly backButtonClicked = output();
  readonly displayEmptyState = input(false, { transform: booleanAttribute });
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
    if (this.isSelectedPerson(person)) this.personRemoved$()?.next(person.id);
    else if (!this.isDisabled(person)) this.personAdded$().next(person);
  }
  protected isSelectedPerson({ id }: PerformancePerson): boolean {
    return this.selectable() && this.selectedPersonList().some((person) => person.id === id);
  }
  protected isDisabled(person: PerformancePerson): boolean {
    const isFull = this.selectable() && this.selectedPersonList().length >= this.maxSelectable();
    return isFull && !this.isSelectedPerson(person);
  }

  /** It goes with the person, not by itself. */
  protected dismissChip(event: Event, person: PerformanceSearchPerson): void {
    event.preventDefault();
    this.handleSelectPerson(person);
  }

  protected handleBackButton(): void {
    this.backButtonClicked.emit();
  }

  protected hideKeyboard(): void {
    void this.keyboard.hide();
  }
}
