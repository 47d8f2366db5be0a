import { Signal, inject } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { Observable, map, of, switchMap } from 'rxjs';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { MYSELF } from '../../core/ids/employee-id';
import { NoteLinkType } from './development.model';

const OWN = {
  [NoteLinkType.General]: flag.TALENT_OBSERVATIONS_CREATE,
  [NoteLinkType.Goal]: flag.TALENT_GOALS_NOTES_CREATE,
  [NoteLinkType.Competency]: flag.TALENT_COMPETENCIES_NOTES_CREATE,
};
const OF_OTHERS = {
  [NoteLinkType.General]: flag.TALENT_MGR_OBSERVATIONS_CREATE,
  [NoteLinkType.Goal]: flag.TALENT_MGR_GOALS_NOTES_CREATE,
  [NoteLinkType.Competency]: flag.TALENT_MGR_COMPETENCIES_NOTES_CREATE,
};

/** Which kinds of notes the user may write about a person, whom the store's key names; none until that is known. */
export function writableNotes(employeeId: Signal<string | null>): Signal<readonly NoteLinkType[]> {
  const flags = inject(FeatureFlagsService);
  return toSignal(
    toObservable(employeeId).pipe(
      switchMap((id): Observable<readonly NoteLinkType[]> => {
        if (!id) return of([]);
        const rights = id === MYSELF ? OWN : OF_OTHERS;
        return flags
          .getEnabledFlags(Object.values(rights))
          .pipe(map((on) => Object.values(NoteLinkType).filter((type) => on.includes(rights[type]))));
      }),
    ),
    { initialValue: [] },
  );
}
