/*
 * Explains the figures in a sheet of translated texts, and sets the page title to the glossary for
 * as long as the sheet exists.
 */
import { ChangeDetectionStrategy, Component, OnDestroy, inject } from '@angular/core';
import { PageTitleService } from '../../core/browser/page-title.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';

/** What the figures mean. */
@Component({
  selector: 'pelx-insights-help',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-sheet padded [sheetTitle]="'mobile.insights.glossary' | transloco">
      <p>{{ 'mobile.insights.helpDescription' | transloco }}</p>
      <h2>{{ 'mobile.insights.uniqueVisitors' | transloco }}</h2>
      <p>{{ 'mobile.insights.uniqueVisitorsDescription' | transloco }}</p>
      <h2>{{ 'mobile.insights.pageUsage' | transloco }}</h2>
      <p>{{ 'mobile.insights.pageUsageDescription' | transloco }}</p>
    </pxa-sheet>
  `,
  styles: `
    h2 {
      margin: var(--orvo_sys_space_xl) 0 var(--orvo_sys_space_xs);
      font: var(--orvo_sys_type_heading);
    }
    p {
      margin: 0;
    }
  `,
})
export class InsightsHelpComponent implements OnDestroy {
  private readonly titles = inject(PageTitleService);

  constructor() {
    this.titles.setTitleByKey('mobile.insights.glossary');
  }
  ngOnDestroy(): void {
    // Sets the fixed key that the navigation effect uses for the insights page, not a title
    // remembered from before. Opened from another page, the sheet would leave the insights title
    // behind, so a second place of use needs a change here.
    this.titles.setTitleByKey('mobile.insights.keyword.insights');
  }
}
