import { Injectable, inject } from '@angular/core';
import { TranslocoService } from '@jsverse/transloco';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Action, Store } from '@ngrx/store';
import { map, switchMap } from 'rxjs';
import { failAs } from '../../../core/logging/fail-as';
import { LoggerService } from '../../../core/logging/logger.service';
import { WfmShiftChangeTypeOption } from './schedules';
import { ShiftRequestService, WfmScheduleEmployeeService, WfmScheduleService } from './schedule.services';
import { CHANGES_SHIFT_REQUESTS, shiftRequestActions as actions } from './shift-request.actions';
import { Changes } from '../../../core/changes/changes.service';
import { Words } from '../../../core/changes/change';
import { reloadOwnSchedule } from './employee-schedule.state';

const reload = actions.loadShiftRequests({ payload: { pendingOnly: false } });

/** The server's own words for its refusal, if it has some. */
function titleOf(error: unknown): string | null {
  const { error: body } = (error ?? {}) as { readonly error?: { readonly title?: unknown } | null };
  return typeof body?.title === 'string' && body.title ? body.title : null;
}

/** An employee asks for a change to one of their shifts, and others answer. */
@Injectable()
export class WfmShiftRequestEffects {
  private readonly actions$ = inject(Actions);
  private readonly shiftRequestService = inject(ShiftRequestService);
  private readonly wfmScheduleService = inject(WfmScheduleService);
  private readonly wfmScheduleEmployeeService = inject(WfmScheduleEmployeeService);
  private readonly changes = inject(Changes);
  private readonly store = inject<Store>(Store);
  private readonly logger = inject(LoggerService);
  private readonly texts = inject(TranslocoService);

  readonly loadScheduleShiftMatchPersonas$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadScheduleShiftMatchPersonas),
      switchMap((action) =>
        this.wfmScheduleService.getScheduleShiftMatchPersonas(action.payload).pipe(
          map((matchPersonas) => actions.loadScheduleShiftMatchPersonasSuccess({ payload: { matchPersonas } })),
          failAs(
            this.logger,
            'Unable to load shift match personas',
            (error) => actions.loadScheduleShiftMatchPersonasFail({ payload: { error } }),
            { ...action },
          ),
        ),
      ),
    ),
  );
  readonly loadShiftSwapMySchedule$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadShiftSwapMySchedule),
      switchMap((action) =>
        this.scheduleOf(action.payload).pipe(
          map((personaSchedule) => actions.loadShiftSwapMyScheduleSuccess({ payload: { personaSchedule } })),
          failAs(
            this.logger,
            'Unable to load my schedule for shift swap',
            (error) => actions.loadShiftSwapMyScheduleFail({ payload: { error } }),
            { ...action },
          ),
        ),
      ),
    ),
  );
  readonly loadShiftSwapSelectedEmployeeSchedule$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadShiftSwapSelectedEmployeeSchedule),
      switchMap((action) =>
        this.scheduleOf(action.payload).pipe(
          map((personaSchedule) =>
            actions.loadShiftSwapSelectedEmployeeScheduleSuccess({ payload: { personaSchedule } }),
          ),
          failAs(
            this.logger,
            'Unable to load the selected employee schedule for shift swap',
            (error) => actions.loadShiftSwapSelectedEmployeeScheduleFail({ payload: { error } }),
            { ...action },
          ),
        ),
      ),
    ),
  );

  readonly createShiftRequest$ = this.changes.on(
    actions.createShiftRequest,
    ({ payload: { requestBody, requestType } }) => ({
      ...this.usual,
      send: () => this.shiftRequestService.createShiftRequest(requestBody, requestType),
      saved: 'wfm.sched.mobile.page.request.notification.submit.success',
      refused: (error: unknown): Words => {
        const type = this.texts.translate(WfmShiftChangeTypeOption[requestType].label);
        // a function, since a text could hold "$&"
        const value = titleOf(error)?.replace('{{type}}', () => type);
        return value ? { value } : this.usual.refused;
      },
      onSaved: () => actions.createShiftRequestSuccess(),
      onFailed: (error) => actions.createShiftRequestFail({ payload: { error, requestType } }),
      logged: 'Unable to submit the shift swap request',
    }),
  );
  readonly decideShiftRequest$ = this.changes.on(
    actions.decideShiftRequest,
    ({ payload: { requestId, decision, comment } }) => ({
      ...this.usual,
      send: () => this.shiftRequestService.decide(requestId, decision, comment),
      decides: true,
      logged: 'Unable to decide on the shift request',
    }),
  );
  /** They stay as they are where no newer ones come. */
  readonly loadDetails$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadShiftRequestDetails),
      map(() => reload),
    ),
  );

  /** The last approval moves the shifts. */
  private readonly usual = {
    inTurnWith: CHANGES_SHIFT_REQUESTS,
    refused: 'wfm.sched.mobile.page.request.notification.submit.failure',
    lookAt: 'wfm.sched.page.schedule.title',
    loadAnew: (): readonly Action[] => [reload, ...reloadOwnSchedule(this.store)],
  };

  private scheduleOf({
    personaId,
    teamId,
    startDate,
    endDate,
  }: ReturnType<typeof actions.loadShiftSwapMySchedule>['payload']) {
    return this.wfmScheduleEmployeeService.getScheduleForPersonaAndTeam(personaId, teamId, startDate, endDate);
  }
}
