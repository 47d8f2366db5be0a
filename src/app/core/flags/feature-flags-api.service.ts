import { Injectable, inject } from '@angular/core';
import { Observable, catchError, map, of, throwError } from 'rxjs';
import { ENVIRONMENT } from '../configuration/environment';
import { EmployeeIdParts, isValidEmployeeId, splitEmployeeId } from '../ids/employee-id';
import { LoggerService } from '../logging/logger.service';
import { isKnownFlag } from './feature-flag-directory';
import { FeatureFlag, FeatureFlagSource } from './feature-flag.model';
import { PxFeatureFlagsService } from './px-feature-flags.service';

const BAD_REQUEST = 'Incorrect parameter received in call to getQualifiedFeatureFlags method.';

/** The flags that hold: what the build forces wins over what the server says. */
@Injectable({ providedIn: 'root' })
export class FeatureFlagsApiService {
  private readonly gateway = inject(PxFeatureFlagsService);
  private readonly logger = inject(LoggerService);
  private readonly environment = inject(ENVIRONMENT);
  private localFlags?: readonly FeatureFlag[];

  get(): Observable<FeatureFlag[]> {
    return this.gateway.get().pipe(map((flags) => this.mergeWithLocalFlags(flags)));
  }

  getPreLogin(): Observable<FeatureFlag[]> {
    return this.gateway.getPreLogin().pipe(map((flags) => this.mergeWithLocalFlags(flags)));
  }

  /** Every known flag that was asked for is in the answer; what nobody answered is off. */
  getQualifiedFeatureFlags(employeeId: string, ids: readonly string[]): Observable<FeatureFlag[]> {
    if (!this.isValidEmployeeId(employeeId) || !ids?.length) {
      this.logger.error(BAD_REQUEST);
      return throwError(() => new Error(BAD_REQUEST));
    }
    const { eeid, coid } = this.extractIds(employeeId);
    const off = ids.map((id): FeatureFlag => ({ id, value: false }));
    return this.gateway.getQualifiedFeatureFlags(eeid, coid ?? '', ids).pipe(
      catchError(() => of(off)),
      map((flags) => this.mergeWithLocalFlags(flags).filter(({ id }) => ids.includes(id))),
      map((flags) => this.mergeFeatureFlags(off, flags)),
    );
  }

  /** `winning` holds over `flags`, the first entry of an id over later ones. */
  mergeFeatureFlags(flags: readonly FeatureFlag[], winning: readonly FeatureFlag[]): FeatureFlag[] {
    const merged = new Map<string, FeatureFlag>();
    for (const flag of [...winning, ...flags]) if (!merged.has(flag.id)) merged.set(flag.id, flag);
    return [...merged.values()]
      .filter(({ id }) => {
        const known = isKnownFlag(id);
        if (!known) this.logger.debug(`Trying to import "${id}" Feature Flag not listed in the directory.`);
        return known;
      })
      .sort((a, b) => (a.id < b.id ? -1 : a.id > b.id ? 1 : 0));
  }

  getLocalFeatureFlags(): readonly FeatureFlag[] {
    this.localFlags ??= this.readLocalFlags();
    return this.localFlags;
  }

  isValidEmployeeId(employeeId: string): boolean {
    return isValidEmployeeId(employeeId);
  }

  extractIds(employeeId: string): EmployeeIdParts {
    return splitEmployeeId(employeeId);
  }

  private mergeWithLocalFlags(flags: readonly FeatureFlag[]): FeatureFlag[] {
    return this.mergeFeatureFlags(flags, this.getLocalFeatureFlags());
  }

  private readLocalFlags(): FeatureFlag[] {
    const { enabledFeatureFlags, disabledFeatureFlags } = this.environment;
    const enabled = enabledFeatureFlags.filter((id) => {
      const contradicted = disabledFeatureFlags.includes(id);
      if (contradicted) {
        this.logger.warn(`Check environment file. Flag "${id}" is enabled & disabled at the same time.`);
      }
      return !contradicted;
    });
    const source = FeatureFlagSource.LOCAL;
    return [
      ...enabled.map((id) => ({ id, value: true, source })),
      ...disabledFeatureFlags.map((id) => ({ id, value: false, source })),
    ];
  }
}
