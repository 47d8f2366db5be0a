/*
 * Renders one fixed piece of markup five times through innerHTML, so that the results can be
 * compared card by card. The first card binds the string directly and leaves it to Angular's own
 * sanitizing. The other four pass it through pxaSanitizeHtml: without an argument, with a
 * configuration object, or with one of two named presets.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { SanitizerConfiguration } from '../../ui-kit/pipes/markup.pipes';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { DocLayoutComponent, ExampleCardComponent } from '../components/doc-layout.component';

/** The same markup, as each setting of the sanitizer leaves it. */
@Component({
  selector: 'pxa-html-sanitization-demo-page',
  imports: [DocLayoutComponent, ExampleCardComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-doc-layout>
      <pxa-example-card heading="No sanitizer: only what the platform does by itself">
        <p [innerHTML]="content"></p>
      </pxa-example-card>
      <pxa-example-card heading="Default set up (see ui-kit/pipes/markup.pipes.ts)">
        <p [innerHTML]="content | pxaSanitizeHtml"></p>
      </pxa-example-card>
      <pxa-example-card heading="Custom setup, strong, h2 tags and their styles allowed">
        <p [innerHTML]="content | pxaSanitizeHtml: customConfig"></p>
      </pxa-example-card>
      <pxa-example-card heading="No style setup">
        <p [innerHTML]="content | pxaSanitizeHtml: 'NO_STYLES'"></p>
      </pxa-example-card>
      <pxa-example-card heading="No html setup, just pure text">
        <p [innerHTML]="content | pxaSanitizeHtml: 'NO_HTML'"></p>
      </pxa-example-card>
    </pxa-doc-layout>
  `,
})
export class HtmlSanitizationDemoPage {
  /**
   * Holds what the settings can treat differently: inline styles on h2, strong and em, plain tags
   * such as u and ul, and a script whose effect would be a changed document title.
   */
  protected readonly content = `
    <h2 style="color: #005151">Open enrollment</h2>
    <strong style="color: #b8405e">Ends on Friday.</strong>
    <em style="background: #e6eeee">Choose a plan</em>, or <u>keep the one that you have</u>.
    <ul><li>Health</li><li>Dental</li></ul>
    <script>document.title = 'never'</script>
  `;
  /**
   * Attributes are listed per tag, so style has to be named for strong and for h2. The em of the
   * sample has a style too, but stands in neither list.
   */
  protected readonly customConfig: SanitizerConfiguration = {
    allowedTags: ['strong', 'h2'],
    allowedAttributes: { strong: ['style'], h2: ['style'] },
  };
}
