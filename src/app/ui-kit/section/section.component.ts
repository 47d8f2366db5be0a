import { ChangeDetectionStrategy, Component } from '@angular/core';

/** A section of a page: a heading followed by cards, lists or a spinner. */
@Component({
  selector: 'pxa-section',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<ng-content />',
  styles: `
    :host {
      display: block;
      margin-block: var(--orvo_sys_space_s) var(--orvo_sys_space_xl);
    }
  `,
})
export class SectionComponent {}
