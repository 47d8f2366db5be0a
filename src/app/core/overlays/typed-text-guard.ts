import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent } from 'rxjs';
import { PageCover, PageCovers } from '../pages/page-covers';
import { AlertsService } from './alerts.service';

/**
 * Angular marks a form in which the user has changed something; a search or a filter is no form. What holds changes
 * without a form marks itself.
 */
const CHANGED_FORM = 'form.ng-dirty:not(.only-checked), .has-changes';
const SENT_FORM = '[aria-busy=true] form';
/** A tap beside it, Escape, Android's back button; a swipe. Buttons of its own give another role or none. */
const WAYS_PAST_ITS_BUTTONS = ['backdrop', 'gesture'];

/**
 * A form over a page closes by its own buttons. Every other way out would lose what was typed: it is asked about first,
 * and leads nowhere while the form is being sent.
 */
@Injectable({ providedIn: 'root' })
export class TypedTextGuard {
  private readonly alerts = inject(AlertsService);
  private readonly covers = inject(PageCovers);

  constructor() {
    // a reload, a closed tab, a way back that leads out of the app: there the browser asks, in its own words
    fromEvent(window, 'beforeunload')
      .pipe(
        filter(() => this.covers.holdText),
        takeUntilDestroyed(),
      )
      .subscribe((leaving) => leaving.preventDefault());
  }

  watch(modal: HTMLIonModalElement): void {
    let question: Promise<boolean> | undefined;
    const ask = async () => {
      const isLost = await this.alerts.askToLoseText();
      question = undefined;
      if (!isLost) return false;
      modal.canDismiss = true;
      void modal.dismiss(undefined, 'backdrop');
      cover.holdsText = () => false;
      return true;
    };
    const cover: PageCover = {
      holdsText: () => modal.querySelector(CHANGED_FORM) !== null,
      // a second tap asks no second time
      mayGo: () => (modal.querySelector(SENT_FORM) ? Promise.resolve(false) : (question ??= ask())),
    };
    modal.canDismiss = (_data, role) => {
      if (!WAYS_PAST_ITS_BUTTONS.includes(role ?? '') || !cover.holdsText()) return Promise.resolve(true);
      // without waiting for the answer: until then the form couldn't close by itself either
      void cover.mayGo();
      return Promise.resolve(false);
    };
    modal.addEventListener('ionModalWillPresent', () => this.covers.add(cover));
    modal.addEventListener('ionModalWillDismiss', () => this.covers.remove(cover));
  }
}
