import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { Store } from '@ngrx/store';
import { ShowTranslatedToast, ToastType } from '../../core/errors/toast.actions';
import { LoggerService } from '../../core/logging/logger.service';
import { runningInQuillon } from '../../core/session/session';
import { FileChoice, fileChoiceTemplate } from './file-choice';

const MEGABYTE = 1_048_576;

/**
 * Chooses a file, and refuses what can't be sent. A button of the page opens it:
 * `<pxa-file-select #choice mimetype="" [maxSizeInMB]="30" (validFileSelected)="upload($event)" />`, `choice.openDialog()`.
 */
@Component({
  selector: 'pxa-file-select',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: fileChoiceTemplate,
})
export class FileSelectComponent extends FileChoice {
  private readonly store = inject(Store);
  private readonly logger = inject(LoggerService);

  /** What the system's chooser offers; an empty text is any file. Users can get around it. */
  readonly mimetype = input('image/*');
  /** What isn't one of them is refused; without them any file is taken. */
  readonly types = input<readonly string[]>([]);
  readonly maxSizeInMB = input(inject(runningInQuillon) ? 1 : 5);
  /** A file within the limits. */
  readonly validFileSelected = output<File>();
  /** The user has been told why. */
  readonly fileRefused = output<File>();
  private readonly limit = computed(() => Math.floor(MEGABYTE * this.maxSizeInMB()));
  private readonly kinds = computed(() =>
    this.types().length > 0 ? this.types().map((type) => type.replace(/^.*\//, '')) : ['jpeg', 'png', 'gif'],
  );

  protected take(file: File): void {
    if (file.size > this.limit()) {
      this.logger.error(`Max size exceeded. File size (bytes): ${file.size}, max size: ${this.limit()}`);
      this.refuse(file, 'MaxSizeFileError', 'mobile.people.maxFileSizeError', { max: this.maxSizeInMB() });
    } else if (!this.isOfKind(file)) {
      this.logger.error(`[fileSelectComponent]: The image type should be ${this.kinds().join('/')}.`);
      const types = this.kinds().join(', ').toUpperCase();
      this.refuse(file, 'InvalidFileTypeError', 'mobile.people.invalidFileTypeError', { types });
    } else setTimeout(() => this.validFileSelected.emit(file));
  }

  private isOfKind({ type }: File): boolean {
    if (this.types().length > 0) return this.types().includes(type);
    // some systems name no type
    return this.mimetype() !== 'image/*' || !type || type.startsWith('image/');
  }

  private refuse(file: File, id: string, translationKey: string, translationParams?: Record<string, unknown>): void {
    this.store.dispatch(
      ShowTranslatedToast({ payload: { id, translationKey, translationParams, type: ToastType.Danger } }),
    );
    this.fileRefused.emit(file);
  }
}
