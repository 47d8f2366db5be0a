/*
 * Shows the personal data of the person in the route, below a banner about a termination. Two
 * questions go out by that id: which actions the app bar offers, and whether the user may see the
 * data. The answers arrive as signals, and the template picks the data, a notice or a spinner by
 * the second one.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { combineLatest, map, switchMap } from 'rxjs';
import { PageTitleService } from '../../core/browser/page-title.service';
import { PersonRights } from '../../core/employee-data/people/person-rights.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { PeopleComponentsModule } from '../people-components.module';
import { VIEW_NAME_PRONUNCIATION, VIEW_PERSONAL_INFO } from '../profile/profile-rights';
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
        @if (mayView()) {
          <pxa-personal-info-view-container [id]="id" />
        } @else if (mayView() === false) {
          <pxa-list-placeholder kind="no right">{{ 'mobile.profile.noPermission' | transloco }}</pxa-list-placeholder>
        } @else {
          <pxa-list-spinner rows="4" />
        }
      </pxa-can-view-employee>
    </ion-content>
  `,
})
export class PersonalPage {
  private readonly personActions = inject(PersonActionsService);
  private readonly rights = inject(PersonRights);
  protected readonly id = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
  /**
   * The actions need the whole id, so they are asked for only once it is known; until then the
   * signal is undefined.
   */
  protected readonly actions = toSignal(
    this.rights.wholeId(this.id).pipe(switchMap((id) => this.personActions.getActions(id))),
  );
  /**
   * One of the two rights is enough: the answers false and true give true. combineLatest waits
   * until both have answered, so the value is undefined at first. The template has to tell that
   * from false, or the notice about the missing permission would flash up during loading.
   */
  protected readonly mayView = toSignal(
    combineLatest([VIEW_PERSONAL_INFO, VIEW_NAME_PRONUNCIATION].map((right) => this.rights.has(this.id, right))).pipe(
      map((answers) => answers.includes(true)),
    ),
  );

  constructor() {
    inject(PageTitleService).setTitleByKey('pellix.Personal');
  }
}
