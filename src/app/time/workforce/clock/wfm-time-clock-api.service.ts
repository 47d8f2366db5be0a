import { Injectable, inject } from '@angular/core';
import { Observable, Subject, map } from 'rxjs';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { recordIn } from '../../../core/http/expected-answer';
import { gatewayPath } from '../../../core/http/gateway-address';
import { getCurrentTaCoid } from '../shared/component-companies.state';
import { ProductRequest } from '../shared/gateway-and-headers.service';
import { TimesheetConfigGroup, WfmPunch } from '../shared/domain/punch';
import { WfmGeofenceEnforcement } from '../shared/domain/timesheets';

/** A punch on its way to the server. */
export interface NewWfmPunch {
  readonly timestamp: string;
  readonly type: string;
  readonly timeZone: null;
  readonly timestampUser: null;
  readonly manuallyCreated: false;
  readonly deleted: false;
  readonly latitude: number | null;
  readonly longitude: number | null;
  readonly lmMap: Readonly<Record<string, unknown>>;
}

export interface GeofenceEnforcement {
  readonly geofenceEnforcement?: WfmGeofenceEnforcement | null;
}

const WITH_CHOICES = { includeLaborMetricChoiceDetail: 'true' };

/** The time clock of the current company. The server takes the employee from the session. */
@Injectable({ providedIn: 'root' })
export class WfmTimeClockApiService {
  private readonly request = inject(ProductRequest);

  /** What the title bar tells the clock below it. */
  readonly actions = new Subject<'TransferClicked'>();

  loadPunches(_personaId: string, page: number, perPage: number): Observable<readonly WfmPunch[]> {
    const params = { page: String(page), per_page: String(perPage), ...WITH_CHOICES };
    return this.request.getList(getCurrentTaCoid, gatewayPath`/api/v1/ta/punches/punches-since-check-in`, params);
  }
  addPunch(company: Observable<string | null>, punch: NewWfmPunch): Observable<WfmPunch> {
    return this.request.post(company, gatewayPath`/api/v1/ta/punches`, punch, WITH_CHOICES);
  }
  getTimesheetConfigGroup(personaId: string, date: CalendarDay): Observable<TimesheetConfigGroup> {
    return this.request
      .get<TimesheetConfigGroup>(getCurrentTaCoid, gatewayPath`/api/v1/wfm/timesheet-config-groups/${personaId}`, {
        date,
      })
      .pipe(map((group) => recordIn(group, 'timesheetType')));
  }
  getGeofenceEnforcement(_personaId: string): Observable<GeofenceEnforcement> {
    return this.request
      .get<GeofenceEnforcement>(getCurrentTaCoid, gatewayPath`/api/v1/ta/personas/geofence-enforcement`)
      .pipe(map((enforcement) => recordIn(enforcement, 'geofenceEnforcement')));
  }
}
