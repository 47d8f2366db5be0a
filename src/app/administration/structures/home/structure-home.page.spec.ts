import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { expect, test, vi } from 'vitest';
import { gatewayForTests } from '../../../core/http/gateway.fixtures';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { provideKeysAsTexts } from '../../../core/text/text.fixtures';
import { provideStructures } from '../../shared/structure-data.service';
import { StructureChanges } from '../structure-changes.service';
import { BS_TREE_LIST } from '../structures.pages';
import { StructureHomePage } from './structure-home.page';

test('a company that has removed all its structures begins anew in the list, and nobody asks for them again and again', async () => {
  const forward = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      ...gatewayForTests().providers,
      provideKeysAsTexts(),
      provideStructures(),
      { provide: StructureChanges, useValue: {} },
      { provide: NavigationService, useValue: { forward } },
    ],
  });
  TestBed.overrideComponent(StructureHomePage, { set: { template: '', imports: [] } });
  const fixture = TestBed.createComponent(StructureHomePage);
  fixture.componentInstance.ionViewWillEnter();
  const http = TestBed.inject(HttpTestingController);
  let asked = 0;
  for (let round = 0; round < 10; round++) {
    await fixture.whenStable();
    for (const request of http.match(({ url }) => /tenant$|structures$|sync-status$/.test(url))) {
      asked++;
      request.flush(request.request.url.endsWith('tenant') ? { statusCode: 'ACTIVE', features: [] } : []);
    }
  }
  expect(forward).toHaveBeenCalledExactlyOnceWith(BS_TREE_LIST, { replaceUrl: true });
  expect(asked).toBe(4);
});
