/*
 * Fills the empty half of a split view with a centred picture and one translated line; it takes no
 * inputs and keeps no state.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { EMPTY_ILLUSTRATION } from './empty-illustration';

/** Beside the list, until one of its items is chosen. */
@Component({
  selector: 'pxa-inbox-nothing-chosen',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [TranslocoPipe],
  template: `
    <img alt="" aria-hidden="true" [src]="illustration" />
    <p>{{ 'mobile.inbox.nothingChosen' | transloco }}</p>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      align-items: center;
      justify-content: center;
      min-height: 60vh;
    }
    p {
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
    }
    img {
      width: 15rem;
    }
  `,
})
export class InboxNothingChosenComponent {
  /**
   * A field only because the template can't reach an imported constant by itself.
   */
  protected readonly illustration = EMPTY_ILLUSTRATION;
}
