import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCard } from '@ionic/angular/ion-card';
import { Store } from '@ngrx/store';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { WithholdingFormRowsComponent } from './withholding-form-rows.component';
import { NavigateToWithholdingForms, taxFormsActions } from './withholding.actions';
import {
  getActiveWithholdingForms,
  getActiveWithholdingFormsLoading,
  getAreWithholdingFormsThere,
  getCurrentWithholdingFormsError,
  getWithholdingFormsHistory,
  getWithholdingFormsHistoryError,
} from './withholding.selectors';

/** The withholding forms in force, and the way to the others. */
@Component({
  selector: 'pxa-taxes-withholding-forms-summary',
  imports: [IonButton, IonCard, UiKitSharedModule, WithholdingFormRowsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-section>
      <pxa-section-heading [label]="title() | transloco" />
      @if (loading()) {
        <pxa-list-spinner wrapInCard />
      } @else if (error()) {
        <ion-card>
          <pxa-list-placeholder showRetry [error]="error()" (retry)="retry()">{{
            'mobile.tax.formsDidntLoad' | transloco
          }}</pxa-list-placeholder>
        </ion-card>
      } @else if (forms().length > 0) {
        <pxa-withholding-form-rows [forms]="forms()" />
      } @else {
        <ion-card>
          <pxa-list-placeholder kind="empty">{{
            'mobile.tax.noFormsAvailable' | transloco: { formsTitle: (title() | transloco) }
          }}</pxa-list-placeholder>
        </ion-card>
      }
      @if (!loading() && (mayCreate() || history().length > forms().length)) {
        <ion-button
          fill="clear"
          shape="round"
          color="secondary"
          role="link"
          data-automation="view-all-withholding-forms"
          [attr.aria-label]="viewAllLabel() | transloco"
          (click)="viewAll()"
          >{{ 'pellix.ViewAll' | transloco }}</ion-button
        >
      }
    </pxa-section>
  `,
  styleUrl: './summary-card.css',
})
export class WithholdingFormsSummaryComponent {
  private readonly store = inject(Store);
  readonly countryCode = input.required<string>();

  protected readonly forms = this.store.selectSignal(getActiveWithholdingForms);
  protected readonly history = this.store.selectSignal(getWithholdingFormsHistory);
  protected readonly mayCreate = toSignal(inject(FeatureFlagsService).isOn(flag.CORE_MYSELF_TAX_FORMS_CREATE));
  private readonly currentError = this.store.selectSignal(getCurrentWithholdingFormsError);
  private readonly historyError = this.store.selectSignal(getWithholdingFormsHistoryError);
  private readonly isLoading = this.store.selectSignal(getActiveWithholdingFormsLoading);
  private readonly areThere = this.store.selectSignal(getAreWithholdingFormsThere);
  protected readonly error = computed(() => this.currentError() ?? this.historyError());
  /** Nothing has come before the first load begins, either. */
  protected readonly loading = computed(() => this.isLoading() || (!this.areThere() && !this.error()));

  private readonly isUsa = computed(() => this.countryCode() === 'USA');
  protected readonly title = computed(() => (this.isUsa() ? 'mobile.tax.titleW4' : 'pellix.PersonalTaxCredits'));
  protected readonly viewAllLabel = computed(() =>
    this.isUsa() ? 'mobile.tax.viewAllWithholdingForms' : 'mobile.tax.viewAllPersonalTaxCreditForms',
  );

  /** Only what has failed. */
  protected retry(): void {
    const countryCode = this.countryCode();
    const [hasNoCurrent, hasNoHistory] = [this.currentError(), this.historyError()];
    if (hasNoCurrent) {
      this.store.dispatch(taxFormsActions.loadCurrentlyActiveWithholdingForms({ payload: countryCode }));
    }
    if (hasNoHistory) this.store.dispatch(taxFormsActions.loadWithholdingFormsHistory({ countryCode }));
  }

  protected viewAll(): void {
    this.store.dispatch(NavigateToWithholdingForms());
  }
}
