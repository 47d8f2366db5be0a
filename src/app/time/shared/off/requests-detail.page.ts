import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslocoPipe } from '@jsverse/transloco';
import { PageTitleService } from '../../../core/browser/page-title.service';
import { AppBarComponent } from '../../../ui-kit/app-bar/app-bar.component';
import { ListPlaceholderComponent } from '../../../ui-kit/list/list-placeholder.component';

/** Beside the list of requests, until one of them is chosen. */
@Component({
  selector: 'pxa-requests-detail-page',
  imports: [AppBarComponent, IonContent, ListPlaceholderComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/time-off" [pageTitle]="'pellix.Requests' | transloco" />
    <ion-content class="lum-detail">
      <pxa-list-placeholder kind="empty">{{ 'mobile.time.timeoff.requestContent' | transloco }}</pxa-list-placeholder>
    </ion-content>
  `,
})
export class RequestsDetailPageComponent {
  constructor() {
    inject(PageTitleService).setTitleByKey('pellix.Requests');
  }
}
