import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { expect, test, vi } from 'vitest';
import { LoggerService } from '../../core/logging/logger.service';
import { runningInQuillon } from '../../core/session/session';
import { FileSelectComponent } from './file-select.component';

const MEGABYTE = 1_048_576;
const png = { type: 'image/png' };

test.each([
  ['as large as allowed', new File([new Uint8Array(2 * MEGABYTE)], 'a.pdf'), {}, undefined],
  ['one byte more', new File([new Uint8Array(2 * MEGABYTE + 1)], 'a.pdf'), {}, { max: 2 }],
  ['of a wanted type', new File(['x'], 'a.png', png), { types: ['image/jpeg', 'image/png'] }, undefined],
  ['of another type', new File(['x'], 'a.png', png), { types: ['image/jpeg'] }, { types: 'JPEG' }],
  ['that is no picture', new File(['x'], 'a.pdf', { type: 'application/pdf' }), {}, { types: 'JPEG, PNG, GIF' }],
])('a file %s', (_, file, inputs, refusal) => {
  vi.useFakeTimers();
  const dispatch = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: Store, useValue: { dispatch } },
      { provide: LoggerService, useValue: { error: vi.fn() } },
      { provide: runningInQuillon, useValue: false },
    ],
  });
  const fixture = TestBed.createComponent(FileSelectComponent);
  for (const [name, value] of Object.entries({ maxSizeInMB: 2, ...inputs })) fixture.componentRef.setInput(name, value);
  const taken: File[] = [];
  fixture.componentInstance.validFileSelected.subscribe((one) => taken.push(one));
  fixture.detectChanges();
  const field = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  Object.defineProperty(field, 'files', { value: [file] });
  field.dispatchEvent(new Event('change'));
  vi.runAllTimers();
  vi.useRealTimers();
  expect(taken).toEqual(refusal ? [] : [file]);
  const told = dispatch.mock.calls.map(([action]) => (action as { payload: object }).payload);
  expect(told).toEqual(refusal ? [expect.objectContaining({ translationParams: refusal })] : []);
});
