import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../core/browser/page-title.service';
import { NavigationService } from '../../core/navigation/navigation.service';
import { teamNewsActions } from '../../core/news/team-news.actions';
import { SuggestedTask, TeamNewsItem } from '../../core/news/team-news.model';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { TeamNewsItemsModule } from './team-news-items.module';
import { CREATE_TEAM_NEWS_TASK_PAGE } from './team-news.pages';
import { selectTeamNewsDetails } from './team-news.state';

/** One entry, and what the manager can do about it. */
@Component({
  selector: 'pxa-team-news-details-page',
  imports: [IonCard, IonContent, TeamNewsItemsModule, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-team-news-header-item backUrl="/team-news" [teamNews]="details().value" />
    <ion-content class="lum-list">
      <pxa-infinite-list
        lblErrorToken="mobile.core.error"
        [items]="!!details().value"
        [loading]="!details().error && (details().loading || !details().value)"
        [error]="details().error"
        (refreshData)="refresh()"
        (reload)="refresh()"
      >
        @if (details().value; as entry) {
          <ion-card>
            <div class="entry">
              <h2>{{ entry.shortTitle }}</h2>
              <p>{{ entry.description }}</p>
            </div>
          </ion-card>
          @if (entry.suggestedTasks?.length) {
            <pxa-section-heading [label]="'pellix.SuggestedTasks' | transloco" />
            <ul pxaRows data-automation="suggested-tasks">
              @for (task of entry.suggestedTasks; track task.id) {
                <li>
                  <button pxaRow type="button" (click)="gotoTaskDetails(task, entry)">{{ task.title }}</button>
                </li>
              }
            </ul>
          }
        }
      </pxa-infinite-list>
    </ion-content>
  `,
  styles: `
    .entry {
      padding: var(--orvo_sys_space_l);
      overflow-wrap: anywhere;
    }
    h2 {
      margin: 0 0 var(--orvo_sys_space_s);
      font: var(--orvo_sys_type_heading);
    }
    p {
      margin: 0;
      white-space: pre-line;
    }
  `,
})
export class TeamNewsDetailsPage {
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  // in the detail pane the next entry takes the place of this one
  private readonly route = inject(ActivatedRoute);
  private readonly params = toSignal(this.route.paramMap, { initialValue: this.route.snapshot.paramMap });
  private readonly teamNewsId = computed(() => Number(this.params().get('teamNewsId')));
  protected readonly details = computed(() =>
    this.store.selectSignal(selectTeamNewsDetails({ teamNewsId: this.teamNewsId() }))(),
  );

  constructor() {
    inject(PageTitleService).setTitleByKey('pellix.EventDetails');
  }

  protected refresh(): void {
    this.store.dispatch(teamNewsActions.loadTeamNewsDetails({ payload: { teamNewsId: this.teamNewsId() } }));
  }

  protected gotoTaskDetails({ id }: SuggestedTask, { teamNewsId, eeid, employeeName }: TeamNewsItem): void {
    const queryParams = { teamNewsId, suggestedTaskId: id, eeid, employeeName };
    this.navigation.forward(CREATE_TEAM_NEWS_TASK_PAGE, { queryParams });
  }
}
