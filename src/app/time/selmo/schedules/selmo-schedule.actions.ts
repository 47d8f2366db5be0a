import { createActionGroup, emptyProps, props } from '@ngrx/store';
import { SelmoValidationResult } from '../foundation/selmo-error-handler';
import { SelmoInboxItem } from '../team/selmo-team-time-off.state';
import {
  SelmoCalendarSubscription,
  SelmoDayList,
  SelmoDayPage,
  SelmoEmployeeSchedule,
  SelmoOpenShiftClaim,
  SelmoOwnSchedule,
  SelmoScheduledEmployee,
  SelmoSchedulePeriod,
} from './selmo-schedule.model';
import {
  SelmoFilterOption,
  SelmoFilterSearch,
  SelmoShiftSwap,
  SelmoShiftSwapDecision,
  SelmoSubstituteSearch,
  ShiftSwapDto,
} from './selmo-shift-swap.model';

interface Failed {
  readonly error: unknown;
}
type Page<T> = T & { readonly page: number };

export const SelmoEmployeeScheduleActions = createActionGroup({
  source: 'SELMO Employee Schedule',
  events: {
    /** A page shows it: loaded unless it is there. */
    'Open Employee Schedule': props<{ payload: SelmoSchedulePeriod }>(),
    /** The one that is on the screen, after a change to it. */
    'Refresh Shown Schedule': emptyProps(),
    'Refresh Employee Schedule': props<{ payload: SelmoSchedulePeriod }>(),
    'Load Employee Schedule Success': props<{
      payload: { readonly period: SelmoSchedulePeriod; readonly schedule: SelmoOwnSchedule };
    }>(),
    'Load Employee Schedule Fail': props<{ payload: Failed & { readonly period: SelmoSchedulePeriod } }>(),
    'Reload Coworker Schedules': props<{ payload: SelmoDayList }>(),
    'Load More Coworker Schedules': props<{ payload: SelmoDayList }>(),
  },
});

export const SelmoTeamScheduleActions = createActionGroup({
  source: 'SELMO Team Schedule',
  events: {
    /** A page shows this day, of a team or of the coworkers: loaded unless it is there. */
    'Open Day Schedules': props<{ payload: SelmoDayList }>(),
    'Reload Team Schedules': props<{ payload: SelmoDayList }>(),
    'Load More Team Schedules': props<{ payload: SelmoDayList }>(),
    'Load Day Schedules Success': props<{ payload: { readonly list: SelmoDayList } & Page<SelmoDayPage> }>(),
    'Load Day Schedules Fail': props<{ payload: Failed & { readonly list: SelmoDayList } }>(),
  },
});

/** What the choice of a coworker needs. */
export const SelmoShiftSwapScheduleActions = createActionGroup({
  source: 'SELMO Shift Swap Schedule',
  events: {
    'Load Shift Swap Schedule': props<{ payload: SelmoSchedulePeriod }>(),
    'Load Shift Swap Schedule Success': props<{
      payload: { readonly period: SelmoSchedulePeriod; readonly schedule: readonly SelmoEmployeeSchedule[] };
    }>(),
    'Load Shift Swap Schedule Fail': props<{ payload: Failed & { readonly period: SelmoSchedulePeriod } }>(),
    /** From the first page. */
    'Reload Substitute Employees': props<{ payload: SelmoSubstituteSearch }>(),
    'Load More Substitute Employees': props<{ payload: SelmoSubstituteSearch }>(),
    'Load Substitute Employees Success': props<{
      payload: Page<{
        readonly search: SelmoSubstituteSearch;
        readonly items: readonly SelmoScheduledEmployee[];
        readonly hasMore: boolean;
      }>;
    }>(),
    'Load Substitute Employees Fail': props<{ payload: Failed & { readonly search: SelmoSubstituteSearch } }>(),
  },
});

export const SelmoShiftSwapActions = createActionGroup({
  source: 'SELMO Shift Swap',
  events: {
    'Load Filter Options': props<{ payload: SelmoFilterSearch }>(),
    'Load Filter Options Success': props<{
      payload: SelmoFilterSearch & { readonly filterOptions: readonly SelmoFilterOption[] };
    }>(),
    'Load Filter Options Fail': props<{ payload: SelmoFilterSearch & Failed }>(),
    'Clear Shift Swap': emptyProps(),
    'Load Shift Swap By Id': props<{ payload: { readonly busObjId: number } }>(),
    'Load Shift Swap By Id Success': props<{ payload: { readonly shiftSwap: SelmoShiftSwap } }>(),
    'Load Shift Swap By Id Fail': props<{ payload: Failed & { readonly busObjId: number } }>(),
    'Decide Shift Swap': props<{
      payload: { readonly decisionRequest: SelmoShiftSwapDecision; readonly inboxItem: SelmoInboxItem };
    }>(),
    'Decide Shift Swap Response': props<{ payload: { readonly response: SelmoValidationResult } }>(),
    'Decide Shift Swap Fail': props<{ payload: Failed }>(),
    'Post Shift Swap': props<{ payload: { readonly shiftSwap: ShiftSwapDto } }>(),
    'Post Shift Swap Response': props<{ payload: { readonly response: SelmoValidationResult } }>(),
    'Post Shift Swap Fail': props<{ payload: Failed }>(),
    'Claim Open Shift': props<{ payload: { readonly bbClaimRequest: SelmoOpenShiftClaim } }>(),
    'Claim Open Shift Response': props<{ payload: { readonly response: SelmoValidationResult } }>(),
    'Claim Open Shift Fail': props<{ payload: Failed }>(),
    'Load Sync Calendar Url': emptyProps(),
    'Load Sync Calendar Url Success': props<{ payload: SelmoCalendarSubscription }>(),
    'Load Sync Calendar Url Fail': props<{ payload: Failed }>(),
  },
});
