import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../core/browser/page-title.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { teamGoalActions } from './development.actions';
import { selectShownTeamGoals } from './development.state';
import { RecordsComponent } from './records.component';
import { TalentListItemsModule } from './talent-list-items.module';

/** What a manager's people are to reach together. */
@Component({
  selector: 'pxa-team-goal-list-page',
  imports: [IonContent, RecordsComponent, TalentListItemsModule, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/team" [pageTitle]="'mobile.goal.teamGoals' | transloco" />
    <ion-content class="lum-list">
      <pxa-records emptyText="mobile.goal.team.noGoals" [list]="goals()" (loadMore)="loadMore()" (refresh)="refresh()">
        @for (goal of goals().items; track goal.id) {
          <li><pxa-team-goal-list-item [teamGoal]="goal" /></li>
        }
      </pxa-records>
    </ion-content>
  `,
})
export class TeamGoalListPage {
  private readonly store = inject(Store);
  protected readonly goals = this.store.selectSignal(selectShownTeamGoals);

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.goal.teamGoals');
  }

  protected loadMore(): void {
    this.store.dispatch(teamGoalActions.loadMoreTeamGoals({ payload: { nextPage: this.goals().nextPage } }));
  }
  protected refresh(): void {
    this.store.dispatch(teamGoalActions.refreshTeamGoals());
  }
}
