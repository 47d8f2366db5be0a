/*
 * Slides projected content up over its container and down again, steered by `isExpanded` alone.
 * The content stays in the DOM while the drawer is closed, so `inert` and the hidden visibility
 * keep focus out of it.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { animationsAreOff } from '../animations';

/** Covers the container that it stands in, for a task that takes a form's place for a while. */
@Component({
  selector: 'pxa-drawer',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'pxa-drawer', '[class.noop-animation]': 'isStill' },
  template: `<div [class.expanded]="isExpanded()" [attr.inert]="isExpanded() ? null : ''"><ng-content /></div>`,
  styles: `
    div {
      position: absolute;
      inset: 0;
      z-index: 400000;
      overflow: hidden;
      background: var(--orvo_sys_color_surface);
      transform: translateY(100%);
      visibility: hidden;
      transition:
        transform 225ms cubic-bezier(0.4, 0, 0.2, 1),
        visibility 225ms;
    }
    .expanded {
      transform: none;
      visibility: visible;
    }
    :host(.noop-animation) div {
      transition: none;
    }
  `,
})
export class DrawerComponent {
  readonly isExpanded = input(false);
  /**
   * Read once, when the drawer is created; true removes the transition, so the drawer opens and
   * closes at once.
   */
  protected readonly isStill = animationsAreOff();
}
