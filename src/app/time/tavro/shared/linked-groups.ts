import { AbstractControl, FormGroup } from '@angular/forms';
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

/**
 * Empties the groups that hang on this one when another value is chosen for it. With the former value comes back what they
 * held beside it: whoever only tried another one loses nothing, least of all what no field shows.
 */
export function resetOutdated(
  form: Pick<FormGroup, 'get' | 'getRawValue'>,
  nameOf: (groupNumber: number) => string,
  groupNumber: number,
  linkage: () => GroupLinkageSettings | null,
): void {
  const control = form.get(nameOf(groupNumber));
  if (!control) return;
  const beside = new Map<unknown, Readonly<Record<string, unknown>>>();
  let former = heldId(control.value);
  outdatedGroups(control, groupNumber, linkage).subscribe((groupNumbers) => {
    beside.set(former, form.getRawValue() as Readonly<Record<string, unknown>>);
    former = heldId(control.value);
    for (const name of groupNumbers.map(nameOf)) form.get(name)?.reset(beside.get(former)?.[name] ?? null);
  });
}
