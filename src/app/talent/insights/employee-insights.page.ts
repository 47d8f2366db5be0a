import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PageTitleService } from '../../core/browser/page-title.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { InsightIndicatorComponent } from './indicator.component';
import { InsightScope, TeamInsights } from './insights.model';
import { InsightsPageNames } from './insights.pages';
import { shownInsights } from './shown-insights';
import { TalentHeaderComponent } from './talent-header.component';

/** Figures about one person. */
@Component({
  selector: 'pxa-employee-insights-page',
  imports: [InsightIndicatorComponent, IonContent, TalentHeaderComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/team" [pageTitle]="'mobile.talent.header.title.employeeInsights' | transloco" />
    <ion-content class="lum-list">
      <ng-container *pxaLoaded="shown.team(); retry: shown.load; let insights">
        <pxa-talent-header [insights]="insights" [page]="page" />
        @for (entry of indicatorsOf(insights); track entry.indicatorId) {
          <pxa-insight-indicator [personId]="shown.id()!" [scope]="scope" [indicator]="entry.indicatorId" />
        } @empty {
          <pxa-list-placeholder kind="empty">{{ 'mobile.talent.insights.none' | transloco }}</pxa-list-placeholder>
        }
      </ng-container>
    </ion-content>
  `,
})
export class EmployeeInsightsPage {
  protected readonly page = InsightsPageNames.EmployeeInsightsPage;
  protected readonly scope = InsightScope.Employee;
  protected readonly shown = shownInsights();

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.talent.header.title.employeeInsights');
  }

  protected indicatorsOf({ insights }: TeamInsights) {
    return insights.find(({ scope }) => scope === this.scope)?.indicators ?? [];
  }
}
