import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { switchMap } from 'rxjs';
import { PageTitleService } from '../../core/browser/page-title.service';
import { PersonRights } from '../../core/employee-data/people/person-rights.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { PeopleComponentsModule } from '../people-components.module';
import { TerminationBannerComponent } from '../termination/termination-banner.component';
import { PersonActionsService } from './person-actions.service';

/** A person's own data. */
@Component({
  selector: 'pxa-personal-page',
  imports: [IonContent, PeopleComponentsModule, TerminationBannerComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar
      [defaultHref]="'/person/' + id"
      [employeeId]="id"
      [pageTitle]="'pellix.Personal' | transloco"
      [actions]="actions()"
    />
    <ion-content class="lum-list">
      <pxa-can-view-employee [id]="id">
        <pxa-termination-banner [id]="id" />
        <pxa-personal-info-view-container [id]="id" />
      </pxa-can-view-employee>
    </ion-content>
  `,
})
export class PersonalPage {
  private readonly personActions = inject(PersonActionsService);
  protected readonly id = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
  protected readonly actions = toSignal(
    inject(PersonRights)
      .wholeId(this.id)
      .pipe(switchMap((id) => this.personActions.getActions(id))),
  );

  constructor() {
    inject(PageTitleService).setTitleByKey('pellix.Personal');
  }
}
