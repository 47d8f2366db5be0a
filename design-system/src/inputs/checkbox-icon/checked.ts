/** Pages also give texts, as an attribute has to. */
export type Checked = boolean | 'true' | 'false' | 'mixed';

export function checkedState(checked: Checked | '' | null | undefined): boolean | 'mixed' {
  if (checked === 'mixed') return 'mixed';
  return checked !== undefined && checked !== null && checked !== false && checked !== 'false';
}

export interface CheckboxChange {
  checked: boolean | 'mixed';
  label: string;
  value: string | number | undefined;
}
