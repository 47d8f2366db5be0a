import { TitleCasePipe, UpperCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { Store } from '@ngrx/store';
import { showFailure } from '../../../core/errors/toast.actions';
import { FeatureFlagDirectory as flag } from '../../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { Chip } from '../../../ui-kit/chip-bar/chip-bar.component';
import { PageAction } from '../../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { EMPLOYEE_TIMESHEETS_PAGE } from '../../shared/timesheets/timesheet-page-ids';
import { selectTavroEmpId } from '../shared/tavro-settings.state';
import { TavroHoursPipe } from './tavro-hours.pipe';
import { TavroTeamTimesheetLoads } from './tavro-team-timesheet-loads.service';
import * as team from './tavro-team-timesheets.state';
import { statusLook } from './tavro-timesheet.model';

/** The timesheets of the manager's people in one period. */
@Component({
  selector: 'tavro-team-timesheets-list',
  imports: [IonButton, TavroHoursPipe, TitleCasePipe, UiKitSharedModule, UpperCasePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (chips().length > 0) {
      <pxa-chip-bar
        [chips]="chips()"
        (chipSelected)="loads.showFilters($any($event.value))"
        (chipRemoved)="removeChip($event)"
      />
    }
    <pxa-infinite-list
      lblEmptyToken="mobile.time.timesheetSearchNoResults"
      lblErrorToken="mobile.core.error"
      [items]="rows()"
      [loading]="isLoading()"
      [hasMore]="hasMore()"
      [error]="error()"
      [spinnerWrapInCard]="false"
      (loadMore)="loads.loadMore()"
      (reload)="loads.refresh()"
      (refreshData)="loads.refresh()"
    >
      <pxa-section-heading
        [label]="'mobile.time.employeeCount' | transloco: { count: employeeCount() }"
        [actions]="headingActions()"
      />
      <ul pxaRows>
        @for (row of rows(); track row.empId) {
          @let isOpen = expanded().has(row.empId) && row.hasDetails;
          <li>
            <div class="row">
              <button pxaRow type="button" data-automation="team-timesheet" (click)="openTimesheet(row)">
                {{ row.employeeName }}
                <span rowValue>{{ row.hours | tavroHours }}</span>
                <span rowLine class="status">
                  <pxa-status [status]="look(row)" [label]="row.status | titlecase" />
                  @if (needsAttention(row)) {
                    <orvo-icon
                      name="warning-outline"
                      role="img"
                      [attr.aria-label]="'mobile.tavro.timesheets.needsAttention' | transloco"
                    />
                  }
                </span>
              </button>
              @if (row.hasDetails) {
                <ion-button
                  fill="clear"
                  shape="round"
                  [attr.aria-expanded]="isOpen"
                  [attr.aria-label]="('mobile.tavro.timesheets.details' | transloco) + ', ' + row.employeeName"
                  (click)="toggleRow(row)"
                >
                  <orvo-icon name="chevron-down" aria-hidden="true" [class.turned]="isOpen" />
                </ion-button>
              }
            </div>
            @if (isOpen) {
              <button type="button" class="details" (click)="openTimesheet(row)">
                @for (detail of row.combinedDetails; track $index) {
                  <span>
                    <span>{{ detail.payCode | titlecase }} - {{ detail.type | uppercase }}</span>
                    <span>{{ detail.hours | tavroHours }}</span>
                  </span>
                }
              </button>
            }
          </li>
        }
      </ul>
    </pxa-infinite-list>
  `,
  styles: `
    .row {
      display: flex;
      align-items: center;
    }
    [pxaRow] {
      flex: 1;
      min-width: 0;
    }
    ion-button {
      flex: none;
      min-width: var(--orvo_sys_touch_target);
      min-height: var(--orvo_sys_touch_target);
    }
    .status {
      display: flex;
      align-items: center;
      gap: var(--orvo_sys_space_s);
    }
    .status orvo-icon {
      --orvo_sys_color_icon: var(--orvo_sys_color_warning_text);
      font-size: 1.25rem;
    }
    .turned {
      transform: rotate(180deg);
    }
    orvo-icon {
      transition: transform var(--orvo_sys_motion_quick);
    }
    .details {
      display: grid;
      gap: var(--orvo_sys_space_s);
      width: 100%;
      min-height: var(--orvo_sys_touch_target);
      padding: 0 var(--orvo_sys_space_l) var(--orvo_sys_space_m);
      border: 0;
      background: none;
      color: inherit;
      font: var(--orvo_sys_type_small);
      text-align: start;
      cursor: pointer;
    }
    .details > span {
      display: flex;
      justify-content: space-between;
      gap: var(--orvo_sys_space_l);
      font-variant-numeric: tabular-nums;
    }
  `,
})
export class TavroTeamTimesheetsListComponent {
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  protected readonly loads = inject(TavroTeamTimesheetLoads);

  private readonly summaries = this.store.selectSignal(team.selectTeamSummariesState);
  private readonly payCycle = this.store.selectSignal(team.selectPayCycleSummary);
  private readonly managerSettings = this.store.selectSignal(team.selectManagerSettings);
  private readonly chosenPayCycle = this.store.selectSignal(team.selectSelectedPayCycle);
  protected readonly rows = this.store.selectSignal(team.selectTeamRows);
  protected readonly hasMore = this.store.selectSignal(team.teamSummaries.hasMore);
  protected readonly employeeCount = this.store.selectSignal(team.selectEmployeeCount);
  /** Each of them can leave the page without rows; the pay cycles only as long as none is chosen. */
  protected readonly error = computed(
    () =>
      this.summaries().error ?? this.payCycle().error ?? (this.chosenPayCycle() ? null : this.managerSettings().error),
  );
  protected readonly isLoading = computed(
    () => !this.error() && (this.summaries().loading || !this.summaries().loaded || this.payCycle().loading),
  );

  /** They stay open while the list is loaded anew. */
  protected readonly expanded = signal<ReadonlySet<string>>(new Set());
  private readonly allExpanded = computed(() =>
    this.rows().every(({ empId, hasDetails }) => !hasDetails || this.expanded().has(empId)),
  );
  protected readonly headingActions = computed((): readonly PageAction[] =>
    this.rows().some(({ hasDetails }) => hasDetails)
      ? [
          {
            label: { translationKey: this.allExpanded() ? 'mobile.time.collapseAll' : 'mobile.time.expandAll' },
            isPrimary: true,
            daKey: 'expand-all',
            handler: () => this.toggleAll(),
          },
        ]
      : [],
  );

  private readonly status = this.store.selectSignal(team.selectSelectedStatus);
  private readonly selections = this.store.selectSignal(team.selectGroupSelections);
  private readonly groups = this.store.selectSignal(team.selectManagerFilterGroups);
  protected readonly chips = computed((): readonly Chip[] => {
    const ofGroups = this.selections().flatMap(({ groupNumber, options }) => {
      const group = this.groups().value?.find((one) => one.groupNumber === groupNumber);
      const label = { value: `${group?.groupName}(${options.length})` };
      return group && options.length > 0 ? [{ label, value: `GROUP${groupNumber}` }] : [];
    });
    return this.status()
      ? [...ofGroups, { label: { translationKey: 'mobile.time.status' }, value: 'STATUS' }]
      : ofGroups;
  });

  private readonly ownEmpId = this.store.selectSignal(selectTavroEmpId);
  private readonly flags = inject(FeatureFlagsService);
  private readonly hasOwn = toSignal(this.flags.isOn(flag.TAVRO_MYSELF_TIMESHEET_VIEW));
  private readonly leadsTeam = toSignal(this.flags.isOn(flag.TAVRO_TEAM_TIMESHEET_VIEW));

  protected readonly needsAttention = team.needsAttention;
  protected readonly look = (row: team.TeamTimesheetRow) => statusLook(String(team.statusIdOf(row)));

  protected toggleRow({ empId }: team.TeamTimesheetRow): void {
    this.expanded.update((before) => {
      const after = new Set(before);
      if (!after.delete(empId)) after.add(empId);
      return after;
    });
  }
  protected removeChip({ value }: Chip): void {
    const { clearStatus, setGroupSelections } = team.TavroTeamTimesheetsActions;
    if (value === 'STATUS') this.store.dispatch(clearStatus());
    else {
      const payload = this.selections().map((selection) =>
        value === `GROUP${selection.groupNumber}` ? { ...selection, options: [] } : selection,
      );
      this.store.dispatch(setGroupSelections({ payload }));
    }
  }
  protected openTimesheet({ empId, currentDate }: team.TeamTimesheetRow): void {
    const isOwn = empId === String(this.ownEmpId());
    if ((isOwn && this.hasOwn()) || this.leadsTeam()) {
      this.navigation.forward(EMPLOYEE_TIMESHEETS_PAGE, {
        queryParams: { empId, currentDate },
        queryParamsHandling: 'merge',
      });
    } else this.store.dispatch(showFailure('mobile.http.noPermission'));
  }

  private toggleAll(): void {
    const isOpen = this.allExpanded();
    this.expanded.set(new Set(isOpen ? [] : this.rows().map(({ empId }) => empId)));
  }
}
