import { TestBed } from '@angular/core/testing';
import { expect, test, vi } from 'vitest';
import { ProgressBarComponent } from './display-elements';

test('the fill keeps to its track, and what says nothing leaves it', async () => {
  const fixture = TestBed.createComponent(ProgressBarComponent);
  const bar = fixture.nativeElement as HTMLElement;
  for (const [percent, fill] of [
    [150, 100],
    [40, 40],
    [-5, 40],
    [0, 0],
  ] as const) {
    fixture.componentRef.setInput('percentComplete', percent);
    await vi.waitFor(() => expect(bar.getAttribute('aria-valuenow')).toBe(String(fill)));
  }
});
