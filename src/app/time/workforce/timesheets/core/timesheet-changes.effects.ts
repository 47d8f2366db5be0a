import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Action, Store } from '@ngrx/store';
import { EMPTY, Observable, catchError, concatMap, exhaustMap, map, mergeMap, of } from 'rxjs';
import { ShowToastMessage, ShowTranslatedToast, ToastType, showFailure } from '../../../../core/errors/toast.actions';
import { LoggerService } from '../../../../core/logging/logger.service';
import { WfmProductArea } from '../domain/timesheets';
import { TimesheetsApiService } from '../timesheets-api.service';
import {
  WfmPunchService,
  WfmTaScheduleService,
  WfmTimesheetIssueService,
  WfmTimesheetMessageService,
  WfmTimesheetService,
} from './timesheet-clients';
import { timesheetActions as actions } from './timesheet.actions';
import { EmployeeTimesheetFilters } from './timesheet.records';
import {
  getWfmCurrentEmployeeTimesheetAggregateDays,
  getWfmEmployeeTimesheetsCurrentFilters,
} from './timesheet.selectors';

/** What the filters say when there is somebody whose timesheet can be changed. */
type Shown = EmployeeTimesheetFilters & { readonly personaId: string };

interface Change<A> {
  /** Nothing when the action has no sense for what is shown. */
  readonly send: (action: A, shown: Shown) => Observable<unknown> | null;
  readonly succeeded: (action: A, shown: Shown) => readonly Action[];
  readonly failed: (props: { payload: { readonly error: unknown } }) => Action;
  /** For the log. */
  readonly message: string;
  /** Submitting has a banner for its failures. */
  readonly isToldElsewhere?: (error: unknown) => boolean;
  /** It says by itself whom it is about. */
  readonly isForAnybody?: true;
}

const NOTE_ADDED = 'wfm.ta.page.employee.timesheet.notes.addNote.success';
const toast = (id: string, translationKey: string): Action =>
  ShowTranslatedToast({ payload: { id, translationKey, type: ToastType.Success } });

/** All that people change on a timesheet. The forms are closed by then: the outcome is told here. */
@Injectable()
export class WfmTimesheetChangesEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly logger = inject(LoggerService);
  private readonly timesheetsClockService = inject(TimesheetsApiService);
  private readonly timesheets = inject(WfmTimesheetService);
  private readonly messages = inject(WfmTimesheetMessageService);
  private readonly punches = inject(WfmPunchService);
  private readonly issues = inject(WfmTimesheetIssueService);
  private readonly schedules = inject(WfmTaScheduleService);

  readonly wfmApiAddTimesheetEdit$ = this.change(actions.wfmApiAddTimesheetEdit, {
    send: ({ payload: { date, dayPartIndex, addTimeBody } }, { personaId }) =>
      this.timesheets.addTimesheetEdit(date, dayPartIndex, addTimeBody, personaId),
    succeeded: (_, { personaId }) => [
      actions.wfmApiAddTimesheetEditSuccess(),
      toast(personaId, 'wfm.ta.page.employee.timesheet.day.addTime.success'),
    ],
    failed: actions.wfmApiAddTimesheetEditFail,
    message: 'Unable to add the timesheet edit to the specified day',
  });
  readonly wfmApiDeleteTimesheetEdit$ = this.change(actions.wfmApiDeleteTimesheetEdit, {
    send: ({ payload: { date, dayPartIndex, editId } }, { personaId }) =>
      this.timesheets.cancelTimesheetEdit(date, dayPartIndex, editId, personaId),
    succeeded: ({ payload: { editId } }) => [
      actions.wfmApiDeleteTimesheetEditSuccess(),
      toast(editId, 'wfm.ta.page.employee.timesheet.editHistory.type.deleted'),
    ],
    failed: actions.wfmApiDeleteTimesheetEditFail,
    message: 'Unable to delete the timesheet edit',
  });
  readonly wfmApiAddTimesheetDayNote$ = this.change(actions.wfmApiAddTimesheetDayNote, {
    send: ({ payload: { addDayNote, isManager } }, { personaId }) =>
      isManager
        ? this.messages.saveNoteToTimesheetDay(addDayNote, personaId)
        : this.messages.saveNoteToMyTimesheetDay(addDayNote),
    succeeded: (_, { personaId }) => [actions.wfmApiAddTimesheetDayNoteSuccess(), toast(personaId, NOTE_ADDED)],
    failed: actions.wfmApiAddTimesheetDayNoteFail,
    message: 'Unable to add note to the day',
  });
  readonly wfmApiAddTimesheetEditNote$ = this.change(actions.wfmApiAddTimesheetEditNote, {
    send: ({ payload: { addEditNote, isManager } }, { personaId }) =>
      isManager
        ? this.messages.saveNoteToTimesheetEdit(addEditNote, personaId)
        : this.messages.saveNoteToMyTimesheetEdit(addEditNote),
    succeeded: (_, { personaId }) => [actions.wfmApiAddTimesheetEditNoteSuccess(), toast(personaId, NOTE_ADDED)],
    failed: actions.wfmApiAddTimesheetEditNoteFail,
    message: 'Unable to add note to the edit',
  });
  readonly wfmApiAddTimesheetPunchNote$ = this.change(actions.wfmApiAddTimesheetPunchNote, {
    send: ({ payload: { addPunchNote, isManager } }, { personaId }) =>
      isManager
        ? this.messages.saveNoteToTimesheetPunch(addPunchNote, personaId)
        : this.messages.saveNoteToMyTimesheetPunch(addPunchNote),
    succeeded: (_, { personaId }) => [actions.wfmApiAddTimesheetPunchNoteSuccess(), toast(personaId, NOTE_ADDED)],
    failed: actions.wfmApiAddTimesheetPunchNoteFail,
    message: 'Unable to add note to the punch',
  });
  readonly wfmApiSavePunch$ = this.change(actions.wfmApiSavePunch, {
    send: ({ payload: { request } }, { currentDate, personaId }) =>
      this.punches.addManualPunch(currentDate, personaId, request),
    succeeded: ({ payload: { request } }, { personaId }) => [
      actions.wfmApiSavePunchSuccess(),
      toast(personaId, `wfm.ta.page.employee.timesheet.punch.${request.deleted ? 'deleted' : 'saved'}`),
    ],
    failed: actions.wfmApiSavePunchFail,
    message: 'Unable to save the punch',
  });
  readonly wfmApiCopyTimesheet$ = this.change(actions.wfmApiCopyTimesheet, {
    send: ({ payload }, { personaId }) => this.timesheets.copyDays(payload, personaId),
    succeeded: (_, { personaId }) => [
      actions.wfmApiCopyTimesheetSuccess(),
      toast(personaId, 'wfm.ta.page.employee.timesheet.copyFrom.success'),
    ],
    failed: actions.wfmApiCopyTimesheetFail,
    message: 'Unable to copy the days',
  });
  readonly wfmApiResolveTimesheetIssue$ = this.change(actions.wfmApiResolveTimesheetIssue, {
    send: ({ payload: { issueId, resolution } }) => this.issues.resolveTimesheetIssue(resolution, issueId),
    succeeded: ({ payload: { issueId } }) => [
      actions.wfmApiResolveTimesheetIssueSuccess(),
      toast(issueId, 'wfm.ta.page.manager.timesheet.issues.resolution.success'),
    ],
    failed: actions.wfmApiResolveTimesheetIssueFail,
    message: 'Unable to resolve the issue',
    isForAnybody: true,
  });
  readonly wfmApiUpdateSchedule$ = this.change(actions.wfmApiUpdateSchedule, {
    send: ({ payload: { schedule } }, { personaId }) =>
      schedule.shiftId || schedule.startTime
        ? this.schedules.updateSchedule(schedule, personaId)
        : this.schedules.unschedule(schedule, personaId),
    succeeded: (_, { personaId }) => [
      actions.wfmApiUpdateScheduleSuccess(),
      toast(personaId, 'wfm.ta.page.employee.timesheet.day.scheduledShift.success'),
    ],
    failed: actions.wfmApiUpdateScheduleFail,
    message: 'Unable to change the scheduled shift',
  });
  readonly wfmApiProcessPunches$ = this.change(actions.wfmApiProcessPunches, {
    send: ({ payload: { personaId, startDate, endDate } }) => this.punches.processPunch(personaId, startDate, endDate),
    succeeded: () => [actions.wfmApiProcessPunchesSuccess()],
    failed: actions.wfmApiProcessPunchesFail,
    message: 'Unable to process the punches',
  });

  /** exhaustMap, here and below: one tap sends once. */
  readonly wfmApiSubmitTimesheet$ = this.change(
    actions.wfmApiSubmitTimesheet,
    {
      send: (_, { startDate, personaId }) => {
        const days = this.store.selectSignal(getWfmCurrentEmployeeTimesheetAggregateDays)();
        return startDate && days && this.timesheets.submitTimesheet(startDate, personaId, days);
      },
      succeeded: (_, { personaId }) => [
        actions.wfmApiSubmitTimesheetSuccess(),
        toast(personaId, 'wfm.ta.page.employee.timesheet.notification.success.submit'),
        actions.wfmEmployeeTimesheetPeriodRefresh(),
      ],
      failed: actions.wfmApiSubmitTimesheetFail,
      message: 'Unable to submit the timesheet',
      isToldElsewhere: (error) => !!this.textOf(error),
    },
    exhaustMap,
  );
  readonly wfmApiChangeTimesheetStatus$ = this.change(
    actions.wfmApiChangeTimesheetStatus,
    {
      send: ({ payload: { status } }, { startDate, personaId }) =>
        startDate && this.timesheets.changeStatus(startDate, personaId, status),
      succeeded: ({ payload: { status } }, { personaId }) => [
        actions.wfmApiChangeTimesheetStatusSuccess(),
        toast(personaId, STATUS_CHANGED[status.status] ?? STATUS_CHANGED['NOT_SUBMITTED']),
      ],
      failed: actions.wfmApiChangeTimesheetStatusFail,
      message: 'Unable to change the status of the timesheet',
    },
    exhaustMap,
  );

  /** concatMap: none of two changes is lost, and the later one counts. */
  private change<A extends Action>(
    creator: ((...args: never[]) => A) & { readonly type: string },
    change: Change<A>,
    flatten: typeof concatMap | typeof exhaustMap = concatMap,
  ) {
    return createEffect(() =>
      this.actions$.pipe(
        ofType(creator.type),
        map((action) => action as A),
        concatLatestFrom(() => this.store.select(getWfmEmployeeTimesheetsCurrentFilters)),
        flatten(([action, filters]): Observable<Action> => {
          const nobody = change.isForAnybody ? { ...filters, personaId: '' } : null;
          const shown = isShown(filters) ? filters : nobody;
          const sent$ = shown && change.send(action, shown);
          if (!shown || !sent$) return EMPTY;
          return sent$.pipe(
            mergeMap(() => change.succeeded(action, shown)),
            catchError((error: unknown) => {
              this.logger.info(change.message, { error });
              const failed = change.failed({ payload: { error } });
              return change.isToldElsewhere?.(error) ? of(failed) : of(failed, this.failureToast(error));
            }),
          );
        }),
      ),
    );
  }

  private failureToast(error: unknown): Action {
    const message = this.textOf(error);
    return message
      ? ShowToastMessage({ payload: { id: crypto.randomUUID(), message, type: ToastType.Danger } })
      : showFailure('wfm.ta.page.employee.timesheet.notification.notSaved');
  }
  private textOf(error: unknown): string | undefined {
    return this.timesheetsClockService.getErrorMessageTranslated(error, WfmProductArea.TA);
  }
}

const isShown = (filters: EmployeeTimesheetFilters): filters is Shown => !!filters.personaId;
const STATUS_CHANGED: Readonly<Record<string, string>> = {
  APPROVED: 'wfm.ta.page.employee.timesheet.notification.success.approve',
  REJECTED: 'wfm.ta.page.employee.timesheet.notification.success.reject',
  NOT_SUBMITTED: 'wfm.ta.page.employee.timesheet.notification.success.unapprove',
};
