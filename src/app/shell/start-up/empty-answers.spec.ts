import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Observable, of } from 'rxjs';
import { describe, expect, it, vi } from 'vitest';
import { InboxApiService } from '../../core/changes/inbox-api.service';
import { employeeDataForTests } from '../../core/employee-data/employee-data.fixtures';
import { PXEmployeeService } from '../../core/employee-data/people/px-employee.service';
import { TeamApiService } from '../../core/employee-data/team/team-api.service';
import { BenefitsService } from '../../pay/benefits/benefits.service';
import { TavroTimeClockApiService } from '../../time/tavro/shared/tavro-time-clock-api.service';
import { TavroTeamTimeOffService } from '../../time/tavro/team/tavro-team-api.service';
import { GatewayAndHeadersService } from '../../time/workforce/shared/gateway-and-headers.service';
import { WfmPersonaService } from '../../time/workforce/shared/wfm-persona.service';

/** What would be kept for the rest of the run. */
const reads: Readonly<Record<string, () => Observable<unknown>>> = {
  'what waits for approval': () => TestBed.inject(InboxApiService).getPendingItemSummaries('7', ['Contacts']),
  'how much waits for approval': () => TestBed.inject(InboxApiService).getPendingItemsCount('7', ['Contacts']),
  'the company of an employee': () => TestBed.inject(PXEmployeeService).getCompanyForEmployee('7|C1'),
  'direct reports': () => TestBed.inject(PXEmployeeService).getDirectReports('7|C1'),
  'the team': () => TestBed.inject(TeamApiService).getMembers(),
  'the size of the team': () => TestBed.inject(TeamApiService).getMemberCount(),
  'the benefits of a company': () => TestBed.inject(BenefitsService).getCompanyBenefits('C1'),
  'a number in the Tavro product': () => TestBed.inject(TavroTimeClockApiService).getEmpIdByEeid('7', 'C1'),
  'what a manager may open there': () => TestBed.inject(TavroTimeClockApiService).getManagerAccessSettings(),
  'balances of a team member': () => TestBed.inject(TavroTeamTimeOffService).getEmployeeAccrualBalances('T1'),
  'a persona in the workforce product': () => TestBed.inject(WfmPersonaService).getPersonaForCoid('C1', 'toa'),
};

describe.each(Object.entries(reads))('%s', (_, read) => {
  it.each([null, {}])('isn’t known after the answer %j', (empty) => {
    const ofCompany = { mobileGatewayAndHeaders: () => of({ headers: {} }) };
    const { providers } = employeeDataForTests();
    TestBed.configureTestingModule({
      providers: [...providers, { provide: GatewayAndHeadersService, useValue: ofCompany }],
    });
    const seen = { next: vi.fn(), error: vi.fn() };
    read().subscribe(seen);
    for (const request of TestBed.inject(HttpTestingController).match(() => true)) request.flush(empty);
    expect([seen.next.mock.calls.length, seen.error.mock.calls.length]).toEqual([0, 1]);
  });
});
