import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslocoPipe } from '@jsverse/transloco';
import { PageTitleService } from '../../core/browser/page-title.service';
import { AppBarComponent } from '../../ui-kit/app-bar/app-bar.component';
import { TeamMemberListComponent } from './team-member-list.component';

/** The whole team. */
@Component({
  selector: 'pxa-team-members',
  imports: [AppBarComponent, IonContent, TeamMemberListComponent, TranslocoPipe],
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
