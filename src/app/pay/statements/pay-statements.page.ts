/*
 * Shows the list of pay statements as a routed page under an app bar that leads back to the pay
 * page by default, leaving the loading and the list itself to others.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PageTitleService } from '../../core/browser/page-title.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { PayStatementsListComponent } from './pay-statements-list.component';

@Component({
  selector: 'pxa-pay-statements',
  imports: [IonContent, PayStatementsListComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/pay" [pageTitle]="'pellix.PayStatements' | transloco" />
    <ion-content class="lum-list"><pay-statements-list /></ion-content>
  `,
})
export class PayStatementsPage {
  /**
   * The title service is injected here because inject works only while the component is being
   * constructed.
   */
  constructor() {
    inject(PageTitleService).setTitleByKey('pellix.PayStatements');
  }
}
