import { ChangeDetectionStrategy, Component, Signal, effect, inject, untracked } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { addDays } from '../../../core/dates/calendar-day';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { FilterChoices, FilterGroup } from '../../../ui-kit/filters/filter-group';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { SelmoPageActions } from '../context/selmo-context.state';
import { SelmoManagedTeamsActions, selectManagedTeams } from '../shared/selmo-managed-teams';
import { teamFilter } from '../shared/selmo-team-filter';
import { SelmoTeamHeaderComponent } from '../shared/selmo-team-header.component';
import { SelmoDayList } from './selmo-schedule.model';
import { shownTeam } from './selmo-shown-schedule';

/** Whose day a manager sees. */
class TeamScheduleFilterGroup extends FilterGroup {
  constructor(
    list: Signal<SelmoDayList>,
    private readonly chooseTeam: (teamName: string) => void,
  ) {
    super(teamFilter('schedules', toObservable(list)));
  }

  save({ team }: FilterChoices): void {
    if (team?.[0]) this.chooseTeam(team[0] as string);
  }
}

/** Which team and which day the list below shows. */
@Component({
  selector: 'selmo-team-schedule-header',
  imports: [SelmoTeamHeaderComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <selmo-team-header
      [pageTitle]="'mobile.menu.teamSchedule' | transloco"
      [group]="group"
      [date]="list().date | pxaDate: 'EEE, MMM d, y'"
      (moved)="go($event)"
    />
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class SelmoTeamScheduleHeaderComponent {
  private readonly navigation = inject(NavigationService);

  protected readonly list = shownTeam();
  protected readonly group = new TeamScheduleFilterGroup(this.list, (teamName) =>
    this.navigation.replaceQueryParams({ teamName, date: this.list().date }),
  );

  constructor() {
    const store = inject(Store);
    store.dispatch(SelmoPageActions.navigatedToSELMOTeamSchedule());
    const teams = store.selectSignal(selectManagedTeams.schedules.teams);
    if (teams().length === 0) {
      const payload = { topic: 'schedules', page: 1, searchTerm: null } as const;
      store.dispatch(SelmoManagedTeamsActions.loadManagedTeams({ payload }));
    }
    // who has chosen no team yet sees the first one
    effect(() => {
      const { teamName, date } = this.list();
      const first = teams()[0]?.name;
      if (!teamName && first) untracked(() => this.navigation.replaceQueryParams({ teamName: first, date }));
    });
  }

  protected go(days: number): void {
    const { teamName, date } = this.list();
    this.navigation.replaceQueryParams({ teamName, date: addDays(date, days) });
  }
}
