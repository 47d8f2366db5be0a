/*
 * Opens the menu of one node, runs its last entry and checks which messages reach the user,
 * depending on what the server answers and on what happens before that answer. Overlays, router
 * and flags are stubs that the test can read or change, whereas `StructureTree` is the class that
 * the app uses. HTTP goes through the testing controller, so the answer comes when the test
 * flushes it, and a move of the user can be put in between.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, Router } from '@angular/router';
import { of } from 'rxjs';
import { afterEach, expect, test, vi } from 'vitest';
import { gatewayForTests } from '../../../core/http/gateway.fixtures';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { AlertsService } from '../../../core/overlays/alerts.service';
import { FormDialogs } from '../../../core/overlays/form-dialogs.service';
import { MenuPagesService } from '../../../core/pages/menu-pages.service';
import { provideKeysAsTexts } from '../../../core/text/text.fixtures';
import { PageAction } from '../../../ui-kit/page-action/page-action';
import { MoreActions } from '../../../ui-kit/popover/more-actions.service';
import { BsPaFeatureFlagsService } from '../../shared/rights/bs-pa-feature-flags.service';
import { StructureDataService, provideStructures } from '../../shared/structure-data.service';
import { StructureRecord, StructureStatus } from '../../shared/structure-records';
import { NodeActions } from './node-actions.service';
import { BusinessStructureNode } from './structure-node';
import { StructureTree } from './structure-tree.service';

// One case puts an `ion-modal` into the document, which the cases share. Left there, it would pass
// for an open form in the case that follows.
afterEach(() => document.body.replaceChildren());

const ASKS = 'vemp.positionStructure.structuresTree.archiveModalDisclaimer';
const FAILED = 'vemp.positionStructure.structuresDataError.errorTextMessage';
/**
 * Both facts are denied outright. The last case answers `{}`, where they are merely absent, and
 * expects the failure message instead of the question.
 */
const nobody = { hasActivePositions: false, hasActiveEmployeesOnActivePosition: false };

test.each([
  ['whoever waits is asked', nobody, () => undefined, [ASKS]],
  ['whoever has gone on is asked nothing', nobody, (router: { url: string }) => (router.url = '/settings'), []],
  [
    'nor is somebody who has opened a form',
    nobody,
    () => document.body.append(document.createElement('ion-modal')),
    [],
  ],
  ['an answer without contents doesn’t say that nobody works there', {}, () => undefined, [FAILED]],
])('archiving a unit: %s', (_, answer, goOn, told) => {
  // A plain object, so that `goOn` can change `url` after the service has been given it.
  const router = { url: '/tree', currentNavigation: () => null };
  // Stands in for both `ask` and `tell`, so questions and failures land in one list in the order
  // they come. A message with text resolves to false, which leaves the question without a yes.
  const tell = vi.fn(({ message }: { message: string }) => Promise.resolve(!message));
  let menu: readonly PageAction[] = [];
  TestBed.configureTestingModule({
    providers: [
      ...gatewayForTests().providers,
      provideKeysAsTexts(),
      provideStructures(),
      NodeActions,
      StructureTree,
      { provide: ActivatedRoute, useValue: { snapshot: { params: { structureId: 'S1' } } } },
      { provide: Router, useValue: router },
      { provide: AlertsService, useValue: { ask: tell, tell } },
      { provide: BsPaFeatureFlagsService, useValue: { isOn: () => false } },
      { provide: FormDialogs, useValue: {} },
      { provide: MenuPagesService, useValue: { isPageEnabled: () => of(false) } },
      { provide: MoreActions, useValue: { present: (_event: Event, offered: typeof menu) => (menu = offered) } },
      { provide: NavigationService, useValue: {} },
    ],
  });
  // `canArchive` demands the published status and, on the node below, a parent.
  const structure = { id: 'S1', status: StructureStatus.PUBLISHED, orgTypeRules: [] } as unknown as StructureRecord;
  TestBed.inject(StructureDataService).put('structure', ['S1'], structure);
  const actions = TestBed.inject(NodeActions);
  actions.open({ id: 'N1', parentNodeId: 'N0', typeCode: 'ORG1' } as BusinessStructureNode, new Event('click'));
  // Archiving is expected as the last entry of the menu that the `MoreActions` stub has caught.
  menu.at(-1)!.handler?.();
  // Has to stand between the handler and the flush: the user moves on while the request is still
  // under way.
  goOn(router);
  TestBed.inject(HttpTestingController)
    .expectOne(({ url }) => url.endsWith('N1/employee-status'))
    .flush(answer);
  expect(tell.mock.calls.map(([{ message }]) => message)).toEqual(told);
});
