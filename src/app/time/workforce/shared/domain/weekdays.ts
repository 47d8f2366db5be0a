/** The names of the weekdays, by the number that `Date` gives them: a week begins on Sunday. */
export const WEEKDAY_KEYS = [
  'wfm.sched.domain.dayOfTheWeek.type.sunday',
  'wfm.sched.domain.dayOfTheWeek.type.monday',
  'wfm.sched.domain.dayOfTheWeek.type.tuesday',
  'wfm.sched.domain.dayOfTheWeek.type.wednesday',
  'wfm.sched.domain.dayOfTheWeek.type.thursday',
  'wfm.sched.domain.dayOfTheWeek.type.friday',
  'wfm.sched.domain.dayOfTheWeek.type.saturday',
] as const;
