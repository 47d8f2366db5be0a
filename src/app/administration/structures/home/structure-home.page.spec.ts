import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { gatewayForTests } from '../../../core/http/gateway.fixtures';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { provideKeysAsTexts } from '../../../core/text/text.fixtures';
import { StructureStatus } from '../../shared/structure-records';
import { provideStructures } from '../../shared/structure-data.service';
import { StructureChanges } from '../structure-changes.service';
import { BS_TREE_LIST } from '../structures.pages';
import { StructureHomePage } from './structure-home.page';

const openHome = async (answerOf: (url: string) => object, then?: (page: StructureHomePage) => void) => {
  const forward = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      ...gatewayForTests().providers,
      provideKeysAsTexts(),
      provideStructures(),
      { provide: StructureChanges, useValue: { regenerate: () => of({ kind: 'saved' }) } },
      { provide: NavigationService, useValue: { forward } },
    ],
  });
  TestBed.overrideComponent(StructureHomePage, { set: { template: '', imports: [] } });
  const fixture = TestBed.createComponent(StructureHomePage);
  fixture.componentInstance.ionViewWillEnter();
  const http = TestBed.inject(HttpTestingController);
  const asked: string[] = [];
  const answerAll = async () => {
    for (let round = 0; round < 10; round++) {
      await fixture.whenStable();
      for (const open of http.match(({ url }) => /tenant$|structures(\/S1)?$|sync-status$/.test(url))) {
        const { url } = open.request;
        asked.push(url);
        open.flush(url.endsWith('tenant') ? { statusCode: 'ACTIVE', features: [] } : answerOf(url));
      }
    }
  };
  await answerAll();
  if (then) {
    asked.length = 0;
    then(fixture.componentInstance);
    await answerAll();
  }
  return { forward, asked };
};

test('a company that has removed all its structures begins anew in the list, and nobody asks for them again and again', async () => {
  const { forward, asked } = await openHome(() => []);
  expect(forward).toHaveBeenCalledExactlyOnceWith(BS_TREE_LIST, { replaceUrl: true });
  expect(asked).toHaveLength(4);
});

test('the only structure, made anew, is followed itself: the positions’ side waits for it', async () => {
  const structure = { id: 'S1', status: StructureStatus.GEN_IN_PROGRESS };
  const made = { ...structure, status: StructureStatus.DRAFT };
  const { forward, asked } = await openHome((url) => (url.endsWith('S1') ? made : [structure]));
  expect(forward).toHaveBeenCalledExactlyOnceWith(BS_TREE_LIST, { replaceUrl: true });
  expect(asked.filter((url) => url.endsWith('sync-status'))).toEqual([]);
});

test('a tree whose making has failed is made once more by “Refresh”, and followed to its end', async () => {
  let status = StructureStatus.GENERATIONFAILED;
  const { forward, asked } = await openHome(
    // the list still knows the failure
    (url) => (url.endsWith('S1') ? { id: 'S1', status } : [{ id: 'S1', status: StructureStatus.GENERATIONFAILED }]),
    (page) => {
      status = StructureStatus.DRAFT;
      page['refresh']();
    },
  );
  expect(forward).toHaveBeenCalledExactlyOnceWith(BS_TREE_LIST, { replaceUrl: true });
  expect(asked.filter((url) => url.endsWith('sync-status'))).toEqual([]);
});
