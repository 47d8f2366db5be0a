/*
 * Checks how the progress bar limits its fill, and that a page importing `UiKitSharedModule` can
 * draw a calendar day inside a content area.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, test, vi } from 'vitest';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { UiKitSharedModule } from '../ui-kit.module';
import { ProgressBarComponent } from './display-elements';

test('the fill keeps to its track, and what says nothing leaves it', async () => {
  const fixture = TestBed.createComponent(ProgressBarComponent);
  const bar = fixture.nativeElement as HTMLElement;
  // The order matters, because one bar goes through all the steps: 150 is cut to 100, and -5 must
  // leave the 40 of the step before.
  for (const [percent, fill] of [
    [150, 100],
    [40, 40],
    [-5, 40],
    [0, 0],
  ] as const) {
    fixture.componentRef.setInput('percentComplete', percent);
    // The bar sets its fill in a timeout, so the attribute lags behind the input and has to be
    // waited for.
    await vi.waitFor(() => expect(bar.getAttribute('aria-valuenow')).toBe(String(fill)));
  }
});

@Component({
  selector: 'pxa-shift',
  imports: [UiKitSharedModule],
  template: `<pxa-content-area><pxa-calendar-day date="2024-03-05" /></pxa-content-area>`,
})
class ShiftPage {}

test('a page that imports the whole kit shows a day as its number and its weekday', async () => {
  TestBed.configureTestingModule({ providers: [provideKeysAsTexts()] });
  const fixture = TestBed.createComponent(ShiftPage);
  await fixture.whenStable();
  // 5 March 2024 is a Tuesday. Stripping whitespace keeps the template's layout out of the
  // comparison.
  expect((fixture.nativeElement as HTMLElement).textContent.replace(/\s/g, '')).toBe('5Tue');
});
