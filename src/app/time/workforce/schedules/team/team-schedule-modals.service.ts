import { Injectable, Injector, Signal, inject } from '@angular/core';
import type { ModalOptions } from '@ionic/angular';
import { Store } from '@ngrx/store';
import { RecordsToEdit } from '../../../../core/changes/records-to-edit';
import { OverlayOpener } from '../../../../core/overlays/overlay-opener.service';
import { teamScheduleActions } from '../schedule.actions';
import { CHANGES_TEAM_SCHEDULE } from '../team-schedule.effects';
import {
  TeamScheduleFilters,
  getSelectedScheduleTeam,
  getTeamSchedulesState,
  getWfmTeamScheduleFilters,
} from '../team-schedule.state';
import { ShiftItem, createGetCurrentScheduleDayShiftsById } from './schedule-day.selectors';
import type { DayFigure } from './week-figures';

export interface WeekViewInputs {
  /** A member of `WfmScheduleMetric`. */
  readonly summaryType: string;
  readonly headerValue: string;
  readonly totalValue$: Signal<string | null>;
  readonly perDayValue$: Signal<readonly DayFigure[]>;
  readonly startEndDates$: Signal<TeamScheduleFilters>;
  readonly warningActualLessThanRequired: boolean;
}

/** What a manager's schedule opens over its pages. Each comes when it is needed. */
@Injectable()
export class TeamScheduleModals {
  private readonly overlays = inject(OverlayOpener);
  private readonly records = inject(RecordsToEdit);
  private readonly store = inject(Store);
  private readonly schedules = this.store.selectSignal(getTeamSchedulesState);
  /** A modal stands outside its page. */
  private readonly injector = inject(Injector);

  openShiftForm({
    shift: known,
    ...place
  }: {
    readonly dayId: string;
    readonly shift?: ShiftItem;
    readonly isUnassignedShift?: boolean;
    readonly assigneeEeid?: string;
  }): Promise<void> {
    return this.open(async () => {
      const { WfmShiftFormComponent: component } = await import('./wfm-shift-form.modal');
      const shift = known && (await this.newest(place.dayId, known.id));
      return { component, componentProps: { ...place, shift }, cssClass: 'lum-form' };
    });
  }

  openShiftDetails(componentProps: {
    readonly id: string;
    readonly dayId: string;
    readonly canAddShifts: boolean;
  }): Promise<void> {
    return this.open(async () => {
      const { WfmShiftDetailsComponent: component } = await import('./shift-details.modal');
      const { dayId } = componentProps;
      const edit = (shift: ShiftItem) => void this.openShiftForm({ dayId, shift });
      return { component, componentProps: { ...componentProps, edit } };
    });
  }

  openWeekView(componentProps: WeekViewInputs): Promise<void> {
    return this.open(async () => {
      const { WfmTeamScheduleSummaryWeekViewComponent: component } = await import('./week-view.modal');
      return { component, componentProps };
    });
  }

  openCopy(): Promise<void> {
    return this.open(async () => {
      const { WfmScheduleCreateWithCopyComponent: component } = await import('./create-with-copy.modal');
      return { component, cssClass: 'lum-form' };
    });
  }

  openAcknowledgements(): Promise<void> {
    return this.open(async () => {
      const { WfmScheduleAcknowledgementsComponent: component } = await import('./acknowledgements.modal');
      return { component, cssClass: 'lum-filter' };
    });
  }

  openTeamSelect(): Promise<void> {
    return this.open(async () => {
      const { WfmScheduleCompanySelectModalComponent: component } = await import('../schedule-company-select.modal');
      return { component, componentProps: { isTeamSchedule: true }, cssClass: 'lum-filter' };
    });
  }

  /** For whoever changes something that is there: settles once what was saved before is. */
  async newestWeek(): Promise<void> {
    await this.records.newest(this.schedules, { load: () => this.loadWeek(), changedBy: [CHANGES_TEAM_SCHEDULE] });
  }

  /** The form sends all of the shift, also what was saved just before. */
  private async newest(dayId: string, shiftId: string): Promise<ShiftItem> {
    await this.newestWeek();
    const shifts = this.store.selectSignal(createGetCurrentScheduleDayShiftsById({ id: dayId }))();
    const shift = shifts?.find(({ id }) => id === shiftId);
    if (!shift) throw new Error('The shift is gone.');
    return shift;
  }
  private loadWeek(): void {
    const scheduleTeamId = this.store.selectSignal(getSelectedScheduleTeam)()?.id;
    const { from, to } = this.store.selectSignal(getWfmTeamScheduleFilters)();
    if (!scheduleTeamId || !from || !to) return;
    this.store.dispatch(teamScheduleActions.loadTeamSchedules({ payload: { scheduleTeamId, from, to } }));
  }

  private open(load: () => Promise<ModalOptions>): Promise<void> {
    return this.overlays.openModal(async () => ({ injector: this.injector, ...(await load()) }));
  }
}
