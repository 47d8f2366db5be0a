import { Injectable, Provider, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable } from 'rxjs';
import { WfmDateBarHelper } from '../timesheets/components/wfm-date-bar-helper';
import { selectTeamScheduleDateBarFocus, teamScheduleDateBarFocusUpdate } from './date-bar.state';
import { getCurrentTeamScheduleDays } from './team-schedule.state';

@Injectable({ providedIn: 'root' })
export class ScheduleDateBarService extends WfmDateBarHelper {
  private readonly store = inject(Store);

  getDateBarFocus(): Observable<number> {
    return this.store.select(selectTeamScheduleDateBarFocus);
  }
  getCurrentTeamScheduleDays(): Observable<readonly unknown[] | null> {
    return this.store.select(getCurrentTeamScheduleDays);
  }
  loadWfmTeamScheduleDateBarFocusUpdate(focus: number): void {
    this.store.dispatch(teamScheduleDateBarFocusUpdate({ payload: { focus } }));
  }
}

export const provideDateBar = (): Provider => ({ provide: WfmDateBarHelper, useExisting: ScheduleDateBarService });
