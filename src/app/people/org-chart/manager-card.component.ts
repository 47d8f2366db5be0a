/*
 * Shows the manager of the employee `id` as a row with two ways on, one to the manager's page and
 * one to the org chart. The store's answers are reduced to two facts, the manager and whether an
 * answer is still awaited, and the template picks the row, a spinner or nothing from them. The
 * manager is tested first, so a known one is shown even while loading isn't reported as finished.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { combineLatest, filter, map, switchMap } from 'rxjs';
import { selectManagersFailed } from '../../core/employee-data/employee-data.selectors';
import { EmployeeDataService } from '../../core/employee-data/people/employee-data.service';
import { Employee } from '../../core/employee-data/people/employee.model';
import { ProfileSectionIds, profileRowId } from '../../core/employee-data/people/profile-sections';
import { NavigationService } from '../../core/navigation/navigation.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { PERSON_HUB_PAGE } from '../people.pages';
import { ORG_CHART_FLAGS, ORG_CHART_PAGE } from './org-chart.pages';

/** Whom an employee reports to, with the way to that person and to their place in the org chart. The page loads them. */
@Component({
  selector: 'pxa-manager-section',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (manager(); as person) {
      <pxa-section-heading [id]="sectionId" [label]="'mobile.person.manager' | transloco" />
      <ul pxaRows>
        <li>
          <button pxaRow type="button" data-automation="manager" (click)="gotoPerson(person)">
            <pxa-person-avatar rowIcon size="s" aria-hidden="true" [employee]="person" />
            <span>{{ person.fullName }}</span>
            @if (person.jobTitle) {
              <span rowLine>{{ person.jobTitle }}</span>
            }
          </button>
          <orvo-button
            *pxaRequiredFlags="flags"
            emphasis="low"
            iconOnly
            parentIcon="git-network-outline"
            data-automation="view-in-org-chart"
            [parentIconAriaLabel]="'mobile.person.viewInOrgChart' | transloco"
            (click)="gotoPersonInOrgChart(person)"
          />
        </li>
      </ul>
    } @else if (isAwaited()) {
      <pxa-list-spinner rows="1" wrapInCard />
    }
  `,
  styles: `
    li {
      display: flex;
      align-items: center;
      padding-inline-end: var(--orvo_sys_space_s);
    }
    [pxaRow] {
      flex: 1;
      min-width: 0;
    }
  `,
})
export class PersonCardComponent {
  private readonly store = inject(Store);
  private readonly employees = inject(EmployeeDataService);
  private readonly navigation = inject(NavigationService);

  readonly id = input.required<string>();

  protected readonly sectionId = profileRowId(ProfileSectionIds.PROFILE_MANAGER);
  /**
   * Guards the org chart button alone; the row with the manager doesn't depend on these flags.
   */
  protected readonly flags = ORG_CHART_FLAGS;
  /**
   * Each of the three streams gives a lookup function, which is asked for the `id` of this inner
   * stream; `switchMap` ends it when the id changes, so answers for two employees don't mix.
   * `combineLatest` waits until all three have given a value, and until then the signal is
   * undefined. A failed load counts as no longer awaited, which ends the spinner.
   */
  private readonly ofEmployee = toSignal(
    toObservable(this.id).pipe(
      filter(Boolean),
      switchMap((id) =>
        combineLatest([
          this.employees.getManagersLoadedById(),
          this.employees.getManagerById(),
          this.store.select(selectManagersFailed),
        ]).pipe(
          map(([isLoaded, managerOf, hasFailed]) => ({
            isAwaited: !isLoaded(id) && !hasFailed(id),
            manager: managerOf(id),
          })),
        ),
      ),
    ),
  );
  /** Who leads somebody isn't what the page is about: without an answer the card goes. */
  protected readonly isAwaited = computed(() => this.ofEmployee()?.isAwaited ?? true);
  /**
   * Undefined before the first answer as well; `isAwaited` is then true, so the template falls
   * through to the spinner.
   */
  protected readonly manager = computed(() => this.ofEmployee()?.manager);

  /**
   * This `id` is the manager's, taken from the row's person, not the input of the same name.
   */
  protected gotoPerson({ id }: Employee): void {
    this.navigation.forward(PERSON_HUB_PAGE, { params: { id } });
  }

  /**
   * Here the id travels as the query parameter `employeeId`, while the person's page takes it as
   * the parameter `id`.
   */
  protected gotoPersonInOrgChart({ id }: Employee): void {
    this.navigation.forward(ORG_CHART_PAGE, { queryParams: { employeeId: id } });
  }
}
