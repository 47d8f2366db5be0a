import { ChangeDetectionStrategy, Component, DestroyRef, computed, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormControl } from '@angular/forms';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { Subscription, map, startWith, switchMap } from 'rxjs';
import { ShowToastMessage, ToastType } from '../../core/errors/toast.actions';
import { OrvoAssistiveMessage } from '../../../ds/orvo-assistive-message';
import { HrsdSharedService } from '../core/hrsd-shared.service';
import { UploadedFile } from '../core/hrsd.actions';
import { HrsdFormField, HrsdUpload } from '../core/request-form.records';
import { FormFiles } from './form-files.service';
import { HrsdFileUploadComponent } from './hrsd-file-upload.component';

/** An answer that is a file. */
@Component({
  selector: 'hrsd-file-field',
  imports: [HrsdFileUploadComponent, OrvoAssistiveMessage, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  // where the form looks for what is wrong
  host: { '[class.invalid-item]': 'isMissing()' },
  template: `
    <hrsd-file-upload
      [fieldName]="field().slug"
      [label]="field().label"
      [required]="!!field().required"
      [isWrong]="isWrong()"
      [describedBy]="spokenWith()"
      [files]="files()"
      [isUploading]="isUploading()"
      [allowFileDeletion]="canClear()"
      [maxSizeInMB]="maxSizeInMB"
      (uploadFile)="upload($event)"
      (deleteFile)="clearFile()"
      (giveUp)="giveUp()"
      (fileRefused)="refuse()"
    />
    @if (isMissing()) {
      <orvo-assistive-message type="error" [id]="errorId()">{{
        'hrsd.validation.required' | transloco
      }}</orvo-assistive-message>
    }
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class FileFieldComponent {
  private readonly formFiles = inject(FormFiles);
  private readonly store = inject(Store);
  private readonly shared = inject(HrsdSharedService);
  private readonly destroyRef = inject(DestroyRef);

  readonly field = input.required<HrsdFormField>();
  readonly control = input.required<FormControl<unknown>>();
  /** The files of a draft can be taken away, those that HR has already got can't. */
  readonly isDraft = input(false);
  /** The id of what is said about the field. */
  readonly describedBy = input<string | null>(null);

  protected readonly maxSizeInMB = 2;
  protected readonly isUploading = signal(false);
  private readonly isRefused = signal(false);
  private running?: Subscription;
  private readonly state = toSignal(
    toObservable(this.control).pipe(
      switchMap((control) =>
        control.events.pipe(
          startWith(null),
          map(() => control),
        ),
      ),
      map(({ value, invalid, dirty }) => ({ file: value as HrsdUpload | null, isMissing: invalid && dirty })),
    ),
    { initialValue: { file: null, isMissing: false } },
  );
  protected readonly files = computed((): readonly UploadedFile[] => {
    const { file } = this.state();
    return file ? [{ id: file.id, fileName: file.filename }] : [];
  });

  protected readonly isMissing = computed(() => this.state().isMissing);
  protected readonly isWrong = computed(() => this.isRefused() || this.isMissing());
  protected readonly errorId = computed(() => `hrsd-file-error-${this.field().slug}`);
  protected readonly spokenWith = computed(() =>
    [this.describedBy(), this.isMissing() ? this.errorId() : null].filter(Boolean).join(' '),
  );
  protected canClear(): boolean {
    return this.isDraft() || !this.formFiles.existing().includes(this.state().file?.id ?? '');
  }

  /** The file that was chosen last counts, whichever arrives first. */
  protected upload(file: File): void {
    this.running?.unsubscribe();
    this.isRefused.set(false);
    this.isUploading.set(true);
    this.running = this.formFiles
      .upload(file)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: (upload) => {
          this.forget();
          this.write(upload);
          this.isUploading.set(false);
        },
        error: (error: unknown) => {
          this.isUploading.set(false);
          const message = this.shared.getFailureAsString({ error }, 'hrsd.error.notUploaded');
          this.store.dispatch(
            ShowToastMessage({ payload: { id: crypto.randomUUID(), message, type: ToastType.Danger } }),
          );
        },
      });
  }

  /** One that is too large leaves the field empty: what was there isn't what the user wants to send. */
  protected refuse(): void {
    this.giveUp();
    this.isRefused.set(true);
    this.forget();
    this.write(null);
  }
  protected giveUp(): void {
    this.running?.unsubscribe();
    this.isUploading.set(false);
  }
  protected clearFile(): void {
    this.forget();
    this.write(null);
  }

  private forget(): void {
    const [file] = this.files();
    if (file) this.formFiles.forget(file);
  }
  private write(file: HrsdUpload | null): void {
    this.control().setValue(file);
    this.control().markAsDirty();
  }
}
