/*
 * Shows the goals of the viewed person as the store holds them, and answers the events of the list
 * with actions. Neither handler fetches anything itself: EmployeeGoalsEffects turns both actions
 * into the load of a page, and the result returns through the selected list.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../core/browser/page-title.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { goalActions } from './development.actions';
import { selectShownGoals } from './development.state';
import { viewedPerson } from './person-keys';
import { RecordsComponent } from './records.component';
import { TalentListItemsModule } from './talent-list-items.module';

/** All goals of a person. */
@Component({
  selector: 'pxa-employee-goal-list-page',
  imports: [IonContent, RecordsComponent, TalentListItemsModule, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/home" [employeeId]="person.id" [pageTitle]="'pellix.Goals' | transloco" />
    <ion-content class="lum-list">
      <pxa-records
        emptyText="mobile.goals.noCurrentGoals"
        [list]="goals()"
        (loadMore)="loadMore()"
        (refresh)="refresh()"
      >
        @for (goal of goals().items; track goal.id) {
          <li><pxa-goal-list-item [goal]="goal" [employeeId]="person.id" /></li>
        }
      </pxa-records>
    </ion-content>
  `,
})
export class EmployeeGoalListPage {
  private readonly store = inject(Store);
  protected readonly person = viewedPerson();
  /**
   * The selector gets the key even while it is null, so the template has a list to read from the
   * start; the handlers below, by contrast, wait for a key.
   */
  protected readonly goals = computed(() =>
    this.store.selectSignal(selectShownGoals({ employeeId: this.person.key() }))(),
  );

  constructor() {
    inject(PageTitleService).setTitleByKey('pellix.Goals');
  }

  protected loadMore(): void {
    // The page number comes from the list in the store, so this class counts no pages of its own.
    const [employeeId, nextPage] = [this.person.key(), this.goals().nextPage];
    if (employeeId) this.store.dispatch(goalActions.loadMoreEmployeeGoals({ payload: { employeeId, nextPage } }));
  }
  /**
   * Starts over: the effect behind this action asks for page 1, however many pages are already
   * there.
   */
  protected refresh(): void {
    const employeeId = this.person.key();
    if (employeeId) this.store.dispatch(goalActions.refreshEmployeeGoals({ payload: { employeeId } }));
  }
}
