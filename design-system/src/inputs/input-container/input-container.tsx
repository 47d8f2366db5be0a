import { Component, Element, Host, Listen, Prop, State, forceUpdate, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { areInOneSlot } from '../field/field-frame';
import type { FieldMessage } from '../field/field-message';
import type { FieldState } from '../field/field-state';

type Focusable = Element & { setFocus?: () => Promise<void> };

/** The frame around a field: its label above, its help and error lines below, a button at its end. */
@Component({ tag: 'orvo-input-container', styleUrl: 'input-container.css', shadow: true })
export class OrvoInputContainer {
  @Element() private readonly host!: HTMLOrvoInputContainerElement;

  @Prop({ reflect: true }) readonly height?: 'small' | 'medium';
  @Prop({ reflect: true }) readonly size?: 'small' | 'fit-content';
  /** as wide as the page allows, also on a tablet */
  @Prop({ reflect: true }) readonly block: boolean = false;
  @Prop() readonly readOnly: boolean = false;
  /** The frame holds the two fields of a range. */
  @Prop({ reflect: true }) readonly doubleInput: boolean = false;
  @Prop({ reflect: true }) readonly noBottomMargin: boolean = false;

  @State() private fields: ReadonlyMap<Element, Partial<FieldState>> = new Map();
  @State() private messages: ReadonlyMap<Element, FieldMessage> = new Map();
  private readonly required = new Map<Element, boolean>();

  @Listen('orvoStyle')
  protected takeFieldState(event: CustomEvent<Partial<FieldState>>): void {
    // A frame inside this one keeps its field's state to itself.
    event.stopPropagation();
    this.fields = new Map([...this.fields, [event.target as Element, event.detail]]);
  }

  @Listen('orvoFieldMessage')
  protected takeMessage(event: CustomEvent<FieldMessage>): void {
    event.stopPropagation();
    const field = event.target as Element;
    const { description, error } = event.detail;
    if (description || error || this.messages.has(field)) {
      this.messages = new Map([...this.messages, [field, event.detail]]);
    }
  }

  @Listen('orvoInputRequired')
  protected takeRequired(event: CustomEvent<{ required?: boolean }>): void {
    event.stopPropagation();
    this.required.set(event.target as Element, !!event.detail.required);
    this.markRequiredLabels();
  }

  componentDidLoad(): void {
    trackElementUsage(this.host);
  }

  private get labels(): Element[] {
    return [...this.host.children].filter((child) => child.localName === 'orvo-label');
  }

  private markRequiredLabels(): void {
    for (const label of this.labels) {
      const required = [...this.required].some(([field, isRequired]) => isRequired && areInOneSlot(field, label));
      label.classList.toggle('orvo-required', required);
    }
  }

  /** A label or message that comes later belongs to the field as well: each field looks around when it renders. */
  private readonly contentChanged = () => {
    const present = [...this.fields].filter(([field]) => this.host.contains(field));
    if (present.length < this.fields.size) this.fields = new Map(present);
    this.markRequiredLabels();
    if (this.messages.size) forceUpdate(this); // the page may have brought an error of its own
    for (const field of this.fields.keys()) forceUpdate(field);
  };

  private readonly focusFieldOfLabel = (event: Event) => {
    const label = this.labels.find((child) => child.contains(event.target as Node));
    if (!label) return;
    const field: Focusable | undefined = [...this.fields.keys()].find((known) => areInOneSlot(known, label));
    if (field?.setFocus) void field.setFocus();
    else this.host.querySelector<HTMLElement>('input, textarea, select')?.focus();
  };

  private renderMessages() {
    const messages = [...this.messages].flatMap(([field, message]) => (this.host.contains(field) ? message : []));
    const pageSaysWhy = !!this.host.querySelector(':scope > [slot="message"]');
    return messages.flatMap(({ description, error }) => [
      error && !pageSaysWhy && <orvo-assistive-message type="error">{error}</orvo-assistive-message>,
      description && <orvo-assistive-message>{description}</orvo-assistive-message>,
    ]);
  }

  render() {
    const states = [...this.fields.values()];
    const shown = Object.fromEntries(
      states
        .flatMap((state) => Object.keys(state))
        .map((name) => [name, states.some((s) => s[name as keyof FieldState])]),
    );
    return (
      <Host
        class={{ ...shown, 'is-read-only': this.readOnly || !!shown['is-read-only'] }}
        onClick={this.focusFieldOfLabel}
      >
        <div class="frame"></div>
        {this.doubleInput && <div class="between"></div>}
        <slot onSlotchange={this.contentChanged}></slot>
        <slot name="second-input" onSlotchange={this.contentChanged}></slot>
        <div class="end">
          <slot name="end"></slot>
          <slot name="container-end"></slot>
        </div>
        <div class="messages" aria-live="polite" aria-relevant="additions">
          {this.renderMessages()}
          <slot name="message" onSlotchange={this.contentChanged}></slot>
          <slot name="assistive" onSlotchange={this.contentChanged}></slot>
        </div>
      </Host>
    );
  }
}
