import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Panels that unfold, one below the other. */
@Component({
  selector: 'pxa-accordion',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<ng-content />',
  styles: `
    :host {
      display: block;
    }
  `,
})
export class AccordionComponent {}
