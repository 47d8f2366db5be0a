/*
 * Draws a thin horizontal line across its container, with no inputs and no content.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'pxa-divider',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
  styles: `
    :host {
      display: block;
      border-bottom: 1px solid var(--orvo_sys_color_divider);
    }
  `,
})
export class DividerComponent {}
