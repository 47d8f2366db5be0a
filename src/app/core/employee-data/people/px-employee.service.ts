import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, combineLatest, filter, map, of, switchMap, take, timeout } from 'rxjs';
import { ENVIRONMENT } from '../../configuration/environment';
import { FeatureFlagDirectory as flag } from '../../flags/feature-flag-directory';
import { FeatureFlagsService } from '../../flags/feature-flags.service';
import { listIn, recordIn } from '../../http/expected-answer';
import { gatewayPath } from '../../http/gateway-address';
import { GatewayRequest } from '../../http/gateway-request';
import { EmployeeIdParts, MYSELF, isSameEmployeeId, isValidEmployeeId, splitEmployeeId } from '../../ids/employee-id';
import { LoggerService } from '../../logging/logger.service';
import { selectTeamAssociation, selectTeamAssociationsAreLoaded, selectWholeId } from '../employee-data.selectors';
import { EmployeePhotosService } from '../photos/employee-photos.service';
import {
  Company,
  Employee,
  EmployeePage,
  EmployeeRecords,
  GatewayProfile,
  PersonHubViewMode,
  TeamFeatureFlagMap,
} from './employee.model';
import { SummaryPage, normalizePXProfile, toEmployee, toEmployeePage, toProfile } from './employee.normalizer';
import { EmploymentInfo, GatewayEmployment, toEmploymentInfo } from './employment.model';
import { MyselfDataService } from '../myself/myself-data.service';

/** How long a person's record waits for the photo, which is the least of it. */
const PHOTO_WAIT = 3_000;

export type SearchCriteria = Readonly<Record<string, string | number | boolean | null | undefined>>;

export interface SearchFilter {
  readonly key: string;
  readonly label: string;
  readonly values: readonly { readonly code: string; readonly description: string }[];
}

export interface EditProfileRequest {
  readonly profile: { readonly eeid: string; readonly [field: string]: unknown };
  readonly approvers?: readonly unknown[];
}

/** The employees of the mobile gateway. */
@Injectable({ providedIn: 'root' })
export class PXEmployeeService {
  private readonly gateway = inject(GatewayRequest);
  private readonly photos = inject(EmployeePhotosService);
  private readonly flags = inject(FeatureFlagsService);
  private readonly logger = inject(LoggerService);
  private readonly myself = inject(MyselfDataService);
  private readonly store = inject(Store);
  private readonly defaultPageSize = inject(ENVIRONMENT).defaultPageSize;

  /** With `waitsForPhoto` false the record has its photo only if that is here already: avatars ask for it themselves. */
  getEmployee(id: string, waitsForPhoto = true): Observable<EmployeeRecords> {
    return this.getEmployeeProfile(id).pipe(
      switchMap((answer) => {
        const profile = toProfile(answer);
        const photo = waitsForPhoto
          ? this.getEmployeePhoto(profile.id, profile.photoId).pipe(
              timeout({ first: PHOTO_WAIT, with: () => of(null) }),
            )
          : of(this.photos.getCachedPhoto(profile.id, profile.photoId));
        return photo.pipe(map((photoUrl) => ({ employee: toEmployee(profile, profile.companyId, photoUrl), profile })));
      }),
    );
  }

  getEmployeeProfile(id: string, noCache = false): Observable<GatewayProfile> {
    const { eeid, coid } = this.extractIds(id);
    return this.gateway
      .get<GatewayProfile | null>(gatewayPath`api/v1/employees/${eeid}/profile`, {
        params: { coid },
        noCache,
        caller: 'PXEmployeeService.getEmployeeProfile',
        logContext: { id, eeid, coid },
        keepError: true,
      })
      .pipe(
        map((profile) => {
          // whoever waits for a person must not wait for ever, nor meet somebody without an id
          if (!profile?.eeid) throw new Error('The answer is no profile.');
          return normalizePXProfile(profile, ({ type }) =>
            this.logger.info(`${type} phone number for ${profile.eeid}|${profile.companyId} is missing country code`),
          );
        }),
      );
  }

  getEmploymentInfo(id: string): Observable<EmploymentInfo> {
    const { eeid, coid } = this.extractIds(id);
    return this.gateway
      .get<GatewayEmployment>(gatewayPath`api/v1/employees/${eeid}/employment`, {
        params: { coid },
        caller: 'PXEmployeeService.getEmploymentInfo',
        logContext: { id, eeid, coid },
        keepError: true,
      })
      .pipe(map(toEmploymentInfo));
  }

  getDirectReports(
    id: string,
    page?: number,
    limit?: number,
    focusEeid?: string | null,
    filterOrgChartExclusions?: boolean,
  ): Observable<EmployeePage> {
    return this.getRelatedEmployees('directreports', id, page, limit, focusEeid, filterOrgChartExclusions);
  }

  getManagers(id: string, page?: number, limit?: number, filterOrgChartExclusions?: boolean): Observable<EmployeePage> {
    return this.getRelatedEmployees('managers', id, page, limit, null, filterOrgChartExclusions);
  }

  getRelatedEmployees(
    relation: string,
    id: string,
    page = 1,
    limit = this.defaultPageSize,
    focusEeid: string | null = null,
    filterOrgChartExclusions = false,
  ): Observable<EmployeePage> {
    const { eeid, coid } = this.extractIds(id);
    return this.gateway
      .get<SummaryPage>(gatewayPath`api/v1/employees/${eeid}/${relation}`, {
        params: {
          limit,
          employeeCoid: coid,
          ...(focusEeid ? { focusEeid } : { page }),
          filterOrgChartExclusions: filterOrgChartExclusions || undefined,
        },
        keepError: true,
      })
      .pipe(map((answer) => toEmployeePage(answer, { page, limit }, this.photos)));
  }

  search(criteria: SearchCriteria): Observable<EmployeePage> {
    const asked = { page: Number(criteria['page'] ?? 1), limit: Number(criteria['limit'] ?? this.defaultPageSize) };
    const [current, withTerminated] = [gatewayPath`api/v1/employees/search`, gatewayPath`api/v2/employees/search`];
    return this.flags.isOn(flag.ENABLE_TERMINATION_FILER).pipe(
      take(1),
      switchMap((isOn) =>
        this.gateway.get<SummaryPage>(isOn ? withTerminated : current, {
          params: criteria,
          caller: 'PXEmployeeService.search',
          keepError: true,
          onFailure: (error) => {
            if (error instanceof HttpErrorResponse && error.status === 404) return;
            this.logger.info('PXEmployeeService.search. Employee service error response', { error });
          },
        }),
      ),
      map((answer) => toEmployeePage(answer, asked, this.photos)),
    );
  }

  getSearchFilters(): Observable<readonly SearchFilter[]> {
    return this.gateway
      .get<readonly SearchFilter[]>(gatewayPath`api/v1/employees/search/filters`, { keepError: true })
      .pipe(map(listIn));
  }

  /** An object URL or null; never fails. */
  getEmployeePhoto(id: string, photoId?: string | null): Observable<string | null> {
    return this.photos.getEmployeePhoto(id, photoId);
  }

  removeEmployeePhotoFromCache(id: string): void {
    this.photos.removeEmployeePhotoFromCache(id);
  }

  /** An id without a company stands for the home company. */
  getCompanyForEmployee(id: string): Observable<Company> {
    const { eeid, coid } = this.extractIds(id);
    return this.gateway
      .get<{
        companyId: string;
        companyName: string;
        country: string;
      }>(gatewayPath`api/v1/employees/${eeid || MYSELF}/companies/${coid ?? '_home'}`, { keepError: true })
      .pipe(
        map((answer) => recordIn(answer, 'companyId')),
        map(({ companyId, companyName, country }) => ({ id: companyId, name: companyName, country })),
      );
  }

  getCompanyForMyself(): Observable<Company> {
    return this.getCompanyForEmployee(MYSELF);
  }

  /** The whole request goes out as it is: the changed profile with its approvers. */
  submitEditProfileRequest(request: EditProfileRequest): Observable<unknown> {
    return this.getMyId().pipe(
      take(1),
      switchMap((myId) => {
        const { eeid } = request.profile;
        const target = eeid === this.extractIds(myId).eeid ? MYSELF : eeid;
        return this.gateway.post(gatewayPath`api/v1/employees/${target}/profile`, request, {
          headers: { 'High-Risk-Feature': 'true' },
          keepError: true,
        });
      }),
    );
  }

  /** The number of direct reports. */
  getEmployeeDirectReportsOfSelectedUser(id: string): Observable<number> {
    return this.getEmployeeProfile(id).pipe(map(({ directReports }) => directReports ?? 0));
  }

  /** Managers see more of the people on their team than others do. */
  getPersonHubViewMode(id: string): Observable<PersonHubViewMode> {
    return combineLatest([this.myself.isMyself(id), this.flags.hasAny(Object.values(TeamFeatureFlagMap))]).pipe(
      take(1),
      switchMap(([isMyself, hasTeam]) => (isMyself || !hasTeam ? of(false) : this.isOnMyTeam(id))),
      map((isOnMyTeam) => (isOnMyTeam ? PersonHubViewMode.MANAGER : PersonHubViewMode.PROFILE)),
    );
  }

  isSamePerson(a: Pick<Employee, 'id'> | null | undefined, b: Pick<Employee, 'id'> | null | undefined): boolean {
    return this.isSamePersonById(a?.id, b?.id);
  }

  isSamePersonById(idA: string | null | undefined, idB: string | null | undefined): boolean {
    return isSameEmployeeId(idA, idB);
  }

  validateIdFormat(id: string): boolean {
    return isValidEmployeeId(id);
  }

  extractIds(id: string): EmployeeIdParts {
    return splitEmployeeId(id);
  }

  /** Once it is known. */
  getMyId(): Observable<string> {
    return this.myself.getMyDefaultId().pipe(filter((id) => id !== null));
  }

  /** The whole id of "myself" or of an employee number, once it is known. */
  getCompleteEmployeeId(id: string): Observable<string> {
    return this.store.select(selectWholeId(id)).pipe(filter((wholeId) => wholeId !== null));
  }

  private isOnMyTeam(id: string): Observable<boolean> {
    return this.store.select(selectTeamAssociationsAreLoaded(id)).pipe(
      filter((isLoaded) => isLoaded),
      take(1),
      switchMap(() => this.store.select(selectTeamAssociation(id))),
      take(1),
      map((association) => !!association?.sources?.length),
    );
  }
}
