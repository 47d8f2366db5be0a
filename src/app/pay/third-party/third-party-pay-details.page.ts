import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../core/browser/page-title.service';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { ModalController } from '../../core/overlays/modal-controller';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { DisclaimerComponent } from './disclaimer.component';
import { ThirdPartyPayDetailsContentComponent } from './third-party-pay-content';
import { ThirdPartyPaySummaryComponent } from './third-party-pay-summary.component';
import { selectThirdPartyStatementDetail, thirdPartyPayActions } from './third-party-pay.state';

/** One pay of an outside provider, and the year up to it. */
@Component({
  selector: 'pxa-third-party-pay-details',
  imports: [
    DisclaimerComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonToolbar,
    ThirdPartyPayDetailsContentComponent,
    ThirdPartyPaySummaryComponent,
    UiKitSharedModule,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/pay" [pageTitle]="'mobile.pay.thirdPartyPay.thirdPartyPayDetails' | transloco">
      <ion-buttons slot="end">
        <ion-button
          *pxaRequiredFlags="detailView"
          data-automation="view-pdf"
          [attr.aria-label]="'mobile.pay.viewPdf.a11y' | transloco"
          (click)="viewPdf()"
        >
          <orvo-icon name="document-text-outline" aria-hidden="true" />
        </ion-button>
      </ion-buttons>
      @if (canViewYtd()) {
        <ion-toolbar>
          <pxa-segment-tabs name="third-party-statement" [tabs]="detailsConfig" [(selected)]="selectedViewIndex" />
        </ion-toolbar>
      }
    </pxa-app-bar>
    <ion-content class="lum-list">
      <pxa-pay-disclaimer />
      @if (payStatement(); as statement) {
        <div fitsPanel [(pxaSwipeTrack)]="selectedViewIndex">
          <div pxaTabPanel="third-party-statement" [index]="0">
            <pxa-third-party-pay-details-content [statementDetail]="statement" />
          </div>
          @if (canViewYtd()) {
            <div pxaTabPanel="third-party-statement" [index]="1">
              <pxa-third-party-pay-summary
                [coId]="coid"
                [payStatement]="statement"
                [isShown]="selectedViewIndex() === 1"
              />
            </div>
          }
        </div>
      } @else if (detail().loading) {
        <pxa-list-spinner rows="6" wrapInCard />
      } @else {
        <pxa-list-placeholder showRetry [error]="detail().error" (retry)="load()" />
      }
    </ion-content>
  `,
  styles: `
    ion-buttons orvo-icon {
      --orvo_sys_color_icon: currentColor;
    }
  `,
})
export class ThirdPartyPayDetailsPage {
  private readonly store = inject(Store);
  private readonly modals = inject(ModalController);
  private readonly overlays = inject(OverlayOpener);
  private readonly params = inject(ActivatedRoute).snapshot.paramMap;
  protected readonly coid = this.params.get('coId') ?? '';
  protected readonly payId = this.params.get('payId') ?? '';

  protected readonly detailView = flag.CORE_MYSELF_PAY_THIRD_PARTY_PAY_DETAIL;
  protected readonly detailsConfig = [{ header: 'pellix.Details' }, { header: 'mobile.pay.yearToDate' }];
  protected readonly selectedViewIndex = signal(0);
  protected readonly canViewYtd = toSignal(
    inject(FeatureFlagsService).isOn(flag.CORE_MYSELF_PAY_THIRD_PARTY_PAY_DETAIL_YTD),
  );
  protected readonly detail = this.store.selectSignal(selectThirdPartyStatementDetail);
  /** Never somebody else's money: the store may still hold the statement that was open before. */
  protected readonly payStatement = computed(() => {
    const statement = this.detail().value;
    const isOwn = String(statement?.payId) === this.payId && statement?.coid === this.coid;
    return isOwn && statement.companyName ? statement : undefined;
  });

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.pay.thirdPartyPay.thirdPartyPayDetails');
  }

  protected load(): void {
    const payload = { coId: this.coid, payId: this.payId };
    this.store.dispatch(thirdPartyPayActions.loadThirdPartyStatementDetail({ payload }));
  }

  protected viewPdf(): Promise<void> {
    return this.overlays.open(async () => {
      const { ThirdPartyPayPdfModalComponent } = await import('./third-party-pay-pdf-modal.component');
      return this.modals.create({
        component: ThirdPartyPayPdfModalComponent,
        componentProps: { coid: this.coid, payId: this.payId },
        cssClass: 'fullscreen-modal',
      });
    });
  }
}
