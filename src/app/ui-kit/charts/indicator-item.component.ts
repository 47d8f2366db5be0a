/*
 * Shows a heading and, below it, the projected content, an error message or a spinner, depending
 * on the state of the data.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { ListPlaceholderComponent } from '../list/list-placeholder.component';
import { ListSpinnerComponent } from '../list/list-spinner.component';

/** One indicator under its name. Its content shows once the data are there. */
@Component({
  selector: 'pxa-indicator-item',
  imports: [ListPlaceholderComponent, ListSpinnerComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h2>{{ name() }}</h2>
    @switch (dataState()) {
      @case ('success') {
        <ng-content />
      }
      @case ('error') {
        <pxa-list-placeholder role="alert">{{ 'mobile.error.landingErrorMessage' | transloco }}</pxa-list-placeholder>
      }
      @default {
        <pxa-list-spinner />
      }
    }
  `,
  styles: `
    :host {
      display: block;
    }
    h2 {
      margin: 0;
      padding: var(--orvo_sys_space_l);
      font: var(--orvo_sys_type_heading);
    }
  `,
})
export class IndicatorItemComponent {
  readonly name = input<string | null>();
  /**
   * Null, undefined and unknown texts end in the spinner, as 'initial' and 'fetching' do. The
   * intersection with {} admits any string while editors still suggest the four listed ones. The
   * parent creates the projected content even while it isn't shown.
   */
  readonly dataState = input<'initial' | 'fetching' | 'success' | 'error' | (string & {}) | null>();
}
