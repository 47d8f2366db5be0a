import { ChangeDetectionStrategy, Component } from '@angular/core';
import { EMPTY_ILLUSTRATION } from './empty-illustration';

/** Beside the list, until one of its items is chosen. */
@Component({
  selector: 'pxa-inbox-nothing-chosen',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<img alt="" aria-hidden="true" [src]="illustration" />',
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: center;
      min-height: 60vh;
    }
    img {
      width: 15rem;
    }
  `,
})
export class InboxNothingChosenComponent {
  protected readonly illustration = EMPTY_ILLUSTRATION;
}
