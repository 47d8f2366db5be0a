import { map } from 'rxjs';
import { SubLabel } from '../../core/pages/person-links';
import { LicensesService } from './licenses.service';

/** On a person's hub: how many need care soon. */
export const resolveLicensesSubLabel$: SubLabel = (injector, employeeId) =>
  injector
    .get(LicensesService)
    .getLicenseSummary$(employeeId)
    .pipe(
      map((summary) => {
        const count = summary?.expiringCount ?? 0;
        if (count === 0) return null;
        return count === 1
          ? { translationKey: 'mobile.people.licenses.oneExpiringSoon' }
          : { translationKey: 'mobile.people.licenses.multipleExpiringSoon', params: { count } };
      }),
    );
