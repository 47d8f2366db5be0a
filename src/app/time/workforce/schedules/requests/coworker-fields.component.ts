import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { switchMap } from 'rxjs';
import { UiKitSharedModule } from '../../../../ui-kit/ui-kit.module';
import { TimeAttendanceFormat } from '../../shared/time-attendance-format';
import { WfmShiftRequestType } from '../schedules';
import { getCurrentScheduleTeamTimezone, getWfmEmployeeScheduleFilters } from '../employee-schedule.state';
import { toScheduleDay } from '../schedule-dates';
import { shiftRequestActions as actions } from '../shift-request.actions';
import { ShiftRequestType } from '../shift-request.records';
import { getEmployeeShiftsToSwap, getShiftMatchPersonas, getShiftRequestFormFailures } from '../shift-requests.state';
import { CoworkerFields, matchCriteria } from './shift-change';
import { chooseOne } from './shift-options';

/** The part of a request that is about the coworker, and what the employee says about it. */
@Component({
  selector: 'wfm-coworker-fields',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div [formGroup]="fields()">
      @if (isWithCoworker() && shiftId()) {
        @if (failures().matchPersonas; as error) {
          <pxa-list-placeholder showRetry [error]="error" (retry)="loadCoworkers()" />
        } @else if (coworkers(); as list) {
          @if (list.length > 0) {
            <pxa-form-item [wrapInItem]="false">
              <pxa-select
                formControlName="requestEmployee"
                required
                data-automation="coworker"
                [label]="coworkerLabel() | transloco"
                [placeholder]="'wfm.sched.controls.form.action.select' | transloco"
                [config]="getEmployeeSelectorConfig"
              />
              @if (hasNothingToSwap()) {
                <p role="status">{{ 'wfm.sched.page.request.scheduleChange.swap.noShifts' | transloco }}</p>
              }
            </pxa-form-item>
          } @else {
            <div class="nobody" role="status">
              <span>{{ coworkerLabel() | transloco }} * </span>
              {{ 'wfm.sched.page.request.scheduleChange.swap.coworkers.notAvailable' | transloco }}
            </div>
          }
        } @else {
          <pxa-list-spinner rows="1" />
        }
        @if (isSwap() && chosen()) {
          @if (failures().coworkerSchedule; as error) {
            <pxa-list-placeholder showRetry [error]="error" (retry)="loadShifts()" />
          } @else if (shifts()?.length) {
            <pxa-form-item [wrapInItem]="false">
              <pxa-select
                formControlName="selectedEmployeeShift"
                required
                data-automation="coworker-shift"
                [label]="'wfm.sched.page.request.scheduleChange.swap.selectShift' | transloco"
                [placeholder]="'wfm.sched.controls.form.action.select' | transloco"
                [config]="getEmployeeShiftSelectorConfig()"
              />
            </pxa-form-item>
          } @else if (!shifts()) {
            <pxa-list-spinner rows="1" />
          }
        }
      }
      <pxa-form-item>
        <orvo-input-container block noBottomMargin>
          <orvo-label>{{ 'wfm.sched.page.request.scheduleChange.comment' | transloco }}</orvo-label>
          <orvo-textarea formControlName="comment" rows="3" autocapitalize="sentences" />
        </orvo-input-container>
      </pxa-form-item>
    </div>
  `,
  styles: `
    :host > div {
      display: grid;
      gap: 20px;
    }
    p {
      margin: 0;
    }
    .nobody span {
      display: block;
      margin-bottom: var(--orvo_sys_space_xs);
      font-weight: 500;
    }
  `,
})
export class WfmCoworkerFieldsComponent {
  private readonly store = inject(Store);
  private readonly format = inject(TimeAttendanceFormat);

  readonly fields = input.required<CoworkerFields>();
  readonly requestType = input<ShiftRequestType | null>(null);
  readonly shiftId = input<string | null>(null);
  readonly teamId = input<string | null>(null);

  protected readonly coworkers = this.store.selectSignal(getShiftMatchPersonas);
  protected readonly shifts = this.store.selectSignal(getEmployeeShiftsToSwap);
  protected readonly failures = this.store.selectSignal(getShiftRequestFormFailures);
  private readonly timeZone = this.store.selectSignal(getCurrentScheduleTeamTimezone);
  private readonly filters = this.store.selectSignal(getWfmEmployeeScheduleFilters);

  protected readonly isSwap = computed(() => this.requestType() === WfmShiftRequestType.SWAP);
  protected readonly isWithCoworker = computed(
    () => this.isSwap() || this.requestType() === WfmShiftRequestType.FILL_IN,
  );
  protected readonly coworkerLabel = computed(() =>
    this.isSwap()
      ? 'wfm.sched.page.request.scheduleChange.swap.option'
      : 'wfm.sched.page.request.scheduleChange.fillIn.option',
  );
  protected readonly chosen = toSignal(
    toObservable(this.fields).pipe(switchMap(({ controls }) => controls.requestEmployee.valueChanges)),
    { initialValue: null },
  );
  protected readonly hasNothingToSwap = computed(() => this.isSwap() && !!this.chosen() && this.shifts()?.length === 0);

  protected readonly getEmployeeSelectorConfig = chooseOne(
    'wfm.sched.mobile.page.request.list.description.receiver',
    'wfm.sched.page.request.shift.searchForEmployee',
    this.store.select(getShiftMatchPersonas),
    ({ preferredName }) => preferredName,
  );
  protected readonly getEmployeeShiftSelectorConfig = computed(() => {
    const timeZone = this.timeZone() ?? undefined;
    return chooseOne(
      'wfm.sched.mobile.page.request.list.shiftObtained',
      'wfm.sched.page.request.shift.searchForShift',
      this.store.select(getEmployeeShiftsToSwap),
      ({ startTime, endTime }) => this.format.formatDateTime(startTime, endTime, timeZone),
    );
  });

  constructor() {
    // what isn't asked for must not keep the form from being sent
    effect(() => {
      const { requestEmployee, selectedEmployeeShift } = this.fields().controls;
      const [isWithCoworker, isSwap] = [this.isWithCoworker(), this.isSwap()];
      untracked(() => {
        requestEmployee[isWithCoworker ? 'enable' : 'disable']();
        selectedEmployeeShift[isSwap ? 'enable' : 'disable']();
      });
    });
    // who could take one shift may not be able to take another
    effect(() => {
      const { requestEmployee } = this.fields().controls;
      this.requestType();
      this.shiftId();
      this.teamId();
      untracked(() => {
        requestEmployee.reset();
        this.loadCoworkers();
      });
    });
    // the shift of one coworker isn't the next one's
    effect(() => {
      const { selectedEmployeeShift } = this.fields().controls;
      this.chosen();
      untracked(() => {
        selectedEmployeeShift.reset();
        this.loadShifts();
      });
    });
  }

  protected loadCoworkers(): void {
    const [requestType, shiftId, teamId] = [this.requestType(), this.shiftId(), this.teamId()];
    if (!requestType || !shiftId || !teamId || !this.isWithCoworker()) return;
    const payload = matchCriteria(requestType, shiftId, teamId);
    this.store.dispatch(actions.loadScheduleShiftMatchPersonas({ payload }));
  }

  protected loadShifts(): void {
    const [personaId, teamId, { startDate, endDate }] = [this.chosen()?.id, this.teamId(), this.filters()];
    if (!this.isSwap() || !personaId || !teamId || !startDate || !endDate) return;
    const days = { startDate: toScheduleDay(startDate), endDate: toScheduleDay(endDate) };
    this.store.dispatch(actions.loadShiftSwapSelectedEmployeeSchedule({ payload: { personaId, teamId, ...days } }));
  }
}
