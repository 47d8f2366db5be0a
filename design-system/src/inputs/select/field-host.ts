import { messageIds } from '../field/field-frame';

export interface SelectField {
  host: HTMLElement;
  name: string | null;
  opensDialog: boolean;
  isExpanded: boolean;
  hasFocus: boolean;
  hasValue: boolean;
  hasPlaceholder: boolean;
  disabled: boolean;
  invalid: boolean;
  smallFont: boolean;
}

/** What a field that opens a list says about itself, and looks like. */
export function selectHost(field: SelectField) {
  const { host, disabled } = field;
  return {
    role: 'button',
    tabindex: disabled ? '-1' : '0',
    'aria-label': field.name,
    'aria-haspopup': field.opensDialog ? 'dialog' : 'listbox',
    'aria-expanded': String(field.isExpanded),
    'aria-disabled': disabled ? 'true' : null,
    'aria-invalid': String(field.invalid),
    // left alone without any: the page may have named something itself
    'aria-describedby': messageIds(host).join(' ') || undefined,
    class: {
      'orvo-in-item': !!host.closest('orvo-item'),
      'orvo-in-frame': !!host.closest('orvo-input-container'),
      'orvo-select-disabled': disabled,
      'has-value': field.hasValue,
      'orvo-has-placeholder': field.hasPlaceholder,
      'has-focus': field.hasFocus,
      'orvo-small-font': field.smallFont,
      'orvo-expanded': field.isExpanded,
    },
  };
}
