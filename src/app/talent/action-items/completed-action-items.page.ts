import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { map } from 'rxjs';
import { PageTitleService } from '../../core/browser/page-title.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { checkInAccess } from '../performance/check-in-access';
import { LiveQuery } from '../performance/live-query';
import { ActionItemListComponent } from './action-item-list.component';
import { ActionItemTexts } from './action-item-texts.service';
import { ACTION_ITEMS, readActionItems } from './action-item.model';

/** What the user has done. Unticked, it is open again. */
@Component({
  selector: 'pxa-completed-action-items-page',
  imports: [ActionItemListComponent, IonContent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar
      [defaultHref]="navigatedFromCheckinsHub() ? '/my-meetings' : '/action-items'"
      [pageTitle]="'mobile.perf.actionItems.completedActionItems' | transloco"
    />
    <ion-content class="lum-list">
      <ng-container *pxaLoaded="access.me(); retry: access.check">
        <pxa-action-item-list [rows]="rows()" [state]="list()" (refresh)="refresh()" />
      </ng-container>
    </ion-content>
  `,
})
export class CompletedActionItemsPage {
  private readonly texts = inject(ActionItemTexts);
  protected readonly navigatedFromCheckinsHub = toSignal(
    inject(ActivatedRoute).queryParamMap.pipe(map((query) => query.get('navigatedFromCheckinsHub') === 'true')),
  );

  private readonly completed = new LiveQuery(ACTION_ITEMS, readActionItems);
  protected readonly list = this.completed.answer;
  protected readonly rows = computed(() => {
    const { items = [], people = [] } = this.list().value ?? {};
    return items.map((item) => ({ item, text: this.texts.withSubject(item, people) }));
  });
  protected readonly access = checkInAccess('1:1 Meetings and Action Item', () => this.refresh());

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.perf.actionItems.completedActionItems');
  }

  protected refresh(): void {
    this.completed.ask({ assignee: this.access.me().value ?? '', completed: true });
  }
}
