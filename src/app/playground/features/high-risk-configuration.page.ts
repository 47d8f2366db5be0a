/*
 * Reads a number of seconds from a text field and writes it to the service that holds the
 * high-risk timing, or puts that service back to its default. The field starts empty and does not
 * show the value in force.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormControl } from '@angular/forms';
import { HighRiskFeatureConfigurationService } from '../../auth/reauthentication/high-risk-feature-configuration.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';

/** Sets for how long a sign-in is fresh enough for what is at risk, until the app starts anew. */
@Component({
  selector: 'pxa-high-risk-configuration-page',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <form (submit)="setValue(); $event.preventDefault()">
      <pxa-form-item>
        <orvo-input-container block>
          <orvo-label>Time value in seconds *</orvo-label>
          <orvo-input inputmode="numeric" [formControl]="seconds" />
        </orvo-input-container>
      </pxa-form-item>
      <orvo-button expand (click)="setValue()">Set Value</orvo-button>
      <orvo-button expand emphasis="mid" (click)="reset()">Reset to Default</orvo-button>
    </form>
  `,
  styles: `
    form {
      display: grid;
      gap: var(--orvo_sys_space_m);
      max-width: var(--orvo_sys_width_form);
      margin-inline: auto;
    }
  `,
})
export class HighRiskConfigurationPage {
  private readonly timing = inject(HighRiskFeatureConfigurationService);

  /**
   * Non-nullable, so a reset brings back the empty text and not null, and parseInt is given a
   * string each time.
   */
  protected readonly seconds = new FormControl('', { nonNullable: true });

  protected setValue(): void {
    const seconds = parseInt(this.seconds.value, 10);
    // An empty field or 'abc' gives NaN and '0' gives 0; these count as false and leave the
    // setting as it was. Text after the digits is dropped, so '90s' sets 90.
    if (seconds) this.timing.highRiskTimeToAuthRequiredInSeconds = seconds;
  }

  /**
   * Clears the field as well, which would otherwise still show a number that no longer applies.
   */
  protected reset(): void {
    this.seconds.reset();
    this.timing.reset();
  }
}
