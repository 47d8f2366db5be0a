import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonCard } from '@ionic/angular/ion-card';
import { Store } from '@ngrx/store';
import { CompanyDataFacade } from '../../core/employee-data/companies/company-data.facade';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { WithholdingFormRowsComponent } from './withholding-form-rows.component';
import { taxFormsActions } from './withholding.actions';
import { TypeOfTax, isFederal } from './withholding.model';
import {
  getActiveWithholdingFormsByTypeOfTax,
  getActiveWithholdingFormsLoading,
  getAreWithholdingFormsThere,
  getNonActiveWithholdingFormsByTypeOfTax,
  getWithholdingFormsHistoryError,
  hasCurrentStateOrProvincialForms,
} from './withholding.selectors';

/** The forms of one kind of tax: what is in force, what was, and the way to a new one. */
@Component({
  selector: 'pxa-withholding-forms-history',
  imports: [IonCard, UiKitSharedModule, WithholdingFormRowsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (part of parts(); track part.title) {
      <pxa-section>
        <pxa-section-heading [label]="part.title | transloco" [actions]="part.actions" />
        @if (error()) {
          <ion-card>
            <pxa-list-placeholder showRetry [error]="error()" (retry)="retry()">{{
              'mobile.tax.formsDidntLoad' | transloco
            }}</pxa-list-placeholder>
          </ion-card>
        } @else if (part.forms.length > 0) {
          <pxa-withholding-form-rows [forms]="part.forms" />
        } @else if (loading()) {
          <pxa-list-spinner wrapInCard rows="2" />
        } @else {
          <ion-card>
            <pxa-list-placeholder kind="empty">{{
              'mobile.tax.noForms' | transloco: { kind: (part.kind | transloco) }
            }}</pxa-list-placeholder>
          </ion-card>
        }
      </pxa-section>
    }
  `,
})
export class WithholdingFormsHistoryComponent {
  private readonly store = inject(Store);
  private readonly overlays = inject(OverlayOpener);
  private readonly countryCode = toSignal(inject(CompanyDataFacade).getHomeCompanyCountryCode());
  readonly typeOfTax = input.required<TypeOfTax>();

  protected readonly error = this.store.selectSignal(getWithholdingFormsHistoryError);
  private readonly isLoading = this.store.selectSignal(getActiveWithholdingFormsLoading);
  private readonly areThere = this.store.selectSignal(getAreWithholdingFormsThere);
  /** Nothing has come before the first load begins, either. */
  protected readonly loading = computed(() => this.isLoading() || !this.areThere());
  private readonly hasLocalForms = this.store.selectSignal(hasCurrentStateOrProvincialForms);
  private readonly mayCreate = toSignal(inject(FeatureFlagsService).isOn(flag.CORE_MYSELF_WITHHOLDING_FORMS_CREATE));

  private readonly active = computed(() =>
    this.store.selectSignal(getActiveWithholdingFormsByTypeOfTax({ typeOfTax: this.typeOfTax() })),
  );
  private readonly nonActive = computed(() =>
    this.store.selectSignal(getNonActiveWithholdingFormsByTypeOfTax({ typeOfTax: this.typeOfTax() })),
  );
  private readonly canUpdate = computed(
    () => !!this.mayCreate() && (isFederal(this.typeOfTax()) || this.hasLocalForms()),
  );
  private readonly update = computed((): PageAction => ({
    label: { translationKey: isFederal(this.typeOfTax()) ? 'pellix.Update' : 'mobile.tax.addUpdate' },
    isPrimary: true,
    daKey: 'update-withholding-form',
    handler: () => void this.openUpdate(),
  }));

  protected readonly parts = computed(() => [
    {
      title: this.active()().length === 1 ? 'mobile.tax.currentForm' : 'mobile.tax.currentForms',
      kind: 'pellix.Current',
      forms: this.active()(),
      actions: this.canUpdate() ? [this.update()] : [],
    },
    { title: 'pellix.History', kind: 'mobile.tax.historical', forms: this.nonActive()(), actions: [] },
  ]);

  protected retry(): void {
    const countryCode = this.countryCode();
    if (countryCode) this.store.dispatch(taxFormsActions.loadWithholdingFormsHistory({ countryCode }));
  }

  private openUpdate(): Promise<void> {
    return this.overlays.openModal(async () => ({
      component: (await import('./withholding-form-update.modal')).WithholdingFormUpdateModal,
      componentProps: { typeOfTax: this.typeOfTax() },
      backdropDismiss: false,
      cssClass: 'fullscreen-modal',
    }));
  }
}
