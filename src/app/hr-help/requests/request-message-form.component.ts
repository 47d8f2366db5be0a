/*
 * Sends a message with attachments on a request and, if the user ticks the box, opens a closed
 * request first. The two changes run one after the other: the status edit must be saved before the
 * comment goes out. Signals for the uploads, the edit and the comment together decide whether the
 * form can be submitted. The checkbox depends on the status in the store and on whether this form
 * has already opened the request.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { Store } from '@ngrx/store';
import { Changes } from '../../core/changes/changes.service';
import { formChange } from '../../core/changes/form-change';
import { FieldMessages } from '../../ui-kit/forms/field-messages';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { hrsdRequestActions } from '../core/hrsd.actions';
import { HrsdRequestStatus } from '../core/hrsd.records';
import { getRequestDetailById, selectRequestComments } from '../core/requests.state';
import { formUploads } from '../request-form/form-uploads';
import { HrsdFileUploadComponent } from '../request-form/hrsd-file-upload.component';
import { HrsdFormValidators } from '../request-form/hrsd-form-validators';

/** A message on a request. One that was closed can be opened again with it. */
@Component({
  selector: 'hrsd-request-message-form',
  imports: [HrsdFileUploadComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form [title]="'hrsd.new.message' | transloco" [saving]="isSaving()" [disableSubmit]="uploads.isUploading()">
      <form nestedForm [formGroup]="form" [messages]="messages()" (ngSubmit)="submitMessage()">
        <pxa-form-item>
          <orvo-input-container block noBottomMargin>
            <orvo-label>{{ 'hrsd.message' | transloco }}</orvo-label>
            <orvo-textarea formControlName="message" required rows="5" />
          </orvo-input-container>
        </pxa-form-item>
        @if (offersReopening()) {
          <orvo-checkbox formControlName="reopen">{{ 'hrsd.request.reopen' | transloco }}</orvo-checkbox>
        }
        <hrsd-file-upload
          [files]="uploads.files()"
          [isUploading]="uploads.isUploading()"
          (uploadFile)="form.markAsDirty(); uploads.upload($event)"
          (deleteFile)="uploads.remove($event)"
          (giveUp)="uploads.giveUp()"
        />
      </form>
    </pxa-form>
  `,
  styles: `
    :host {
      display: contents;
    }
    form {
      display: grid;
      gap: 20px;
    }
  `,
})
export class HrsdRequestMessageFormComponent {
  private readonly store = inject(Store);
  private readonly changes = inject(Changes);
  private readonly say = inject(FieldMessages);

  readonly requestId = input.required<string>();
  readonly canReopen = input(false);

  protected readonly uploads = formUploads();
  /**
   * The id is a required input without a value at this point, so the selector is built inside the
   * computed and not directly in the field.
   */
  private readonly message = formChange({
    loadingAnew: computed(
      () => this.store.selectSignal(selectRequestComments({ requestId: this.requestId() }))().loading,
    ),
  });
  /**
   * Covers the status edit alone. The comment that follows has its own saving state in `message`.
   */
  private readonly isReopening = signal(false);
  /** If only the message fails, the next try doesn't open the request a second time. */
  private readonly isReopened = signal(false);
  private readonly request = computed(() =>
    this.store.selectSignal(getRequestDetailById({ requestId: this.requestId() }))(),
  );
  /** Somebody else may have opened it, or this form, whose answer got lost. */
  protected readonly offersReopening = computed(
    () => this.canReopen() && !this.isReopened() && this.request().value?.status === HrsdRequestStatus.CLOSED,
  );
  /**
   * Joins both stages, so the form counts as saving during the edit as well as during the comment.
   */
  protected readonly isSaving = computed(() => this.isReopening() || this.message.isSaving());

  /**
   * Non-nullable controls go back to '' and false on a reset, never to null, so `content` stays a
   * string.
   */
  protected readonly form = new FormGroup({
    message: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, HrsdFormValidators.noWhitespace],
    }),
    reopen: new FormControl(false, { nonNullable: true }),
  });
  protected readonly messages = computed(() => ({ message: this.say.of('hrsd.message', 'whitespace') }));

  /**
   * With the box ticked on a closed request, the edit goes out first and `send` runs once its
   * outcome is 'saved'. Any other outcome stops here, with the text still in the form. If the edit
   * is saved and the comment then fails, `offersReopening` is false, so the next submit goes
   * straight to `send` although `reopen` is still true.
   */
  protected submitMessage(): void {
    // A running upload has no id in `files()` to send yet, so the message waits for it.
    if (this.form.invalid || this.isSaving() || this.uploads.isUploading()) return;
    if (!this.offersReopening() || !this.form.value.reopen) return this.send();
    this.isReopening.set(true);
    const payload = { requestId: this.requestId(), editBody: { status: HrsdRequestStatus.OPENED } };
    this.changes.dispatch(hrsdRequestActions.editRequest({ payload })).subscribe(({ kind }) => {
      this.isReopening.set(false);
      if (kind !== 'saved') return;
      this.isReopened.set(true);
      this.send();
    });
  }

  /**
   * Reads text and files at the moment of sending. After a reopening that is when the edit has
   * been saved, not when the user pressed submit.
   */
  private send(): void {
    const request = {
      attachment_upload_ids: this.uploads.files().map(({ id }) => id),
      content: this.form.getRawValue().message,
    };
    this.message.dispatch(hrsdRequestActions.addRequestComment({ payload: { request, requestId: this.requestId() } }));
  }
}
