import { Component, Element, Event, type EventEmitter, Host, Listen, Prop, State, h } from '@stencil/core';
import { breakpoints } from '../../foundation/breakpoints';
import { uniqueId } from '../../foundation/device';
import { trackElementUsage } from '../../foundation/element-usage';
import { text } from '../../foundation/translation';
import { type CheckboxChange, checkedState } from '../checkbox-icon/checked';

export interface CheckboxGroupEntry extends CheckboxChange {
  parent?: true;
  options?: unknown[];
}

/** Checkboxes under a heading. Reports the state of all of them whenever one changes. */
@Component({ tag: 'orvo-checkbox-group', styleUrl: 'checkbox-group.css', shadow: true })
export class OrvoCheckboxGroup {
  @Element() private readonly host!: HTMLOrvoCheckboxGroupElement;
  private readonly labelId = uniqueId('checkbox-group-label');

  @Prop() readonly label?: string;
  @Prop() readonly error: boolean = false;
  @Prop() readonly errorText?: string;
  @Prop() readonly fullWidth: boolean = false;
  @Prop() readonly noRoundedCorners: boolean = false;
  /** Stands in another group, which reports for both. */
  @Prop() readonly isChild: boolean = false;
  @Prop() readonly hasTopMargin: boolean = true;
  @Prop() readonly hasBottomMargin: boolean = true;

  @State() private setFullWidth = false;

  @Event() orvoOnChecked!: EventEmitter<CheckboxGroupEntry[]>;

  @Listen('orvoCheckboxDidLoad')
  protected adopt(event: CustomEvent<{ element: Element }>): void {
    event.detail.element.classList.add('orvo-child');
    this.passLookOn(); // it may come later than the group
  }

  @Listen('orvoCheckboxChanged')
  protected reportAll(): void {
    if (this.isChild) return;
    this.orvoOnChecked.emit(
      this.checkboxes.map((checkbox) => ({
        label: (checkbox.textContent ?? '').trim(),
        checked: checkedState(checkbox.checked),
        value: checkbox.value,
        ...(checkbox.isParent && checkbox.options && { parent: true, options: checkbox.options }),
      })),
    );
  }

  @Listen('resize', { target: 'window', passive: true })
  protected fitScreen(): void {
    if (window.innerWidth > 0) this.setFullWidth = window.innerWidth < breakpoints.XS;
  }

  componentWillRender(): void {
    this.fitScreen();
    this.passLookOn();
  }

  private passLookOn(): void {
    if (!this.noRoundedCorners && !this.fullWidth) return;
    for (const checkbox of this.checkboxes) {
      checkbox.noRoundedCorners = this.noRoundedCorners;
      checkbox.fullWidth = this.fullWidth;
    }
  }

  componentDidLoad(): void {
    trackElementUsage(this.host);
  }

  private get checkboxes(): HTMLOrvoCheckboxElement[] {
    return [...this.host.querySelectorAll('orvo-checkbox')];
  }

  render() {
    return (
      <Host
        role="none"
        class={{
          'orvo-checkbox-group-error': this.error,
          'orvo-checkbox-group-full-width': this.fullWidth || this.setFullWidth,
          'orvo-has-top-margin': this.hasTopMargin,
          'orvo-has-bottom-margin': this.hasBottomMargin,
        }}
      >
        <div
          role="group"
          class="container"
          aria-labelledby={this.label ? this.labelId : null}
          aria-label={this.label ? null : this.host.getAttribute('aria-label')}
        >
          {this.label && (
            <div id={this.labelId} class="heading" role="heading" aria-level="3" aria-hidden="true">
              {this.label}
            </div>
          )}
          {this.error && (
            <orvo-assistive-message type="error" class="error-label" role="none">
              {this.errorText ?? text('CHECKBOXGROUP.ERROR.message', 'Required Selection')}
            </orvo-assistive-message>
          )}
          <slot></slot>
        </div>
      </Host>
    );
  }
}
