/*
 * Lets the user pick people in a search drawer and take them off the list again, and reports the
 * whole new list after each change. The search is handed two subjects, and the remove button of
 * the list uses the one for removals as well, so both ways end in update. That method sets the
 * local list and then emits it. The list starts over whenever the parent passes another one, and
 * isExpanded decides whether the drawer or the list is drawn.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { Subject } from 'rxjs';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import {
  PerformancePersonSearchComponent,
  PerformanceSearchPerson,
  comparePerformancePersons,
} from '../../insights/performance-person-search.component';
import { PerformanceAccessMode, PerformancePermission, PerformancePerson } from '../../performance/performance.model';
import { PerformancePipesModule } from '../../performance/performance.pipes';

/**
 * Limits the search here and is checked again by firstInvalidStep in the request form, so both
 * work with the same number.
 */
export const MAX_RESPONDENTS = 30;
const FILTER_OPTIONS = {
  feature: PerformancePermission.NU_PERFORMANCE_CONTINUOUS_FEEDBACK,
  permission: PerformanceAccessMode.WR,
};

/** Who is to give the feedback. */
@Component({
  selector: 'pxa-feedback-respondent-selection-form',
  imports: [IonButton, PerformancePersonSearchComponent, PerformancePipesModule, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (isExpanded()) {
      <pxa-drawer [isExpanded]="true">
        <pxa-performance-person-search
          inset
          selectable
          displayEmptyState
          [selectedPersonList]="persons()"
          [excludedPersonList]="excludedPersonList()"
          [filterOptions]="filterOptions"
          [personAdded$]="personAdded$"
          [personRemoved$]="personRemoved$"
          [maxSelectable]="maxRespondents"
          [placeholder]="'mobile.perf.feedback.request.searchForAPerson' | transloco"
          (backButtonClicked)="handleClosePersonSearch()"
        />
      </pxa-drawer>
    } @else {
      <h2>{{ 'mobile.perf.feedback.whoShouldGiveFeedback' | transloco }}</h2>
      @if (displayPrivacyNote()) {
        <p>{{ 'mobile.perf.feedback.searchForAPersonPrivacyNote' | transloco }}</p>
      }
      <ion-button fill="outline" shape="round" data-automation="add-people-button" (click)="handleAddPeople()">{{
        'mobile.perf.feedback.addPeople' | transloco
      }}</ion-button>
      <ul>
        @for (person of persons(); track person.id) {
          <li>
            <orvo-avatar aria-hidden="true" [initials]="person | performanceFullName | pxaInitials" />
            <span>{{ person | performanceFullName }}</span>
            <ion-button
              fill="clear"
              shape="round"
              data-automation="remove-person-button"
              [attr.aria-label]="'pellix.RemoveButton' | transloco: { name: person | performanceFullName }"
              (click)="handlePersonRemoved(person)"
            >
              <orvo-icon name="close-sharp" aria-hidden="true" />
            </ion-button>
          </li>
        }
      </ul>
    }
  `,
  styleUrl: './people-list.css',
})
export class FeedbackRespondentSelectionFormComponent {
  readonly displayPrivacyNote = input(false);
  readonly personList = input<readonly PerformancePerson[]>([]);
  /** Ids of people who can't be asked. */
  readonly excludedPersonList = input<readonly string[]>([]);
  /** All who are chosen now. */
  readonly respondentListUpdate = output<readonly PerformancePerson[]>();

  /**
   * Public because the request form reads it through its view child to hide its own buttons.
   */
  readonly isExpanded = signal(false);
  /**
   * Can be set locally, yet is reset when personList changes. The request form passes the emitted
   * array straight back, so that reset lands on the same list.
   */
  protected readonly persons = linkedSignal(() => this.personList());
  protected readonly personAdded$ = new Subject<PerformanceSearchPerson>();
  /**
   * Carries ids, not people, for removals in the search and in the list alike.
   */
  protected readonly personRemoved$ = new Subject<string>();
  protected readonly filterOptions = FILTER_OPTIONS;
  protected readonly maxRespondents = MAX_RESPONDENTS;

  constructor() {
    const destroyed = inject(DestroyRef);
    // The spread makes a new array: sort works in place and would otherwise reorder the list that
    // the parent handed over, and a signal set to the same reference notifies nobody.
    this.personAdded$
      .pipe(takeUntilDestroyed(destroyed))
      .subscribe((person) => this.update([...this.persons(), person].sort(comparePerformancePersons)));
    // Removing keeps the order, so no sorting is needed: P1, P2, P3 without P2 is P1, P3. An id
    // that isn't on the list still emits an equal list.
    this.personRemoved$
      .pipe(takeUntilDestroyed(destroyed))
      .subscribe((id) => this.update(this.persons().filter((person) => person.id !== id)));
  }

  protected handleAddPeople(): void {
    this.isExpanded.set(true);
  }
  protected handleClosePersonSearch(): void {
    // There is nothing to confirm or undo on closing, since each change was reported while the
    // search was open.
    this.isExpanded.set(false);
  }
  protected handlePersonRemoved({ id }: PerformancePerson): void {
    this.personRemoved$.next(id);
  }

  private update(persons: readonly PerformancePerson[]): void {
    // Set before emitting, because the parent's handler runs within emit and the local list should
    // be new by then.
    this.persons.set(persons);
    this.respondentListUpdate.emit(persons);
  }
}
