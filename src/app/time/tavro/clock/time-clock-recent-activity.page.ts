import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PageTitleService } from '../../../core/browser/page-title.service';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { TavroRecentActivityListComponent } from './tavro-recent-activity';

@Component({
  selector: 'pxa-time-clock-recent-activity-page',
  imports: [IonContent, TavroRecentActivityListComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/time/clock" [pageTitle]="'mobile.time.recentActivity' | transloco" />
    <ion-content class="lum-list"><tavro-time-clock-recent-activity-list /></ion-content>
  `,
})
export class TimeClockRecentActivityPage {
  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.time.recentActivity');
  }
}
