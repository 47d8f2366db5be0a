/*
 * Shows one highlighted row with an icon and a translated text that carries the number of waiting
 * changes. Null, undefined and 0 all end up as 0 in the template's condition, so the host element
 * then stays empty.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { OrvoIcon } from '../../../ds/orvo-icon';

/** How many changes wait for approval; nothing while there are none. */
@Component({
  selector: 'pxa-pending-items-list-item',
  imports: [OrvoIcon, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (pendingItems() ?? 0; as count) {
      <span data-automation="pending-items">
        <orvo-icon name="time-outline" aria-hidden="true" />
        {{ 'mobile.workflow.waitingForApproval' | transloco: { count } }}
      </span>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    span {
      display: flex;
      align-items: center;
      gap: var(--orvo_sys_space_s);
      padding: var(--orvo_sys_space_m);
      border-radius: var(--orvo_sys_radius_m);
      background: var(--orvo_sys_color_warning_soft);
      color: var(--orvo_sys_color_warning_text);
      font-weight: 500;
    }
  `,
})
export class PendingItemsListItemComponent {
  /**
   * Stays undefined until a parent binds it, so the number may arrive late without an error.
   */
  readonly pendingItems = input<number | null>();
}
