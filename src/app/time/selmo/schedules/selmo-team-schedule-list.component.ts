import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { Store } from '@ngrx/store';
import { OverlayOpener } from '../../../core/overlays/overlay-opener.service';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { SelmoEmployeeAvatarComponent, SelmoEmployeeFullNameComponent } from '../shared/selmo-person';
import { SelmoTimeRangePipe } from '../shared/selmo-time';
import { failureText } from '../shared/selmo-failure-text';
import { SelmoEmployeeScheduleActions, SelmoTeamScheduleActions } from './selmo-schedule.actions';
import { SelmoDayList, SelmoEmployeeSchedule } from './selmo-schedule.model';
import { schedulesOf, selectDaySchedules } from './selmo-schedule.state';
import { isOffShift, offCode } from './selmo-shift';

/** Who works on a day, and when: of a team, or of the coworkers. */
@Component({
  selector: 'selmo-team-schedule-list',
  imports: [SelmoEmployeeAvatarComponent, SelmoEmployeeFullNameComponent, SelmoTimeRangePipe, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-infinite-list
      lblEmptyToken="selmo.mob_no_records_found"
      [lblErrorToken]="errorToken()"
      [items]="schedules()"
      [loading]="loading()"
      [hasMore]="found().hasMore"
      [error]="found().error"
      (loadMore)="loadMore()"
      (refreshData)="reload()"
      (reload)="reload()"
    >
      <ul pxaRows>
        @for (employee of schedules(); track employee.empName) {
          <li>
            <selmo-employee-avatar size="s" aria-hidden="true" [empName]="employee.empName" />
            @if (isEmpty(employee) || isOff(employee)) {
              <div pxaRow>
                <selmo-employee-full-name [empName]="employee.empName" />
                <span rowLine>
                  @if (isEmpty(employee)) {
                    {{ 'selmo.mob_not_scheduled' | transloco }}
                  } @else {
                    {{ (isCoWorkerView() ? '' : offCodes(employee)) || ('selmo.mob_off' | transloco) }}
                  }
                </span>
              </div>
            } @else {
              <button pxaRow type="button" (click)="showDetails(employee)">
                <selmo-employee-full-name [empName]="employee.empName" />
                <span rowLine>
                  @for (shift of employee.schedules; track $index) {
                    {{ shift | selmoTimeRange }}{{ $last ? '' : ',' }}
                  }
                </span>
              </button>
            }
          </li>
        }
      </ul>
    </pxa-infinite-list>
  `,
  styleUrl: './selmo-schedule-rows.css',
})
export class SelmoTeamScheduleListComponent {
  private readonly store = inject(Store);
  private readonly overlays = inject(OverlayOpener);

  readonly list = input.required<SelmoDayList>();
  protected readonly isCoWorkerView = computed(() => this.list().teamName === null);
  protected readonly found = computed(() => this.store.selectSignal(selectDaySchedules(this.list()))());
  protected readonly schedules = computed(() => schedulesOf(this.found()));
  protected readonly loading = computed(() => {
    const { loading, loaded, error } = this.found();
    return loading || (!loaded && !error);
  });
  protected readonly errorToken = computed(() => failureText(this.found().error));

  constructor() {
    effect(() => {
      const payload = this.list();
      untracked(() => this.store.dispatch(SelmoTeamScheduleActions.openDaySchedules({ payload })));
    });
  }

  protected isEmpty({ schedules }: SelmoEmployeeSchedule): boolean {
    return !schedules?.length;
  }
  protected isOff({ schedules }: SelmoEmployeeSchedule): boolean {
    return !!schedules?.some(isOffShift);
  }
  protected offCodes({ schedules }: SelmoEmployeeSchedule): string {
    return (schedules ?? []).map(offCode).filter(Boolean).join(', ');
  }

  protected loadMore(): void {
    const payload = this.list();
    this.store.dispatch(
      this.isCoWorkerView()
        ? SelmoEmployeeScheduleActions.loadMoreCoworkerSchedules({ payload })
        : SelmoTeamScheduleActions.loadMoreTeamSchedules({ payload }),
    );
  }
  protected reload(): void {
    const payload = this.list();
    this.store.dispatch(
      this.isCoWorkerView()
        ? SelmoEmployeeScheduleActions.reloadCoworkerSchedules({ payload })
        : SelmoTeamScheduleActions.reloadTeamSchedules({ payload }),
    );
  }

  protected showDetails(empSchedule: SelmoEmployeeSchedule): void {
    const componentProps = { empSchedule, isCoWorkerView: this.isCoWorkerView() };
    void this.overlays.openModal(async () => {
      const { SelmoDayScheduleModal: component } = await import('./selmo-shift-sheets');
      return { component, componentProps, cssClass: 'lum-form' };
    });
  }
}
