import { Injectable, inject } from '@angular/core';
import { TranslocoService } from '@jsverse/transloco';
import { Observable, combineLatest, map, of } from 'rxjs';
import { MyselfDataService } from '../core/employee-data/myself/myself-data.service';
import { FeatureFlagDirectory as flag } from '../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../core/flags/feature-flags.service';

export interface GivingUserPreferences {
  /** "en-US"; may be empty. */
  readonly language: string;
  /** The pattern that the user has chosen for dates. */
  readonly dateFormat?: string;
}

/** All that the giving pages, and the forms over them, know of the app and its user. */
@Injectable({ providedIn: 'root', useFactory: () => inject(GivingHostService) })
export abstract class GivingAccessService {
  abstract canViewGiving(): Observable<boolean>;
  abstract canEditGiving(): Observable<boolean>;
  /** The employee number; empty until it is known. */
  abstract getCurrentEmployeeId(): Observable<string>;
  /** Tabs, or everything in one column. */
  abstract showSlider(): Observable<boolean>;
  abstract getUserPreferences(): Observable<GivingUserPreferences>;

  canViewAndEditGiving(): Observable<boolean> {
    return combineLatest([this.canViewGiving(), this.canEditGiving()]).pipe(map((rights) => rights.every(Boolean)));
  }
}

@Injectable({ providedIn: 'root' })
export class GivingHostService extends GivingAccessService {
  private readonly flags = inject(FeatureFlagsService);
  private readonly myself = inject(MyselfDataService);
  private readonly preferences$ = inject(TranslocoService).langChanges$.pipe(map((language) => ({ language })));

  canViewGiving(): Observable<boolean> {
    return this.flags.isOn([flag.CORE_MYSELF_GIVING_VIEW]);
  }
  canEditGiving(): Observable<boolean> {
    return this.flags.isOn(flag.CORE_MYSELF_GIVING_EDIT);
  }
  getCurrentEmployeeId(): Observable<string> {
    return this.myself.getMyEeid().pipe(map((eeid) => eeid ?? ''));
  }
  showSlider(): Observable<boolean> {
    return of(true);
  }
  getUserPreferences(): Observable<GivingUserPreferences> {
    return this.preferences$;
  }
}
