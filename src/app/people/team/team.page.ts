import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { combineLatest, of, startWith, switchMap, take } from 'rxjs';
import { PageTitleService } from '../../core/browser/page-title.service';
import { TeamDataFacade } from '../../core/employee-data/team/team-data.facade';
import { NavigationService } from '../../core/navigation/navigation.service';
import { TeamLink } from '../../core/pages/person-links';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { PeopleComponentsModule } from '../people-components.module';
import { TEAM_MEMBERS_PAGE } from '../people.pages';
import { TeamLinkService } from './team-link.service';

/** So many people are a list; more are faces that lead to one. */
const SMALL_TEAM = 3;

/** The manager's tab: the people, and what there is to do for them. */
@Component({
  selector: 'pxa-team-tab',
  imports: [IonContent, IonToolbar, PeopleComponentsModule, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/home" [pageTitle]="'mobile.tabs.team' | transloco">
      @if (showAvatarBar()) {
        <ion-toolbar class="faces">
          <pxa-avatar-group
            role="group"
            [attr.aria-label]="'mobile.tabs.team' | transloco"
            [employees]="teamMembers()"
            [totalCount]="totalCount()"
            (clickedGroup)="gotoTeamMembers()"
          />
        </ion-toolbar>
      }
    </pxa-app-bar>
    <ion-content class="lum-list">
      @if (showBothLists()) {
        <pxa-section-heading [label]="'pellix.MyTeam_Menu' | transloco" />
      }
      @if (showTeamList()) {
        <pxa-team-member-list />
      }
      @if (showBothLists()) {
        <pxa-section-heading [label]="'mobile.team.managerActions' | transloco" />
      }
      @if (hasTeamLinks()) {
        <ul pxaRows>
          @for (link of teamLinks(); track link.id) {
            <li>
              <button pxaRow type="button" [attr.data-automation]="link.id" (click)="gotoLink(link)">
                @if (link.icon; as icon) {
                  <orvo-icon rowIcon aria-hidden="true" [name]="icon" />
                } @else if (link.iconImageURL; as image) {
                  <img rowIcon alt="" [src]="image" />
                }
                <span [pxaLocalizedString]="link.label"></span>
                @if (smartLabels()?.[$index]; as smartLabel) {
                  <span rowLine>{{ smartLabel }}</span>
                }
              </button>
            </li>
          }
        </ul>
      }
    </ion-content>
  `,
  styles: `
    .faces {
      --background: var(--orvo_sys_color_surface);
      --padding-start: var(--page-inset);
      --padding-end: var(--page-inset);
    }
  `,
})
export class TeamPage {
  private readonly team = inject(TeamDataFacade);
  private readonly links = inject(TeamLinkService);
  private readonly navigation = inject(NavigationService);

  protected readonly teamMembers = toSignal(this.team.getTeamMembers(), { initialValue: [] });
  protected readonly totalCount = toSignal(this.team.getTeamMemberCount(), { initialValue: null });
  private readonly error = toSignal(this.team.getTeamMemberLoadError());
  private readonly teamLinks$ = this.links.getAvailableTeamLinks();
  protected readonly teamLinks = toSignal(this.teamLinks$, { initialValue: [] });
  protected readonly smartLabels = toSignal(
    this.teamLinks$.pipe(
      switchMap((links) =>
        links.length > 0
          ? combineLatest(links.map((link) => this.getTeamSmartLabelsById(link).pipe(startWith(null))))
          : of([]),
      ),
    ),
  );

  protected readonly hasTeamLinks = computed(() => this.teamLinks().length > 0);
  protected readonly showAvatarBar = computed(() => this.hasTeamLinks() && this.teamMembers().length > SMALL_TEAM);
  protected readonly showTeamList = computed(() => {
    const count = this.totalCount() ?? 0;
    // a team that didn't come says so in its list
    const isMissing = !!this.error() && this.teamMembers().length === 0;
    return !this.hasTeamLinks() || isMissing || (count > 0 && count <= SMALL_TEAM);
  });
  protected readonly showBothLists = computed(() => this.showTeamList() && this.hasTeamLinks());

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.tabs.team');
  }

  protected getTeamSmartLabelsById(link: TeamLink) {
    return this.links.getSmartLabel(link);
  }
  protected gotoTeamMembers(): void {
    this.navigation.forward(TEAM_MEMBERS_PAGE);
  }
  protected gotoLink(link: TeamLink): void {
    this.links
      .getTeamLinkOptions(link)
      .pipe(take(1))
      .subscribe((options) => this.navigation.forward(link.id, options));
  }
}
