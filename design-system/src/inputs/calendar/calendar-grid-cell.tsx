/*
 * Draws one entry of a month or year list as a button in a grid cell and emits `orvoItemSelected`
 * when it is clicked. The event carries no data, so a listener reads `value` from the event's
 * target.
 */
import { Component, Event, type EventEmitter, Host, Method, Prop, h } from '@stencil/core';

/** One month or one year of the calendar's lists. */
@Component({ tag: 'orvo-calendar-grid-cell', styleUrl: 'calendar-grid-cell.css', shadow: true })
export class OrvoCalendarGridCell {
  private button?: HTMLButtonElement;

  @Prop() readonly selected: boolean = false;
  @Prop() readonly disabled: boolean = false;
  /** this month, this year */
  @Prop() readonly current: boolean = false;
  /**
   * Mutable because `setFocus` turns it on; turning it off on the cell that had the tab stop
   * before is left to the caller.
   */
  @Prop({ mutable: true }) focusable: boolean = false;
  @Prop() readonly value: string = '';
  @Prop() readonly gridCellAriaLabel?: string;

  @Event() orvoItemSelected!: EventEmitter<void>;

  @Method()
  async setFocus(): Promise<void> {
    this.focusable = true;
    // Works before the redraw too: a button with `tabIndex` -1 can still be focused by script.
    this.button?.focus();
  }

  render() {
    return (
      <Host
        role="gridcell"
        class={{ 'orvo-selected': this.selected, 'orvo-disabled': this.disabled, 'orvo-current': this.current }}
      >
        <button
          ref={(button) => (this.button = button)}
          class="orvo-calendar-grid-cell-button"
          type="button"
          aria-label={this.gridCellAriaLabel}
          aria-pressed={String(this.selected)}
          aria-current={this.current ? 'date' : null}
          tabIndex={this.focusable ? 0 : -1}
          value={this.value}
          disabled={this.disabled}
          onClick={() => this.orvoItemSelected.emit()}
        >
          <slot></slot>
        </button>
      </Host>
    );
  }
}
