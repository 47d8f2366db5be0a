import { ChangeDetectionStrategy, Component } from '@angular/core';

/**
 * Rows that belong together, in one card. No rows of Ionic: a thousand of them make a cheap phone stutter.
 *
 *     <pxa-section-heading [label]="group.name" />
 *     <ul pxaRows>
 *       <li><button pxaRow type="button" (click)="open(item)">
 *         {{ item.name }} <span rowValue>{{ item.day | pxaDate }}</span> <span rowLine>{{ item.place }}</span>
 *       </button></li>
 *     </ul>
 */
@Component({
  // an attribute, so that a list is a real one
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'ul[pxaRows]',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<ng-content />',
  styles: `
    :host {
      display: block;
      overflow: hidden;
      margin: var(--orvo_sys_space_s) var(--orvo_sys_page_side) 0;
      padding: 0;
      border-radius: var(--orvo_sys_radius_l);
      background: var(--orvo_sys_color_surface);
      box-shadow: var(--orvo_sys_elevation_low);
      list-style: none;
      /* what changes in one group concerns no other */
      contain: content;
    }
    :host-context(ion-card) {
      margin: 0;
      box-shadow: none;
    }
    :host ::ng-deep > li + li {
      position: relative;
    }
    /* takes no room: the row may stand beside others in its item */
    :host ::ng-deep > li + li::before {
      position: absolute;
      inset-block-start: 0;
      inset-inline: var(--orvo_sys_space_l) 0;
      border-top: 1px solid var(--orvo_sys_color_divider);
      content: '';
    }
    @media (forced-colors: active) {
      :host {
        border: 1px solid;
      }
    }
  `,
})
export class RowsComponent {}
