import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TeamDataFacade } from '../../core/employee-data/team/team-data.facade';
import { EmployeeListItemComponent } from '../../ui-kit/people/employee-list-item.component';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';

/** The people who report to the user. */
@Component({
  selector: 'pxa-team-member-list',
  imports: [EmployeeListItemComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-infinite-list
      lblEmptyToken="mobile.search.noResultsMessage"
      lblErrorToken="mobile.core.error"
      [items]="members()"
      [loading]="loading()"
      [hasMore]="hasMore()"
      [error]="error()"
      (loadMore)="team.loadMore()"
      (reload)="team.refresh()"
      (refreshData)="team.refresh(true)"
    >
      <ul pxaRows>
        @for (member of members(); track member.id) {
          <li><pxa-employee-list-item [employee]="member" /></li>
        }
      </ul>
    </pxa-infinite-list>
  `,
})
export class TeamMemberListComponent {
  protected readonly team = inject(TeamDataFacade);
  protected readonly members = toSignal(this.team.getTeamMembers(), { initialValue: [] });
  protected readonly loading = toSignal(this.team.getTeamMembersAreLoading(), { initialValue: true });
  protected readonly hasMore = toSignal(this.team.hasMore(), { initialValue: false });
  protected readonly error = toSignal(this.team.getTeamMemberLoadError());
}
