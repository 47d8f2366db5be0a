import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { OverlayOpener } from '../../../core/overlays/overlay-opener.service';
import { TAVRO_GROUP_OPTIONS_PAGE_SIZE as PAGE_SIZE } from '../shared/tavro-api.constants';
import { TavroTeamTimesheetService, TeamSummariesRequest } from './tavro-team-timesheet.service';
import * as team from './tavro-team-timesheets.state';

const actions = team.TavroTeamTimesheetsActions;

/** Asks for the rows of the team, as the filters want them, and for the filters. */
@Injectable({ providedIn: 'root' })
export class TavroTeamTimesheetLoads {
  private readonly store = inject(Store);
  private readonly overlays = inject(OverlayOpener);
  private readonly service = inject(TavroTeamTimesheetService);
  private readonly query = this.store.selectSignal(team.selectSummariesQuery);
  private readonly selections = this.store.selectSignal(team.selectGroupSelections);
  private readonly nextPage = this.store.selectSignal(team.teamSummaries.nextPage);

  /** Null as long as no pay cycle is known. */
  requestOf(page: number): TeamSummariesRequest | null {
    const query = this.query();
    if (!query) return null;
    const request = { ...query, page, pageSize: PAGE_SIZE };
    return this.service.addSelectedGroupOptionsToRequest(request, this.selections());
  }

  /** Without its pay cycles the page begins anew. */
  refresh(): void {
    this.store.dispatch(this.query() ? actions.reloadTeam() : actions.loadManagerSettings());
  }

  loadMore(): void {
    const payload = this.requestOf(this.nextPage());
    if (payload) this.store.dispatch(actions.loadMoreTeamSummaries({ payload }));
  }

  /** What the list shows. With a chip's value the choices of that filter open at once. */
  showFilters(showFilter?: string): void {
    void this.overlays.openModal(async () => {
      const { TavroTeamTimesheetsFiltersComponent } = await import('./tavro-team-timesheets-filters');
      return { component: TavroTeamTimesheetsFiltersComponent, componentProps: { showFilter }, cssClass: 'lum-form' };
    });
  }
}
