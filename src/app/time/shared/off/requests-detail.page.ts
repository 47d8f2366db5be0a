/*
 * Fills the place of a request with a hint while none is chosen. The same page can stand beside
 * the list or alone, and only its app bar differs between the two.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslocoPipe } from '@jsverse/transloco';
import { PageTitleService } from '../../../core/browser/page-title.service';
import { AppBarComponent } from '../../../ui-kit/app-bar/app-bar.component';
import { ListPlaceholderComponent } from '../../../ui-kit/list/list-placeholder.component';
import { IS_IN_DETAIL_PANE } from '../../../ui-kit/split-view/split-view.component';

/** Beside the list of requests, which has the title, until one of them is chosen. */
@Component({
  selector: 'pxa-requests-detail-page',
  imports: [AppBarComponent, IonContent, ListPlaceholderComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/time-off" [pageTitle]="isBesideList ? '' : ('pellix.Requests' | transloco)" />
    <ion-content class="lum-detail">
      <pxa-list-placeholder kind="empty">{{ 'mobile.time.timeoff.requestContent' | transloco }}</pxa-list-placeholder>
    </ion-content>
  `,
})
export class RequestsDetailPageComponent {
  /**
   * Outside a split view nobody may provide the token; null then becomes false and the bar shows
   * its title. Beside the list the title is left empty, or it would stand there twice.
   */
  protected readonly isBesideList = inject(IS_IN_DETAIL_PANE, { optional: true }) ?? false;

  constructor() {
    inject(PageTitleService).setTitleByKey('pellix.Requests');
  }
}
