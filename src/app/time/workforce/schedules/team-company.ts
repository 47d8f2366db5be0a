import { Action, Store } from '@ngrx/store';
import { EMPLOYEE_SCHEDULE_PAGE, TEAM_SCHEDULE_PAGE } from '../../shared/schedules/schedule-page-ids';
import { getCurrentSchedCompanyId, getSchedComponentCompanies } from '../shared/component-companies.state';
import { wfmCompanyActions } from '../shared/wfm-company.actions';
import { ScheduleTeam } from './schedule.records';

/** The schedules of the employee and those of a manager each have a team of their own, but share the company. */
export const OWN_SCHEDULE_PAGES = [EMPLOYEE_SCHEDULE_PAGE] as const;
export const TEAM_SCHEDULE_PAGES = [TEAM_SCHEDULE_PAGE, 'WfmScheduleDayPage'] as const;

/** Requests about a team name the company that is chosen. Nothing, where that is the team's already. */
export function chooseCompanyOf(store: Store, team: Pick<ScheduleTeam, 'coid'> | null): readonly Action[] {
  const companyId = store
    .selectSignal(getSchedComponentCompanies)()
    ?.find(({ coId }) => coId === team?.coid)?.id;
  return companyId && companyId !== store.selectSignal(getCurrentSchedCompanyId)()
    ? [wfmCompanyActions.chooseCompany({ payload: { product: 'sched', companyId } })]
    : [];
}
