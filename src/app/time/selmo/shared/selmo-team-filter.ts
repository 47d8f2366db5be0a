import { Observable, map } from 'rxjs';
import { FilterGroupConfiguration, FilterType } from '../../../ui-kit/filters/filter-group';
import { SelmoManagedTeamOptions, SelmoTeamTopic } from './selmo-managed-teams';

/** Which of their teams a manager sees: always one. Made where things can be injected. */
export const teamFilter = (
  topic: SelmoTeamTopic,
  shown$: Observable<{ readonly teamName: string | null }>,
): FilterGroupConfiguration => ({
  filters: [
    {
      name: 'team',
      label: { translationKey: 'mobile.selmo.timesheets.team' },
      type: FilterType.SingleSelect,
      clearable: false,
      dataSource: new SelmoManagedTeamOptions(topic),
    },
  ],
  currentValues: { team: { fromObservable: shown$.pipe(map(({ teamName }) => (teamName ? [teamName] : []))) } },
});
