/*
 * Draws a button with the name of the time-off product on show, and only while `TimeOffService`
 * reports more than one offer. The service hands over a translation key, which the template
 * translates. A click changes nothing here: it dispatches `ShowTimeProductSelector`, and a new
 * choice comes back from the store through `choiceLabel$`.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { OrvoIcon } from '../../../../ds/orvo-icon';
import { TimeOffService } from '../products/time-off.service';
import { ShowTimeProductSelector } from './time-off-hub.effects';

/** Names the product on show to whoever has two, and leads to the other one. */
@Component({
  selector: 'time-product-selector',
  imports: [OrvoIcon, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (showTimeProductHeader()) {
      <button type="button" aria-haspopup="dialog" (click)="showTimeProductSelector()">
        {{ label() ? (label() | transloco) : ('mobile.time.selectAnOption' | transloco) }}
        <orvo-icon name="chevron-down" aria-hidden="true" />
      </button>
    }
  `,
  styles: `
    button {
      display: flex;
      align-items: center;
      gap: var(--orvo_sys_space_xs);
      min-height: var(--orvo_sys_touch_target);
      padding: 0 var(--orvo_sys_page_side);
      border: 0;
      background: none;
      color: inherit;
      font: var(--orvo_sys_type_label);
      cursor: pointer;
    }
  `,
})
export class TimeProductSelectorComponent {
  private readonly store = inject(Store);
  private readonly products = inject(TimeOffService);

  /**
   * Undefined until the service has first answered, which the template takes as false: no button
   * yet.
   */
  protected readonly showTimeProductHeader = toSignal(this.products.hasMultipleTimeProducts());
  /**
   * Empty while several products are on offer and none is chosen; the template then shows the
   * prompt to select one.
   */
  protected readonly label = toSignal(this.products.choiceLabel$);

  protected showTimeProductSelector(): void {
    this.store.dispatch(ShowTimeProductSelector());
  }
}
