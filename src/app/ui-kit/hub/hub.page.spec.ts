import { Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Actions } from '@ngrx/effects';
import { Store, createAction, provideStore } from '@ngrx/store';
import { expect, test, vi } from 'vitest';
import { ShowTranslatedToast } from '../../core/errors/toast.actions';
import { LoggerService } from '../../core/logging/logger.service';
import { AuthDataService } from '../../core/session/session';
import { FakeSession } from '../../core/session/session.fixtures';
import { HubComponent, RefresherEvent } from './hub.component';
import { RefreshCompletion } from './refresh-completion.service';

const refresh = createAction('refresh');
const success = createAction('success');
const failure = createAction('failure');
const warn = vi.fn();

@Component({
  selector: 'pxa-refreshable',
  imports: [HubComponent],
  template: `<pxa-hub (doRefresh)="doRefresh($event)" />`,
})
class Refreshable {
  private readonly refreshes = inject(RefreshCompletion);

  protected doRefresh(event: RefresherEvent): void {
    this.refreshes.run(event, refresh(), { success: [success], failure: [failure] });
  }
}

@Component({ selector: 'pxa-silent', imports: [HubComponent], template: `<pxa-hub />` })
class Silent {}

@Component({
  selector: 'pxa-fixed',
  imports: [HubComponent],
  template: `<pxa-hub [hasRefresher]="false" (doRefresh)="(0)" />`,
})
class Fixed {}

async function open(page: new () => unknown) {
  TestBed.configureTestingModule({
    providers: [
      provideStore({}),
      { provide: LoggerService, useValue: { warn } },
      { provide: AuthDataService, useClass: FakeSession },
    ],
  });
  const fixture = TestBed.createComponent(page);
  await fixture.whenStable();
  return (fixture.nativeElement as HTMLElement).querySelector('ion-refresher');
}

test.each([
  ['a page that listens', Refreshable, true, 0],
  ['a page that forgot to listen', Silent, false, 1],
  ['a page that isn’t refreshed', Fixed, false, 0],
])('%s', async (_name, page, hasRefresher, warnings) => {
  warn.mockClear();
  expect((await open(page)) !== null).toBe(hasRefresher);
  expect(warn).toHaveBeenCalledTimes(warnings);
});

test.each([
  [success(), 0],
  [failure(), 1],
])('the refresher ends with %o', async (end, toasts) => {
  const complete = vi.fn();
  const refresher = Object.assign((await open(Refreshable))!, { complete });
  const told: string[] = [];
  TestBed.inject(Actions).subscribe(({ type }) => told.push(type));
  refresher.dispatchEvent(new CustomEvent('ionRefresh'));
  expect(told).toContain(refresh.type);
  expect(complete).not.toHaveBeenCalled();
  TestBed.inject(Store).dispatch(end);
  expect(complete).toHaveBeenCalledOnce();
  expect(told.filter((type) => type === ShowTranslatedToast.type)).toHaveLength(toasts);
});
