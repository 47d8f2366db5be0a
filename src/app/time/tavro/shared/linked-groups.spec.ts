/*
 * Checks how groups react when the group they are linked to gets another value: first the numbers
 * that `outdatedGroups` emits, then the fields that `resetOutdated` empties and fills again. Both
 * tests use real form controls and a linkage where group 2 hangs on group 1.
 */
import { FormControl, FormGroup } from '@angular/forms';
import { expect, test } from 'vitest';
import { outdatedGroups, resetOutdated } from './linked-groups';

test('another department takes the line away; the same one confirmed, or groups that are no longer linked, don’t', () => {
  const linkage = { isGroupLinkageEnabled: true, links: [{ groupNumber: 2, primaryGroupNumber: 1 }] };
  const option = (value: string) => ({ value, label: { value } });
  const department = new FormControl<unknown>(option('Planning'));
  const seen: (readonly number[])[] = [];
  outdatedGroups(department, 1, () => linkage).subscribe((groups) => seen.push(groups));
  // a field tells the value first, then the whole option
  for (const held of ['Planning', option('Planning')]) department.setValue(held);
  expect(seen).toEqual([]);
  for (const held of ['Quality', option('Quality')]) department.setValue(held);
  expect(seen).toEqual([[2]]);
  // The linkage is asked for anew at each change, so this acts on the running subscription: the
  // next change still emits, but with an empty list.
  linkage.isGroupLinkageEnabled = false;
  department.setValue(null);
  expect(seen).toEqual([[2], []]);
});

test('a department that was only tried leaves the line that was chosen beside the former one', () => {
  const form = new FormGroup({ g1: new FormControl('Planning'), g2: new FormControl('Line 1') });
  const linkage = { isGroupLinkageEnabled: true, links: [{ groupNumber: 2, primaryGroupNumber: 1 }] };
  resetOutdated(
    form,
    (one) => `g${one}`,
    1,
    () => linkage,
  );
  const { g1, g2 } = form.controls;
  g2.setValue('Line 2');
  g1.setValue('Quality');
  expect(g2.value).toBe(null);
  g1.setValue('Planning');
  expect(g2.value).toBe('Line 2');
});
