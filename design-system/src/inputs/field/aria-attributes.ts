import { type HostAttributes, mergeHostAttributes, watchAttributes } from '../../foundation/host-attributes';
import { labelId, messageIds } from './field-frame';

/** What a page says about a field to assistive technology. It counts on the native field, inside the element. */
const ariaAttributes = [
  'aria-activedescendant',
  'aria-autocomplete',
  'aria-controls',
  'aria-describedby',
  'aria-errormessage',
  'aria-expanded',
  'aria-haspopup',
  'aria-invalid',
  'aria-label',
  'aria-labelledby',
  'aria-owns',
  'aria-required',
];
const unset: HostAttributes = Object.fromEntries(ariaAttributes.map((name) => [name, null]));

/** The page's own words come first, then the visible label, then the `label` property. */
export function fieldAria(
  host: HTMLElement,
  ownId: string,
  label: string | undefined,
  invalid: boolean,
): HostAttributes {
  const aria = mergeHostAttributes(unset, host, {});
  const visibleLabel = labelId(host, host.id || ownId);
  if (!aria['aria-labelledby'] && !aria['aria-label']) {
    if (visibleLabel) aria['aria-labelledby'] = visibleLabel;
    else aria['aria-label'] = label ?? null;
  }
  aria['aria-describedby'] = [aria['aria-describedby'], ...messageIds(host)].filter(Boolean).join(' ') || null;
  if (invalid) aria['aria-invalid'] = 'true';
  return aria;
}

/** A role that a text field can have belongs to the native field alone; any other, such as "listitem", stays on the host. */
const fieldRoles = ['combobox', 'searchbox', 'spinbutton', 'textbox'];

export function takeFieldRole(host: Element): string | undefined {
  const role = host.getAttribute('role');
  if (!role || !fieldRoles.includes(role)) return undefined;
  host.removeAttribute('role');
  return role;
}

export const watchAriaAttributes = (host: Element, changed: () => void): (() => void) =>
  watchAttributes(host, ariaAttributes, changed);
