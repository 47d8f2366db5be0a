import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../core/browser/page-title.service';
import { EmployeeDataService } from '../../core/employee-data/people/employee-data.service';
import { teamNewsActions } from '../../core/news/team-news.actions';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { TeamNewsListComponent } from './team-news-list.component';
import { selectEmployeeNewsItems, selectEmployeeNewsState } from './team-news.state';

/** What has happened to one person of the manager's team. */
@Component({
  selector: 'pxa-employee-news-list-page',
  imports: [IonContent, TeamNewsListComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar
      [defaultHref]="'/person/' + of.employeeId"
      [employeeId]="of.employeeId"
      [pageTitle]="'mobile.talent.news' | transloco"
    />
    <ion-content class="lum-list">
      <pxa-team-news-list
        emptyText="mobile.team.news.noEmployeeNews"
        [list]="list()"
        [items]="items()"
        (loadMore)="loadMore()"
        (reload)="reload()"
      />
    </ion-content>
  `,
})
export class EmployeeNewsListPage {
  private readonly store = inject(Store);
  protected readonly of = { employeeId: inject(ActivatedRoute).snapshot.paramMap.get('employeeId') ?? '' };
  protected readonly list = this.store.selectSignal(selectEmployeeNewsState(this.of));
  protected readonly items = this.store.selectSignal(selectEmployeeNewsItems(this.of));

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.talent.news');
    inject(EmployeeDataService).loadUnknownEmployee(this.of.employeeId);
  }

  protected loadMore(): void {
    this.store.dispatch(teamNewsActions.loadMoreEmployeeNews({ payload: this.of }));
  }
  protected reload(): void {
    this.store.dispatch(teamNewsActions.loadEmployeeNews({ payload: this.of }));
  }
}
