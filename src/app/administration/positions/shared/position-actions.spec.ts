import { HttpTestingController, TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { today } from '../../../core/dates/instant';
import { gatewayForTests } from '../../../core/http/gateway.fixtures';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { provideKeysAsTexts } from '../../../core/text/text.fixtures';
import { provideStructures } from '../../shared/structure-data.service';
import { StructureSharedService } from '../../shared/structure-shared.service';
import { PositionActions } from './position-actions.service';
import { JobNodeStatus, PositionListRow } from './position-records';

const start = '2022-01-01';
const row = { positionId: 'P1', structureId: 'S1', jobStructureNodeId: 'N1', effectivePeriod: { start } };

it.each([
  { hasDating: true, checkedOn: start },
  { hasDating: false, checkedOn: today() },
])('among all jobs a version opens as it was (dating: $hasDating)', async ({ hasDating, checkedOn }) => {
  const forward = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      ...gatewayForTests().providers,
      provideKeysAsTexts(),
      provideStructures(),
      PositionActions,
      { provide: StructureSharedService, useValue: { hasEffectiveDating: () => hasDating } },
      { provide: NavigationService, useValue: { forward } },
    ],
  });
  const actions = TestBed.inject(PositionActions);
  actions.workOn({ reload: () => undefined, parentOf: () => 'N0', hasAllJobs: true });
  actions.perform({ row: row as PositionListRow, action: 'viewPosition' });

  const check = await vi.waitFor((): TestRequest =>
    TestBed.inject(HttpTestingController).expectOne(({ url }) => url.endsWith('job-nodes/N1/positions/P1')),
  );
  expect(check.request.params.get('effective-date')).toBe(checkedOn);
  check.flush({ status: JobNodeStatus.FOUND });
  await vi.waitFor(() => expect(forward).toHaveBeenCalledOnce());
  expect(forward.mock.lastCall![1]).toMatchObject({ queryParams: { effectiveFromDate: start, isDateLocked: true } });
});
