/*
 * Shows a preview of the year-end forms from the store under a title that fits the country, with a
 * button to the full list. Forms that are there win over the other states, so they stay visible
 * while a later load runs or fails; without them come the error, the spinner and the empty text,
 * in that order. The component starts no load by itself: it dispatches one only when the user
 * retries after an error.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCard } from '@ionic/angular/ion-card';
import { Store } from '@ngrx/store';
import { NavigationService } from '../../core/navigation/navigation.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { YEAR_END_PAGE_CANADA, YEAR_END_PAGE_USA } from '../pay.pages';
import { YearEndFormRowsComponent } from './year-end-form-rows.component';
import {
  LoadYearEndTaxForms,
  getTaxFormsSummaryLoading,
  getYearEndFormsError,
  getYearEndFormsPreview,
  getYearEndFormsTotal,
} from './year-end.state';

/** The newest year-end forms, and the way to the others. */
@Component({
  selector: 'pxa-taxes-year-end-forms-summary',
  imports: [IonButton, IonCard, UiKitSharedModule, YearEndFormRowsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-section>
      <pxa-section-heading [label]="title() | transloco" />
      @if (forms().length > 0) {
        <pxa-year-end-form-rows [forms]="forms()" />
      } @else if (error()) {
        <ion-card>
          <pxa-list-placeholder showRetry [error]="error()" (retry)="load()">{{
            'mobile.tax.formsDidntLoad' | transloco
          }}</pxa-list-placeholder>
        </ion-card>
      } @else if (loading()) {
        <pxa-list-spinner wrapInCard />
      } @else {
        <ion-card>
          <pxa-list-placeholder kind="empty">{{
            'mobile.tax.noFormsAvailable' | transloco: { formsTitle: (title() | transloco) }
          }}</pxa-list-placeholder>
        </ion-card>
      }
      @if (!loading() && total() > forms().length) {
        <ion-button
          fill="clear"
          shape="round"
          color="secondary"
          role="link"
          data-automation="view-all-year-end-forms"
          [attr.aria-label]="viewAllLabel() | transloco"
          (click)="viewAll()"
          >{{ 'pellix.ViewAll' | transloco }}</ion-button
        >
      }
    </pxa-section>
  `,
  styleUrl: './summary-card.css',
})
export class YearEndFormsSummaryComponent {
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  /**
   * Any code but USA gets the titles and the page of the Canadian slips.
   */
  readonly countryCode = input.required<string>();

  protected readonly forms = this.store.selectSignal(getYearEndFormsPreview);
  /**
   * Compared with the length of the preview to decide on the button: with 3 forms shown, a total
   * of 5 brings it up and a total of 3 does not. It is held back while loading.
   */
  protected readonly total = this.store.selectSignal(getYearEndFormsTotal);
  protected readonly loading = this.store.selectSignal(getTaxFormsSummaryLoading);
  protected readonly error = this.store.selectSignal(getYearEndFormsError);

  private readonly isUsa = computed(() => this.countryCode() === 'USA');
  /**
   * Gives the key of a text, not the text: the template translates it, also for use inside the
   * sentence that tells of an empty list.
   */
  protected readonly title = computed(() => (this.isUsa() ? 'mobile.tax.titleW2' : 'pellix.YearEndSlips'));
  protected readonly viewAllLabel = computed(() =>
    this.isUsa() ? 'mobile.tax.viewAllYearEndForms' : 'mobile.tax.viewAllYearEndSlips',
  );

  protected load(): void {
    // The country is read at the time of the retry, so a changed input is respected.
    this.store.dispatch(LoadYearEndTaxForms({ payload: this.countryCode() }));
  }

  protected viewAll(): void {
    this.navigation.forward(this.isUsa() ? YEAR_END_PAGE_USA : YEAR_END_PAGE_CANADA);
  }
}
