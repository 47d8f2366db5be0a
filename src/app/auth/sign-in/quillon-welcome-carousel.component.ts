/*
 * Shows a few slides over the sign-in page until they are skipped or finished, then notes in the
 * host's global data that they were seen. It starts hidden and asks the host for that note; only
 * an answer other than "true" brings it up. The sign-in page reads isShown to learn whether it is
 * covered. Moving forward changes one index, from which the template takes the text, the picture,
 * the dots and the last button.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslocoPipe } from '@jsverse/transloco';
import { map } from 'rxjs';
import { OrvoButton } from '../../../ds/orvo-button';
import { ENVIRONMENT } from '../../core/configuration/environment';
import { RuntimeAppConfigService } from '../../core/configuration/runtime-app-config.service';
import { QuillonDataService } from '../../core/quillon/quillon-data.service';

/**
 * Goes between the base URL and the file name with a slash on each side, so it has none at its own
 * ends.
 */
const ILLUSTRATIONS = 'zelt-cdn/lumora/v0.3.0/brand/illustrations';
/** Of the device, not of a user: it outlives whatever the app forgets. */
const FIRST_TIME_USER = 'firstTimeUser';
/**
 * Global texts are strings, so this is compared as text. Anything else, such as an empty answer on
 * a first start, counts as not seen.
 */
const SEEN = 'true';

/** Tells who opens the host application for the first time what awaits them. */
@Component({
  selector: 'pxa-quillon-welcome-carousel',
  imports: [OrvoButton, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[hidden]': '!isShown()' },
  template: `
    @if (isShown()) {
      <section role="dialog" aria-modal="true" [attr.aria-label]="'mobile.onboarding.label' | transloco">
        <orvo-button class="skip" emphasis="low" (click)="closeCarousel()">{{
          'mobile.onboarding.skip' | transloco
        }}</orvo-button>
        <div class="slide" aria-live="polite">
          <img alt="" [src]="pictures()[current()]" (error)="hasPictures.set(false)" [hidden]="!hasPictures()" />
          <h2>{{ slides[current()].title | transloco }}</h2>
          <p>{{ slides[current()].text | transloco }}</p>
        </div>
        <div class="dots" aria-hidden="true">
          @for (slide of slides; track slide.title; let index = $index) {
            <span [class.current]="index === current()"></span>
          }
        </div>
        @if (isLast()) {
          <orvo-button size="large" expand (click)="closeCarousel()">{{
            'mobile.onboarding.start' | transloco
          }}</orvo-button>
        } @else {
          <orvo-button size="large" expand (click)="nextSlide()">{{
            'mobile.onboarding.next' | transloco
          }}</orvo-button>
        }
      </section>
    }
  `,
  styles: `
    :host {
      position: absolute;
      z-index: 10;
      inset: 0;
      overflow: auto;
      background: var(--orvo_sys_color_page);
    }
    :host([hidden]) {
      display: none;
    }
    section {
      display: flex;
      flex-direction: column;
      gap: var(--orvo_sys_space_l);
      box-sizing: border-box;
      max-width: 26rem;
      min-height: 100%;
      margin: 0 auto;
      padding: calc(var(--orvo_sys_space_l) + var(--orvo_sys_safe_top)) var(--orvo_sys_space_xl)
        calc(var(--orvo_sys_space_xl) + var(--orvo_sys_safe_bottom));
    }
    .skip {
      align-self: flex-end;
    }
    .slide {
      display: flex;
      flex: 1;
      flex-direction: column;
      align-items: center;
      justify-content: center;
      text-align: center;
    }
    img {
      width: min(16rem, 70%);
      aspect-ratio: 1;
      margin-block-end: var(--orvo_sys_space_xl);
    }
    p {
      margin: 0;
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
    }
    .dots {
      display: flex;
      justify-content: center;
      gap: var(--orvo_sys_space_s);
    }
    .dots span {
      width: 0.5rem;
      height: 0.5rem;
      border-radius: 50%;
      background: var(--orvo_sys_color_brand);
      opacity: 0.25;
    }
    .dots .current {
      opacity: 1;
    }
  `,
})
export class QuillonWelcomeCarouselComponent {
  private readonly data = inject(QuillonDataService);
  private readonly assetsUrl = toSignal(
    inject(RuntimeAppConfigService)
      .get('brandAssetsUrl')
      .pipe(map((url) => url ?? this.builtInUrl)),
    { initialValue: null },
  );
  private readonly builtInUrl = inject(ENVIRONMENT).brandAssetsUrl;

  /**
   * Translation keys, not texts. The title also tracks the dots in the template's loop, so each
   * must be unique. The number of slides isn't written anywhere else: the dots, the pictures and
   * the last button follow from this list.
   */
  protected readonly slides = [
    { title: 'mobile.onboarding.balance', text: 'mobile.onboarding.balanceDesc' },
    { title: 'mobile.onboarding.pay', text: 'mobile.onboarding.payDesc' },
    { title: 'mobile.onboarding.connect', text: 'mobile.onboarding.connectDesc' },
  ];
  /**
   * The files count from 1 and the slides from 0: the slide at index 0 shows
   * "mobile-onboarding1-spot.svg", the one at index 2 "mobile-onboarding3-spot.svg". A slide added
   * or moved needs its picture under the matching number.
   */
  protected readonly pictures = computed(() =>
    this.slides.map(
      (_, index) => this.assetsUrl() && `${this.assetsUrl()}/${ILLUSTRATIONS}/mobile-onboarding${index + 1}-spot.svg`,
    ),
  );
  /**
   * One picture that fails to load hides the pictures of the remaining slides too, since nothing
   * sets this back to true. The texts stay readable without them.
   */
  protected readonly hasPictures = signal(true);
  protected readonly current = signal(0);
  /**
   * With three slides this turns true at index 2, where the template swaps the button for the next
   * slide for the one that closes.
   */
  protected readonly isLast = computed(() => this.current() === this.slides.length - 1);

  /**
   * False until the host has answered, so that people who know the welcome don't see it flash up.
   * It is public because the sign-in page reads it.
   */
  readonly isShown = signal(false);

  constructor() {
    // a host that doesn't answer has more to do than to welcome people
    this.data.getGlobalText(FIRST_TIME_USER).then(
      (seen) => this.isShown.set(seen !== SEEN),
      () => undefined,
    );
  }

  /**
   * Has no upper bound of its own: the template offers it only before the last slide. One step
   * further there would be no slide to read a title from.
   */
  protected nextSlide(): void {
    this.current.update((index) => index + 1);
  }

  /** Nobody waits for the host. */
  protected closeCarousel(): void {
    // Hidden first, whatever becomes of the note. If writing it fails, the host still has no
    // "true" and the welcome can appear again at the next start.
    this.isShown.set(false);
    this.data.setGlobalText(FIRST_TIME_USER, SEEN).catch(() => undefined);
  }
}
