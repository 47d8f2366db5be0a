import { ChangeDetectionStrategy, Component, effect, inject, linkedSignal, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslocoService } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../core/browser/page-title.service';
import { formatDate } from '../../core/dates/date-format';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { ModalController } from '../../core/overlays/modal-controller';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { RefresherEvent } from '../../ui-kit/hub/hub.component';
import { RefreshCompletion } from '../../ui-kit/hub/refresh-completion.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { payActions } from './pay-statements.actions';
import { PayStatement, StatementViewType } from './pay-statements.model';
import { getPayStatementById, getPayStatementDetailsError } from './pay-statements.selectors';
import { StatementDetailContentComponent } from './statement-detail-content.component';

/** One pay: what it was made of, and the year up to it. */
@Component({
  selector: 'pxa-pay-statement-details',
  imports: [IonButton, IonButtons, IonTitle, IonToolbar, StatementDetailContentComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  templateUrl: './pay-statement-details.page.html',
  styles: `
    ion-buttons orvo-icon {
      --orvo_sys_color_icon: currentColor;
    }
  `,
})
export class PayStatementDetailsPage {
  private readonly store = inject(Store);
  private readonly modals = inject(ModalController);
  private readonly overlays = inject(OverlayOpener);
  private readonly refreshes = inject(RefreshCompletion);
  private readonly params = inject(ActivatedRoute).snapshot.paramMap;
  private readonly key = { coid: this.params.get('coid') ?? '', payId: this.params.get('id') ?? '' };

  protected readonly detailsConfig = [
    { view: StatementViewType.CURRENT, header: 'pellix.CurrentPay' },
    { view: StatementViewType.YTD, header: 'mobile.pay.yearToDate' },
  ];
  protected readonly selectedViewIndex = signal(0);
  /** Stays on the screen when the list beneath is loaded anew, without its older pages or with a corrected statement. */
  protected readonly statement = linkedSignal<PayStatement | undefined, PayStatement | undefined>({
    source: this.store.selectSignal(getPayStatementById(this.key)),
    computation: (statement, before) =>
      statement?.details || !before?.value
        ? statement
        : before.value.details
          ? before.value
          : (statement ?? before.value),
  });
  protected readonly error = this.store.selectSignal(getPayStatementDetailsError(this.key));
  protected readonly canRefresh = toSignal(inject(FeatureFlagsService).isOn(flag.PAY_STATEMENT_PULL_REFRESH_ENABLED));

  constructor() {
    const title = inject(PageTitleService);
    const texts = inject(TranslocoService);
    const pageName = toSignal(texts.selectTranslate<string>('mobile.pay.payStatementDetail'));
    effect(() => {
      const date = formatDate(this.statement()?.payDate, texts.getActiveLang());
      title.setTitle([date, pageName()].filter(Boolean).join(' | '));
    });
  }

  protected loadDetails(): void {
    this.store.dispatch(payActions.loadPayStatementDetails({ payload: this.key }));
  }

  protected doRefresh(event: RefresherEvent): void {
    this.refreshes.run(event, payActions.refreshPayStatementDetails({ payload: this.key }), {
      success: [payActions.refreshPayStatementDetailsSuccess],
      failure: [payActions.loadPayStatementDetailsFail],
    });
  }

  protected viewPdf(): Promise<void> {
    return this.overlays.open(async () => {
      const { PayStatementPdfModalComponent } = await import('./pay-statement-pdf-modal.component');
      return this.modals.create({
        component: PayStatementPdfModalComponent,
        componentProps: this.key,
        cssClass: 'fullscreen-modal',
      });
    });
  }
}
