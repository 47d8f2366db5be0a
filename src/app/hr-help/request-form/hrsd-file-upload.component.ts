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
      type="button"
      class="choose"
      aria-describedby="hrsd-maxFileSize-label-id"
      data-automation="hrsd-chooseFile-text"
      (click)="choice.openDialog()"
    >
      {{ label() ?? ('hrsd.file.attachPhotoOrFile' | transloco) }}
      <orvo-icon name="attach-sharp" aria-hidden="true" />
    </button>
    <pxa-file-select
      #choice
      mimetype=""
      [maxSizeInMB]="maxSizeInMB()"
      (validFileSelected)="uploadFile.emit($event)"
      (fileRefused)="analytics.track({ eventName: events.FileTooLargeEvent })"
    />
    <orvo-assistive-message id="hrsd-maxFileSize-label-id"
      ><orvo-label>{{
        'hrsd.file.maxFileSize' | transloco: { max: maxSizeInMB() }
      }}</orvo-label></orvo-assistive-message
    >
    @if (isUploading()) {
      <pxa-list-spinner rows="1" data-automation="hrsd-category-chip-spinner" />
    } @else if (files().length) {
      <ul>
        @for (file of files(); track file.id; let index = $index) {
          <li>
            <span [id]="'hrsd-uploaded-file-name-' + index" data-automation="hrsd-uploaded-file-name">{{
              file.fileName
            }}</span>
            @if (allowFileDeletion()) {
              <button
                type="button"
                data-automation="hrsd-upload-file-cancel"
                [attr.aria-label]="'hrsd.file.removeFileAttachment' | transloco"
                [attr.aria-describedby]="'hrsd-uploaded-file-name-' + index"
                (click)="deleteFile.emit(file)"
              >
                <orvo-icon name="close-circle" aria-hidden="true" />
              </button>
            }
          </li>
        }
      </ul>
    }
  `,
  styleUrl: './file-rows.css',
})
export class HrsdFileUploadComponent {
  protected readonly analytics = inject(AnalyticsAgentService);
  protected readonly events = HrsdAnalyticsEvents;

  readonly label = input<string>();
  readonly files = input.required<readonly UploadedFile[]>();
  readonly isUploading = input.required<boolean>();
  readonly allowFileDeletion = input(true);
  readonly maxSizeInMB = input(30);
  readonly uploadFile = output<File>();
  readonly deleteFile = output<UploadedFile>();
}
