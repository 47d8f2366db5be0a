import { ChangeDetectionStrategy, Component, effect, inject, linkedSignal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import { map } from 'rxjs';
import { PageTitleService } from '../../core/browser/page-title.service';
import { InboxStatus } from '../../core/changes/inbox-item';
import { HAS_ROOM_FOR_DETAIL } from '../../core/navigation/detail-pane';
import { NavigationService } from '../../core/navigation/navigation.service';
import { RouterService } from '../../core/navigation/router.service';
import { INBOX_DETAILS_PAGE } from '../../core/push/inbox-item-source';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { InboxPageOpened, InboxPageStatusChanged } from '../inbox.actions';
import { INBOX_PAGE } from '../inbox.pages';
import { statusIn } from './inbox.effects';
import { InboxListComponent } from './inbox-list.component';

/** What waits for the user, what waits for others, and what is done. */
@Component({
  selector: 'pxa-inbox-page',
  imports: [InboxListComponent, IonContent, IonToolbar, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/home" [pageTitle]="'mobile.tabs.inbox' | transloco">
      <ion-toolbar>
        <pxa-segment-tabs
          name="inbox"
          [tabs]="tabs"
          [selected]="activeIndex()"
          (selectedChange)="segmentChanged($event)"
        />
      </ion-toolbar>
    </pxa-app-bar>
    <ion-content class="lum-list">
      <div fitsPanel [pxaSwipeTrack]="activeIndex()" (pxaSwipeTrackChange)="segmentChanged($event)">
        @for (tab of tabs; track tab.status; let index = $index) {
          <div pxaTabPanel="inbox" [index]="index">
            <pxa-inbox-list [status]="tab.status" [isShown]="index === activeIndex()" />
          </div>
        }
      </div>
    </ion-content>
  `,
})
export class InboxPage {
  private readonly store = inject(Store);
  private readonly query = inject(ActivatedRoute).queryParamMap;

  protected readonly tabs = [
    { status: InboxStatus.Todo, header: 'pellix.ToDo_TitleCase' },
    { status: InboxStatus.Waiting, header: 'mobile.inbox.waiting' },
    { status: InboxStatus.Done, header: 'pellix.Done' },
  ] as const;
  private readonly asked = toSignal(this.query.pipe(map((query) => statusIn(query.get('status')))), {
    initialValue: InboxStatus.Todo,
  });
  protected readonly activeIndex = linkedSignal(() => this.tabs.findIndex(({ status }) => status === this.asked()));

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.tabs.inbox');
    this.store.dispatch(InboxPageOpened());
    const navigation = inject(NavigationService);
    const hasRoomForDetail = inject(HAS_ROOM_FOR_DETAIL);
    const shownPage = toSignal(inject(RouterService).componentTree.pipe(map((pages) => pages.at(-1)?.component)));
    // the place for an item stands open beside the list
    effect(() => {
      if (shownPage() !== INBOX_PAGE || !hasRoomForDetail()) return;
      untracked(() => navigation.forward(INBOX_DETAILS_PAGE, { inSplit: true }));
    });
  }

  protected segmentChanged(index: number): void {
    const tab = this.tabs[index];
    if (!tab || index === this.activeIndex()) return;
    this.activeIndex.set(index);
    this.store.dispatch(InboxPageStatusChanged({ payload: { status: tab.status } }));
  }
}
