import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PageTitleService } from '../../core/browser/page-title.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { PeopleComponentsModule } from '../people-components.module';

/** The whole team. */
@Component({
  selector: 'pxa-team-members',
  imports: [IonContent, PeopleComponentsModule, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/team" [pageTitle]="'pellix.MyTeam_Menu' | transloco" />
    <ion-content class="lum-list"><pxa-team-member-list /></ion-content>
  `,
})
export class TeamMembersPage {
  constructor() {
    inject(PageTitleService).setTitleByKey('pellix.MyTeam_Menu');
  }
}
