import { BehaviorSubject, Observable, map } from 'rxjs';
import { FeatureFlagsService } from '../flags/feature-flags.service';
import { gatewayForTests } from '../http/gateway.fixtures';
import { provideNavigation } from '../navigation/navigation.providers';
import { provideKeysAsTexts } from '../text/text.fixtures';
import { provideEmployeeData } from './employee-data.providers';
import { providePeople } from './people.providers';
import { GatewayProfile } from './people/employee.model';
import { EmployeeSummary } from './people/employee.normalizer';

export const gatewayProfile = (changes: Partial<GatewayProfile> = {}): GatewayProfile => ({
  eeid: '7',
  companyId: 'C1',
  homeCompanyId: 'C1',
  otherCompanies: [],
  firstName: 'Maya',
  lastName: 'Lindqvist',
  photoId: null,
  employmentStatus: 'a',
  ...changes,
});

export const employeeSummary = (eeid: string, changes: Partial<EmployeeSummary> = {}): EmployeeSummary => ({
  eeid,
  coid: 'C1',
  firstName: 'Priya',
  lastName: 'Nair',
  photoId: null,
  ...changes,
});

/** Flags that a test switches; remembers for whom and what per-employee flags were asked. */
export class FakeFlags {
  readonly on = new BehaviorSubject<readonly string[]>(['CORE_EMPLOYEE_PHOTO', 'CORE_TEAM_VIEW']);
  readonly asked: { id: string; flags: readonly string[] }[] = [];

  isOn(flag: string): Observable<boolean> {
    return this.on.pipe(map((flags) => flags.includes(flag)));
  }
  hasAny(wanted: readonly string[]): Observable<boolean> {
    return this.on.pipe(map((flags) => wanted.some((flag) => flags.includes(flag))));
  }
  loadEmployeeFeatureFlags(id: string, flags: readonly string[]): void {
    this.asked.push({ id, flags });
  }
}

/** Everything of this folder over a gateway whose answers the test gives. */
export function employeeDataForTests() {
  const peers = gatewayForTests();
  const flags = new FakeFlags();
  const providers = [
    ...peers.providers,
    provideKeysAsTexts(),
    provideNavigation(),
    provideEmployeeData(),
    providePeople(),
    { provide: FeatureFlagsService, useValue: flags },
  ];
  return { ...peers, flags, providers };
}
