import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { SelmoManagedTeamsActions, selectManagedTeams } from '../shared/selmo-managed-teams';
import { failureText } from '../shared/selmo-failure-text';
import { shownTeam } from './selmo-shown-schedule';
import { SelmoTeamScheduleListComponent } from './selmo-team-schedule-list.component';

/** A day of one of the manager's teams. */
@Component({
  selector: 'selmo-team-schedule',
  imports: [SelmoTeamScheduleListComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (list().teamName) {
      <selmo-team-schedule-list [list]="list()" />
    } @else {
      <pxa-infinite-list
        lblEmptyToken="mobile.selmo.schedule.noTeams"
        [lblErrorToken]="errorToken()"
        [loading]="isWaiting()"
        [error]="error()"
        (reload)="loadTeams()"
      />
    }
  `,
})
export class SelmoTeamScheduleComponent {
  private readonly store = inject(Store);
  protected readonly list = shownTeam();

  protected readonly error = this.store.selectSignal(selectManagedTeams.schedules.error);
  protected readonly errorToken = computed(() => failureText(this.error()));
  private readonly loading = this.store.selectSignal(selectManagedTeams.schedules.loading);
  private readonly teams = this.store.selectSignal(selectManagedTeams.schedules.teams);
  private readonly loaded = this.store.selectSignal(selectManagedTeams.schedules.loaded);
  /** Also for the moment until the first team stands in the address. */
  protected readonly isWaiting = computed(
    () => this.loading() || (!this.error() && (!this.loaded() || this.teams().length > 0)),
  );

  protected loadTeams(): void {
    const payload = { topic: 'schedules', page: 1, searchTerm: null } as const;
    this.store.dispatch(SelmoManagedTeamsActions.loadManagedTeams({ payload }));
  }
}
