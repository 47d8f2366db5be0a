import { Injectable, inject } from '@angular/core';
import {
  Observable,
  catchError,
  combineLatest,
  distinctUntilChanged,
  map,
  of,
  shareReplay,
  startWith,
  switchMap,
} from 'rxjs';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { PXEmployeeService } from '../../core/employee-data/people/px-employee.service';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { NavigationService } from '../../core/navigation/navigation.service';
import { PersonAction, PersonActionProvider } from '../../core/pages/person-links';
import { TextFiles } from '../../core/text/text-files';
import { PerformanceUserService } from '../performance/performance-user.service';
import { MY_MEETINGS_WITH_PERSON_PAGE } from './check-ins.pages';

/** Offers a meeting with whoever the performance service knows. */
@Injectable({ providedIn: 'root' })
export class CheckInPersonActionsService implements PersonActionProvider {
  private readonly myself = inject(MyselfDataService);
  private readonly employees = inject(PXEmployeeService);
  private readonly flags = inject(FeatureFlagsService);
  private readonly users = inject(PerformanceUserService);
  private readonly navigation = inject(NavigationService);
  private readonly texts = inject(TextFiles);

  getActions(employeeId: string): Observable<readonly PersonAction[]> {
    return combineLatest([this.isMyself(employeeId), this.flags.isOn(flag.PERFORMANCE_CHECKINS)]).pipe(
      map(([isMyself, isOn]) => isOn && !isMyself),
      distinctUntilChanged(),
      switchMap((isOffered) => (isOffered ? this.findPerson(employeeId) : of(null))),
      distinctUntilChanged(),
      map((participantId) => (participantId ? [this.actionFor(participantId)] : [])),
      shareReplay({ bufferSize: 1, refCount: true }),
    );
  }

  isMyself(employeeId: string): Observable<boolean> {
    return this.myself.isMyself(employeeId);
  }

  /** The id at the performance service; null for somebody unknown there, and when it doesn't answer. */
  private findPerson(employeeId: string): Observable<string | null> {
    const { eeid, coid } = this.employees.extractIds(employeeId);
    return this.users.getUserByEeidAndCoid(eeid, coid ?? '', true).pipe(
      // the action stands on a page that doesn't know the texts of this area
      switchMap((answer) => this.texts.open('talent').then((): string | null => answer?.userByEeidAndCoid?.id ?? null)),
      catchError(() => of(null)),
      startWith<string | null>(null),
    );
  }

  private actionFor(participantId: string): PersonAction {
    return {
      label: { translationKey: 'mobile.perf.checkins.newMeetingButton' },
      icon: 'document-text-sharp',
      handler: () =>
        this.navigation.forward(MY_MEETINGS_WITH_PERSON_PAGE, { params: { participantId }, queryParams: { a: 'add' } }),
    };
  }
}
