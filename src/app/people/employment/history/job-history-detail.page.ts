/*
 * Shows a single event of a person's history inside the shared history frame. The page object that
 * historyOfPage returns supplies the person's id, the record id and the list of items; the event
 * is picked from that list by id, and its details go to the details component. Without details a
 * placeholder takes their place.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PageTitleService } from '../../../core/browser/page-title.service';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { EmploymentHistoryItemDetailsComponent } from './employment-history-item-details.component';
import { HistoryFrameComponent } from './history-frame.component';
import { historyOfPage } from './history-of-page';

/** One event of an employment. */
@Component({
  selector: 'pxa-job-history-detail-page',
  imports: [EmploymentHistoryItemDetailsComponent, HistoryFrameComponent, IonContent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar
      [defaultHref]="'/person/' + page.id"
      [employeeId]="page.id"
      [pageTitle]="'mobile.people.employmentHistory' | transloco"
    />
    <ion-content class="lum-list">
      <pxa-history-frame [page]="page">
        @if (details(); as shown) {
          <pxa-employment-history-item-details [curHistoryItem]="shown" />
        } @else {
          <pxa-list-placeholder [kind]="item() ? 'no right' : 'not found'" />
        }
      </pxa-history-frame>
    </ion-content>
  `,
})
export class JobHistoryDetailPage {
  protected readonly page = historyOfPage();
  protected readonly item = computed(() => this.page.items()?.find(({ id }) => id === this.page.recordId));
  /**
   * Null for a restricted event and undefined when no item matches: both are falsy, so the
   * template falls to the placeholder, where item() tells 'no right' from 'not found'.
   */
  protected readonly details = computed(() => (this.item()?.isRestrictedItem ? null : this.item()?.details));

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.people.employmentHistory');
  }
}
