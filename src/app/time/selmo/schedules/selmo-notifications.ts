import { parseDay } from '../../../core/dates/calendar-day';
import { NotifiedPages } from '../../../core/pages/notified-page';
import { EMPLOYEE_SCHEDULE_PAGE } from '../../shared/schedules/schedule-page-ids';
import { SELMO_SHIFT_SWAP_REVIEW_PAGE } from './swaps/shift-swap.pages';

export const SCHEDULE_CHANGED = 'selmo.schedule-changed';

/** They were written outside: a number and a day are taken from them, nothing else. */
export const SELMO_NOTIFICATIONS: NotifiedPages = {
  [SCHEDULE_CHANGED]: ({ firstDate }) => ({
    pageId: EMPLOYEE_SCHEDULE_PAGE,
    queryParams: { firstDate: parseDay(firstDate) },
  }),
  'selmo.shift-swap-approve': ({ subjectId = '' }) =>
    /^\d+$/.test(subjectId) ? { pageId: SELMO_SHIFT_SWAP_REVIEW_PAGE, params: { id: subjectId } } : null,
};
