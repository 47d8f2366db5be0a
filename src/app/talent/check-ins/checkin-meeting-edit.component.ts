import { ChangeDetectionStrategy, Component, DestroyRef, OnInit, inject, input, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import { parseInstant, now, toMillis } from '../../core/dates/instant';
import { ShowTranslatedToast, ToastType } from '../../core/errors/toast.actions';
import { LoggerService } from '../../core/logging/logger.service';
import { AlertsService } from '../../core/overlays/alerts.service';
import { ModalController } from '../../core/overlays/modal-controller';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { PerformancePerson, firstNameOf } from '../performance/performance.model';
import { CheckIn, CheckInChange, CheckInLock, CheckInSaveResult, CheckInSubmission } from './check-in.model';
import { CheckinMeetingEditFormComponent } from './checkin-meeting-edit-form.component';
import { CHECKIN_MEETING_EDIT_MODAL } from './checkin-meeting-edit-modal';
import { CheckinsService } from './checkins.service';

const OPTIONAL_MESSAGE_MAX_LENGTH = 3000;
/** A browser's timers know no longer wait. */
const LONGEST_TIMER = 2 ** 31 - 1;

/** The lock's end is in UTC, also where it doesn't say so. */
const inUtc = (text: string) => parseInstant(text) ?? parseInstant(`${text}Z`);

/**
 * A meeting that the user writes down, for as long as it is reserved for them: each save reserves it anew. What is saved
 * tells the version on which the next save builds.
 */
@Component({
  selector: 'pxa-checkin-meeting-edit',
  imports: [CheckinMeetingEditFormComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (loading$()) {
      <pxa-sheet [sheetTitle]="'mobile.perf.checkins.oneOnOneMeetingTitle' | transloco">
        @if (reloadError(); as error) {
          <pxa-list-placeholder showRetry [error]="error" (retry)="onFormReload()" />
        } @else {
          <pxa-list-spinner rows="5" />
        }
      </pxa-sheet>
    } @else {
      <pxa-checkin-meeting-edit-form
        data-automation="checkin-meeting-form"
        [currentPersonId]="currentPersonId()"
        [participant]="participant()"
        [meeting]="held()"
        [saveError]="saveError$()"
        [manualSaveInProgress]="manualSaveInProgress$()"
        [autoSaveInProgress]="autoSaveInProgress$()"
        (submitted)="onFormSubmit($event)"
        (cancelled)="onFormCancel($event)"
        (reload)="onFormReload()"
      />
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class CheckinMeetingEditComponent implements OnInit {
  private readonly checkins = inject(CheckinsService);
  private readonly modals = inject(ModalController);
  private readonly alerts = inject(AlertsService);
  private readonly logger = inject(LoggerService);
  private readonly store = inject(Store);
  private readonly destroyRef = inject(DestroyRef);

  readonly currentPersonId = input.required<string>();
  readonly participant = input.required<PerformancePerson>();
  /** The newest version of it, or a copy that has no id yet. */
  readonly meeting = input<CheckIn>();
  readonly lockMetadata = input<CheckInLock>();

  protected readonly loading$ = signal(true);
  protected readonly reloadError = signal<unknown>(null);
  protected readonly saveError$ = signal(false);
  protected readonly manualSaveInProgress$ = signal(false);
  protected readonly autoSaveInProgress$ = signal(false);
  protected readonly held = signal<CheckIn | undefined>(undefined);

  private lock?: CheckInLock;
  private lockTimer?: ReturnType<typeof setTimeout>;
  private lastSuccessUpdateResponse?: CheckInSaveResult;
  private lastSaveError?: unknown;
  /** The user's own save, until an automatic one has come back. */
  private waitingSave?: CheckInChange;

  constructor() {
    this.destroyRef.onDestroy(() => clearTimeout(this.lockTimer));
  }

  ngOnInit(): void {
    this.held.set(this.meeting());
    this.lock = this.lockMetadata();
    this.createLockExpiryTimer();
    this.loading$.set(false);
  }

  protected onFormSubmit({ checkin, autosave }: CheckInSubmission): void {
    if (autosave) {
      this.autoSaveInProgress$.set(true);
      void this.saveWhileWriting(checkin);
      return;
    }
    this.manualSaveInProgress$.set(true);
    if (this.autoSaveInProgress$()) this.waitingSave = checkin;
    else void this.saveAndClose(checkin);
  }

  /** What was saved so far stays; nothing is sent. */
  protected onFormCancel(hasUnsavedChanges = false): void {
    this.logger.debug(`Canceled meeting edit ${hasUnsavedChanges ? 'with' : 'without'} unsaved changes`);
  }

  protected onFormReload(): void {
    const id = this.held()?.id;
    if (!id) return;
    this.loading$.set(true);
    this.reloadError.set(null);
    this.checkins.getCheckin(id).subscribe({
      next: (checkIn) => {
        this.logger.debug(`Reloaded 1:1 meeting with ID: ${id}`);
        this.held.set(checkIn);
        this.saveError$.set(false);
        this.loading$.set(false);
      },
      error: (error: unknown) => this.reloadError.set(error),
    });
  }

  private async saveWhileWriting(checkin: CheckInChange): Promise<void> {
    try {
      await this.save(checkin, false);
      this.createLockExpiryTimer();
    } catch (error) {
      this.logger.debug('Failed to auto save checkin', { error });
    }
    this.autoSaveInProgress$.set(false);
    const waiting = this.waitingSave;
    this.waitingSave = undefined;
    if (waiting) await this.handleManualSaveWhileAutoSaving(waiting);
  }

  /** The automatic save has come back: the user's own builds on it, or has failed with it. */
  private async handleManualSaveWhileAutoSaving(checkin: CheckInChange): Promise<void> {
    if (this.saveError$()) {
      await this.promptToCloseDialogWithError(checkin, this.lastSaveError);
      return;
    }
    const { id, updatedAt } = this.lastSuccessUpdateResponse ?? {};
    await this.saveAndClose({ ...checkin, id, updatedAtOrBefore: updatedAt });
  }

  private async saveAndClose(checkin: CheckInChange): Promise<void> {
    let saved: CheckInSaveResult;
    try {
      saved = await this.save(checkin, true);
    } catch (error) {
      await this.promptToCloseDialogWithError(checkin, error);
      return;
    }
    this.releaseLockForCheckin(saved.id);
    await this.close(saved);
    await this.promptToSendMeetingNotes(saved.id);
  }

  private async save(checkin: CheckInChange, refetch: boolean): Promise<CheckInSaveResult> {
    const sent$ = checkin.id
      ? this.checkins.updateCheckin(checkin, refetch)
      : this.checkins.createCheckin(checkin, refetch);
    try {
      const saved = await firstValueFrom(sent$);
      const { id, createdAt, updatedAt } = saved;
      this.lastSuccessUpdateResponse = this.lock = saved;
      this.held.update((held) => ({ ...(held ?? checkin), id, createdAt, updatedAt, updatedAtOrBefore: updatedAt }));
      this.saveError$.set(false);
      return saved;
    } catch (error) {
      this.saveError$.set(true);
      this.lastSaveError = error;
      throw error;
    }
  }

  private async promptToCloseDialogWithError({ id }: CheckInChange, error: unknown): Promise<void> {
    this.logger.error('Failed to save checkin', { error });
    const answer = await this.alerts.askWhich(
      {
        header: 'mobile.perf.checkins.saveMeeting.closeWithError.header',
        message: 'mobile.perf.checkins.saveMeeting.closeWithError.message',
      },
      { cancel: 'mobile.perf.checkins.saveMeeting.closeWithError.keepEditing', confirm: 'mobile.common.close' },
    );
    if (answer !== 'confirm') {
      this.manualSaveInProgress$.set(false);
      return;
    }
    if (id) this.releaseLockForCheckin(id);
    await this.close();
  }

  /** The dialog goes when the meeting is no longer reserved: somebody else may be writing in it by then. */
  private createLockExpiryTimer(): void {
    clearTimeout(this.lockTimer);
    // a save may come back after the user has left; by its end another meeting may be open
    if (this.destroyRef.destroyed) return;
    const { lockUntil } = this.lock ?? {};
    const end = lockUntil ? inUtc(lockUntil) : null;
    if (end) {
      const delay = toMillis(end) - Date.now();
      this.lockTimer = setTimeout(() => this.handleLockTimeout(), Math.min(delay, LONGEST_TIMER));
      this.logger.debug(`Created checkin lock timer for ${delay}ms`);
      return;
    }
    const meetingId = this.held()?.id;
    if (meetingId) {
      this.logger.warn('Editing meeting with partial or missing lock metadata', { context: { meetingId } });
    }
  }

  private handleLockTimeout(): void {
    const { lockUntil, available: lockAvailable } = this.lock ?? {};
    this.logger.debug('Checkin lock expired', { context: { localTime: now(), lockUntil, lockAvailable } });
    this.tell('MeetingLockExpired', 'mobile.perf.checkins.edit.lockExpired', ToastType.Danger);
    void this.close();
  }

  private releaseLockForCheckin(meetingId: string): void {
    this.checkins.releaseLockForCheckin(meetingId).subscribe({
      next: () => {
        clearTimeout(this.lockTimer);
        this.logger.debug('Lock released for checkin', { context: { meetingId } });
      },
      error: (error: unknown) =>
        this.logger.error('Failed to release lock for checkin', { error, context: { meetingId } }),
    });
  }

  private async close(result?: CheckInSaveResult): Promise<void> {
    await this.modals.dismiss(result, undefined, CHECKIN_MEETING_EDIT_MODAL).catch(() => false);
  }

  private async promptToSendMeetingNotes(id: string): Promise<void> {
    const firstName = firstNameOf(this.participant());
    const subjectId = this.participant().id;
    const note = await this.alerts.askForText(
      {
        header: 'mobile.perf.checkins.saveMeeting.header',
        message: 'mobile.perf.checkins.saveMeeting.message',
        values: { firstName },
      },
      { cancel: 'mobile.perf.checkins.saveMeeting.doNotSend', confirm: 'mobile.perf.checkins.saveMeeting.send' },
      'mobile.perf.checkins.saveMeeting.placeholder',
    );
    if (note === undefined) {
      this.tell('MeetingSavedSuccess', 'mobile.perf.checkins.saveMeeting.success', ToastType.Success);
    } else if (note.length >= OPTIONAL_MESSAGE_MAX_LENGTH) {
      this.tell('EmailMessageInvalid', 'mobile.perf.checkins.saveMeeting.message.invalid', ToastType.Danger, {
        maxlength: OPTIONAL_MESSAGE_MAX_LENGTH,
      });
    } else {
      this.checkins.emailNotes(id, subjectId, note).subscribe({
        next: (messageId) => {
          this.logger.debug(`Checkin email sent with message id returned: ${messageId}`);
          this.tell('EmailSentSuccess', 'mobile.perf.checkins.saveMeeting.send.success', ToastType.Success, {
            firstName,
          });
        },
        error: () =>
          this.tell('EmailSentFailure', 'mobile.perf.checkins.saveMeeting.send.failure', ToastType.Danger, {
            firstName,
          }),
      });
    }
  }

  private tell(id: string, translationKey: string, type: ToastType, translationParams?: Record<string, unknown>): void {
    this.store.dispatch(ShowTranslatedToast({ payload: { id, translationKey, translationParams, type } }));
  }
}
