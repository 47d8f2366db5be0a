import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../core/browser/page-title.service';
import { NavigationService } from '../../core/navigation/navigation.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { competencyActions } from './development.actions';
import { COMPETENCY_DETAIL_PAGE } from './development.pages';
import { selectShownCompetencies } from './development.state';
import { viewedPerson } from './person-keys';
import { RecordsComponent } from './records.component';

/** All competencies of a person. */
@Component({
  selector: 'pxa-competencies-list-page',
  imports: [IonContent, RecordsComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/home" [employeeId]="person.id" [pageTitle]="'pellix.Competencies' | transloco" />
    <ion-content class="lum-list">
      <pxa-records
        emptyText="mobile.competencies.noCurrentCompetencies"
        [list]="competencies()"
        (loadMore)="load(competencies().nextPage)"
        (refresh)="load(1)"
      >
        @for (competency of competencies().items; track competency.id) {
          <li>
            <button pxaRow type="button" (click)="gotoCompetency(competency.id)">{{ competency.title }}</button>
          </li>
        }
      </pxa-records>
    </ion-content>
  `,
})
export class CompetenciesListPage {
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  protected readonly person = viewedPerson();
  protected readonly competencies = computed(() =>
    this.store.selectSignal(selectShownCompetencies({ employeeId: this.person.key() }))(),
  );

  constructor() {
    inject(PageTitleService).setTitleByKey('pellix.Competencies');
  }

  protected load(page: number): void {
    const employeeId = this.person.key();
    if (employeeId) this.store.dispatch(competencyActions.loadCompetencies({ payload: { employeeId, page } }));
  }
  protected gotoCompetency(competencyId: number): void {
    this.navigation.forward(COMPETENCY_DETAIL_PAGE, { params: { employeeId: this.person.id, competencyId } });
  }
}
