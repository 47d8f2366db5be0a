import { Component, Element, Event, type EventEmitter, Host, Listen, Prop, Watch, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { FormValue } from '../../foundation/form-participation';
import { mergeHostAttributes } from '../../foundation/host-attributes';
import { KeyCode } from '../../foundation/key-codes';
import { text } from '../../foundation/translation';
import { type CheckboxChange, type Checked, checkedState } from './checked';

let instances = 0;

/** A bare check mark that counts in a form. It stands in buttons and rows, or alone as a checkbox. */
@Component({ tag: 'orvo-checkbox-icon', styleUrl: 'checkbox-icon.css', scoped: true })
export class OrvoCheckboxIcon {
  @Element() private readonly host!: HTMLOrvoCheckboxIconElement;
  private readonly instanceId = `orvo-cb-icon-${instances++}`;
  private readonly formValue = new FormValue();
  private role = 'checkbox';

  @Prop({ mutable: true }) checked: Checked = false;
  @Prop() readonly disabled: boolean = false;
  /** Its owner decides what it shows: a click alone changes nothing. */
  @Prop() readonly parent: boolean = false;
  /** A click that toggles goes no further. */
  @Prop() readonly stopPropagation: boolean = true;
  @Prop() readonly stopEmission: boolean = false;
  @Prop() readonly value?: string;
  @Prop() readonly name?: string;
  /** id of the form to join, else the one around it */
  @Prop() readonly form?: string;
  @Prop() readonly label?: string;

  /** after a click */
  @Event() orvoCheckboxChanged!: EventEmitter<CheckboxChange>;
  /** after any change of `checked` */
  @Event() orvoCheckboxCheckedChanged!: EventEmitter<CheckboxChange>;

  connectedCallback(): void {
    this.joinForm();
  }

  disconnectedCallback(): void {
    this.formValue.leave();
  }

  componentDidLoad(): void {
    trackElementUsage(this.host);
  }

  @Watch('form')
  protected joinForm(): void {
    this.formValue.join(this.host, this.form);
  }

  @Watch('checked')
  protected reportChecked(): void {
    if (!this.stopEmission) this.orvoCheckboxCheckedChanged.emit(this.change);
  }

  @Listen('click')
  protected toggle(event: Event): void {
    if (this.disabled) return;
    if (!this.parent) {
      this.checked = checkedState(this.checked) !== true;
      if (this.stopPropagation) event.stopPropagation();
    }
    if (!this.stopEmission) this.orvoCheckboxChanged.emit(this.change);
  }

  @Listen('keydown')
  protected toggleByKey(event: KeyboardEvent): void {
    if (event.keyCode !== KeyCode.SPACE) return;
    event.preventDefault();
    if (!event.repeat) this.host.click();
  }

  private get change(): CheckboxChange {
    return { checked: checkedState(this.checked), label: this.host.innerText.trim(), value: this.value };
  }

  /** The label of the row that the mark stands in. */
  private labelId(): string | undefined {
    const label = this.host.closest('orvo-item')?.querySelector('orvo-label');
    if (label && !label.id) label.id = `${this.instanceId}-lbl`;
    return label?.id;
  }

  /** As long as nothing around it carries role and state, the mark itself does. */
  private accessibility(): Record<string, string | null> {
    this.role = mergeHostAttributes({ role: this.role }, this.host, {})['role']!;
    if (this.role === 'presentation' || this.role === 'none') {
      return { role: null, 'aria-label': null, 'aria-labelledby': null, 'aria-disabled': null, 'aria-checked': null };
    }
    const labelId = this.labelId();
    return {
      role: this.role,
      'aria-label': this.label ?? text('CHECKBOX.ARIA_LABEL.message', 'Checkbox Icon'),
      'aria-labelledby': this.label ? null : (labelId ?? null),
      'aria-disabled': this.disabled ? 'true' : null,
      'aria-checked': String(checkedState(this.checked)),
      ...(!this.host.closest('button, orvo-button') && { tabindex: this.host.getAttribute('tabindex') ?? '0' }),
    };
  }

  render() {
    const state = checkedState(this.checked);
    this.formValue.set(this.name, this.value ?? 'on', this.disabled || state !== true);
    return (
      <Host
        {...this.accessibility()}
        class={{
          interactive: true,
          'orvo-in-item': !!this.host.closest('orvo-item'),
          'orvo-checkbox-checked': state !== false,
          'orvo-checkbox-disabled': this.disabled,
          'orvo-checkbox-parent': state === 'mixed',
        }}
      >
        <svg class="checkbox-icon" viewBox="0 0 24 24" aria-hidden="true">
          {state === true && <path d="M5 12.5l4.5 4.5L19 7.5" />}
          {state === 'mixed' && <path d="M6 12h12" />}
        </svg>
      </Host>
    );
  }
}
