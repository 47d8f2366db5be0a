import { Injectable, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { FeatureFlagDirectory as flag } from '../../../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../../../core/flags/feature-flags.service';
import { teamScheduleActions as actions } from '../schedule.actions';
import { ScheduleDay } from '../schedule.records';
import { Changes } from '../../../../core/changes/changes.service';
import { AlertsService } from '../../../../core/overlays/alerts.service';
import { OverlayOpener } from '../../../../core/overlays/overlay-opener.service';
import { createGetCurrentScheduleDayById } from '../team-schedule.state';
import { TeamScheduleModals } from './team-schedule-modals.service';

export const DAY_NOTE_MAX_LENGTH = 250;

/** An empty comment is one, too. */
export const commentKey = (note: ScheduleDay['note']): string =>
  typeof note === 'string'
    ? 'wfm.sched.page.request.scheduleChange.comment.edit'
    : 'wfm.sched.page.request.scheduleChange.comment.add';

/** Asks for what everybody should know of a day. */
@Injectable()
export class DayCommentPrompt {
  private readonly store = inject(Store);
  private readonly changes = inject(Changes);
  private readonly overlays = inject(OverlayOpener);
  private readonly modals = inject(TeamScheduleModals);
  private readonly alerts = inject(AlertsService);
  private readonly PXSEnabled = toSignal(inject(FeatureFlagsService).isOn(flag.WFM_SCHEDULING_PXS_ENABLED));
  /** What was typed and hasn't been saved. */
  private unsent?: string;

  /** It begins with the comment that was saved last. */
  showCommentPrompt(dayId: string): Promise<void> {
    return this.overlays.open(async () => {
      await this.modals.newestWeek();
      const day = this.store.selectSignal(createGetCurrentScheduleDayById({ id: dayId }))();
      if (!day) throw new Error('The day is gone.');
      return { present: () => Promise.resolve(void this.ask(day)), remove: () => undefined };
    });
  }

  private async ask({ id: dayId, scheduleTeam, schedule, note }: ScheduleDay): Promise<void> {
    const comment = await this.alerts.askForText(
      { message: commentKey(note) },
      { confirm: 'mobile.time.submit', cancel: 'wfm.sched.controls.form.action.cancel', needsText: true },
      undefined,
      this.unsent ?? note ?? '',
      DAY_NOTE_MAX_LENGTH,
    );
    if (!comment || comment.length > DAY_NOTE_MAX_LENGTH) return;
    this.unsent = comment;
    const action = this.PXSEnabled()
      ? actions.addNoteToScheduleDay({ payload: { scheduleTeam, dayId, comment } })
      : actions.addNoteToScheduleDayWithoutPXS({ payload: { scheduleId: schedule.id, dayId, comment } });
    this.changes.dispatch(action).subscribe(({ kind }) => {
      if (kind === 'saved') this.unsent = undefined;
    });
  }
}
