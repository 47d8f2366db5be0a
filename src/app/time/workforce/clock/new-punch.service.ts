import { Injectable, computed, inject } from '@angular/core';
import { Action, Store } from '@ngrx/store';
import { now } from '../../../core/dates/instant';
import { getGeolocationCoordinates } from '../../../core/location/geolocation.store';
import { PunchGuard } from '../../shared/clock/punch-guard.service';
import { getCurrentTaPersonaId } from '../shared/component-companies.state';
import { WfmClockPunchType } from '../shared/domain/punches';
import { disablePunchButtonByPunchState, isWfmPlaceEnforced, wfmTimeClockActions } from './wfm-time-clock.state';

/** The punches that the button, its menu and the form of a transfer send. */
@Injectable({ providedIn: 'root' })
export class NewPunch {
  private readonly store = inject(Store);
  private readonly guard = inject(PunchGuard);
  private readonly personaId = this.store.selectSignal(getCurrentTaPersonaId);
  private readonly position = this.store.selectSignal(getGeolocationCoordinates);
  private readonly isPlaceEnforced = this.store.selectSignal(isWfmPlaceEnforced);

  readonly isAllowed = computed(
    () => this.guard.isFree() && !this.store.selectSignal(disablePunchButtonByPunchState(this.personaId()))(),
  );

  /** Null while nobody may punch. */
  of(type: WfmClockPunchType, lmMap: Readonly<Record<string, unknown>> = {}): Action | null {
    const personaId = this.personaId();
    if (personaId === null || !this.isAllowed()) return null;
    const { latitude, longitude } = this.isPlaceEnforced() ? this.position() : { latitude: null, longitude: null };
    const punch = {
      timestamp: now(),
      type,
      timeZone: null,
      timestampUser: null,
      manuallyCreated: false,
      deleted: false,
      latitude,
      longitude,
      lmMap,
    } as const;
    return wfmTimeClockActions.addPunch({ payload: { personaId, punch } });
  }
}
