/*
 * Shows the choice between electronic and paper year-end forms and lets the employee change it.
 * Settings, pending requests and progress come from the store; `hasConsent` is derived from the
 * settings and the country, and decides on the sentence and the button. A tap dispatches
 * `ToggleElectronicConsent` and changes nothing locally, so the display moves only when the store
 * does. The heading's action opens the agreement in a modal.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCard } from '@ionic/angular/ion-card';
import { Store } from '@ngrx/store';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { PendingItemsListItemComponent } from '../../ui-kit/changes/pending-items-list-item.component';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { hasConsented } from './year-end.model';
import {
  ToggleElectronicConsent,
  getElectronicConsentPendingRequests,
  getElectronicConsentSettings,
  getIsElectronicConsentChanging,
  getTaxFormsSummaryLoading,
} from './year-end.state';

/**
 * `wantsPaper` and `wantsElectronic` name the change on offer, not the present state: with consent
 * given, the paper text is shown.
 */
const W2 = {
  title: 'mobile.tax.w2',
  view: 'mobile.tax.w2ElectronicConsentView',
  forms: 'mobile.pay.keyword.w_2',
  wantsPaper: 'mobile.tax.w2RequestPaperVersion',
  wantsElectronic: 'mobile.tax.w2RequestElectronicVersion',
};
const T4 = {
  title: 'mobile.tax.t4',
  view: 'mobile.tax.t4ElectronicConsentView',
  forms: 'mobile.pay.keyword.t4',
  wantsPaper: 'mobile.tax.t4RequestPaperVersion',
  wantsElectronic: 'mobile.tax.t4RequestElectronicVersion',
};

/** The choice between year-end forms on the screen and on paper. */
@Component({
  selector: 'pxa-electronic-consent',
  imports: [IonButton, IonCard, PendingItemsListItemComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-section>
      <pxa-section-heading [label]="texts().title | transloco" [actions]="headingActions()" />
      @if (loading()) {
        <pxa-list-spinner wrapInCard rows="2" />
      } @else if (settings()) {
        <ion-card>
          <pxa-pending-items-list-item [pendingItems]="pendingRequests()" />
          <p data-automation="year-end-consent-agreement">
            {{ (hasConsent() ? texts().wantsPaper : texts().wantsElectronic) | transloco }}
          </p>
          <ion-button
            fill="outline"
            shape="round"
            data-automation="toggle-paperless"
            [disabled]="isChanging()"
            [attr.aria-label]="(button() | transloco) + ' ' + (texts().forms | transloco)"
            (click)="toggleGoPaperless()"
            >{{ button() | transloco }}</ion-button
          >
        </ion-card>
      }
    </pxa-section>
  `,
  styles: `
    ion-card {
      padding: var(--orvo_sys_space_l);
    }
    p {
      margin: 0 0 var(--orvo_sys_space_m);
    }
    pxa-pending-items-list-item:not(:empty) {
      margin-bottom: var(--orvo_sys_space_m);
    }
  `,
})
export class ElectronicConsentComponent {
  private readonly store = inject(Store);
  private readonly overlays = inject(OverlayOpener);
  readonly countryCode = input.required<string>();

  protected readonly loading = this.store.selectSignal(getTaxFormsSummaryLoading);
  protected readonly pendingRequests = this.store.selectSignal(getElectronicConsentPendingRequests);
  /**
   * Disables the button while a change is under way, so that a second tap can't send another
   * toggle based on the same settings.
   */
  protected readonly isChanging = this.store.selectSignal(getIsElectronicConsentChanging);
  protected readonly settings = this.store.selectSignal(getElectronicConsentSettings);

  /**
   * The same rule as in the agreement modal, with W2 for every code but 'CAN', so that card and
   * modal speak of the same form.
   */
  protected readonly texts = computed(() => (this.countryCode() === 'CAN' ? T4 : W2));
  /**
   * An empty object stands in for settings that haven't come yet. The answer doesn't show then,
   * because the template draws the card only when there are settings.
   */
  protected readonly hasConsent = computed(() => hasConsented(this.settings() ?? {}, this.countryCode()));
  /**
   * Names what a tap will do: with consent the button offers to turn paperless off, without it to
   * turn it on.
   */
  protected readonly button = computed(() =>
    this.hasConsent() ? 'mobile.tax.turnOffPaperless' : 'pellix.GoPaperlessButton',
  );
  /**
   * Computed because the description depends on the country's texts. It doesn't depend on the
   * settings, so the agreement can be viewed while they load.
   */
  protected readonly headingActions = computed((): readonly PageAction[] => [
    {
      label: { translationKey: 'pellix.View' },
      description: { translationKey: this.texts().view },
      isPrimary: true,
      daKey: 'view-econsent-button',
      handler: () => void this.viewEConsent(),
    },
  ]);

  protected viewEConsent(): Promise<void> {
    // The modal's code is loaded only when asked for. It gets the country and picks its own
    // wording by it.
    return this.overlays.openModal(async () => ({
      component: (await import('./electronic-consent-agreement.modal')).ElectronicConsentAgreementModal,
      componentProps: { countryCode: this.countryCode() },
    }));
  }

  protected toggleGoPaperless(): void {
    const currentConsentSettings = this.settings();
    // Without settings there is no state to toggle from, so nothing is dispatched.
    if (!currentConsentSettings) return;
    // The payload holds the settings as they are now, not as they are wanted; turning them round
    // is left to whatever handles the action.
    this.store.dispatch(
      ToggleElectronicConsent({ payload: { currentConsentSettings, countryCode: this.countryCode() } }),
    );
  }
}
