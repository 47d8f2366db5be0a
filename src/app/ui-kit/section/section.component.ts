import { ChangeDetectionStrategy, Component } from '@angular/core';

/** A section of a page: a heading followed by cards, lists or a spinner. */
@Component({
  selector: 'pxa-section',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<ng-content />',
  styles: `
    :host {
      display: block;
      margin-block: 8px 24px;
    }
  `,
})
export class SectionComponent {}
