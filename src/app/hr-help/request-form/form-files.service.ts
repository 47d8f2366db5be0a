import { Injectable, computed, inject, signal } from '@angular/core';
import { Observable, finalize } from 'rxjs';
import { HrsdFileUploadService } from '../core/hrsd-file-upload.service';
import { UploadedFile } from '../core/hrsd.actions';
import { HrsdUpload } from '../core/request-form.records';

/** The files that the file fields of one open form hold. Provided by the form. */
@Injectable()
export class FormFiles {
  private readonly uploads = inject(HrsdFileUploadService);
  private readonly running = signal(0);
  /** As many as are on their way: one flag would fall with the first answer. */
  readonly isUploading = computed(() => this.running() > 0);
  /** The ids of files that were there when the form opened. */
  readonly existing = signal<readonly string[]>([]);
  /** Of a draft: only gone once it has been saved without them. */
  readonly removed = signal<readonly UploadedFile[]>([]);

  upload(file: File): Observable<HrsdUpload> {
    this.running.update((count) => count + 1);
    return this.uploads.fileUpload(file).pipe(finalize(() => this.running.update((count) => count - 1)));
  }

  forget(file: UploadedFile): void {
    if (this.existing().includes(file.id)) this.removed.update((files) => [...files, file]);
  }
}
