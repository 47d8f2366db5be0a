import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { AnalyticsAgentService } from '../../platform';
import { FileSelectComponent } from '../../ui-kit/file-choice/file-select.component';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { HrsdAnalyticsEvents } from '../core/hrsd-analytics-events';
import { UploadedFile } from '../core/hrsd.actions';

/** Chooses files and lists them. The form around it does the rest. */
@Component({
  selector: 'hrsd-file-upload',
  imports: [FileSelectComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button
      #chooser
      type="button"
      class="choose"
      data-automation="hrsd-chooseFile-text"
      [class.wrong]="isWrong()"
      [attr.aria-describedby]="'hrsd-maxFileSize-label-id' + fieldName() + ' ' + describedBy()"
      (click)="choice.openDialog()"
    >
      <span
        >{{ label() ?? ('hrsd.file.attachPhotoOrFile' | transloco) }}
        @if (required()) {
          <pxa-required-mark />
        }
      </span>
      <orvo-icon name="attach-sharp" aria-hidden="true" />
    </button>
    <pxa-file-select
      #choice
      mimetype=""
      [maxSizeInMB]="maxSizeInMB()"
      (validFileSelected)="uploadFile.emit($event)"
      (fileRefused)="refuse()"
    />
    <orvo-assistive-message [id]="'hrsd-maxFileSize-label-id' + fieldName()"
      ><orvo-label>{{
        'hrsd.file.maxFileSize' | transloco: { max: maxSizeInMB() }
      }}</orvo-label></orvo-assistive-message
    >
    @if (isUploading()) {
      <div class="uploading">
        <pxa-list-spinner rows="1" data-automation="hrsd-category-chip-spinner" />
        <button
          type="button"
          data-automation="hrsd-upload-give-up"
          [attr.aria-label]="'hrsd.file.removeFileAttachment' | transloco"
          (click)="chooser.focus(); giveUp.emit()"
        >
          <orvo-icon name="close-circle" aria-hidden="true" />
        </button>
      </div>
    } @else if (files().length) {
      <ul>
        @for (file of files(); track file.id; let index = $index) {
          <li>
            <span [id]="'hrsd-uploaded-file-name-' + fieldName() + index" data-automation="hrsd-uploaded-file-name">{{
              file.fileName
            }}</span>
            @if (allowFileDeletion()) {
              <button
                type="button"
                data-automation="hrsd-upload-file-cancel"
                [attr.aria-label]="'hrsd.file.removeFileAttachment' | transloco"
                [attr.aria-describedby]="'hrsd-uploaded-file-name-' + fieldName() + index"
                (click)="chooser.focus(); deleteFile.emit(file)"
              >
                <orvo-icon name="close-circle" aria-hidden="true" />
              </button>
            }
          </li>
        }
      </ul>
    }
  `,
  styleUrl: './hrsd-file-upload.component.css',
})
export class HrsdFileUploadComponent {
  private readonly analytics = inject(AnalyticsAgentService);

  readonly label = input<string>();
  /** Tells it from others in the same form. */
  readonly fieldName = input('');
  readonly required = input(false);
  readonly isWrong = input(false);
  /** The ids of what else is said about it. */
  readonly describedBy = input('');
  readonly files = input.required<readonly UploadedFile[]>();
  readonly isUploading = input.required<boolean>();
  readonly allowFileDeletion = input(true);
  readonly maxSizeInMB = input(30);
  readonly uploadFile = output<File>();
  readonly deleteFile = output<UploadedFile>();
  /** What is still on its way isn't wanted any more. */
  readonly giveUp = output();
  /** One that is too large. The user has been told. */
  readonly fileRefused = output();

  protected refuse(): void {
    this.analytics.track({ eventName: HrsdAnalyticsEvents.FileTooLargeEvent });
    this.fileRefused.emit();
  }
}
