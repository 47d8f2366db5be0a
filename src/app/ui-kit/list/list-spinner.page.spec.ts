import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { TabPanelDirective } from '../segment-tabs/tab-panel.directive';
import { SwipeTrackDirective } from '../swipe/swipe-track.directive';
import { ListSpinnerComponent } from './list-spinner.component';

@Component({
  selector: 'pxa-tabs',
  imports: [ListSpinnerComponent, TabPanelDirective],
  template: `
    <div pxaTabPanel="any" [index]="0"><pxa-list-spinner /></div>
    <div pxaTabPanel="any" [index]="1"><pxa-list-spinner /></div>
  `,
})
class TabsPage {}

beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }));
afterEach(() => void vi.useRealTimers());

test('a wait is called long only from the moment on when its tab is in view', () => {
  const pxaSwipeTrack = signal(0);
  const track = { provide: SwipeTrackDirective, useValue: { pxaSwipeTrack } };
  TestBed.configureTestingModule({ providers: [provideKeysAsTexts(), track] });
  const fixture = TestBed.createComponent(TabsPage);
  const page = fixture.nativeElement as HTMLElement;
  const saysSoAfter = (wait: number): boolean[] => {
    fixture.detectChanges();
    vi.advanceTimersByTime(wait);
    fixture.detectChanges();
    return [...page.querySelectorAll('[role=status]')].map(({ textContent }) => textContent !== '');
  };
  expect(saysSoAfter(10_000)).toEqual([true, false]);
  pxaSwipeTrack.set(1);
  expect(saysSoAfter(9_000)).toEqual([true, false]);
  expect(saysSoAfter(1_000)).toEqual([true, true]);
});
