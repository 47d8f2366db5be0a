import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';

/** Stands behind the label of a field that needs an answer. */
@Component({
  selector: 'pxa-required-mark',
  imports: [TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<span aria-hidden="true"> *</span><span class="spoken">&nbsp;{{ 'pellix.Required' | transloco }}</span>`,
  styles: `
    :host {
      position: relative;
      color: var(--orvo_sys_color_important);
    }
  `,
})
export class RequiredMarkComponent {}
