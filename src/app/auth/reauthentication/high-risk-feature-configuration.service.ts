import { Injectable, inject, signal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { Selector, Store } from '@ngrx/store';
import { Observable, combineLatest, filter, map, of, switchMap, timeout } from 'rxjs';
import { ShowToastMessage, ToastType } from '../../core/errors/toast.actions';
import {
  selectAwaitsCompSettings,
  selectOppHighRiskExpireTime,
  selectV2HighRiskExpireTime,
} from '../company-settings/comp-settings.selectors';
import { ONE_HOUR, ONE_SECOND, SETTINGS_LIMIT } from '../session/session-times';

/** How long a sign-in counts as fresh enough for what needs it: by the company's settings, or as developers set it. */
@Injectable({ providedIn: 'root' })
export class HighRiskFeatureConfigurationService {
  private readonly store = inject(Store);
  private readonly override = signal({ isOn: false, seconds: 0 });
  private readonly override$ = toObservable(this.override);

  get highRiskTimeToAuthRequiredInSeconds(): number {
    return this.override().seconds;
  }
  set highRiskTimeToAuthRequiredInSeconds(seconds: number) {
    if (!(seconds > 0)) return;
    this.override.set({ isOn: true, seconds });
    this.tell('set highRiskTimeToAuthRequiredInSeconds', 'Successfully set new value');
  }

  reset(): void {
    this.override.update(({ seconds }) => ({ isOn: false, seconds }));
    this.tell('reset highRiskTimeToAuthRequiredInSeconds', 'Successfully reset');
  }

  getIsEnabledToOverrideEnvironment(): boolean {
    const { isOn, seconds } = this.override();
    return isOn && seconds > 0;
  }

  timeToAuthRequiredForHighRiskFeatureForIdentityV2(): Observable<number> {
    return this.timeBy(selectV2HighRiskExpireTime, 30 * 24 * ONE_HOUR);
  }

  timeToAuthRequiredForHighRiskFeature(): Observable<number> {
    return this.timeBy(selectOppHighRiskExpireTime, 12 * ONE_HOUR);
  }

  private timeBy(selectSetting: Selector<object, unknown>, fallback: number): Observable<number> {
    return this.store.select(selectAwaitsCompSettings).pipe(
      // what a company says counts from the first tap on, unless it says nothing
      filter((isAwaited) => !isAwaited),
      timeout({ first: SETTINGS_LIMIT, with: () => of(false) }),
      switchMap(() => combineLatest([this.store.select(selectSetting), this.override$])),
      map(([setting]) => {
        if (this.getIsEnabledToOverrideEnvironment()) return this.highRiskTimeToAuthRequiredInSeconds * ONE_SECOND;
        const time = setting === undefined ? NaN : Number(setting) * ONE_SECOND;
        return Number.isNaN(time) ? fallback : time;
      }),
    );
  }

  private tell(id: string, message: string): void {
    this.store.dispatch(ShowToastMessage({ payload: { id, message, type: ToastType.Success } }));
  }
}
