import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { OpenUrlWindowService } from '../../core/browser/open-url-window.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { PayInsight } from './pay-statements.model';

/** The notes of the payroll office on one statement. Their links lead out of the app. */
@Component({
  selector: 'pxa-pay-insights-modal',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-sheet padded [sheetTitle]="'mobile.pay.payInsights' | transloco">
      @for (insight of insights(); track $index) {
        <section>
          <h2 class="lum-body-2">{{ insight.title }}</h2>
          <!-- the links inside are what can be tapped, and a keyboard reaches them -->
          <!-- eslint-disable-next-line @angular-eslint/template/click-events-have-key-events, @angular-eslint/template/interactive-supports-focus -->
          <div
            class="insight-message"
            [innerHTML]="insight.message | pxaSanitizeHtml"
            (click)="followLink($event)"
          ></div>
        </section>
      }
    </pxa-sheet>
  `,
  styles: `
    h2 {
      margin: 0;
      font: var(--orvo_sys_type_heading);
    }
    section {
      margin-block-end: var(--orvo_sys_space_xl);
    }
  `,
})
export class PayInsightsModalComponent {
  private readonly opener = inject(OpenUrlWindowService);

  readonly insights = input<readonly PayInsight[]>([]);

  protected followLink(event: Event): void {
    const address = (event.target as Element).closest('a')?.getAttribute('href') ?? '';
    if (/^http/i.test(address)) this.opener.openInSystemBrowser(address);
    else if (address.startsWith('mailto')) this.opener.openMailTo(address);
    else return;
    event.preventDefault();
  }
}
