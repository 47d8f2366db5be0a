import { MemberOf, named } from './named';

export const WfmPunchType = named(
  'CHECK_IN',
  'CHECK_OUT',
  'MEAL_START',
  'MEAL_END',
  'BREAK_START',
  'BREAK_END',
  'PUNCH',
  'TRANSFER',
  'CALL_BACK_IN',
  'CALL_BACK_OUT',
);
export type WfmPunchType = MemberOf<typeof WfmPunchType>;
/** What the time clock offers; a plain "PUNCH" only comes from other clocks. */
export type WfmClockPunchType = Exclude<WfmPunchType, 'PUNCH'>;

const PUNCH_NAMES: Readonly<Record<WfmPunchType, string>> = {
  CHECK_IN: 'wfm.ta.domain.punch.type.checkIn',
  CHECK_OUT: 'wfm.ta.domain.punch.type.checkOut',
  MEAL_END: 'wfm.ta.domain.punch.type.mealEnd',
  MEAL_START: 'wfm.ta.domain.punch.type.mealStart',
  BREAK_END: 'wfm.ta.domain.punch.type.breakEnd',
  BREAK_START: 'wfm.ta.domain.punch.type.breakStart',
  PUNCH: 'wfm.ta.domain.punch.type.punch',
  TRANSFER: 'wfm.ta.domain.punch.type.transfer',
  CALL_BACK_IN: 'wfm.ta.domain.punch.type.callBackIn',
  CALL_BACK_OUT: 'wfm.ta.domain.punch.type.callBackOut',
};
export const punchNameKey = (type: string | null | undefined): string | null =>
  type && Object.hasOwn(PUNCH_NAMES, type) ? PUNCH_NAMES[type as WfmPunchType] : null;

/** The change history names what was changed by the key of its type, without the product. */
export const isPunchField = (name: string): boolean => Object.values(PUNCH_NAMES).includes(`wfm.ta.${name}`);

export interface WfmPunchTypeDefinition {
  readonly code: WfmClockPunchType;
  readonly nameKey: string;
  /** Key of what the punch has begun; its text takes the `time` since then. */
  readonly status: string;
  /** What may follow, in the order in which it is offered. */
  readonly nextStatus: readonly WfmClockPunchType[];
  /** What most people do next. */
  readonly nextPrimaryStatus: WfmClockPunchType;
}

const { CHECK_IN, CHECK_OUT, MEAL_START, MEAL_END, BREAK_START, BREAK_END, TRANSFER, CALL_BACK_IN, CALL_BACK_OUT } =
  WfmPunchType;

/** What a punch leads to: its status, and what may follow, the most likely first. */
const STEPS = {
  work: ['wfm.ta.page.employee.punchClock.status.working', CHECK_OUT, MEAL_START, BREAK_START, TRANSFER],
  leave: ['wfm.ta.page.employee.punchClock.status.checkedOut', CHECK_IN, CALL_BACK_IN],
  callBack: ['wfm.ta.page.employee.punchClock.status.calledBack', CALL_BACK_OUT],
  rest: ['wfm.ta.page.employee.punchClock.status.onBreak', BREAK_END],
  eat: ['wfm.ta.page.employee.punchClock.status.atMeal', MEAL_END],
} as const;

function definition(code: WfmClockPunchType, step: keyof typeof STEPS): WfmPunchTypeDefinition {
  const [status, ...nextStatus] = STEPS[step];
  return { code, nameKey: PUNCH_NAMES[code], status, nextStatus, nextPrimaryStatus: nextStatus[0] };
}

export const WfmPunchTypeDefinitions: Readonly<Record<WfmClockPunchType, WfmPunchTypeDefinition>> = {
  CHECK_IN: definition(CHECK_IN, 'work'),
  CHECK_OUT: definition(CHECK_OUT, 'leave'),
  MEAL_START: definition(MEAL_START, 'eat'),
  MEAL_END: definition(MEAL_END, 'work'),
  BREAK_START: definition(BREAK_START, 'rest'),
  BREAK_END: definition(BREAK_END, 'work'),
  TRANSFER: definition(TRANSFER, 'work'),
  CALL_BACK_IN: definition(CALL_BACK_IN, 'callBack'),
  CALL_BACK_OUT: definition(CALL_BACK_OUT, 'leave'),
};

/** Nothing for a punch that the clock doesn't know. */
export const punchDefinition = (type: string | null | undefined): WfmPunchTypeDefinition | undefined =>
  type && Object.hasOwn(WfmPunchTypeDefinitions, type) ? WfmPunchTypeDefinitions[type as WfmClockPunchType] : undefined;

/** Said of a punch that was made away from work. */
export const NOT_WITHIN_GEOFENCE = 'wfm.ta.domain.punch.warning.notWithinGeofence';
/** Made away from work: accepted with a warning, or refused. */
export const PASSIVE_OUTSIDE_FENCE = 'PASSIVE_OUTSIDE_FENCE';
export const ACTIVE_OUTSIDE_FENCE = 'ACTIVE_OUTSIDE_FENCE';
