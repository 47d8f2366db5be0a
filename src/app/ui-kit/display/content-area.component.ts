import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Keeps forms and long texts readable on wide screens. */
@Component({
  selector: 'pxa-content-area',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<ng-content />',
  styles: `
    :host {
      display: block;
      max-width: 700px;
      margin-inline: auto;
    }
  `,
})
export class ContentAreaComponent {}
