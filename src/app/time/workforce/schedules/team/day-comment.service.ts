import { Injectable, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { FeatureFlagDirectory as flag } from '../../../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../../../core/flags/feature-flags.service';
import { AlertLoader } from '../../../../core/overlays/alert-loader';
import { ShownTexts } from '../../../../core/text/shown-texts';
import { teamScheduleActions as actions } from '../schedule.actions';
import { ScheduleDay } from '../schedule.records';

export const DAY_NOTE_MAX_LENGTH = 250;
type Typed = { readonly comment?: string };

/** An empty comment is one, too. */
export const commentKey = (note: ScheduleDay['note']): string =>
  typeof note === 'string'
    ? 'wfm.sched.page.request.scheduleChange.comment.edit'
    : 'wfm.sched.page.request.scheduleChange.comment.add';

/** Asks for what everybody should know of a day. */
@Injectable()
export class DayCommentPrompt {
  private readonly store = inject(Store);
  private readonly alerts = inject(AlertLoader);
  private readonly texts = inject(ShownTexts);
  private readonly PXSEnabled = toSignal(inject(FeatureFlagsService).isOn(flag.WFM_SCHEDULING_PXS_ENABLED));

  async showCommentPrompt(day: ScheduleDay): Promise<void> {
    const header = this.texts.translate(commentKey(day.note));
    const attributes = { maxlength: DAY_NOTE_MAX_LENGTH, 'aria-label': header };
    const alert = await this.alerts.create({
      header,
      inputs: [{ name: 'comment', type: 'text', value: day.note ?? '', attributes }],
      buttons: [
        {
          text: this.texts.translate('mobile.time.submit'),
          // false keeps it open
          handler: (data: Typed) => this.submitComment(day, data),
        },
        { text: this.texts.translate('wfm.sched.controls.form.action.cancel'), role: 'cancel' },
      ],
    });
    await alert.present();
  }

  private submitComment({ id: dayId, scheduleTeam, schedule }: ScheduleDay, { comment = '' }: Typed): boolean {
    if (comment.length < 1 || comment.length > DAY_NOTE_MAX_LENGTH) return false;
    this.store.dispatch(
      this.PXSEnabled()
        ? actions.addNoteToScheduleDay({ payload: { scheduleTeam, dayId, comment } })
        : actions.addNoteToScheduleDayWithoutPXS({ payload: { scheduleId: schedule.id, dayId, comment } }),
    );
    return true;
  }
}
