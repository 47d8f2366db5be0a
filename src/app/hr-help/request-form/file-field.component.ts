import { ChangeDetectionStrategy, Component, DestroyRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormControl } from '@angular/forms';
import { Store } from '@ngrx/store';
import { map, startWith, switchMap } from 'rxjs';
import { ShowToastMessage, ToastType } from '../../core/errors/toast.actions';
import { FileSelectComponent } from '../../ui-kit/file-choice/file-select.component';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { HrsdSharedService } from '../core/hrsd-shared.service';
import { HrsdFormField, HrsdUpload } from '../core/request-form.records';
import { FormFiles } from './form-files.service';

/** An answer that is a file. */
@Component({
  selector: 'hrsd-file-field',
  imports: [FileSelectComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button
      type="button"
      class="choose"
      [class.wrong]="isWrong()"
      [attr.aria-describedby]="describedBy()"
      (click)="choice.openDialog()"
    >
      <span
        >{{ field().label }}
        @if (field().required) {
          <span aria-hidden="true">*</span><span class="spoken">{{ 'pellix.Required' | transloco }}</span>
        }
      </span>
      <orvo-icon name="attach-sharp" aria-hidden="true" />
    </button>
    <pxa-file-select
      #choice
      mimetype=""
      [maxSizeInMB]="maxSizeInMB"
      (validFileSelected)="upload($event)"
      (fileRefused)="refuse()"
    />
    @if (isUploading()) {
      <pxa-list-spinner rows="1" />
    } @else if (file(); as shown) {
      <ul>
        <li>
          <span>{{ shown.filename }}</span>
          @if (canClear(shown)) {
            <button
              type="button"
              [attr.aria-label]="'hrsd.file.removeFileAttachment' | transloco"
              (click)="clearFile()"
            >
              <orvo-icon name="close-circle" aria-hidden="true" />
            </button>
          }
        </li>
      </ul>
    }
  `,
  styleUrl: './file-rows.css',
  styles: `
    .spoken {
      position: absolute;
      width: 1px;
      height: 1px;
      overflow: hidden;
      clip-path: inset(50%);
    }
  `,
})
export class FileFieldComponent {
  private readonly files = inject(FormFiles);
  private readonly store = inject(Store);
  private readonly shared = inject(HrsdSharedService);
  private readonly destroyRef = inject(DestroyRef);

  readonly field = input.required<HrsdFormField>();
  readonly control = input.required<FormControl<unknown>>();
  readonly describedBy = input<string | null>();
  /** The files of a draft can be taken away, those that HR has already got can't. */
  readonly isDraft = input(false);

  protected readonly maxSizeInMB = 2;
  protected readonly isUploading = signal(false);
  private readonly isRefused = signal(false);
  protected readonly file = toSignal(
    toObservable(this.control).pipe(
      switchMap((control) => control.valueChanges.pipe(startWith(control.value))),
      map((value) => value as HrsdUpload | null),
    ),
  );

  protected isWrong(): boolean {
    return this.isRefused() || (this.control().invalid && this.control().dirty);
  }
  protected canClear({ id }: HrsdUpload): boolean {
    return this.isDraft() || !this.files.existing().includes(id);
  }

  protected upload(file: File): void {
    this.isRefused.set(false);
    this.isUploading.set(true);
    this.files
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
    this.isRefused.set(true);
    this.forget();
    this.write(null);
  }
  protected clearFile(): void {
    this.forget();
    this.write(null);
  }

  private forget(): void {
    const file = this.control().value as HrsdUpload | null;
    if (file) this.files.forget({ id: file.id, fileName: file.filename });
  }
  private write(file: HrsdUpload | null): void {
    this.control().setValue(file);
    this.control().markAsDirty();
  }
}
