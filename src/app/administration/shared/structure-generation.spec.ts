import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { NavigationEnd, Router } from '@angular/router';
import { Subject } from 'rxjs';
import { expect, test } from 'vitest';
import { gatewayForTests } from '../../core/http/gateway.fixtures';
import { provideStructures } from './structure-data.service';
import { StructureGeneration, isInMaking } from './structure-generation.service';
import { StructureStatus } from './structure-records';

test('nobody waits for the end of a status that this version doesn’t know', () => {
  const statuses = [StructureStatus.SYNC_IN_WAIT, 'ARCHIVED' as StructureStatus];
  expect(statuses.map((status) => isInMaking({ status }))).toEqual([true, false]);
});

test.each([
  ['the positions follow the tree', StructureStatus.GENERATIONCOMPLETED, 1],
  ['a tree that is left while it is made is followed no further', StructureStatus.GEN_IN_PROGRESS, 0],
])('%s', (_, status, reads) => {
  const router = { url: '/settings', events: new Subject() };
  TestBed.configureTestingModule({
    providers: [gatewayForTests().providers, provideStructures(), { provide: Router, useValue: router }],
  });
  const http = TestBed.inject(HttpTestingController);
  const asked = (side: string) => http.match(({ url }) => url.endsWith(`/${side}/v1/structures/S1`));
  TestBed.inject(StructureGeneration).follow('S1').subscribe();
  asked('bs').forEach((request) => request.flush({ id: 'S1', status }));
  const positions = asked('pa');
  router.url = '/home';
  router.events.next(new NavigationEnd(1, '/home', '/home'));
  expect([...positions, ...asked('pa')]).toHaveLength(reads);
});
