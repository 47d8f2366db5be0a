import { Injectable, Injector, Signal, inject } from '@angular/core';
import type { ModalOptions } from '@ionic/angular';
import { OverlayOpener } from '../../../../core/overlays/overlay-opener.service';
import { TeamScheduleFilters } from '../team-schedule.state';
import type { ShiftItem } from './schedule-day.selectors';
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
  /** A modal stands outside its page. */
  private readonly injector = inject(Injector);

  openShiftForm(componentProps: {
    readonly dayId: string;
    readonly shift?: ShiftItem;
    readonly isUnassignedShift?: boolean;
    readonly assigneeEeid?: string;
  }): Promise<void> {
    return this.open(async () => {
      const { WfmShiftFormComponent: component } = await import('./wfm-shift-form.modal');
      return { component, componentProps, cssClass: 'lum-form' };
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

  private open(load: () => Promise<ModalOptions>): Promise<void> {
    return this.overlays.openModal(async () => ({ injector: this.injector, ...(await load()) }));
  }
}
