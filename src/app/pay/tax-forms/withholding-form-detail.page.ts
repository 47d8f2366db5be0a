import { ChangeDetectionStrategy, Component, computed, effect, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../core/browser/page-title.service';
import { formatDate } from '../../core/dates/date-format';
import { formatMoney } from '../../core/numbers/money';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { activeLanguage } from '../../core/text/active-language';
import { ShownTexts } from '../../core/text/shown-texts';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { ValueRow } from '../../ui-kit/value-rows/value-rows.component';
import { homeCountry } from './home-country';
import { taxFormsActions } from './withholding.actions';
import { FORM_LABELS, defaultHrefOf, hasAllowances } from './withholding.model';
import {
  getAreWithholdingFormsThere,
  getWithholdingFormHistoryById,
  getWithholdingFormsHistoryError,
} from './withholding.selectors';

/** What the employee chose in one form. */
@Component({
  selector: 'pxa-withholding-form-detail',
  imports: [IonButton, IonButtons, IonCard, IonContent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar [defaultHref]="'/' + defaultHref()" [pageTitle]="formLabel() ? (formLabel()! | transloco) : ''">
      @if (form()?.formEngineRoute) {
        <ion-buttons slot="end">
          <ion-button
            data-automation="view-pdf"
            [attr.aria-label]="'mobile.pay.viewPdf.a11y' | transloco"
            (click)="viewPdf()"
          >
            <orvo-icon name="document-text-outline" aria-hidden="true" />
          </ion-button>
        </ion-buttons>
      }
    </pxa-app-bar>
    <ion-content class="lum-list">
      @if (form() && countryCode()) {
        <pxa-section>
          <pxa-section-heading [label]="form()!.formName" />
          <ion-card><pxa-value-rows [rows]="elections()" /></ion-card>
        </pxa-section>
      } @else if (error()) {
        <pxa-list-placeholder showRetry [error]="error()" (retry)="load()">{{
          'mobile.tax.formsDidntLoad' | transloco
        }}</pxa-list-placeholder>
      } @else if (areThere()) {
        <pxa-list-placeholder kind="not found">{{ 'mobile.common.serverError.404' | transloco }}</pxa-list-placeholder>
      } @else {
        <pxa-list-spinner wrapInCard rows="6" />
      }
    </ion-content>
  `,
  styles: `
    ion-buttons orvo-icon {
      --orvo_sys_color_icon: currentColor;
    }
  `,
})
export class WithholdingFormDetailPage {
  private readonly store = inject(Store);
  private readonly overlays = inject(OverlayOpener);
  private readonly texts = inject(ShownTexts);
  private readonly language = activeLanguage();
  private readonly formId = inject(ActivatedRoute).snapshot.paramMap.get('formId') ?? '';

  protected readonly countryCode = toSignal(homeCountry());
  protected readonly form = this.store.selectSignal(getWithholdingFormHistoryById({ formId: this.formId }));
  protected readonly error = this.store.selectSignal(getWithholdingFormsHistoryError);
  protected readonly areThere = this.store.selectSignal(getAreWithholdingFormsThere);
  protected readonly formLabel = computed(() => {
    const form = this.form();
    return form && FORM_LABELS[form.typeOfTax];
  });
  protected readonly defaultHref = computed(() => defaultHrefOf(this.form()));

  /** In the order of the paper form; what it doesn't ask for is left out. */
  protected readonly elections = computed((): readonly ValueRow[] => {
    const [form, language] = [this.form(), this.language()];
    if (!form) return [];
    const isUsa = this.countryCode() === 'USA';
    const row = (label: string, value: string | number | null | undefined): ValueRow => ({
      label: this.texts.translate(label),
      value: String(value ?? ''),
    });
    const money = (label: string, amount: number | null | undefined) =>
      typeof amount === 'number' ? [row(label, formatMoney(amount, language, isUsa ? 'USD' : 'CAD'))] : [];
    const yesOrNo = (label: string, is: boolean | null | undefined) =>
      row(label, this.texts.translate(is ? 'pellix.Yes' : 'pellix.No'));
    return [
      row('mobile.forms.submitted', formatDate(form.effectiveDate, language)),
      ...(isUsa
        ? [
            row('pellix.FilingStatus', form.filingStatusDescription),
            ...(hasAllowances(form) ? [row('pellix.Allowances', form.allowancesCount)] : []),
            ...money('pellix.ClaimedDependentsTotal', form.dependentAmount),
            ...money('pellix.OtherIncome', form.otherIncome),
            ...money('pellix.DeductionAmount', form.deductionAmount),
          ]
        : [
            ...money('pellix.TotalClaim', form.totalClaimAmount),
            form.useBasicPersonalAmount === null || form.useBasicPersonalAmount === undefined
              ? row('pellix.UseBasicPersonalAmt', '')
              : yesOrNo('pellix.UseBasicPersonalAmt', form.useBasicPersonalAmount),
          ]),
      ...money(isUsa ? 'pellix.AdditionalAmount' : 'pellix.AddtlTaxToBeDed', form.additionalAmount),
      yesOrNo('pellix.BlockTaxAmount', form.blockTaxAmount),
      yesOrNo('pellix.ExemptFromTax', form.exemptFromTax),
    ];
  });

  constructor() {
    const title = inject(PageTitleService);
    effect(() => title.setTitleByKey(this.formLabel() ?? 'mobile.tax.withholdingForm'));
  }

  protected load(): void {
    const countryCode = this.countryCode();
    if (countryCode) this.store.dispatch(taxFormsActions.loadWithholdingFormsHistory({ countryCode }));
  }

  protected viewPdf(): Promise<void> {
    return this.overlays.openModal(async () => {
      const { id, typeOfTax, formName: title } = this.form()!;
      return {
        component: (await import('./withholding-form-history-pdf.modal')).WithholdingFormHistoryPdfModal,
        componentProps: { id, typeOfTax, title },
        cssClass: 'fullscreen-modal',
      };
    });
  }
}
