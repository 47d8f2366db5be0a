import { Observable, map, take } from 'rxjs';
import { Address } from '../../core/employee-data/people/employee.model';
import { PeopleConstants } from '../people-constants';

interface WorkAddress extends Address {
  readonly description?: string | null;
  readonly state?: string | null;
}

/** Where somebody works, as the first record of that person names it: null when it does not, undefined without addresses. */
export const workLocationText = (
  profile$: Observable<{ readonly addresses?: readonly WorkAddress[] | null }>,
): Observable<string | null | undefined> =>
  profile$.pipe(
    take(1),
    map(({ addresses }) => {
      if (!addresses) return undefined;
      const work = addresses.find(({ type }) => type?.toLowerCase() === PeopleConstants.Work);
      return work?.description || [work?.city, work?.state ?? work?.stateCode].filter(Boolean).join(', ') || null;
    }),
  );
