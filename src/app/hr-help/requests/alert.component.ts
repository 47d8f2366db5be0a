import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { ShownTexts } from '../../core/text/shown-texts';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';

/** What the help desk has to say about something that was sent. */
@Component({
  selector: 'hrsd-alert',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-sheet padded [sheetTitle]="alertTitleKey() | transloco">
      <div pxaOuterLinks data-automation="hrsd-alert-message" [innerHTML]="getAlertMessage() | pxaSanitizeHtml"></div>
    </pxa-sheet>
  `,
})
export class HrsdAlertComponent {
  private readonly texts = inject(ShownTexts);

  readonly alertTitleKey = input.required<string>();
  /** May be markup. */
  readonly successMessage = input<string | null>();
  readonly fallbackMessageKey = input.required<string>();

  getAlertMessage(): string {
    const message = this.successMessage();
    return message?.trim() ? message : this.texts.translate(this.fallbackMessageKey());
  }
}
