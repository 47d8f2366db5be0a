import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PageTitleService } from '../../core/browser/page-title.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { CampaignsListContainerComponent } from './campaigns-list-container.component';

@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- the name by which guides for users find it
  selector: 'all-campaigns-page',
  imports: [CampaignsListContainerComponent, IonContent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar hideMenuButton defaultHref="/giving" [pageTitle]="'mobile.home.giving' | transloco" />
    <ion-content class="wide-page"><pxa-campaigns-list-container /></ion-content>
  `,
})
export class AllCampaignsPage {
  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.home.giving');
  }
}
