import { TestBed } from '@angular/core/testing';
import { FormControl } from '@angular/forms';
import { Store } from '@ngrx/store';
import { Subject } from 'rxjs';
import { expect, test } from 'vitest';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { AnalyticsAgentService } from '../../platform';
import { HrsdFileUploadService } from '../core/hrsd-file-upload.service';
import { HrsdFieldType, HrsdUpload } from '../core/request-form.records';
import { FileFieldComponent } from './file-field.component';
import { FormFiles } from './form-files.service';

test('a file field keeps the file that was chosen last, whichever arrives first', async () => {
  const uploads = new Map<string, Subject<HrsdUpload>>();
  const fileUpload = ({ name }: File) => {
    const upload = new Subject<HrsdUpload>();
    uploads.set(name, upload);
    return upload;
  };
  TestBed.configureTestingModule({
    providers: [
      provideKeysAsTexts(),
      FormFiles,
      { provide: HrsdFileUploadService, useValue: { fileUpload } },
      { provide: AnalyticsAgentService, useValue: {} },
      { provide: Store, useValue: {} },
    ],
  });
  const fixture = TestBed.createComponent(FileFieldComponent);
  const control = new FormControl<unknown>(null);
  fixture.componentRef.setInput('field', { slug: 'note', type_id: HrsdFieldType.FILE, label: 'Note' });
  fixture.componentRef.setInput('control', control);
  fixture.detectChanges();

  const input = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  for (const name of ['first', 'second']) {
    Object.defineProperty(input, 'files', { value: [new File(['x'], name)], configurable: true });
    input.dispatchEvent(new Event('change'));
  }
  await expect.poll(() => uploads.size).toBe(2);
  uploads.get('second')!.next({ id: '2', filename: 'second' });
  uploads.get('first')!.next({ id: '1', filename: 'first' });
  expect(control.value).toEqual({ id: '2', filename: 'second' });
});
