/*
 * Mounts the hub in three small pages and pulls where there is something to pull. A refresher
 * needs both a listener and hasRefresher; a warning comes only when hasRefresher is on and nobody
 * listens. The last two columns are the expected refreshes and warnings.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, test, vi } from 'vitest';
import { LoggerService } from '../../core/logging/logger.service';
import { HubComponent } from './hub.component';

const refresh = vi.fn();

@Component({
  selector: 'pxa-refreshable',
  imports: [HubComponent],
  template: `<pxa-hub (doRefresh)="refresh($event)" />`,
})
class Refreshable {
  protected readonly refresh = refresh;
}

@Component({ selector: 'pxa-silent', imports: [HubComponent], template: `<pxa-hub />` })
class Silent {}

@Component({
  selector: 'pxa-fixed',
  imports: [HubComponent],
  template: `<pxa-hub [hasRefresher]="false" (doRefresh)="refresh($event)" />`,
})
class Fixed {
  protected readonly refresh = refresh;
}

test.each([
  ['a page that listens', Refreshable, 1, 0],
  ['a page that forgot to listen', Silent, 0, 1],
  ['a page that isn’t refreshed', Fixed, 0, 0],
])('%s', async (_name, page, refreshes, warnings) => {
  // The refresh mock is shared by all rows, so the call from the first would otherwise count in
  // the second.
  vi.clearAllMocks();
  const warn = vi.fn();
  TestBed.configureTestingModule({ providers: [{ provide: LoggerService, useValue: { warn } }] });
  const fixture = TestBed.createComponent<unknown>(page);
  await fixture.whenStable();
  const pull = new CustomEvent('ionRefresh');
  // Without a refresher nothing is dispatched, which gives the zero refreshes.
  (fixture.nativeElement as HTMLElement).querySelector('ion-refresher')?.dispatchEvent(pull);
  expect(refresh.mock.calls).toEqual(Array.from({ length: refreshes }, () => [pull]));
  expect(warn).toHaveBeenCalledTimes(warnings);
});
