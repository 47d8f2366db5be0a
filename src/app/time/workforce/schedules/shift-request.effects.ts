import { Injectable, inject } from '@angular/core';
import { TranslocoService } from '@jsverse/transloco';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Action } from '@ngrx/store';
import { Observable, OperatorFunction, catchError, concatMap, map, mergeMap, of, switchMap } from 'rxjs';
import { ShowToastMessage, ShowTranslatedToast, ToastType, showFailure } from '../../../core/errors/toast.actions';
import { LoggerService } from '../../../core/logging/logger.service';
import { WfmShiftChangeTypeOption } from '../timesheets/domain/schedules';
import { ShiftRequestService, WfmScheduleEmployeeService, WfmScheduleService } from './schedule.services';
import { shiftRequestActions as actions } from './shift-request.actions';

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
  private readonly logger = inject(LoggerService);
  private readonly texts = inject(TranslocoService);

  readonly loadScheduleShiftMatchPersonas$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadScheduleShiftMatchPersonas),
      switchMap((action) =>
        this.wfmScheduleService.getScheduleShiftMatchPersonas(action.payload).pipe(
          map((matchPersonas) => actions.loadScheduleShiftMatchPersonasSuccess({ payload: { matchPersonas } })),
          this.failed('Unable to load shift match personas', actions.loadScheduleShiftMatchPersonasFail, action),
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
          this.failed('Unable to load my schedule for shift swap', actions.loadShiftSwapMyScheduleFail, action),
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
          this.failed(
            'Unable to load the selected employee schedule for shift swap',
            actions.loadShiftSwapSelectedEmployeeScheduleFail,
            action,
          ),
        ),
      ),
    ),
  );

  /** concatMap, here and below: what has been asked for isn't taken back because something else is. */
  readonly createShiftRequest$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.createShiftRequest),
      concatMap(({ payload: { requestBody, requestType } }) =>
        this.shiftRequestService.createShiftRequest(requestBody, requestType).pipe(
          mergeMap((): readonly Action[] => [
            actions.createShiftRequestSuccess(),
            ShowTranslatedToast({
              payload: {
                id: 'scheduleTeam' in requestBody ? requestBody.scheduleTeam.id : requestBody.scheduleTeamId,
                translationKey: 'wfm.sched.mobile.page.request.notification.submit.success',
                type: ToastType.Success,
              },
            }),
            reload,
          ]),
          catchError((error: unknown) => {
            this.logger.info('Unable to submit the shift swap request', { error });
            return of(actions.createShiftRequestFail({ payload: { error, requestType } }));
          }),
        ),
      ),
    ),
  );
  readonly displayFailedCreateShiftSwapRequestToast$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.createShiftRequestFail),
      map(({ payload: { error, requestType } }) => {
        const title = titleOf(error);
        if (!title) return showFailure('wfm.sched.mobile.page.request.notification.submit.failure');
        const type = this.texts.translate(WfmShiftChangeTypeOption[requestType].label);
        // a function, since a text could hold "$&"
        const message = title.replace('{{type}}', () => type);
        return ShowToastMessage({ payload: { id: crypto.randomUUID(), message, type: ToastType.Danger } });
      }),
    ),
  );

  readonly decideShiftRequest$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.decideShiftRequest),
      concatMap(({ payload: { requestId, decision, comment } }) =>
        this.shiftRequestService.decide(requestId, decision, comment).pipe(
          mergeMap((): readonly Action[] => [actions.decideShiftRequestSuccess(), reload]),
          catchError((error: unknown) => {
            this.logger.info('Unable to decide on the shift request', { error });
            return of(
              actions.decideShiftRequestFail({ payload: { error } }),
              showFailure('wfm.sched.mobile.page.request.notification.submit.failure'),
              reload,
            );
          }),
        ),
      ),
    ),
  );
  /** They stay as they are where no newer ones come. */
  readonly loadDetails$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadShiftRequestDetails),
      map(() => reload),
    ),
  );

  private scheduleOf({
    personaId,
    teamId,
    startDate,
    endDate,
  }: ReturnType<typeof actions.loadShiftSwapMySchedule>['payload']) {
    return this.wfmScheduleEmployeeService.getScheduleForPersonaAndTeam(personaId, teamId, startDate, endDate);
  }
  private failed<T>(
    text: string,
    toAction: (props: { payload: { error: unknown } }) => Action,
    context: Action,
  ): OperatorFunction<T, T | Action> {
    return catchError((error: unknown): Observable<Action> => {
      this.logger.info(text, { error, context: { ...context } });
      return of(toAction({ payload: { error } }));
    });
  }
}
