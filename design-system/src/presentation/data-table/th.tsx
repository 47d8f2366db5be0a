/*
 * Draws a column header that either steps its sort direction or holds the checkbox for all rows,
 * with or without a menu. A click, Enter or Space leads to the same sort step, which stores the
 * new direction and then emits it; the rows themselves are not touched here, so a listener has to
 * reorder them. The checkbox state comes in from outside or from the user's own check, and only
 * the latter is announced. Arrow keys move the focus among the sortable headers of the same
 * parent.
 */
import {
  Component,
  Element,
  Event,
  type EventEmitter,
  Host,
  Listen,
  Method,
  Prop,
  State,
  Watch,
  h,
} from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { placeAfterKey } from '../../foundation/roving-focus';
import type { SelectionState } from '../../foundation/selection';
import { text } from '../../foundation/translation';
import { type SortChange, type SortDirection, ariaSort, isAscending, nextDirection } from './sorting';

const keepPageStill = (event: KeyboardEvent) => {
  if (event.key === ' ') event.preventDefault();
};

/** A column's header in a table that the page writes. It sorts, or holds the mark that selects all rows. */
@Component({ tag: 'orvo-th', styleUrl: 'th.css', shadow: true })
export class OrvoTh {
  @Element() private readonly host!: HTMLOrvoThElement;

  @Prop() readonly type: 'default' | 'parent-checkbox' | 'parent-checkbox-menu' | 'empty' = 'default';
  @Prop() readonly sortable: boolean = false;
  @Prop() readonly initialSortDirection: SortDirection = 'none';
  @Prop({ mutable: true }) sortDirection?: SortDirection;
  /** the edge at which the column stays while the table scrolls sideways */
  @Prop() readonly sticky: 'left' | 'right' | false = false;
  @Prop() readonly align: 'left' | 'center' | 'right' = 'left';
  /** id of the menu to open, when several stand in the header */
  @Prop() readonly opens: string | null = null;
  @Prop() readonly visible: boolean = true;

  @State() private parentState: SelectionState = false;
  @State() private usesKeyboard = false;

  @Event() orvoDataTableCheckboxChanged!: EventEmitter<void>;
  @Event() orvoDataTableSortChanged!: EventEmitter<SortChange>;

  componentWillLoad(): void {
    this.startSorted();
  }

  componentDidLoad(): void {
    trackElementUsage(this.host);
  }

  @Watch('initialSortDirection')
  protected startSorted(): void {
    // Fills only a direction that is still unset: one given by the page or reached by a click wins
    // over a later change of the initial direction.
    this.sortDirection ??= this.initialSortDirection;
  }

  /** Shows whether all rows are selected, some or none. */
  @Method()
  async setParentCheckbox(state: SelectionState): Promise<void> {
    // Emits nothing itself, so a listener of orvoDataTableCheckboxChanged can call it to correct
    // the mark.
    this.parentState = state;
  }

  @Listen('click')
  protected sort(): void {
    // A checkbox header doesn't sort even when sortable is set, as clicks on its button arrive
    // here too.
    if (!this.sortable || this.type !== 'default') return;
    this.sortDirection = nextDirection(this.sortDirection ?? 'none');
    // Without an id the header's own text is the key, so listeners see a different key when the
    // text is translated. The arrow is drawn in the shadow root and doesn't count as text.
    const key = this.host.id || (this.host.textContent ?? '').trim();
    this.orvoDataTableSortChanged.emit({ key, isAsc: isAscending(this.sortDirection) });
  }

  @Listen('keydown')
  protected actOnKey(event: KeyboardEvent): void {
    // Keys pressed in elements that the page puts into the header bubble up to here; they keep
    // their own effect.
    if (!this.sortable || event.target !== this.host) return;
    if (event.key === 'Enter' || event.key === ' ') {
      // Space would otherwise scroll the page.
      event.preventDefault();
      this.sort();
    } else if (event.key === 'Tab') {
      this.usesKeyboard = false;
    } else if (event.key === 'ArrowLeft' || event.key === 'ArrowRight') {
      event.preventDefault();
      this.usesKeyboard = false;
      // Headers that can't be sorted are left out, so the arrow keys skip them. The place from
      // indexOf counts within this filtered list, and the new place must be looked up in the same
      // list.
      const headers = [...(this.host.parentElement?.querySelectorAll('orvo-th') ?? [])].filter((th) => th.sortable);
      const place = placeAfterKey(event, headers.indexOf(this.host), headers.length, {
        axis: 'horizontal',
        wrap: true,
      });
      if (place !== undefined) headers[place].focus();
    }
  }

  @Listen('keyup')
  protected showFocus(): void {
    // The focus mark is set on keyup because that event reaches the header that has just received
    // the focus. With Tab or an arrow key, keydown clears the mark on the header being left, and
    // keyup sets it on the one arrived at.
    this.usesKeyboard = this.sortable;
  }

  @Listen('mousedown')
  @Listen('focusout')
  protected hideFocus(): void {
    this.usesKeyboard = false;
  }

  private readonly takeCheck = (event: CustomEvent<{ checked: SelectionState }>) => {
    // The state is stored before the event goes out. The event carries no value, so a listener
    // learns only that the check has changed.
    this.parentState = event.detail.checked;
    this.orvoDataTableCheckboxChanged.emit();
  };

  private renderCheckbox(hasMenu: boolean) {
    // An id may hold characters that mean something in a selector, such as a dot or a leading
    // digit; unescaped, they would miss the menu or make querySelector throw.
    const selector = this.opens ? `orvo-menu#${CSS.escape(this.opens)}` : 'orvo-menu';
    // Looked up at each render among the header's own content, so the menu has to be there before
    // the first one.
    const menu = hasMenu ? this.host.querySelector<HTMLElement>(selector) : null;
    if (hasMenu && !menu) {
      throw new Error("Orvo-th: A orvo-menu must inside the orvo-th component to use the 'parent-checkbox-menu' type");
    }
    const openMenu = (event: Event) =>
      void (menu as HTMLElement & { present(event: Event): Promise<unknown> }).present(event);
    // The button and the icon inside it both draw from parentState, which keeps what is announced
    // and what is seen alike. With a menu, the button also gets the caret and opens the menu when
    // triggered.
    return (
      <orvo-button
        class="orvo-data-table-checkbox-button"
        role="checkbox"
        aria-checked={String(this.parentState)}
        aria-label={text('DATA_TABLE.SELECT_ALL.message', 'Select all')}
        manualColor
        onKeyDown={keepPageStill}
        {...(hasMenu
          ? { emphasis: 'low' as const, childIcon: 'menu-caret-down', onOrvoMenuTrigger: openMenu }
          : { iconOnly: true })}
      >
        <orvo-checkbox-icon
          slot="icon-only"
          role="presentation"
          id={`orvo-table-checkbox-parent-${this.host.id || 'id'}`}
          value="parent"
          tabIndex={-1}
          checked={this.parentState}
          parent={hasMenu}
          stopEmission={hasMenu}
          onOrvoCheckboxChanged={this.takeCheck}
        ></orvo-checkbox-icon>
      </orvo-button>
    );
  }

  private renderContent() {
    if (this.type === 'empty') return undefined;
    if (this.type !== 'default') return [this.renderCheckbox(this.type === 'parent-checkbox-menu'), <slot></slot>];
    // An unset direction counts as unsorted and draws no arrow.
    const isSorted = this.sortDirection === 'asc' || this.sortDirection === 'desc';
    const arrow = isSorted && (
      <div class="icon-container">
        <orvo-icon name={this.sortDirection === 'asc' ? 'arrow-up' : 'arrow-down'} size="s"></orvo-icon>
      </div>
    );
    // The arrow stands after the text, but before it when the column is aligned right, so the text
    // keeps to the edge of its cells. When centred, an empty container of the same class balances
    // the arrow on the other side.
    return (
      <div class={`column-container align-${this.align}`}>
        {this.align === 'right' && arrow}
        {this.align === 'center' && isSorted && <div class="icon-container"></div>}
        <slot></slot>
        {this.align !== 'right' && arrow}
      </div>
    );
  }

  render() {
    const isCheckbox = this.type === 'parent-checkbox' || this.type === 'parent-checkbox-menu';
    // The checkbox, avatar and sticky classes are also what placeLeadingColumns selects by;
    // renaming one here would leave those columns without their offset. A header that can't be
    // sorted leaves the tab order but can still be focused by script, and has no aria-sort at all.
    return (
      <Host
        role="columnheader"
        tabindex={this.sortable ? '0' : '-1'}
        aria-sort={this.sortable ? ariaSort(this.sortDirection ?? 'none') : null}
        class={{
          'data-cell': true,
          'orvo-table-column-checkbox': isCheckbox,
          'orvo-toolbar': isCheckbox,
          'orvo-table-column-avatar-header': this.type === 'empty',
          'orvo-sort': this.sortable,
          'orvo-is-sticky': !!this.sticky,
          'orvo-is-sticky--left': this.sticky === 'left',
          'orvo-is-sticky--right': this.sticky === 'right',
          'orvo-sort-focus': this.usesKeyboard,
          'orvo-data-table-col-hidden': !this.visible,
        }}
      >
        {this.renderContent()}
      </Host>
    );
  }
}
