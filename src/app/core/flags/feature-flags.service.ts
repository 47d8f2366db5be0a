import { Injectable } from '@angular/core';
import { NEVER, Observable } from 'rxjs';

/** Whether a feature is offered to the user. Every stream gives the current value at once and then every change. */
@Injectable({ providedIn: 'root' })
export class FeatureFlagsService {
  /** True when every given flag is on; an empty list is on. */
  isOn(_flags: string | readonly string[]): Observable<boolean> {
    return NEVER;
  }
  hasAny(_flags: readonly string[]): Observable<boolean> {
    return NEVER;
  }
  getEnabledFlags(_flags: readonly string[]): Observable<string[]> {
    return NEVER;
  }
  isOnForEmployee(_flag: string, _employeeId: string): Observable<boolean> {
    return NEVER;
  }
  getIsQualifiedFeatureFlagByEmployeeIdLoaded(_flag: string, _employeeId: string): Observable<boolean> {
    return NEVER;
  }
  loadEmployeeFeatureFlags(_employeeId: string, _flags: readonly string[]): void {}
  loadPreLoginFeatureFlags(): void {}
  /** Loads the signed-in user's flags, emits once when they are stored, fails when the load fails. */
  loadPostLoginFeatureFlags(): Observable<void> {
    return NEVER;
  }
  setFeatureFlags(_flags: readonly { id: string; value: boolean }[]): void {}
  clearFeatureFlags(): void {}
  onAnyFeatureFlagsLoaded(): Observable<void> {
    return NEVER;
  }
  getFeatureFlagsIsLoading(): Observable<boolean> {
    return NEVER;
  }
  getFeatureFlagPreloginLoaded(): Observable<boolean> {
    return NEVER;
  }
  getFeatureFlagPreloginError(): Observable<unknown> {
    return NEVER;
  }
}
