import { createSelector } from '@ngrx/store';
import {
  createGetScheduleDayViolationCountByErrorType,
  createGetScheduleShiftViolationCountByErrorType,
} from './schedule-day.selectors';

const countOf = (errorType: string) =>
  createSelector(
    createGetScheduleDayViolationCountByErrorType({ errorType }),
    createGetScheduleShiftViolationCountByErrorType({ errorType }),
    (count, shifts) => ({ mode: errorType, count, shifts }),
  );

/** What speaks against the week's plan: the errors, and the warnings only where there are none. */
export const getShownIssues = createSelector(
  countOf('ERROR'),
  countOf('WARNING'),
  (errors, warnings) => [errors, warnings].find(({ count }) => count > 0) ?? null,
);
