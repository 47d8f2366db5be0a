import { ChangeDetectionStrategy, Component, effect, input, signal } from '@angular/core';

/** How much of something is done, in percent. */
@Component({
  selector: 'pxa-progress-bar',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'progressbar', 'aria-valuemin': '0', 'aria-valuemax': '100', '[attr.aria-valuenow]': 'fill()' },
  template: `<div [style.transform]="'scaleX(' + fill() / 100 + ')'"></div>`,
  styles: `
    :host {
      display: block;
      overflow: hidden;
      height: 0.5rem;
      border-radius: var(--orvo_sys_radius_round);
      background: var(--orvo_sys_color_surface_sunken);
    }
    div {
      width: 100%;
      height: 100%;
      background: var(--orvo_sys_color_brand_onLight);
      transform-origin: left;
      transition: transform 0.35s ease-in-out;
    }
    @media (prefers-reduced-motion: reduce) {
      div {
        transition: none;
      }
    }
  `,
})
export class ProgressBarComponent {
  readonly percentComplete = input<number>();
  protected readonly fill = signal(0);

  constructor() {
    effect(() => {
      const percent = this.percentComplete() ?? -1;
      // a turn later, so that the empty bar has been drawn and the fill grows out of it
      if (percent >= 0) setTimeout(() => this.fill.set(Math.min(percent, 100)));
    });
  }
}
