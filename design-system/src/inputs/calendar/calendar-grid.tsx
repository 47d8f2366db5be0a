/*
 * Lays a scrolling list around slotted month or year cells and moves the focus among them with the
 * arrow keys. `focused` holds the cell that is the tab stop: each render puts it back on the
 * chosen cell, and `move` passes it on by index in document order. Escape restores it and emits
 * `orvoItemCanceled`; a choice is reported by the cell's own event.
 */
import { Component, Element, Event, type EventEmitter, Host, Method, Prop, h } from '@stencil/core';
import { KeyCode } from '../../foundation/key-codes';

type Cell = HTMLOrvoCalendarGridCellElement;

/** Room above the chosen cell, so that its neighbours are seen too. */
const roomAbove = 100;

/** A list of months or years, three in a row, with one tab stop. */
@Component({ tag: 'orvo-calendar-grid', styleUrl: 'calendar-grid.css', shadow: true })
export class OrvoCalendarGrid {
  @Element() private readonly host!: HTMLOrvoCalendarGridElement;
  private list?: HTMLElement;
  private focused?: Cell;

  @Prop() readonly shown: boolean = false;

  @Event() orvoItemCanceled!: EventEmitter<void>;

  componentDidRender(): void {
    this.focused = this.tabStop;
    for (const cell of this.cells) cell.focusable = cell === this.focused;
    // Brings the cell near the top of the list: an offset of 500 in a list at 40 scrolls to 360. A
    // negative result counts as 0.
    if (this.focused && this.list) this.list.scrollTop = this.focused.offsetTop - this.list.offsetTop - roomAbove;
  }

  @Method()
  async setFocus(): Promise<void> {
    this.focused = this.tabStop;
    await this.focused?.setFocus();
  }

  private get cells(): Cell[] {
    return [...this.host.querySelectorAll('orvo-calendar-grid-cell')];
  }

  /** The chosen cell. A year outside the list has none: then the first that can be chosen. */
  private get tabStop(): Cell | undefined {
    const usable = this.cells.filter((cell) => !cell.disabled);
    return usable.find((cell) => cell.selected) ?? usable[0];
  }

  private readonly move = (event: KeyboardEvent) => {
    const { cells } = this;
    const at = this.focused ? cells.indexOf(this.focused) : -1;
    // Steps beyond the start give a negative index and so no cell, while Down stops at the last
    // one: of 12 cells, index 10 leads to 11, not 13.
    const targets: Record<number, number> = {
      [KeyCode.RIGHT]: at + 1,
      [KeyCode.LEFT]: at - 1,
      [KeyCode.UP]: at - 3,
      [KeyCode.DOWN]: Math.min(at + 3, cells.length - 1),
    };
    if (event.keyCode === KeyCode.ESCAPE) {
      event.preventDefault();
      event.stopPropagation(); // the overlay around the calendar stays open
      if (this.focused) this.focused.focusable = false;
      this.focused = this.tabStop;
      if (this.focused) this.focused.focusable = true;
      this.orvoItemCanceled.emit();
      return;
    }
    if (!(event.keyCode in targets)) return;
    event.preventDefault();
    const next = cells[targets[event.keyCode]];
    // A disabled cell isn't skipped: the focus stays where it is.
    if (!next || next.disabled || next === this.focused) return;
    // The old cell gives up the tab stop first; `setFocus` on the next one claims it.
    if (this.focused) this.focused.focusable = false;
    this.focused = next;
    void next.setFocus();
  };

  render() {
    return (
      <Host tabindex="-1" class={{ 'orvo-shown': this.shown }} onKeyDown={this.move}>
        <div
          class="orvo-grid-list"
          role="grid"
          aria-label={this.host.getAttribute('aria-label')}
          ref={(list) => (this.list = list)}
          onScroll={(event) => event.stopPropagation()}
        >
          <slot></slot>
        </div>
      </Host>
    );
  }
}
