/*
 * Puts the platform chart next to a list of viewed pages, with a help sheet behind an action in
 * the app bar. The counts come from the store, while the names come from the service's list of
 * tracked pages; the two are joined by page id when a row is drawn. Rows appear while answers are
 * still coming in, so the template compares the number of answers with the number of tracked pages
 * before it says that nothing was viewed. Pulling to refresh reloads both halves.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { RefresherEvent } from '../../ui-kit/hub/hub.component';
import { RefreshCompletion } from '../../ui-kit/hub/refresh-completion.service';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { InsightsChartComponent } from './insights-chart.component';
import { InsightsService } from './insights.service';
import {
  LoadPageInsights,
  LoadPlatformUsageFail,
  LoadPlatformUsageSuccess,
  RefreshPageInsights,
  selectPageUsage,
} from './insights.state';

/** How much the app is used: by whom, and which of its pages. */
@Component({
  selector: 'pelx-insights',
  imports: [InsightsChartComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/home" [pageTitle]="'mobile.insights.title' | transloco" [actions]="getActions()" />
    <pxa-hub-legacy (doRefresh)="refresh($event)">
      <pxa-hub-primary><pelx-insights-chart /></pxa-hub-primary>
      <pxa-hub-secondary>
        <pxa-section-heading
          [label]="
            ('mobile.insights.pageUsage' | transloco) +
            ' (' +
            ('mobile.insights.lastDays' | transloco: { value: 30 }) +
            ')'
          "
        />
        <pxa-infinite-list
          lblErrorToken="mobile.core.error"
          [items]="pages()"
          [loading]="pages().length === 0 && !failure()"
          [error]="failure()"
          (reload)="loadPages()"
        >
          @if (viewedPages().length > 0) {
            <ul pxaRows data-automation="page-usage">
              @for (page of viewedPages(); track page.pageId) {
                <li>
                  <div pxaRow>
                    {{ getPageNameById(page.pageId) }}
                    <span rowLine>{{ page.count | pxaNumber }} {{ 'mobile.insights.views' | transloco }}</span>
                  </div>
                </li>
              }
            </ul>
          } @else if (pages().length >= trackedPages().length) {
            <pxa-list-placeholder kind="empty">{{ 'mobile.insights.noViews' | transloco }}</pxa-list-placeholder>
          }
        </pxa-infinite-list>
      </pxa-hub-secondary>
    </pxa-hub-legacy>
  `,
})
export class InsightsPageComponent {
  private readonly store = inject(Store);
  private readonly overlays = inject(OverlayOpener);
  private readonly refreshes = inject(RefreshCompletion);
  /**
   * Empty until the flag behind the list has answered; names looked up before that fall back to
   * the text for unknown pages.
   */
  protected readonly trackedPages = toSignal(inject(InsightsService).trackedPages$, { initialValue: [] });
  private readonly error = this.store.selectSignal(selectPageUsage.error);

  /**
   * Holds a row for each page that was answered, those with a count of 0 included. That is how the
   * template can tell "all answered, none viewed" from "still waiting".
   */
  protected readonly pages = this.store.selectSignal(selectPageUsage.items);
  /**
   * The filter makes a new array, so the sort, which works in place, leaves the array from the
   * store alone. Counts of 7, 0 and 12 are shown as 12, 7.
   */
  protected readonly viewedPages = computed(() =>
    this.pages()
      .filter(({ count }) => count > 0)
      .sort((a, b) => b.count - a.count),
  );
  /** Where some counts have come, the others are only missing. */
  protected readonly failure = computed(() => (this.pages().length === 0 ? this.error() : null));
  /**
   * Built once, so the template gets the same array at every check and the app bar sees no new
   * input.
   */
  private readonly actions: readonly PageAction[] = [
    {
      daKey: 'insights-help',
      icon: 'help-circle',
      isPrimary: true,
      description: { translationKey: 'mobile.insights.glossary' },
      handler: () => this.showHelp(),
    },
  ];

  protected getActions(): readonly PageAction[] {
    return this.actions;
  }

  /**
   * One action starts both loads, but the outcome of the platform load is what is named as the
   * end. The pages bring a success for each answer, so their first success would say nothing about
   * the rest.
   */
  protected refresh(event: RefresherEvent): void {
    this.refreshes.run(event, RefreshPageInsights(), {
      success: [LoadPlatformUsageSuccess],
      failure: [LoadPlatformUsageFail],
    });
  }

  /**
   * The retry of the list: it leaves the chart's figures as they are.
   */
  protected loadPages(): void {
    this.store.dispatch(LoadPageInsights());
  }

  /**
   * An id that isn't in the list and an entry with an empty name both end in the fallback.
   */
  protected getPageNameById(pageId: string): string {
    return this.trackedPages().find(({ id }) => id === pageId)?.name || 'Unknown Page';
  }

  private showHelp(): void {
    // The sheet's code is imported when the action is used, not along with the page.
    void this.overlays.openModal(async () => ({
      component: (await import('./insights-help.component')).InsightsHelpComponent,
      cssClass: 'lum-form',
    }));
  }
}
