/*
 * Puts one of four pictures above a text, inside the design system's illustrative message. The
 * parent picks the picture by name and passes the text ready to show.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { OrvoIllustrativeMessage } from '../../../ds/orvo-illustrative-message';

/** A picture with a text, for what is empty or has gone wrong. */
@Component({
  selector: 'pxa-error-message',
  imports: [OrvoIllustrativeMessage],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <orvo-illustrative-message orientation="vertical">
      <figure slot="illustration" role="presentation">
        <img width="128" height="128" [src]="'/assets/icons/' + iconVisualApp() + '-128.svg'" [alt]="iconVisualApp()" />
      </figure>
      {{ illustrationData() }}
    </orvo-illustrative-message>
  `,
  styles: `
    figure {
      margin: 0;
    }
  `,
})
export class ErrorMessageComponent {
  /**
   * Serves as both file name and alt text: 'empty' loads /assets/icons/empty-128.svg. A new name
   * in this union needs an icon file to match.
   */
  readonly iconVisualApp = input.required<'empty' | 'error' | 'success' | 'warning'>();
  readonly illustrationData = input('Sample text to be displayed here');
}
