import {
  ChangeDetectionStrategy,
  Component,
  Directive,
  ElementRef,
  computed,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { Store } from '@ngrx/store';
import { ShowTranslatedToast, ToastType } from '../../core/errors/toast.actions';
import { LoggerService } from '../../core/logging/logger.service';
import { runningInQuillon } from '../../core/session/session';
import { PhotoToastId } from './photo.model';

const MEGABYTE = 1_048_576;
const PHOTO_TYPES = ['image/jpeg', 'image/jpg', 'image/png'];

/** The system's own file chooser, behind a button of the page. */
@Directive()
export abstract class FileChoice {
  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');

  openDialog(): void {
    const field = this.field().nativeElement;
    field.disabled = false;
    field.click();
  }

  protected chosen(): void {
    const field = this.field().nativeElement;
    const file = field.files?.[0];
    if (file) this.take(file);
    // the same file can be chosen again
    field.value = '';
  }

  protected abstract take(file: File): void;
}

const template = `<input #field type="file" hidden disabled [accept]="mimetype()" (change)="chosen()" />`;

/** Chooses a picture, and refuses what is too large to be sent. */
@Component({
  selector: 'pxa-file-select',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template,
})
export class FileSelectComponent extends FileChoice {
  private readonly store = inject(Store);
  private readonly logger = inject(LoggerService);
  private readonly isInHost = inject(runningInQuillon);

  readonly mimetype = input('image/*');
  readonly maxSizeInMB = input(this.isInHost ? 1 : 5);
  readonly validFileSelected = output<File>();
  private readonly limit = computed(() => Math.floor(MEGABYTE * this.maxSizeInMB()));

  protected take(file: File): void {
    if (file.size > this.limit()) {
      this.logger.error(`Max size exceeded. File size (bytes): ${file.size}, max size: ${this.limit()}`);
      this.refuse(PhotoToastId.MaxSizeFileError, 'mobile.people.maxFileSizeError', { max: this.maxSizeInMB() });
    } else if (this.isInHost && !PHOTO_TYPES.includes(file.type)) {
      this.logger.error('[fileSelectComponent]: The image type should be jpg/jpeg/png.');
      this.refuse(PhotoToastId.InvalidFileTypeError, 'mobile.people.invalidFileTypeError');
    } else setTimeout(() => this.validFileSelected.emit(file));
  }

  private refuse(id: PhotoToastId, translationKey: string, translationParams?: Record<string, unknown>): void {
    this.store.dispatch(
      ShowTranslatedToast({ payload: { id, translationKey, translationParams, type: ToastType.Danger } }),
    );
  }
}

/** Chooses any file of the kind. */
@Component({
  selector: 'pelx-file-select',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template,
})
export class DocumentFileSelectComponent extends FileChoice {
  readonly mimetype = input('image/jpeg');
  readonly fileSelected = output<File>();

  protected take(file: File): void {
    setTimeout(() => this.fileSelected.emit(file));
  }
}
