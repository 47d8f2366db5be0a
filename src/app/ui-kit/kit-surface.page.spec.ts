import { Component, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { beforeEach, expect, test, vi } from 'vitest';
import { ModalController } from '../core/overlays/modal-controller';
import { OverlayOpener } from '../core/overlays/overlay-opener.service';
import { provideKeysAsTexts } from '../core/text/text.fixtures';
import { DeviceInformation } from '../platform';
import { DateRangeInputComponent, DayRange } from './date-input/date-range-input.component';
import { ExpansionPanelComponent } from './section/expansion-panels';
import { TruncateLinesDirective } from './text/truncate-lines.directive';

beforeEach(() => {
  const details = () => Promise.resolve({ platform: 'ios' });
  TestBed.configureTestingModule({
    providers: [
      provideKeysAsTexts(),
      { provide: DeviceInformation, useValue: { details } },
      { provide: ModalController, useValue: {} },
      { provide: OverlayOpener, useValue: {} },
    ],
  });
});

@Component({
  imports: [DateRangeInputComponent, ReactiveFormsModule],
  template: `<pxa-date-range-input [formControl]="range" />`,
})
class RangePage {
  readonly range = new FormControl<Partial<DayRange> | null>({});
  readonly field = viewChild.required(DateRangeInputComponent);
}

test('a range holds both days, and its end never lies before its start', async () => {
  const fixture = TestBed.createComponent(RangePage);
  await fixture.whenStable();
  const { range, field } = fixture.componentInstance;
  const days = (startDate: string, endDate: string) => ({ startDate, endDate }) as DayRange;
  field()['start'].setValue('2024-05-02' as never);
  field()['takeStart']('2024-05-02' as never);
  expect(range.value).toEqual(days('2024-05-02', '2024-05-02'));
  // the first day is corrected: it is still one day
  field()['takeStart']('2024-04-30' as never);
  expect(field()['end'].value).toBe('2024-04-30');
  range.setValue(days('2024-05-01', '2024-05-03'));
  const start = field()['start'];
  start.setValue('2024-05-10' as never);
  field()['takeStart'](start.value);
  expect(range.value).toEqual(days('2024-05-10', '2024-05-10'));
  // it was only a try
  start.setValue('2024-05-01' as never);
  field()['takeStart'](start.value);
  expect(range.value).toEqual(days('2024-05-01', '2024-05-03'));
});

@Component({
  imports: [TruncateLinesDirective],
  template: `<p [pxaTruncateLines]="2" (hasTruncated)="isCut = $event">Some words</p>`,
})
class TextPage {
  isCut?: boolean;
}

test('a text that grows beyond its lines says that something is hidden', async () => {
  const fixture = TestBed.createComponent(TextPage);
  await fixture.whenStable();
  const paragraph = (fixture.nativeElement as HTMLElement).querySelector('p')!;
  expect(fixture.componentInstance.isCut).toBe(false);
  Object.defineProperties(paragraph, { scrollHeight: { value: 90 }, clientHeight: { value: 40 } });
  paragraph.append(' and many more');
  await vi.waitFor(() => expect(fixture.componentInstance.isCut).toBe(true));
});

test('a panel opens by its head and by its button, which tells its state where the device doesn’t', async () => {
  const fixture = TestBed.createComponent(ExpansionPanelComponent);
  fixture.componentRef.setInput('title', 'Taxes');
  await fixture.whenStable();
  const panel = fixture.nativeElement as HTMLElement;
  const button = () => panel.querySelector('orvo-button')!;
  expect(button().getAttribute('aria-label')).toBe('arrow, Taxes, collapsed');
  button().dispatchEvent(new MouseEvent('click', { bubbles: true }));
  await fixture.whenStable();
  expect(button().getAttribute('aria-label')).toBe('arrow, Taxes, expanded');
  panel.querySelector('h3')!.click();
  await fixture.whenStable();
  expect(button().getAttribute('aria-expanded')).toBe('false');
});
