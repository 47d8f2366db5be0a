import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { BehaviorSubject, ReplaySubject, of } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { gatewayForTests } from '../../../core/http/gateway.fixtures';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { AlertsService } from '../../../core/overlays/alerts.service';
import { provideKeysAsTexts } from '../../../core/text/text.fixtures';
import { StructureDataService, provideStructures } from '../../shared/structure-data.service';
import { StructureRecord } from '../../shared/structure-records';
import { PositionSaves } from '../form/position-saves.service';
import { PositionChecks, PositionsDataService } from '../shared/positions-data.service';
import { MovePositionContainerComponent } from './move-position.page';

test('a position moves to the place that was checked and asked about, whatever is chosen meanwhile', async () => {
  const check = new ReplaySubject<object>();
  const ask = vi.fn(() => Promise.resolve(true));
  const move = vi.fn(() => of({ kind: 'offline' }));
  const queryParamMap = new BehaviorSubject(convertToParamMap({}));
  TestBed.configureTestingModule({
    providers: [
      ...gatewayForTests().providers,
      provideKeysAsTexts(),
      provideStructures(),
      {
        provide: ActivatedRoute,
        useValue: {
          queryParamMap,
          snapshot: { paramMap: convertToParamMap({ structureId: 'S1' }), queryParamMap: queryParamMap.value },
        },
      },
      { provide: AlertsService, useValue: { ask } },
      { provide: NavigationService, useValue: {} },
      { provide: PositionChecks, useValue: { path: () => check } },
      { provide: PositionSaves, useValue: { move } },
    ],
  });
  TestBed.overrideComponent(MovePositionContainerComponent, { set: { template: '', imports: [] } });
  const page = TestBed.createComponent(MovePositionContainerComponent).componentInstance;
  const level = { orgTypeCode: 'COMP', orgTypeTitle: 'Company' };
  const structure = { id: 'S1', orgTypeRules: [level] } as unknown as StructureRecord;
  TestBed.inject(StructureDataService).put('structure', ['S1'], structure);
  const jobs = ['Clerk', 'Driver'].map((name) => ({ jobOrgUnitId: name, jobTitle: name, jobCode: name }));
  TestBed.inject(PositionsDataService).put('jobs', ['ACTIVE'], jobs);
  const choose = (company: string, job: string) => {
    page['chosen'].set({ COMP: { orgUnitId: company, orgUnitName: company } });
    page['job'].set(job);
  };

  choose('UK', 'Clerk');
  const moved = page['onSubmit']();
  choose('Canada', 'Driver');
  // the button is drawn as off only after the second tap
  void page['onSubmit']();
  check.next({});
  check.complete();
  await moved;
  expect(ask.mock.calls).toMatchObject([[{ values: { path: 'UK / Clerk' } }, {}]]);
  expect(move.mock.calls).toMatchObject([['', { orderedOrgUnitIds: ['UK'], jobOrgUnitId: 'Clerk' }, null]]);

  // another version, opened on the same page
  queryParamMap.next(convertToParamMap({ effectiveDate: '2030-05-01' }));
  expect(page['hasChosen']()).toBe(false);
  choose('UK', 'Clerk');
  await page['onSubmit']();
  expect(move).toHaveBeenLastCalledWith('', expect.anything(), '2030-05-01');
});
