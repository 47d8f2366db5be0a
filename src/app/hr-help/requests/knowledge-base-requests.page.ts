import { ChangeDetectionStrategy, Component, ElementRef, computed, effect, inject, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../core/browser/page-title.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { getClosedRequestsLoading, getDraftsLoading, getOpenRequestsLoading } from '../core/requests.state';
import { KNOWLEDGE_BASE_PAGE } from '../hr-help.pages';
import {
  CLOSED_REQUESTS,
  ClosedRequestsComponent,
  DRAFTS,
  OPEN_REQUESTS,
  OpenRequestsComponent,
  RequestDraftsComponent,
} from './request-lists';

/** Everything that the user has written to HR: drafts, open and closed requests. */
@Component({
  selector: 'hrsd-knowledge-base-requests',
  imports: [ClosedRequestsComponent, OpenRequestsComponent, RequestDraftsComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <kelq-page surfaceStyle="light-darker" pageTitle="hrsd.hr.helpRequests" [fallbackPageId]="landing">
      <div kelq-page-toolbar class="tabs">
        <pxa-segment-tabs name="request-status" [tabs]="segments" [(selected)]="selected" />
      </div>
      <kelq-content-area contentLoaded [isLoading]="isLoading()" (pullToRefresh)="reload()">
        <div fitsPanel [(pxaSwipeTrack)]="selected">
          <section pxaTabPanel="request-status" [index]="0">
            <hrsd-request-drafts [isShown]="selected() === 0" />
          </section>
          <section pxaTabPanel="request-status" [index]="1">
            <hrsd-open-requests [isShown]="selected() === 1" />
          </section>
          <section pxaTabPanel="request-status" [index]="2">
            <hrsd-closed-requests [isShown]="selected() === 2" />
          </section>
        </div>
      </kelq-content-area>
    </kelq-page>
  `,
  styles: `
    .tabs {
      max-width: var(--orvo_sys_width_read);
      margin-inline: auto;
      padding: var(--orvo_sys_space_s) var(--orvo_sys_page_side);
    }
    section {
      padding-bottom: var(--orvo_sys_space_xl);
    }
  `,
})
export class HrsdKnowledgeBaseRequestsPage {
  private readonly store = inject(Store);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly landing = KNOWLEDGE_BASE_PAGE;

  protected readonly segments = ['hrsd.drafts', 'hrsd.open', 'hrsd.closed'].map((header) => ({ header }));
  private readonly loading = [getDraftsLoading, getOpenRequestsLoading, getClosedRequestsLoading].map((selector) =>
    this.store.selectSignal(selector),
  );
  /** The open ones first. */
  protected readonly selected = signal(1);
  protected readonly isLoading = computed(() => this.loading[this.selected()]?.() ?? false);

  constructor() {
    inject(PageTitleService).setTitleByKey('hrsd.hr.helpRequests');
    effect(() => {
      this.selected();
      void this.host.querySelector('ion-content')?.scrollToTop();
    });
  }

  protected reload(): void {
    this.store.dispatch([DRAFTS, OPEN_REQUESTS, CLOSED_REQUESTS][this.selected()].load);
  }
}
