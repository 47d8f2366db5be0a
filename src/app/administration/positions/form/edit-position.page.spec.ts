import { HttpTestingController } from '@angular/common/http/testing';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { BehaviorSubject } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { gatewayForTests } from '../../../core/http/gateway.fixtures';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { AlertsService } from '../../../core/overlays/alerts.service';
import { provideKeysAsTexts } from '../../../core/text/text.fixtures';
import { provideStructures } from '../../shared/structure-data.service';
import { StructureSharedService } from '../../shared/structure-shared.service';
import { PositionStatusCode } from '../shared/position-records';
import { PositionsDataService } from '../shared/positions-data.service';
import { EditPositionContainerComponent } from './edit-position.page';
import { PositionSave } from './position-payloads';
import { PositionSaves } from './position-saves.service';
import { PositionRecord } from './position-values';

test('the form begins with the position as it is after the last save, and stays while that is loaded again', async () => {
  const shared = { features: signal([]), hasLocalisation: () => false, want: () => undefined };
  const queryParamMap = new BehaviorSubject(convertToParamMap({}));
  let address = {};
  const comeBack = () => queryParamMap.next(convertToParamMap(address));
  const replaceQueryParams = (changes: object) => {
    address = changes;
    comeBack();
  };
  const params = { paramMap: convertToParamMap({ positionId: 'P1' }), queryParamMap: queryParamMap.value };
  TestBed.configureTestingModule({
    providers: [
      ...gatewayForTests().providers,
      provideKeysAsTexts(),
      provideStructures(),
      { provide: ActivatedRoute, useValue: { snapshot: params, queryParamMap } },
      { provide: AlertsService, useValue: {} },
      { provide: NavigationService, useValue: { replaceQueryParams } },
      { provide: StructureSharedService, useValue: shared },
    ],
  });
  TestBed.overrideComponent(EditPositionContainerComponent, { set: { template: '', imports: [] } });
  const sent = (end: string) => TestBed.inject(HttpTestingController).match(({ url }) => url.endsWith(end));
  const data = TestBed.inject(PositionsDataService);
  const position = { positionId: 'P1', employees: [] } as unknown as PositionRecord;
  data.put('position', ['P1', null], position);
  // whoever has left the page didn't wait for it
  TestBed.inject(PositionSaves).assign('P1', []).subscribe();

  const fixture = TestBed.createComponent(EditPositionContainerComponent);
  const isThere = () => fixture.componentInstance['isThere']();
  await fixture.whenStable();
  expect([isThere(), sent('/positions/P1')]).toEqual([false, []]);
  sent(`/assign-employees/on-date/${new Date().toLocaleDateString('sv')}`)[0].flush({});
  await fixture.whenStable();
  const [first] = sent('/positions/P1');
  expect(isThere()).toBe(false);
  first.flush(null, { status: 404, statusText: 'No' });
  expect(isThere()).toBe(false);
  data.load('position', 'P1', null);
  sent('/positions/P1')[0].flush(position);
  expect(isThere()).toBe(true);
  data.load('position', 'P1', null);
  expect(isThere()).toBe(true);

  // another version, looked at before: what was typed into the form of this one stays behind
  data.put('position', ['P1', '2030-05-01'], position);
  fixture.componentInstance['openVersion']('2030-05-01' as CalendarDay);
  expect(isThere()).toBe(false);
  // whoever has been elsewhere finds it again
  comeBack();

  // people have left it, its closing was refused: the form has to know the first to take it back
  await fixture.whenStable();
  expect(sent('/positions/P1').at(-1)?.request.params.get('effective-date')).toBe('2030-05-01');
  void fixture.componentInstance['editing'].send({
    payload: { statusCode: PositionStatusCode.INACTIVE } as PositionSave['payload'],
    employees: [],
    isPositionChanged: true,
    isEmployeesChanged: true,
  });
  sent(`/assign-employees/on-date/${new Date().toLocaleDateString('sv')}`)[0].flush({});
  await fixture.whenStable();
  expect(sent('/positions/P1')).toEqual([]);
  sent('/positions/update')[0].flush(null, { status: 409, statusText: 'No' });
  await vi.waitFor(() => expect(sent('/positions/P1')).toHaveLength(1));
});
