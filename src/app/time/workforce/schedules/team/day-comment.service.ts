import { Injectable, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FeatureFlagDirectory as flag } from '../../../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../../../core/flags/feature-flags.service';
import { teamScheduleActions as actions } from '../schedule.actions';
import { ScheduleDay } from '../schedule.records';
import { Changes } from '../../../../core/changes/changes.service';
import { AlertsService } from '../../../../core/overlays/alerts.service';

export const DAY_NOTE_MAX_LENGTH = 250;

/** An empty comment is one, too. */
export const commentKey = (note: ScheduleDay['note']): string =>
  typeof note === 'string'
    ? 'wfm.sched.page.request.scheduleChange.comment.edit'
    : 'wfm.sched.page.request.scheduleChange.comment.add';

/** Asks for what everybody should know of a day. */
@Injectable()
export class DayCommentPrompt {
  private readonly changes = inject(Changes);
  private readonly alerts = inject(AlertsService);
  private readonly PXSEnabled = toSignal(inject(FeatureFlagsService).isOn(flag.WFM_SCHEDULING_PXS_ENABLED));
  /** What was typed and hasn't been saved. */
  private unsent?: string;

  async showCommentPrompt({ id: dayId, scheduleTeam, schedule, note }: ScheduleDay): Promise<void> {
    const comment = await this.alerts.askForText(
      { message: commentKey(note) },
      { confirm: 'mobile.time.submit', cancel: 'wfm.sched.controls.form.action.cancel' },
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
