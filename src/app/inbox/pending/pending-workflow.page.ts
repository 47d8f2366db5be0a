import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { PageTitleService } from '../../core/browser/page-title.service';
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
  protected readonly query = toSignal(this.route.queryParamMap, { initialValue: this.route.snapshot.queryParamMap });

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.time.teamTimeOff.pendingRequestsTitle');
  }
}
