import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { expect, test, vi } from 'vitest';
import { gatewayForTests } from '../../core/http/gateway.fixtures';
import { AlertsService } from '../../core/overlays/alerts.service';
import { ModalController } from '../../core/overlays/modal-controller';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { DeviceFiles } from '../../platform';
import { ImportPositionsModal } from './import-positions.modal';
import { provideStructures } from './structure-data.service';

vi.stubGlobal('matchMedia', () => Object.assign(new EventTarget(), { matches: false })); // this document has no screen

test('a refused file is told in the server’s words, if it has any, and can be sent again', async () => {
  TestBed.configureTestingModule({
    providers: [
      ...gatewayForTests().providers,
      provideKeysAsTexts(),
      provideStructures(),
      { provide: AlertsService, useValue: { ask: () => Promise.resolve(true) } },
      { provide: DeviceFiles, useValue: {} },
      { provide: ModalController, useValue: {} },
    ],
  });
  const fixture = TestBed.createComponent(ImportPositionsModal);
  fixture.componentRef.setInput('structure', { id: 'S1', title: 'Northlake' });
  fixture.componentRef.setInput('canAddEditViewAccess', true);
  await fixture.whenStable();
  const banner = () => (fixture.nativeElement as HTMLElement).querySelector('bs-pa-error-banner[role=alert]');
  const refuse = async (body: object) => {
    await fixture.whenStable();
    const [upload] = TestBed.inject(HttpTestingController).match(({ url }) => url.includes('/upload/'));
    expect(banner()).toBeNull();
    upload.flush(body, { status: 400, statusText: 'No' });
    await fixture.whenStable();
    return banner()?.textContent;
  };
  const choice = fixture.debugElement.query(By.css('pxa-file-select'));
  choice.triggerEventHandler('validFileSelected', new File(['x'], 'positions.csv'));
  expect(await refuse({ messages: ['Line 3 has no place.'] })).toContain('Line 3 has no place.');
  banner()!.querySelector<HTMLElement>('orvo-button')!.click();
  expect(await refuse({})).toContain('vemp.positionStructure.importPage.notImported');
});
