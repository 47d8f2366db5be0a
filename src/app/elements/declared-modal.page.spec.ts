/*
 * Checks a modal that a page declares in its own template. While open it sits directly under the
 * body, yet the page's bindings must go on updating it; after dismissal it must return to its old
 * place, and it must vanish with the branch that declared it, even when still open.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, test, vi } from 'vitest';
import { OrvoModal } from '../../ds/orvo-modal';
import { provideElements } from './elements.fixtures';

@Component({
  selector: 'app-shifts',
  imports: [OrvoModal],
  template: `
    <section>
      @if (hasShifts()) {
        <orvo-modal #modal>
          @for (shift of shifts(); track shift) {
            <button (click)="modal.dismiss(shift)">{{ shift }}</button>
          }
        </orvo-modal>
      }
      <p>below</p>
    </section>
  `,
})
class ShiftsPage {
  readonly hasShifts = signal(true);
  readonly shifts = signal(['early']);
}

vi.stubGlobal('matchMedia', () => Object.assign(new EventTarget(), { matches: true })); // nothing moves
provideElements('<orvo-modal></orvo-modal>');

test('a page goes on drawing in its open modal, which comes back to its place and goes with its page', async () => {
  const fixture = TestBed.createComponent(ShiftsPage);
  document.body.append(fixture.nativeElement as HTMLElement);
  await fixture.whenStable();
  const { hasShifts, shifts } = fixture.componentInstance;
  const modal = document.querySelector('orvo-modal')!;
  const texts = () => [...modal.querySelectorAll('.modal-slot-wrapper button')].map((button) => button.textContent);
  await modal.present();
  expect(modal.parentElement).toBe(document.body);
  // "early" stays while one button is added before it and one after it, so the order shows whether
  // new buttons land in the right place inside the moved modal.
  shifts.set(['night', 'early', 'late']);
  await fixture.whenStable();
  expect(texts()).toEqual(['night', 'early', 'late']);

  // Asked for before the click, so that the dismissal cannot pass unnoticed. The first button is
  // now "night", which is the data expected back.
  const dismissed = modal.onDidDismiss();
  modal.querySelector('button')!.click();
  expect(await dismissed).toMatchObject({ data: 'night' });
  await vi.waitFor(() => expect(modal.nextElementSibling?.textContent).toBe('below'));

  // Opened again so that its branch is removed without a dismissal.
  await modal.present();
  hasShifts.set(false);
  await fixture.whenStable();
  expect(document.querySelector('orvo-modal')).toBeNull();
  // Whatever was made inert for the open modal has to be released too, or the rest of the page
  // would stay out of reach.
  await vi.waitFor(() => expect(document.querySelector('[inert]')).toBeNull());
});
