/*
 * Keeps a check-in meeting open in a dialog while it is reserved, and hands what the form submits
 * to CheckinSaves. An automatic save renews the reservation and leaves the dialog open; the user's
 * own save closes it and then offers to mail notes to the participant. Both go through save, which
 * puts the new version into held and the new reservation into lock. A user's save submitted during
 * an automatic one waits in waitingSave until that one is back. Answers may arrive after the
 * component is destroyed, so closing, asking about a failure and starting the timer look at
 * destroyRef first.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  OnInit,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, filter, switchMap, take } from 'rxjs';
import { Outcome } from '../../core/changes/change';
import { Changes } from '../../core/changes/changes.service';
import { formatDate } from '../../core/dates/date-format';
import { parseInstant, now, toMillis } from '../../core/dates/instant';
import { ShowTranslatedToast, ToastType } from '../../core/errors/toast.actions';
import { LoggerService } from '../../core/logging/logger.service';
import { AlertsService } from '../../core/overlays/alerts.service';
import { ModalController, allClosed } from '../../core/overlays/modal-controller';
import { AuthDataService } from '../../core/session/session';
import { activeLanguage } from '../../core/text/active-language';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { PerformancePerson, firstNameOf } from '../performance/performance.model';
import { CheckIn, CheckInChange, CheckInLock, CheckInSaveResult, CheckInSubmission } from './check-in.model';
import { CheckinMeetingEditFormComponent } from './checkin-meeting-edit-form.component';
import { CHECKIN_MEETING_EDIT_MODAL } from './checkin-meeting-edit-modal';
import { CheckinSaves } from './checkin-saves';
import { CheckinsService } from './checkins.service';

/**
 * A note has to stay below this number: 2,999 characters go out, 3,000 bring the question back.
 */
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
  providers: [CheckinSaves],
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
        [lockExpired]="lockExpired()"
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
  private readonly changes = inject(Changes);
  /**
   * Provided by the component itself, so each dialog has its own and no sequence of saves runs on
   * into the next meeting.
   */
  private readonly saves = inject(CheckinSaves);
  private readonly session = inject(AuthDataService);
  private readonly checkins = inject(CheckinsService);
  private readonly modals = inject(ModalController);
  private readonly alerts = inject(AlertsService);
  private readonly logger = inject(LoggerService);
  private readonly store = inject(Store);
  private readonly destroyRef = inject(DestroyRef);
  private readonly language = activeLanguage();

  readonly currentPersonId = input.required<string>();
  readonly participant = input.required<PerformancePerson>();
  /** The newest version of it, or a copy that has no id yet. */
  readonly meeting = input<CheckIn>();
  /**
   * Read once, at the start. Later reservations come with the answers to the saves and live in
   * lock.
   */
  readonly lockMetadata = input<CheckInLock>();
  /** The id of the meeting of which this is a copy. */
  readonly copiedFrom = input<string | null>();

  /**
   * True until held is filled, so that the form is first created with its meeting already there. A
   * reload sets it again, which takes the form out of the template until the answer is in.
   */
  protected readonly loading$ = signal(true);
  protected readonly reloadError = signal<unknown>(null);
  /**
   * Tells how the latest save ended, automatic or not. A waiting save reads it to learn whether
   * there is something to build on.
   */
  protected readonly saveError$ = signal(false);
  /**
   * Stays true while the user's save waits for an automatic one, and through the question after a
   * failure. Only the choice to go on editing clears it.
   */
  protected readonly manualSaveInProgress$ = signal(false);
  protected readonly autoSaveInProgress$ = signal(false);
  /**
   * What the form is given: first the input, then the same with the id and dates of each
   * successful save. Undefined for a new meeting until its first save is back.
   */
  protected readonly held = signal<CheckIn | undefined>(undefined);
  /** Somebody else may write in it by now, but the user has text that no save has taken. */
  protected readonly lockExpired = signal(false);
  /**
   * Undefined while the sheet with the spinner or the error stands in the form's place.
   */
  private readonly form = viewChild(CheckinMeetingEditFormComponent);

  /**
   * The reservation from the input, replaced by the answer to each successful save.
   */
  private lock?: CheckInLock;
  private lockTimer?: ReturnType<typeof setTimeout>;
  /**
   * The error of the last failed save, or the kind of its outcome where that carries none. It goes
   * into the logs only.
   */
  private lastSaveError?: unknown;
  /** The user's own save, until an automatic one has come back. */
  private waitingSave?: CheckInChange;

  constructor() {
    // each way out leads through here
    this.destroyRef.onDestroy(() => {
      // Otherwise the timer would still fire and announce the end of a reservation for a dialog
      // that is gone.
      clearTimeout(this.lockTimer);
      this.releaseLockForCheckin();
    });
  }

  ngOnInit(): void {
    // The inputs can't be read in the constructor yet. The timer below looks at both held and
    // lock, so they are set before it, and the form is let in last.
    this.held.set(this.meeting());
    this.saves.begin(this.copiedFrom());
    this.lock = this.lockMetadata();
    this.createLockExpiryTimer();
    this.loading$.set(false);
  }

  protected onFormSubmit({ checkin, autosave, asCopy }: CheckInSubmission): void {
    // Has to come before the save, which would otherwise still be counted as one of the old
    // meeting.
    if (asCopy) this.continueAsCopy();
    if (autosave) {
      this.autoSaveInProgress$.set(true);
      void this.saveWhileWriting(checkin);
      return;
    }
    this.manualSaveInProgress$.set(true);
    // There is room for one waiting save; a later one would take its place. Sending it at once
    // would make it compete with the automatic save for the same version, or create a new meeting
    // twice.
    if (this.autoSaveInProgress$()) this.waitingSave = checkin;
    else void this.saveAndClose(checkin);
  }

  /** What was saved so far stays. */
  protected onFormCancel(hasUnsavedChanges = false): void {
    // Nothing is closed or given back here. The reservation is released when the component is
    // destroyed.
    this.logger.debug(`Canceled meeting edit ${hasUnsavedChanges ? 'with' : 'without'} unsaved changes`);
  }

  protected onFormReload(): void {
    const id = this.held()?.id;
    // Without an id nothing has been stored that could be fetched.
    if (!id) return;
    // This removes the form together with the text in it; the next one starts from the fetched
    // meeting.
    this.loading$.set(true);
    this.reloadError.set(null);
    this.checkins.getCheckin(id).subscribe({
      next: (checkIn) => {
        this.logger.debug(`Reloaded 1:1 meeting with ID: ${id}`);
        this.held.set(checkIn);
        // The fetched version starts a new sequence of saves, this time not as a copy of another
        // meeting.
        this.saves.begin();
        this.saveError$.set(false);
        this.loading$.set(false);
      },
      // loading$ stays true, so the sheet shows the error with its retry, which leads back into
      // this method.
      error: (error: unknown) => this.reloadError.set(error),
    });
  }

  private async saveWhileWriting(checkin: CheckInChange): Promise<void> {
    // A success brings a new end of the reservation, so the timer is set anew. After a failure the
    // earlier timer keeps running, since the earlier reservation still counts.
    if (await this.save(checkin, true)) this.createLockExpiryTimer();
    else this.logger.debug('Failed to auto save checkin', { error: this.lastSaveError });
    this.autoSaveInProgress$.set(false);
    // Taken out before it is run, so that the same save can't be started a second time.
    const waiting = this.waitingSave;
    this.waitingSave = undefined;
    if (waiting) await this.handleManualSaveWhileAutoSaving(waiting);
  }

  /** The automatic save has come back: the user's own builds on it, or has failed with it. */
  private async handleManualSaveWhileAutoSaving(checkin: CheckInChange): Promise<void> {
    // saveError$ still speaks of the automatic save that has just come back, as no other has run
    // since.
    if (this.saveError$()) await this.promptToCloseDialogWithError(checkin);
    else await this.saveAndClose(checkin);
  }

  private async saveAndClose(checkin: CheckInChange): Promise<void> {
    const saved = await this.save(checkin, false);
    if (!saved) {
      await this.promptToCloseDialogWithError(checkin);
      return;
    }
    // The user left while the save was under way. There is no dialog to close, and a question
    // about notes would stand over something else, so a toast has to do.
    if (this.destroyRef.destroyed) {
      this.tellSaved();
      return;
    }
    // The result goes to whoever opened the dialog. The question about notes follows the closing,
    // so what it uses must not depend on the view.
    await this.close(saved);
    await this.promptToSendMeetingNotes(saved.id);
  }

  /** Null when it has failed. */
  private async save(checkin: CheckInChange, autosave: boolean): Promise<CheckInSaveResult | null> {
    const outcome = await outcomeOf(this.saves.save(checkin, autosave));
    if (outcome.kind !== 'saved') {
      // Not every failed outcome has an error; for the others the kind is what the log can show.
      this.lastSaveError = 'error' in outcome ? outcome.error : outcome.kind;
      this.saveError$.set(true);
      return null;
    }
    // One answer serves twice: it holds the id and dates of the meeting as well as the end of its
    // new reservation.
    const { id, createdAt, updatedAt } = (this.lock = outcome.answer);
    // For a new meeting nothing is held yet, so the change just sent becomes it. After that only
    // the id and dates are replaced: an answer with 'M1' and 'T1' leaves id 'M1' and
    // updatedAtOrBefore 'T1'.
    this.held.update((held) => ({ ...(held ?? checkin), id, createdAt, updatedAt, updatedAtOrBefore: updatedAt }));
    this.saveError$.set(false);
    // Has to be cleared before the release below, which gives nothing back while it is true. That
    // release also needs the id put into held above.
    this.lockExpired.set(false);
    // it came back after the user had left, and has reserved the meeting once more
    if (this.destroyRef.destroyed) this.releaseLockForCheckin();
    return outcome.answer;
  }

  private continueAsCopy(): void {
    // Reads the old id as the origin of the copy, so it must run before the next line takes the id
    // away.
    this.saves.begin(this.held()?.id);
    // Without id and dates the next save makes a new meeting instead of changing the old one,
    // while the rest of the content stays.
    this.held.update((held) => ({ ...held, id: null, createdAt: null, updatedAt: null, updatedAtOrBefore: null }));
    // The end of the old reservation no longer matters: the copy has none until its first save is
    // back.
    this.lockExpired.set(false);
  }

  private async promptToCloseDialogWithError({ schedule }: CheckInChange): Promise<void> {
    this.logger.error('Failed to save checkin', { error: this.lastSaveError });
    // nothing is left to be edited, and a question would be about whatever has been opened since
    if (this.destroyRef.destroyed) {
      const date = formatDate(schedule.startAt, this.language(), 'longDate');
      this.tell('MeetingLeftUnsaved', 'mobile.perf.checkins.saveMeeting.leftUnsaved', ToastType.Danger, { date });
      return;
    }
    const answer = await this.alerts.askWhich(
      {
        header: 'mobile.perf.checkins.saveMeeting.closeWithError.header',
        message: 'mobile.perf.checkins.saveMeeting.closeWithError.message',
      },
      { cancel: 'mobile.perf.checkins.saveMeeting.closeWithError.keepEditing', confirm: 'mobile.common.close' },
    );
    // Closing gives no result, and the unsaved text goes with the dialog. Otherwise the form is
    // freed for another try, with the text still in it.
    if (answer === 'confirm') await this.close();
    else this.manualSaveInProgress$.set(false);
  }

  /** The dialog goes when the meeting is no longer reserved, unless that would lose text. */
  private createLockExpiryTimer(): void {
    // At most one timer runs. A renewed reservation must not be ended by the timer of the one
    // before.
    clearTimeout(this.lockTimer);
    // a save may come back after the user has left; by its end another meeting may be open
    if (this.destroyRef.destroyed) return;
    const { lockUntil } = this.lock ?? {};
    const end = lockUntil ? inUtc(lockUntil) : null;
    if (end) {
      // With the clock at 16:00:00 UTC, an end of 16:15:00 gives 900,000 ms. An end already past
      // gives a negative delay, and the timer fires at once.
      const delay = toMillis(end) - Date.now();
      // A delay above the limit would overflow in the browser and fire immediately, closing the
      // dialog at its opening.
      this.lockTimer = setTimeout(() => this.handleLockTimeout(), Math.min(delay, LONGEST_TIMER));
      this.logger.debug(`Created checkin lock timer for ${delay}ms`);
      return;
    }
    const meetingId = this.held()?.id;
    // A new meeting isn't reserved before its first save, so only one that has an id is worth a
    // warning. Without an end no timer runs, and the dialog stays open.
    if (meetingId) {
      this.logger.warn('Editing meeting with partial or missing lock metadata', { context: { meetingId } });
    }
  }

  private handleLockTimeout(): void {
    const { lockUntil, available: lockAvailable } = this.lock ?? {};
    this.logger.debug('Checkin lock expired', { context: { localTime: now(), lockUntil, lockAvailable } });
    // A save under way may still renew the reservation, and unsaved text would be lost. If an
    // automatic save then succeeds, it clears lockExpired and sets a new timer.
    if (this.autoSaveInProgress$() || this.manualSaveInProgress$() || this.form()?.hasUnsavedChanges()) {
      this.lockExpired.set(true);
      return;
    }
    this.tell('MeetingLockExpired', 'mobile.perf.checkins.edit.lockExpired', ToastType.Danger);
    void this.close();
  }

  private releaseLockForCheckin(): void {
    const meetingId = this.held()?.id;
    // Without an id there is nothing to give back. After the end somebody else may hold the
    // meeting, and a release could end their reservation.
    if (!meetingId || this.lockExpired()) return;
    // Looks at the session once: after a sign-out no request is sent. It isn't tied to the
    // component's life, because it is started while that ends.
    this.session
      .getIsLoggedIn()
      .pipe(
        take(1),
        filter(Boolean),
        switchMap(() => this.checkins.releaseLockForCheckin(meetingId)),
      )
      .subscribe({
        next: () => this.logger.debug('Lock released for checkin', { context: { meetingId } }),
        error: (error: unknown) =>
          this.logger.error('Failed to release lock for checkin', { error, context: { meetingId } }),
      });
  }

  private async close(result?: CheckInSaveResult): Promise<void> {
    // the user has left by now, and what is open is another meeting
    if (this.destroyRef.destroyed) return;
    // A rejected dismissal is swallowed, so that after a save the question about notes still
    // follows.
    await this.modals.dismiss(result, undefined, CHECKIN_MEETING_EDIT_MODAL).catch(() => false);
  }

  /** Asks again, with what was typed, until the notes are sent or nobody wants them to be. */
  private async promptToSendMeetingNotes(id: string, typedBefore?: string): Promise<void> {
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
      typedBefore,
    );
    // Undefined means that no notes are wanted. The meeting itself was saved, and this is where
    // the user hears of it; otherwise the toast about the mail takes its place.
    if (note === undefined) {
      this.tellSaved();
      return;
    }
    if (note.length >= OPTIONAL_MESSAGE_MAX_LENGTH) {
      this.tell('EmailMessageInvalid', 'mobile.perf.checkins.saveMeeting.message.invalid', ToastType.Danger, {
        maxlength: OPTIONAL_MESSAGE_MAX_LENGTH,
      });
      // The note is handed back into the question, so that it can be shortened instead of written
      // again.
      return this.promptToSendMeetingNotes(id, note);
    }
    const outcome = await outcomeOf(
      this.changes.run('Check-in: send notes', [id, note], this.checkins.emailNotes(id, subjectId, note)),
    );
    if (outcome.kind === 'saved') {
      this.logger.debug(`Checkin email sent with message id returned: ${outcome.answer}`);
      this.tell('EmailSentSuccess', 'mobile.perf.checkins.saveMeeting.send.success', ToastType.Success, { firstName });
    } else if (outcome.kind === 'unanswered') {
      // Without an answer it is open whether the mail went out. Unlike after a failure, the
      // question isn't repeated, since that could send it twice.
      this.tell('EmailUnanswered', 'mobile.perf.checkins.saveMeeting.send.unanswered', ToastType.Danger, { firstName });
    } else {
      this.tell('EmailSentFailure', 'mobile.perf.checkins.saveMeeting.send.failure', ToastType.Danger, { firstName });
      // By now another meeting may be open. The question waits until the dialogs are closed and
      // then returns with the same note.
      await allClosed(this.modals);
      return this.promptToSendMeetingNotes(id, note);
    }
  }

  private tellSaved(): void {
    this.tell('MeetingSavedSuccess', 'mobile.perf.checkins.saveMeeting.success', ToastType.Success);
  }

  private tell(id: string, translationKey: string, type: ToastType, translationParams?: Record<string, unknown>): void {
    this.store.dispatch(ShowTranslatedToast({ payload: { id, translationKey, translationParams, type } }));
  }
}

/** Never comes after a sign-out: nobody is there to be told. */
const outcomeOf = <Answer>(outcome$: Observable<Outcome<Answer>>): Promise<Outcome<Answer>> =>
  new Promise((settle) => void outcome$.subscribe(settle));
