import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { provideStore } from '@ngrx/store';
import { BehaviorSubject, NEVER } from 'rxjs';
import { expect, test } from 'vitest';
import { EmployeeDataService } from '../../../../core/employee-data/people/employee-data.service';
import { provideKeysAsTexts } from '../../../../core/text/text.fixtures';
import { WfmComponentsHelper } from '../components/wfm-components-helper';
import { TimesheetModals } from '../core/timesheet-modals.service';
import { TimesheetsApiService } from '../timesheets-api.service';
import { WfmTimesheetDayPage } from './timesheet-day.page';

test('from the day to which the browser’s history led, the way back is to the period of the same person', () => {
  const queryParamMap = new BehaviorSubject(convertToParamMap({}));
  TestBed.configureTestingModule({
    providers: [
      provideKeysAsTexts(),
      provideStore(),
      {
        provide: ActivatedRoute,
        useValue: { queryParamMap, snapshot: { queryParamMap: queryParamMap.value } },
      },
      { provide: EmployeeDataService, useValue: { loadEmployee: () => undefined } },
      { provide: TimesheetModals, useValue: {} },
      { provide: WfmComponentsHelper, useValue: {} },
      { provide: TimesheetsApiService, useValue: { getTaCompanyError: () => NEVER } },
    ],
  }).overrideComponent(WfmTimesheetDayPage, { set: { template: '', imports: [] } });
  const page = TestBed.createComponent(WfmTimesheetDayPage).componentInstance;
  const hrefs = [{ pxaEmployeeId: '100326|C1', firstName: 'Grace', currentDate: '2024-03-15' }, {}].map((query) => {
    queryParamMap.next(convertToParamMap(query));
    return page['periodHref']();
  });
  expect(hrefs).toEqual(['/timesheets?pxaEmployeeId=100326%7CC1&firstName=Grace', '/timesheets']);
});
