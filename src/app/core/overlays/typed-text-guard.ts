import { DestroyRef, ElementRef, Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent } from 'rxjs';
import { KeepsUser } from '../pages/leave-guard';
import { PageCover, PageCovers } from '../pages/page-covers';
import { AlertsService } from './alerts.service';

/**
 * Angular marks a form in which the user has changed something; a search or a filter is no form. What holds changes
 * without a form marks itself.
 */
const CHANGED_FORM = 'form.ng-dirty:not(.only-checked), .has-changes';
const SENT_FORM = '[aria-busy=true] form, [aria-busy=true]:is(form, .has-changes)';
/** A tap beside it, Escape, Android's back button; a swipe. Buttons of its own give another role or none. */
const WAYS_PAST_ITS_BUTTONS = ['backdrop', 'gesture'];

interface FormPage extends KeepsUser {
  /** Before a way out that the page itself takes: its "Cancel", or when the change is through. */
  letGo(): void;
}

/**
 * A form closes by its own buttons. Every other way out would lose what was typed: it is asked about first, and leads
 * nowhere while the form is being sent.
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
    const cover = this.coverOf(modal, () => {
      modal.canDismiss = true;
      void modal.dismiss(undefined, 'backdrop');
    });
    modal.canDismiss = (_data, role) => {
      if (!WAYS_PAST_ITS_BUTTONS.includes(role ?? '') || !cover.holdsText()) return Promise.resolve(true);
      // without waiting for the answer: until then the form couldn't close by itself either
      void cover.mayGo();
      return Promise.resolve(false);
    };
    modal.addEventListener('ionModalWillPresent', () => this.covers.add(cover));
    modal.addEventListener('ionModalWillDismiss', () => this.covers.remove(cover));
  }

  /** The page may stay beneath the next one, and come back with its text. */
  watchPage(page: HTMLElement, destroyRef: DestroyRef): FormPage {
    const cover = this.coverOf(page);
    const letGo = () => this.covers.remove(cover);
    page.addEventListener('ionViewWillEnter', () => this.covers.add(cover));
    page.addEventListener('ionViewDidLeave', letGo);
    destroyRef.onDestroy(letGo);
    return { letGo, canLeave: () => !this.covers.has(cover) || !cover.holdsText() || cover.mayGo() };
  }

  private coverOf(host: HTMLElement, close?: () => void): PageCover {
    let question: Promise<boolean> | undefined;
    const ask = async () => {
      const isLost = await this.alerts.askToLoseText();
      question = undefined;
      if (!isLost) return false;
      close?.();
      this.covers.remove(cover);
      return true;
    };
    const cover: PageCover = {
      holdsText: () => host.querySelector(CHANGED_FORM) !== null,
      // a second tap asks no second time
      mayGo: () => (host.querySelector(SENT_FORM) ? Promise.resolve(false) : (question ??= ask())),
    };
    return cover;
  }
}

/** For a field of a page that is a form: `private readonly page = formPage()`, and `canLeave = this.page.canLeave`. */
export const formPage = (): FormPage =>
  inject(TypedTextGuard).watchPage(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement, inject(DestroyRef));
