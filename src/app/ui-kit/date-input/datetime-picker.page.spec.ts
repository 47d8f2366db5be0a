/*
 * Checks which time the picker hands to its sheet when it has no value of its own. The clock
 * stands still and the modal controller is a mock, so a press on the button ends in one `create`
 * call whose `componentProps.value` can be read.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, expect, test, vi } from 'vitest';
import { ModalController } from '../../core/overlays/modal-controller';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { DatetimePickerComponent } from './datetime-picker.component';

afterEach(() => void vi.useRealTimers());

// At 13:37:52 the quarter-hour wheels begin at minute 30, since 37 is not among them; without a
// list 37 stays. The seconds become 00 in both cases.
test.each([
  ['0,15,30,45', '2024-03-18T13:30:00'],
  [undefined, '2024-03-18T13:37:00'],
])('without a value the wheels (minutes: %s) begin with what they can show', async (minutes, begun) => {
  // Just `Date` is faked. Real timers keep running, which `vi.waitFor` needs for its polling.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2024-03-18T13:37:52') });
  const create = vi.fn().mockResolvedValue({ onDidDismiss: () => Promise.resolve({}) });
  TestBed.configureTestingModule({
    providers: [
      provideKeysAsTexts(),
      { provide: ModalController, useValue: { create } },
      { provide: OverlayOpener, useValue: { open: (make: () => unknown) => make() } },
    ],
  });
  const field = TestBed.createComponent(DatetimePickerComponent);
  field.componentRef.setInput('displayTimezone', 'utc');
  field.componentRef.setInput('minuteValues', minutes);
  await field.whenStable();
  (field.nativeElement as HTMLElement).querySelector('button')!.click();
  await vi.waitFor(() => expect(create).toHaveBeenCalledOnce(), 5_000);
  expect(create.mock.calls[0][0]).toMatchObject({ componentProps: { value: begun } });
});
