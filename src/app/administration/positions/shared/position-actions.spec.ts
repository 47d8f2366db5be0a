import { HttpTestingController, TestRequest } from '@angular/common/http/testing';
import { EnvironmentInjector, createEnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { Mock, expect, it, vi } from 'vitest';
import { today } from '../../../core/dates/instant';
import { gatewayForTests } from '../../../core/http/gateway.fixtures';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { provideKeysAsTexts } from '../../../core/text/text.fixtures';
import { provideStructures } from '../../shared/structure-data.service';
import { StructureSharedService } from '../../shared/structure-shared.service';
import { PositionActions, PositionList, RowAction } from './position-actions.service';
import { JobNodeStatus, PositionListRow } from './position-records';

const start = '2022-01-01';
const row = { positionId: 'P1', structureId: 'S1', jobStructureNodeId: 'N1', effectivePeriod: { start } };

let router: { url: string; currentNavigation: () => null };
let forward: Mock;
let actions: PositionActions;
const begin = (list: Partial<PositionList>, hasDating = true) => {
  router = { url: '/positions', currentNavigation: () => null };
  forward = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      ...gatewayForTests().providers,
      provideKeysAsTexts(),
      provideStructures(),
      PositionActions,
      { provide: Router, useValue: router },
      { provide: StructureSharedService, useValue: { hasEffectiveDating: () => hasDating } },
      { provide: NavigationService, useValue: { forward } },
    ],
  });
  actions = TestBed.inject(PositionActions);
  actions.workOn({ reload: () => undefined, parentOf: () => 'N0', ...list });
};
const request = (end: string) =>
  vi.waitFor((): TestRequest => TestBed.inject(HttpTestingController).expectOne(({ url }) => url.endsWith(end)));

it.each([
  { hasDating: true, checkedOn: start },
  { hasDating: false, checkedOn: today() },
])('among all jobs a version opens as it was (dating: $hasDating)', async ({ hasDating, checkedOn }) => {
  begin({ hasAllJobs: true }, hasDating);
  actions.perform({ row: row as PositionListRow, action: 'viewPosition' });

  const check = await request('job-nodes/N1/positions/P1');
  expect(check.request.params.get('effective-date')).toBe(checkedOn);
  check.flush({ status: JobNodeStatus.FOUND });
  await vi.waitFor(() => expect(forward).toHaveBeenCalledOnce());
  expect(forward.mock.lastCall![1]).toMatchObject({ queryParams: { effectiveFromDate: start, isDateLocked: true } });
});

it('whoever goes on isn’t led to what they have tapped before, but what they have deleted goes', async () => {
  begin({});
  const check = async (action: RowAction) => {
    router.url = '/positions';
    actions.perform({ row: row as PositionListRow, action });
    const asked = await request('job-nodes/N1/positions/P1');
    router.url = '/settings';
    asked.flush({ status: JobNodeStatus.FOUND });
  };
  await check('positionHistory');
  await check('deletePosition');
  (await request('positions/P1/delete')).flush({ isLastPosition: true });
  await vi.waitFor(() => expect(actions.asLoad().state.loading).toBe(false));
  expect(forward).not.toHaveBeenCalled();
});

it('what was confirmed is deleted, also when something else is tapped and the page left before it was checked', async () => {
  begin({});
  const page = createEnvironmentInjector([PositionActions], TestBed.inject(EnvironmentInjector));
  actions = page.get(PositionActions);
  const check = async (action: RowAction) => {
    actions.perform({ row: row as PositionListRow, action });
    return request('job-nodes/N1/positions/P1');
  };
  const deletion = await check('deletePosition');
  await check('positionHistory');
  page.destroy();
  deletion.flush({ status: JobNodeStatus.FOUND });
  await request('positions/P1/delete');
  expect(forward).not.toHaveBeenCalled();
});

it('what has failed, or is still checked, in one list counts no more in the next', async () => {
  begin({});
  const perform = (positionId: string) =>
    actions.perform({ row: { ...row, positionId } as PositionListRow, action: 'positionHistory' });
  perform('P1');
  (await request('positions/P1')).flush(null, { status: 404, statusText: 'No' });
  expect(actions.asLoad().state.error).not.toBeNull();
  actions.forget();
  expect(actions.asLoad().state.error).toBeNull();
  perform('P2');
  const check = await request('positions/P2');
  actions.forget();
  expect([check.cancelled, actions.asLoad().state.loading]).toEqual([true, false]);
});
