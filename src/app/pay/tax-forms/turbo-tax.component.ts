import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCard } from '@ionic/angular/ion-card';
import { OpenUrlWindowService } from '../../core/browser/open-url-window.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';

/** The way to the partner with whom people prepare their tax return. */
@Component({
  selector: 'pxa-turbo-tax',
  imports: [IonButton, IonCard, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-section>
      <pxa-section-heading [label]="'mobile.tax.turboTax' | transloco" />
      <ion-card>
        <img src="./assets/images/turbotax-logo.png" alt="turbotax_logo" width="48" height="48" />
        <p>{{ 'mobile.tax.turboTaxMessage' | transloco }}</p>
        <ion-button
          fill="outline"
          shape="round"
          role="link"
          [attr.aria-label]="'mobile.tax.turboTaxLinkMessage' | transloco"
          (click)="openTurboTax()"
        >
          {{ 'mobile.tax.goTurbo' | transloco }}
          <orvo-icon slot="end" name="open-outline" aria-hidden="true" />
        </ion-button>
      </ion-card>
    </pxa-section>
  `,
  styles: `
    ion-card {
      padding: var(--orvo_sys_space_l);
    }
    p {
      margin: var(--orvo_sys_space_s) 0 var(--orvo_sys_space_m);
    }
    orvo-icon {
      --orvo_sys_color_icon: currentColor;
      margin-inline-start: var(--orvo_sys_space_s);
    }
  `,
})
export class TurboTaxComponent {
  private readonly windows = inject(OpenUrlWindowService);
  readonly turboTaxLink = input<string | null>();

  protected openTurboTax(): void {
    this.windows.open(this.turboTaxLink(), { external: true });
  }
}
