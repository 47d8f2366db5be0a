import { Injectable, inject } from '@angular/core';
import { Action, Store } from '@ngrx/store';
import { WfmProductArea } from '../../shared/domain/timesheets';
import { TimesheetsApiService } from '../timesheets-api.service';
import {
  WfmPunchService,
  WfmTaScheduleService,
  WfmTimesheetIssueService,
  WfmTimesheetMessageService,
  WfmTimesheetService,
} from './timesheet-clients';
import {
  CHANGES_TEAM_ISSUES,
  changesTimesheet,
  teamTimesheetActions as teamActions,
  timesheetActions as actions,
} from './timesheet.actions';
import { EmployeeTimesheetFilters } from './timesheet.records';
import {
  getWfmCurrentEmployeeTimesheetAggregateDays,
  getWfmEmployeeTimesheetsCurrentFilters,
} from './timesheet.selectors';
import { Change, Words } from '../../../../core/changes/change';
import { Changes } from '../../../../core/changes/changes.service';
import { getWfmTeamTimesheet, getWfmUnresolvedIssues } from './team-timesheets.state';

const NOTE_ADDED = 'wfm.ta.page.employee.timesheet.notes.addNote.success';
const NOT_SAVED = 'wfm.ta.page.employee.timesheet.notification.notSaved';

type Shown = EmployeeTimesheetFilters & { readonly personaId: string };

/** All that people change on a timesheet. */
@Injectable()
export class WfmTimesheetChangesEffects {
  private readonly changes = inject(Changes);
  private readonly texts = inject(TimesheetsApiService);
  private readonly timesheets = inject(WfmTimesheetService);
  private readonly messages = inject(WfmTimesheetMessageService);
  private readonly punches = inject(WfmPunchService);
  private readonly issues = inject(WfmTimesheetIssueService);
  private readonly schedules = inject(WfmTaScheduleService);
  private readonly store = inject(Store);
  private readonly filters = this.store.selectSignal(getWfmEmployeeTimesheetsCurrentFilters);
  private readonly days = this.store.selectSignal(getWfmCurrentEmployeeTimesheetAggregateDays);
  private readonly team = this.store.selectSignal(getWfmTeamTimesheet);
  private readonly teamIssues = this.store.selectSignal(getWfmUnresolvedIssues);

  readonly wfmApiAddTimesheetEdit$ = this.changes.on(
    actions.wfmApiAddTimesheetEdit,
    ({ payload: { date, dayPartIndex, addTimeBody } }) =>
      this.ofShown(({ personaId }) => ({
        send: () => this.timesheets.addTimesheetEdit(date, dayPartIndex, addTimeBody, personaId),
        saved: 'wfm.ta.page.employee.timesheet.day.addTime.success',
        onSaved: actions.wfmApiAddTimesheetEditSuccess,
        onFailed: failing(actions.wfmApiAddTimesheetEditFail),
        logged: 'Unable to add the timesheet edit to the specified day',
      })),
  );
  readonly wfmApiDeleteTimesheetEdit$ = this.changes.on(
    actions.wfmApiDeleteTimesheetEdit,
    ({ payload: { date, dayPartIndex, editId } }) =>
      this.ofShown(({ personaId }) => ({
        send: () => this.timesheets.cancelTimesheetEdit(date, dayPartIndex, editId, personaId),
        saved: 'wfm.ta.page.employee.timesheet.editHistory.type.deleted',
        onSaved: actions.wfmApiDeleteTimesheetEditSuccess,
        onFailed: failing(actions.wfmApiDeleteTimesheetEditFail),
        logged: 'Unable to delete the timesheet edit',
      })),
  );
  readonly wfmApiAddTimesheetDayNote$ = this.changes.on(
    actions.wfmApiAddTimesheetDayNote,
    ({ payload: { addDayNote, isManager } }) =>
      this.ofShown(({ personaId }) => ({
        send: () =>
          isManager
            ? this.messages.saveNoteToTimesheetDay(addDayNote, personaId)
            : this.messages.saveNoteToMyTimesheetDay(addDayNote),
        saved: NOTE_ADDED,
        onSaved: actions.wfmApiAddTimesheetDayNoteSuccess,
        onFailed: failing(actions.wfmApiAddTimesheetDayNoteFail),
        logged: 'Unable to add note to the day',
      })),
  );
  readonly wfmApiAddTimesheetEditNote$ = this.changes.on(
    actions.wfmApiAddTimesheetEditNote,
    ({ payload: { addEditNote, isManager } }) =>
      this.ofShown(({ personaId }) => ({
        send: () =>
          isManager
            ? this.messages.saveNoteToTimesheetEdit(addEditNote, personaId)
            : this.messages.saveNoteToMyTimesheetEdit(addEditNote),
        saved: NOTE_ADDED,
        onSaved: actions.wfmApiAddTimesheetEditNoteSuccess,
        onFailed: failing(actions.wfmApiAddTimesheetEditNoteFail),
        logged: 'Unable to add note to the edit',
      })),
  );
  readonly wfmApiAddTimesheetPunchNote$ = this.changes.on(
    actions.wfmApiAddTimesheetPunchNote,
    ({ payload: { addPunchNote, isManager } }) =>
      this.ofShown(({ personaId }) => ({
        send: () =>
          isManager
            ? this.messages.saveNoteToTimesheetPunch(addPunchNote, personaId)
            : this.messages.saveNoteToMyTimesheetPunch(addPunchNote),
        saved: NOTE_ADDED,
        onSaved: actions.wfmApiAddTimesheetPunchNoteSuccess,
        onFailed: failing(actions.wfmApiAddTimesheetPunchNoteFail),
        logged: 'Unable to add note to the punch',
      })),
  );
  readonly wfmApiSavePunch$ = this.changes.on(actions.wfmApiSavePunch, ({ payload: { request } }) =>
    this.ofShown(({ currentDate, personaId }) => ({
      send: () => this.punches.addManualPunch(currentDate, personaId, request),
      saved: `wfm.ta.page.employee.timesheet.punch.${request.deleted ? 'deleted' : 'saved'}`,
      onSaved: actions.wfmApiSavePunchSuccess,
      onFailed: failing(actions.wfmApiSavePunchFail),
      logged: 'Unable to save the punch',
    })),
  );
  readonly wfmApiCopyTimesheet$ = this.changes.on(actions.wfmApiCopyTimesheet, ({ payload }) =>
    this.ofShown(({ personaId }) => ({
      send: () => this.timesheets.copyDays(payload, personaId),
      saved: 'wfm.ta.page.employee.timesheet.copyFrom.success',
      onSaved: actions.wfmApiCopyTimesheetSuccess,
      onFailed: failing(actions.wfmApiCopyTimesheetFail),
      logged: 'Unable to copy the days',
    })),
  );
  readonly wfmApiUpdateSchedule$ = this.changes.on(actions.wfmApiUpdateSchedule, ({ payload: { schedule } }) =>
    this.ofShown(({ personaId }) => ({
      send: () =>
        schedule.shiftId || schedule.startTime
          ? this.schedules.updateSchedule(schedule, personaId)
          : this.schedules.unschedule(schedule, personaId),
      saved: 'wfm.ta.page.employee.timesheet.day.scheduledShift.success',
      onSaved: actions.wfmApiUpdateScheduleSuccess,
      onFailed: failing(actions.wfmApiUpdateScheduleFail),
      logged: 'Unable to change the scheduled shift',
    })),
  );
  /** From a day, or from the list of what is open in the team. */
  readonly wfmApiResolveTimesheetIssue$ = this.changes.on(
    actions.wfmApiResolveTimesheetIssue,
    ({ payload: { issueId, resolution, isOfTeam } }) => ({
      ...this.usual,
      ...(isOfTeam && { inTurnWith: CHANGES_TEAM_ISSUES }),
      send: () => this.issues.resolveTimesheetIssue(resolution, issueId),
      saved: 'wfm.ta.page.manager.timesheet.issues.resolution.success',
      loadAnew: () => [
        ...this.usual.loadAnew(),
        ...(this.teamIssues().value
          ? [teamActions.wfmApiLoadUnresolvedIssues(), teamActions.wfmApiLoadTeamTimesheet()]
          : []),
      ],
      onSaved: actions.wfmApiResolveTimesheetIssueSuccess,
      onFailed: failing(actions.wfmApiResolveTimesheetIssueFail),
      logged: 'Unable to resolve the issue',
    }),
  );
  readonly wfmApiProcessPunches$ = this.changes.on(
    actions.wfmApiProcessPunches,
    ({ payload: { personaId, startDate, endDate } }) => ({
      ...this.usual,
      send: () => this.punches.processPunch(personaId, startDate, endDate),
      onSaved: actions.wfmApiProcessPunchesSuccess,
      onFailed: failing(actions.wfmApiProcessPunchesFail),
      logged: 'Unable to process the punches',
    }),
  );

  readonly wfmApiSubmitTimesheet$ = this.changes.on(actions.wfmApiSubmitTimesheet, () =>
    this.ofShown(({ startDate, personaId }) => {
      const days = this.days();
      if (!startDate || !days) return null;
      const { inTurnWith: period, refused } = this.usual;
      const isOnShow = () => changesTimesheet(this.filters()) === period;
      return {
        send: () => this.timesheets.submitTimesheet(startDate, personaId, days),
        saved: 'wfm.ta.page.employee.timesheet.notification.success.submit',
        // what the server says of it stands in a banner, but not in that of another period
        refused: (error: unknown) => (this.textOf(error) && isOnShow() ? null : refused(error)),
        loadAnew: () => [...this.usual.loadAnew(), actions.wfmEmployeeTimesheetPeriodRefresh()],
        onSaved: actions.wfmApiSubmitTimesheetSuccess,
        onFailed: (error) => failing(actions.wfmApiSubmitTimesheetFail)(isOnShow() ? error : null),
        logged: 'Unable to submit the timesheet',
      };
    }),
  );
  readonly wfmApiChangeTimesheetStatus$ = this.changes.on(
    actions.wfmApiChangeTimesheetStatus,
    ({ payload: { status } }) =>
      this.ofShown(({ startDate, personaId }) =>
        startDate
          ? {
              send: () => this.timesheets.changeStatus(startDate, personaId, status),
              saved: STATUS_CHANGED[status.status] ?? STATUS_CHANGED['NOT_SUBMITTED'],
              loadAnew: () => [
                ...this.usual.loadAnew(),
                ...(this.team() ? [teamActions.wfmApiLoadTeamTimesheet()] : []),
              ],
              onSaved: actions.wfmApiChangeTimesheetStatusSuccess,
              onFailed: failing(actions.wfmApiChangeTimesheetStatusFail),
              logged: 'Unable to change the status of the timesheet',
            }
          : null,
      ),
  );

  /** What holds for all of them. The server takes one change of a timesheet after the other, and the later one counts. */
  private get usual() {
    return {
      inTurnWith: changesTimesheet(this.filters()),
      refused: (error: unknown): Words | null => {
        const value = this.textOf(error);
        return value ? { value } : NOT_SAVED;
      },
      lookAt: 'mobile.home.timesheets',
      loadAnew: (): readonly Action[] => [actions.wfmTimesheetMayHaveChanged()],
    };
  }

  /** For whom it is made: by the time it is sent, the user may look at somebody else. */
  private ofShown(toChange: (shown: Shown) => (Partial<Change> & Pick<Change, 'send'>) | null): Change | null {
    const shown = this.filters();
    const change = isShown(shown) ? toChange(shown) : null;
    return change && { ...this.usual, ...change };
  }

  private textOf(error: unknown): string | undefined {
    return this.texts.getErrorMessageTranslated(error, WfmProductArea.TA);
  }
}

/** The group's actions take their payload. */
const failing =
  (toAction: (props: { payload: { readonly error: unknown } }) => Action) =>
  (error: unknown): Action =>
    toAction({ payload: { error } });
const isShown = (filters: EmployeeTimesheetFilters): filters is Shown => !!filters.personaId;
const STATUS_CHANGED: Readonly<Record<string, string>> = {
  APPROVED: 'wfm.ta.page.employee.timesheet.notification.success.approve',
  REJECTED: 'wfm.ta.page.employee.timesheet.notification.success.reject',
  NOT_SUBMITTED: 'wfm.ta.page.employee.timesheet.notification.success.unapprove',
};
