import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { of } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { gatewayForTests } from '../../../../core/http/gateway.fixtures';
import { NavigationService } from '../../../../core/navigation/navigation.service';
import { ModalController } from '../../../../core/overlays/modal-controller';
import { OverlayOpener } from '../../../../core/overlays/overlay-opener.service';
import { provideKeysAsTexts } from '../../../../core/text/text.fixtures';
import { teamTimesheetActions, timesheetActions } from '../core/timesheet.actions';
import { TeamTimesheetIssue } from '../core/timesheet.records';
import { provideWfmTimesheets } from '../core/wfm-timesheets.providers';
import { TimesheetsApiService } from '../timesheets-api.service';
import { WfmIssueResolutionModal } from './wfm-issue-resolution.modal';
import { WfmTimesheetSummaryViewModal } from './wfm-timesheet-summary-view.modal';

test('an issue of the team opens no second form while it is being resolved', async () => {
  const openModal = vi.fn((load: () => Promise<{ componentProps: Record<string, unknown> } | null>) => load());
  TestBed.configureTestingModule({
    providers: [
      ...gatewayForTests().providers,
      provideKeysAsTexts(),
      provideWfmTimesheets({ timesheetsApiProvider: { useExisting: 'app' as never } }),
      { provide: TimesheetsApiService, useValue: { getCurrentTaCoid: () => of('C1') } },
      { provide: NavigationService, useValue: {} },
      { provide: ModalController, useValue: { dismiss: () => Promise.resolve() } },
      { provide: OverlayOpener, useValue: { openModal } },
    ],
  });
  for (const modal of [WfmTimesheetSummaryViewModal, WfmIssueResolutionModal]) {
    TestBed.overrideComponent(modal, { set: { template: '', imports: [] } });
  }
  const sent = (end: string) => TestBed.inject(HttpTestingController).match(({ url }) => url.endsWith(end));
  const store = TestBed.inject(Store);
  const list = TestBed.createComponent(WfmTimesheetSummaryViewModal).componentInstance;
  const item = { date: '2024-03-15', persona: { id: 'per-9' }, issue: { id: 'i1' } } as TeamTimesheetIssue;
  store.dispatch(teamTimesheetActions.wfmApiLoadUnresolvedIssuesSuccess({ payload: { issues: [item] } }));
  store.dispatch(timesheetActions.wfmApiLoadIssueResolutionTypesSuccess({ payload: { resolutionTypes: [] } }));
  const tap = () => {
    list['openIssueResolutionModal'](item);
    return openModal.mock.results.at(-1)?.value as ReturnType<typeof openModal>;
  };

  const form = TestBed.createComponent(WfmIssueResolutionModal);
  for (const [name, value] of Object.entries((await tap())!.componentProps)) form.componentRef.setInput(name, value);
  form.componentInstance['form'].reset({ selectedResolution: 'ACCEPT' });
  await form.whenStable();
  form.componentInstance['resolve']();
  const second = tap();
  await new Promise((resolve) => setTimeout(resolve));
  sent('/i1/resolve')[0]?.flush(null);
  store.dispatch(teamTimesheetActions.wfmApiLoadUnresolvedIssuesSuccess({ payload: { issues: [] } }));
  await expect(second).resolves.toBeNull();
});
