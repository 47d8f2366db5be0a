import type { Type } from '@angular/core';

export type ModalLoad = () => Promise<Type<unknown>>;

/** What the pages of a period open. */
export const PERIOD_MODALS = {
  analytics: () => import('./wfm-timesheet-analytics.component').then((m) => m.WfmTimesheetAnalyticsComponent),
  teamAnalytics: () =>
    import('./wfm-team-timesheet-analytics.component').then((m) => m.WfmTeamTimesheetAnalyticsComponent),
  teamIssues: () => import('./wfm-timesheet-summary-view.modal').then((m) => m.WfmTimesheetSummaryViewModal),
  copyFrom: () => import('./wfm-copy-from.modal').then((m) => m.WfmCopyFromModal),
  viewChanges: () => import('./wfm-view-changes.modal').then((m) => m.WfmViewChangesModal),
} satisfies Readonly<Record<string, ModalLoad>>;

/** The same for the page of a day. */
export const DAY_MODALS = {
  enterTime: () => import('./wfm-time-entry-form.component').then((m) => m.WfmTimeEntryFormComponent),
  viewTime: () => import('./wfm-view-time.modal').then((m) => m.WfmViewTimeModal),
  enterPunch: () => import('./wfm-punch.modal').then((m) => m.WfmPunchModal),
  viewPunch: () => import('../punches/wfm-view-punch.modal').then((m) => m.WfmViewPunchModal),
  issueResolution: () => import('./wfm-issue-resolution.modal').then((m) => m.WfmIssueResolutionModal),
  issues: () => import('./wfm-timesheet-issues.modal').then((m) => m.WfmTimesheetIssuesModal),
  addNote: () => import('./wfm-add-note.modal').then((m) => m.WfmAddNoteModal),
  viewNote: () => import('./wfm-note-detail.modal').then((m) => m.WfmNoteDetailModal),
  viewAllNotes: () => import('./wfm-view-all-notes.modal').then((m) => m.WfmViewAllNotesModal),
  scheduleShift: () => import('./wfm-schedule-shift.modal').then((m) => m.WfmScheduleShiftModal),
  holidayEligibility: () => import('./wfm-holiday-eligibility.modal').then((m) => m.WfmHolidayEligibilityModal),
} satisfies Readonly<Record<string, ModalLoad>>;
