/*
 * Shows an information icon beside a text on a sunken surface. It has no close button and no
 * timer, so it stays for as long as the parent renders it.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { OrvoIcon } from '../../../ds/orvo-icon';

/** A standing notice inside a form or a card. */
@Component({
  selector: 'pxa-warning',
  imports: [OrvoIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<orvo-icon name="information-circle-outline" aria-hidden="true" /><span>{{ label() }}</span>`,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--orvo_sys_space_s);
      padding: var(--orvo_sys_space_m);
      border-radius: var(--orvo_sys_radius_s);
      background: var(--orvo_sys_color_surface_sunken);
      color: var(--orvo_sys_color_text_highEmphasis_onLight);
    }
    span {
      flex: 1;
    }
    orvo-icon {
      flex: none;
      font-size: 1.5rem;
    }
  `,
})
export class WarningComponent {
  /**
   * The notice's only wording, as the icon is hidden from screen readers. Left unset, the box and
   * the icon are still drawn.
   */
  readonly label = input('');
}
