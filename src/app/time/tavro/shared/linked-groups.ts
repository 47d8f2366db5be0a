import { AbstractControl } from '@angular/forms';
import { Observable, distinctUntilChanged, map, skip, startWith } from 'rxjs';
import { SelectorOption } from '../../../ui-kit/selector/selector.model';
import { GroupLinkageSettings } from './tavro-api.constants';

/** A field holds an option, or its value alone. */
export const heldId = (held: unknown): unknown =>
  typeof held === 'object' && held ? (held as SelectorOption).value : held;

/**
 * The groups that hang on this one, each time another value is chosen for it: what they offered for the former one may
 * not go with it. Whoever only confirms what is chosen loses nothing.
 */
export const outdatedGroups = (
  { value, valueChanges }: AbstractControl<unknown>,
  groupNumber: number,
  linkage: () => GroupLinkageSettings | null,
): Observable<readonly number[]> =>
  valueChanges.pipe(
    startWith(value),
    map(heldId),
    distinctUntilChanged(),
    skip(1),
    map(() => {
      const settings = linkage();
      const links = (settings?.isGroupLinkageEnabled && settings.links) || [];
      return links.filter((link) => link.primaryGroupNumber === groupNumber).map((link) => link.groupNumber);
    }),
  );
