/*
 * Reads the employee and the job code from the query parameters and hands them to the list. With
 * room for a detail pane, it also opens the request named by selfHref beside the list. That
 * happens in an effect, so it follows later changes of the address, the room and the page on top.
 */
import { ChangeDetectionStrategy, Component, effect, inject, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { map } from 'rxjs';
import { PageTitleService } from '../../core/browser/page-title.service';
import { PENDING_REQUESTS_PAGE } from '../../core/changes/pending-requests-page';
import { HAS_ROOM_FOR_DETAIL } from '../../core/navigation/detail-pane';
import { NavigationService } from '../../core/navigation/navigation.service';
import { RouterService } from '../../core/navigation/router.service';
import { INBOX_DETAILS_PAGE } from '../../core/push/inbox-item-source';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { PendingWorkflowListComponent } from './pending-workflow-list.component';

/** The changes of one kind that wait for approval, for one employee. Both stand behind the address. */
@Component({
  selector: 'pxa-pending-workflow-page',
  imports: [IonContent, PendingWorkflowListComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar
      defaultHref="/home"
      data-automation="pending-workflow-page-title"
      [pageTitle]="'mobile.time.teamTimeOff.pendingRequestsTitle' | transloco"
    />
    <ion-content class="lum-list">
      <pxa-pending-workflow-list [employeeId]="query().get('employeeId')" [jobCode]="query().get('jobCode')" />
    </ion-content>
  `,
})
export class PendingWorkflowPage {
  private readonly route = inject(ActivatedRoute);
  /**
   * The snapshot serves as the first value, so the template can call get() on the first rendering
   * without a check for undefined.
   */
  protected readonly query = toSignal(this.route.queryParamMap, { initialValue: this.route.snapshot.queryParamMap });

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.time.teamTimeOff.pendingRequestsTitle');
    const navigation = inject(NavigationService);
    const hasRoomForDetail = inject(HAS_ROOM_FOR_DETAIL);
    // The last entry of the component tree is the page on top. It is undefined while the tree is
    // empty, and then the effect does nothing.
    const shownPage = toSignal(inject(RouterService).componentTree.pipe(map((pages) => pages.at(-1)?.component)));
    // a single request stands open beside the list
    effect(() => {
      // Without the first check, this page would open a detail even while another one covers it.
      // Once the detail is the last entry of the tree, the effect runs again and stops here. The
      // navigation itself is untracked, so signals that it reads don't start the effect anew.
      if (shownPage() !== PENDING_REQUESTS_PAGE || !hasRoomForDetail()) return;
      const selfHref = this.query().get('selfHref');
      if (selfHref)
        untracked(() => navigation.forward(INBOX_DETAILS_PAGE, { inSplit: true, queryParams: { selfHref } }));
    });
  }
}
