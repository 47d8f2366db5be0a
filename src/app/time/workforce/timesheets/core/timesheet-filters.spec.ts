import { TestBed } from '@angular/core/testing';
import { Actions, ofType } from '@ngrx/effects';
import { Store, provideStore } from '@ngrx/store';
import { firstValueFrom, of } from 'rxjs';
import { expect, test } from 'vitest';
import { provideSlices } from '../../../../core/app-state';
import { TimesheetsApiService } from '../timesheets-api.service';
import { teamTimesheetsReducer } from './team-timesheets.state';
import { WfmTeamTimesheetsFilter, WfmTimesheetEditHistoryFilter, timesheetFilters } from './timesheet-filters';
import { teamTimesheetActions, timesheetActions } from './timesheet.actions';

function filters() {
  TestBed.configureTestingModule({
    providers: [
      provideStore(),
      provideSlices('wfmTimesheets', { team: teamTimesheetsReducer }),
      { provide: TimesheetsApiService, useValue: { getAllLaborMetrics: () => of([]) } },
      ...timesheetFilters,
    ],
  });
  return TestBed.inject<Store>(Store);
}

test('all teams stand for those that the manager doesn’t only administer', async () => {
  const store = filters();
  const optionsFor = async (
    teams: readonly { id: string; name: string; adminTeam?: boolean; delegatedTeam?: boolean }[],
  ) => {
    store.dispatch(teamTimesheetActions.wfmApiLoadTimesheetTeamsSuccess({ payload: { teams } }));
    const [team] = await firstValueFrom(TestBed.inject(WfmTeamTimesheetsFilter).getFilters());
    return firstValueFrom(team.dataSource!.items());
  };
  const [own, everybody, lent] = [
    { id: '1', name: 'Planning' },
    { id: '2', name: 'Plant', adminTeam: true },
    { id: '3', name: 'Stock', delegatedTeam: true },
  ];
  const all = { translationKey: 'wfm.ta.controls.teamDropdown.all.pellixTeams' };
  expect(await optionsFor([own, everybody, lent])).toEqual([
    { label: all, value: '1,3' },
    { label: { value: 'Planning' }, value: '1' },
    { label: { value: 'Plant' }, value: '2' },
    { label: { value: 'Stock (Delegated)' }, value: '3' },
  ]);
  expect(await optionsFor([everybody])).toEqual([{ label: { value: 'Plant' }, value: '2' }]);
  // nobody can be asked for all of them
  expect((await optionsFor([everybody, { ...own, adminTeam: true }])).map(({ value }) => value)).toEqual(['2', '1']);
});

test('a filter that was emptied is told, one that wasn’t touched isn’t', async () => {
  filters();
  const saved = firstValueFrom(
    TestBed.inject(Actions).pipe(ofType(timesheetActions.wfmSetTimesheetViewChangesFilters)),
  );
  TestBed.inject(WfmTimesheetEditHistoryFilter).save({ updatedBy: [], changeType: ['ADDED'] });
  expect((await saved).payload).toEqual({ updatedBy: null, changeType: 'ADDED' });
});
