import { Component, Element, Event, type EventEmitter, Host, Method, Prop, State, h } from '@stencil/core';
import { uniqueId } from '../../foundation/device';
import { trackElementUsage } from '../../foundation/element-usage';

type Way = 'up' | 'down';

/** One column in a list of columns to put in order. It tells which way the user wants it; the page moves it. */
@Component({ tag: 'orvo-column-order-item', styleUrl: 'column-order-item.css', scoped: true })
export class OrvoColumnOrderItem {
  @Element() host!: HTMLOrvoColumnOrderItemElement;

  @Prop() columnName = '';
  @Prop() columnKey = '';
  /** Its place among its parent's children, which it finds out by itself. */
  @Prop({ mutable: true }) index = 0;
  @Prop() goUpButtonTooltipText = '';
  @Prop() goDownButtonTooltipText = '';

  @Event() orvoReorderColumnUpClicked!: EventEmitter<void>;
  @Event() orvoReorderColumnDownClicked!: EventEmitter<void>;
  @Event() orvoColumnOrderItemLoaded!: EventEmitter<void>;

  @State() siblings = -1;

  private id = '';
  private pressed?: Way;

  /** Who moves a column by keyboard wants to move it on: the page takes the item out and puts it in again. */
  connectedCallback() {
    const { pressed } = this;
    this.pressed = undefined;
    if (!pressed) return;
    setTimeout(() => {
      const buttons = Array.from(this.host.querySelectorAll('orvo-button'));
      const same = buttons.find((button) => button.matches(`.orvo-column-go-${pressed}-icon`) && !button.disabled);
      void (same ?? buttons.find((button) => !button.disabled))?.setFocus(true);
    }, 50);
  }

  componentWillLoad() {
    this.id = this.host.id || uniqueId('column-order-item');
  }

  componentWillRender() {
    this.findPlace();
  }

  componentDidLoad() {
    trackElementUsage(this.host);
    this.orvoColumnOrderItemLoaded.emit();
  }

  /** For the page, after it has moved items. */
  @Method()
  async updateIndex(): Promise<void> {
    this.findPlace();
  }

  private findPlace(): void {
    const all = this.host.parentElement?.children;
    this.siblings = all?.length ?? -1;
    if (all) this.index = Array.from(all).indexOf(this.host);
  }

  private button(way: Way, tooltip: string, disabled: boolean, event: EventEmitter<void>) {
    const id = `${this.id}-go-${way}-icon`;
    return [
      <orvo-button
        id={id}
        class={`orvo-column-go-${way}-icon`}
        iconOnly
        parentIcon={`go-${way}`}
        iconSize={1.5}
        aria-label={tooltip}
        disabled={disabled}
        onClick={() => {
          this.pressed = way;
          event.emit();
        }}
      ></orvo-button>,
      tooltip && <orvo-tooltip text={tooltip} for={id}></orvo-tooltip>,
    ];
  }

  render() {
    const isLast = this.index === this.siblings - 1;
    return (
      <Host id={this.id} class="orvo-column-order-item">
        <orvo-card class="column-order-item-card" hasBorder hasSmallRadius nonActionable aria-label={this.columnName}>
          <div class="orvo-column-order-item-container">
            <orvo-label class="orvo-column-label">{this.columnName}</orvo-label>
            {this.button('up', this.goUpButtonTooltipText, this.index === 0, this.orvoReorderColumnUpClicked)}
            {this.button('down', this.goDownButtonTooltipText, isLast, this.orvoReorderColumnDownClicked)}
          </div>
        </orvo-card>
      </Host>
    );
  }
}
