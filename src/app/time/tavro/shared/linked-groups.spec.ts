import { FormControl } from '@angular/forms';
import { expect, test } from 'vitest';
import { outdatedGroups } from './linked-groups';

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
  linkage.isGroupLinkageEnabled = false;
  department.setValue(null);
  expect(seen).toEqual([[2], []]);
});
