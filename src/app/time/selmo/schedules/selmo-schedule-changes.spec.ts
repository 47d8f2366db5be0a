import { provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { AreaChange, testChanges } from '../../../core/changes/changes.fixtures';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { TIME_FEATURE } from '../../shared/time.state';
import { selmoReducer } from '../selmo.fixtures';
import { SelmoEmployeeScheduleActions as own, SelmoShiftSwapActions as swap } from './selmo-schedule.actions';
import { SelmoScheduleEffects } from './selmo-schedule.effects';
import { SelmoShiftSwapEffects } from './selmo-shift-swap.effects';
import { SelmoShiftSwapReviewEffects } from './swaps/shift-swap-review.effects';

const [startDate, endDate] = ['2024-03-11', '2024-03-17'] as CalendarDay[] as [CalendarDay, CalendarDay];
const shown = {
  before: [own.openEmployeeSchedule({ payload: { empName: 'ANN', startDate, endDate } })],
  reads: { '/employee-schedule-version': { schedules: [] } },
  answer: { messages: [{ error: false, text: 'Less than eleven hours between two shifts.' }] },
  refusal: { messages: [{ error: true, text: 'Somebody else was faster.' }] },
  needsAnswer: true as const,
  isContested: true as const,
  loadsAnew: ['/employee-schedule-version'],
};

const CHANGES: Readonly<Record<string, AreaChange>> = {
  'an open shift is claimed': {
    ...shown,
    begin: swap.claimOpenShift({ payload: { bbClaimRequest: { ids: [4], bbType: 'OPEN' } } }),
    sends: '/open-shift-claims',
  },
  'a coworker is asked for a swap': {
    ...shown,
    begin: swap.postShiftSwap({ payload: { shiftSwap: { comments: 'A concert' } as never } }),
    sends: '/shift-swap/requests',
    unanswered: 'mobile.selmo.schedule.swapUnanswered',
  },
  'a swap is decided': {
    ...shown,
    begin: swap.decideShiftSwap({
      payload: {
        decisionRequest: { busobjId: 7 } as never,
        inboxItem: { selfHref: '/items/7', currentInboxStatus: 'Todo' },
      },
    }),
    sends: '/shift-swap/decisions',
    loadsAnew: ['/shift-swap/requests/7'],
    goesOnTo: swap.loadShiftSwapById({ payload: { busObjId: 8 } }),
    isInInbox: true,
  },
};

testChanges(
  [
    provideState(TIME_FEATURE, { selmo: selmoReducer }),
    provideEffects(SelmoScheduleEffects, SelmoShiftSwapEffects, SelmoShiftSwapReviewEffects),
  ],
  CHANGES,
);
