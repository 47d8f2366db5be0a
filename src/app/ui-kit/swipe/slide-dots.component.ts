import { ChangeDetectionStrategy, Component, computed, input, model } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';

/** Shows which of several slides is in view, and leads to the others without a swipe. */
@Component({
  selector: 'pxa-slide-dots',
  imports: [TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (slide of slides(); track slide) {
      <button
        type="button"
        [class.current]="slide === selected()"
        [attr.aria-label]="names()?.[slide] ?? (labelKey() | transloco: { page: slide + 1 })"
        [attr.aria-current]="slide === selected()"
        (click)="selected.set(slide)"
      ></button>
    }
  `,
  styles: `
    :host {
      display: flex;
      justify-content: center;
    }
    button {
      width: 1.75rem;
      height: var(--orvo_sys_touch_target);
      padding: 0;
      border: 0;
      background: none;
      cursor: pointer;
    }
    button::before {
      display: block;
      width: 0.5rem;
      height: 0.5rem;
      margin: auto;
      border-radius: 50%;
      background: var(--orvo_sys_color_control_border);
      content: '';
    }
    .current::before {
      width: 0.75rem;
      height: 0.75rem;
      background: var(--orvo_sys_color_brand_onLight);
    }
    @media (forced-colors: active) {
      button::before {
        border: 1px solid;
      }
      .current::before {
        background: Highlight;
      }
    }
  `,
})
export class SlideDotsComponent {
  readonly count = input.required<number>();
  readonly selected = model(0);
  /** What each slide shows; without it they are numbered. */
  readonly names = input<readonly string[]>();
  /** Takes the number of the slide as `page`. */
  readonly labelKey = input('mobile.common.slide');

  protected readonly slides = computed(() => Array.from({ length: this.count() }, (_, index) => index));
}
