import { Component, Element, Event, type EventEmitter, Host, Listen, Method, Prop, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { KeyCode } from '../../foundation/key-codes';
import { type CheckboxChange, type Checked, checkedState } from '../checkbox-icon/checked';

/** A check mark with its label. The whole row can be tapped. */
@Component({ tag: 'orvo-checkbox', styleUrl: 'checkbox.css', shadow: true })
export class OrvoCheckbox {
  @Element() private readonly host!: HTMLOrvoCheckboxElement;

  /** What the page sets on the element stays the page's: menus move the tab stop from option to option. */
  private role = 'checkbox';
  private managesTabStop = true;

  @Prop({ mutable: true }) checked: Checked = false;
  @Prop() readonly disabled: boolean = false;
  @Prop() readonly value?: string | number;
  @Prop() readonly name?: string;
  @Prop() readonly fullWidth: boolean = false;
  @Prop() readonly noRoundedCorners: boolean = false;
  @Prop() readonly roundedCorners: boolean = true;
  /** an option of a menu, which takes care of the focus */
  @Prop() readonly isMenuCheckbox: boolean = false;
  @Prop() readonly isMenuDialogCheckbox: boolean = false;
  /** stands for all the boxes below it */
  @Prop() readonly isParent: boolean = false;
  /** what a parent box stands for; reported by its group */
  @Prop() readonly options?: unknown[];

  @Event() orvoCheckboxDidLoad!: EventEmitter<{ element: HTMLOrvoCheckboxElement }>;
  @Event() orvoCheckboxChanged!: EventEmitter<CheckboxChange>;

  componentWillLoad(): void {
    this.role = this.host.getAttribute('role') ?? this.role;
    this.managesTabStop = !this.host.hasAttribute('tabindex');
  }

  componentDidLoad(): void {
    trackElementUsage(this.host);
    this.orvoCheckboxDidLoad.emit({ element: this.host });
  }

  @Method()
  async setFocus(_viaKeyboard?: boolean): Promise<void> {
    this.host.focus();
  }

  /** A tap on the box means the box alone, not the row or card around it. */
  @Listen('click')
  protected toggle(event: Event): void {
    event.stopPropagation();
    const isLinkInLabel = (event.target as Element).closest('a, button, orvo-button') !== null;
    if (this.disabled || isLinkInLabel) return;
    const checked = checkedState(this.checked) !== true;
    this.checked = checked;
    this.orvoCheckboxChanged.emit({
      checked,
      label: (this.host.textContent ?? '').trim(),
      value: this.value,
    });
  }

  @Listen('keydown')
  protected toggleByKey(event: KeyboardEvent): void {
    if (event.keyCode !== KeyCode.SPACE || event.target !== this.host) return;
    event.preventDefault(); // else the page scrolls
    if (!event.repeat) this.host.click();
  }

  render() {
    return (
      <Host
        role={this.role}
        {...(this.managesTabStop && { tabindex: this.disabled ? '-1' : '0' })}
        aria-checked={String(checkedState(this.checked))}
        aria-disabled={this.disabled ? 'true' : null}
        class={{
          'orvo-checkbox-disabled': this.disabled,
          'orvo-checkbox-full-width': this.fullWidth,
          'orvo-checkbox-no-rounded-corners': this.noRoundedCorners || !this.roundedCorners,
          'orvo-checkbox-in-menu': this.isMenuCheckbox,
          'orvo-checkbox-in-menu-dialog': this.isMenuDialogCheckbox,
        }}
      >
        <orvo-checkbox-icon
          role="presentation"
          tabindex="-1"
          checked={this.checked}
          disabled={this.disabled}
          value={this.value === undefined ? undefined : String(this.value)}
          name={this.name}
          stopEmission
        ></orvo-checkbox-icon>
        <span class="label">
          <slot></slot>
        </span>
      </Host>
    );
  }
}
