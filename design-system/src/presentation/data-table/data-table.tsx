/*
 * Works on a table that stays in the page's own DOM, adding classes to its rows and cells instead
 * of rendering them. Each render, each relevant change of the markup and each turned or sorted row
 * leads to `dress()`, which puts all of it on again and ends with the sticky parts. Observers
 * report what the page changes, and the records of the component's own writes are thrown away so
 * that they don't start another round. Checkbox and sort events from the cells and headers bubble
 * up to the host, which updates the rows and emits events for the page. Which rows are selected is
 * kept in their classes.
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
import { uniqueId } from '../../foundation/device';
import { trackElementUsage } from '../../foundation/element-usage';
import { createDesignSystemLogger } from '../../foundation/logger';
import { type SelectionState, stateOfAll } from '../../foundation/selection';
import { text } from '../../foundation/translation';
import type { CheckboxChange } from '../../inputs/checkbox-icon/checked';
import { addPageStyles } from './page-styles';
import { PinnedSections } from './pinned-sections';
import { type RowPattern, dressRowTree, tintRows, turnRow } from './row-tree';
import { type SortChange, cellOrder } from './sorting';
import { placeStickyColumns } from './sticky-columns';
import cellStyles from './cells.css';

/**
 * Both at 0 means no paging, the same as no range at all; { start: 0, end: 9 } already counts as
 * paging.
 */
export interface RowRange {
  start: number;
  end: number;
}

type Header = HTMLOrvoThElement;

/** Rows and headers that came, went or changed their classes ask for a new look. The hover of a button doesn't. */
const changesTable = ({ type, target }: MutationRecord) =>
  type === 'childList'
    ? (target as Element).matches('table, thead, tbody, tfoot, tr, orvo-data-table')
    : target instanceof HTMLTableRowElement || (target as Element).localName === 'orvo-th';

/** Dresses a table that the page writes: sticky columns and head, rows that open, tints, a bar above. */
@Component({ tag: 'orvo-data-table', styleUrl: 'data-table.css', shadow: true })
export class OrvoDataTable {
  @Element() private readonly host!: HTMLOrvoDataTableElement;
  readonly Zeltlogger = createDesignSystemLogger('orvo-data-table');
  private readonly headerId = uniqueId('data-table-header');
  /**
   * Set by the first render. Until then it is undefined, which `connectedCallback` and `dress` use
   * to tell that there is nothing to work on yet.
   */
  private wrapper!: HTMLElement;
  private pinned?: PinnedSections;
  private changes?: MutationObserver;
  private parentSize?: ResizeObserver;
  /**
   * Only the last result of `reportSelection`. The class on each row decides, so writing to this
   * array selects nothing.
   */
  private selectedRows: HTMLTableRowElement[] = [];
  /**
   * The column number each cell got last, needed to take off the old classes when the cell moves
   * to another column. Being weak, it doesn't hold on to cells the page has thrown away.
   */
  private columnOf = new WeakMap<Element, number>();
  private columnNames = new Map<string, string>();
  /** the page's own order, to return to */
  private unsortedRows?: HTMLTableRowElement[];

  @Prop() readonly heading?: string;
  @Prop() readonly headingLevel: number = 1;
  @Prop() readonly selectionCount?: number;
  @Prop() readonly selectionLabel?: string;
  @Prop() readonly loading: boolean = false;
  @Prop() readonly align: 'left' | 'right' | 'center' = 'left';
  /** the head stays at the top of the page */
  @Prop() readonly stickyHeaders: boolean = false;
  @Prop() readonly stickyFooters: boolean = false;
  @Prop() readonly indentationScaler: number = 1;
  /** place of the cell that carries the tree, from 1 */
  @Prop() readonly indentedColumn: number = 2;
  @Prop() readonly hasChildRowBorders: boolean = false;
  @Prop() readonly isEmpty: boolean = false;
  @Prop() readonly noRowHover: boolean = false;
  /** tints every second row */
  @Prop() readonly zebra: boolean = false;
  @Prop() readonly customZebra?: RowPattern;
  /** the page shown, from the paginator beside the table */
  @Prop() readonly range?: RowRange;
  /** Without it the mark in the head selects nothing; the page hears of it and decides. */
  @Prop() readonly canSelectAll: boolean = true;
  @Prop() readonly isSortable: boolean = false;
  /** the page sorts */
  @Prop() readonly disableDefaultSort: boolean = false;
  /** the columns of the row checkboxes and avatars stay at the left edge */
  @Prop() readonly hasStickyCheckbox: boolean = false;
  @Prop() readonly hasStickyAvatar: boolean = false;
  /** all rows start selected */
  @Prop() readonly selected: boolean = false;

  @State() private hasContent = false;
  @State() private hasLeft = false;
  @State() private hasRight = false;

  @Event() orvoExpandableRowToggled!: EventEmitter<void>;
  @Event() orvoRowSelected!: EventEmitter<HTMLTableRowElement[]>;
  @Event() orvoCellChanged!: EventEmitter<CheckboxChange>;
  @Event() orvoParentCheckboxChanged!: EventEmitter<{ checked: SelectionState }>;

  /**
   * On the first connect there is no wrapper yet and `componentDidLoad` starts watching. After a
   * move that hook doesn't run again, so the observers cut off by `disconnectedCallback` are
   * started here.
   */
  connectedCallback(): void {
    addPageStyles(this.host, cellStyles());
    if (this.wrapper) this.watch(); // moved to another place of the page
  }

  /**
   * The scroll listener hangs on the document and would outlive the table. Removing it takes the
   * same function and the same capture flag as adding it.
   */
  disconnectedCallback(): void {
    this.changes?.disconnect();
    this.parentSize?.disconnect();
    document.removeEventListener('scroll', this.evaluatePinning, true);
    this.pinned?.releaseAll();
  }

  /**
   * Done before the first render, so that the slots found here are already in it and don't ask for
   * a second one.
   */
  componentWillLoad(): void {
    this.lookAtSlots();
  }

  /**
   * `pinned` has to exist before `watch()`, whose `dress()` skips the pinning without it.
   * `selected` is read here only: changing it later selects nothing.
   */
  componentDidLoad(): void {
    trackElementUsage(this.host);
    this.pinned = new PinnedSections(this.host, this.wrapper);
    this.watch();
    if (this.selected) this.selectAll(true);
  }

  /**
   * The classes sit on the page's elements, which the render doesn't touch, so changed props such
   * as `indentedColumn` reach the rows only through this call.
   */
  componentDidRender(): void {
    this.dress();
  }

  /**
   * `dress` adds tints only while there is a pattern, so without this the old ones would stay
   * after the pattern is taken away.
   */
  @Watch('zebra')
  @Watch('customZebra')
  protected clearTints(): void {
    for (const row of this.bodyRows) row.classList.remove('orvo-row-highlight');
  }

  /** Opens or closes the row whose button has this class. */
  @Method()
  async toggleCollapse(buttonClass: string): Promise<void> {
    // "t-1-button" gives the row name "t-1". A name too short for the ending gives an empty
    // string, for which the selector would be invalid, hence the null. Escaping keeps names that
    // start with a digit or hold special characters valid.
    const find = (name: string) => (name ? this.host.querySelector(`.${CSS.escape(name)}`) : null);
    const row = find(buttonClass.slice(0, -'-button'.length));
    if (!row || !find(buttonClass)) {
      this.Zeltlogger.warn(
        `Either the row or button associated the row-expansion button id '${buttonClass}' does not exist`,
      );
    }
    // A row that can't be turned ends here without a warning or an event. If only the button is
    // missing, the warning is logged and the row still turns.
    if (!row || !turnRow(row)) return;
    // Runs before the event, so that listeners and whoever awaits the method find the rows in
    // their new state.
    this.dress();
    this.orvoExpandableRowToggled.emit();
  }

  @Listen('orvoCheckboxChanged')
  protected takeCheck(event: CustomEvent<CheckboxChange>): void {
    const target = event.target as Element;
    // Events bubble, so a table inside a cell would otherwise have its checks handled here as
    // well.
    if (target.closest('orvo-data-table') !== this.host) return;
    const { checked } = event.detail;
    const row = target.closest('tbody tr') as HTMLTableRowElement | null;
    // A checkbox in the header's shadow root arrives with the header itself as target, which
    // `closest` matches too. The page hears of it even if `canSelectAll` is off.
    if (target.closest('orvo-th')) {
      if (this.canSelectAll) this.selectAll(checked === true);
      this.orvoParentCheckboxChanged.emit({ ...event.detail });
    } else if (row && target.closest('.orvo-table-column-checkbox')) {
      // "mixed" isn't true and so counts as not selected.
      row.classList.toggle('orvo-table-row-selected', checked === true);
      this.reportSelection();
    } else if (row) {
      this.orvoCellChanged.emit({ ...event.detail });
    }
  }

  @Listen('orvoDataTableSortChanged')
  protected takeSort(event: CustomEvent<SortChange>): void {
    const sorted = event.target as Header;
    // Only one column shows a direction at a time. This comes before the checks below, so it also
    // holds where the page sorts by itself.
    for (const header of this.headers) if (header !== sorted) header.sortDirection = 'none';
    // rows that form a tree keep their places: below their parents
    const isTree = !!this.host.id && !!this.host.querySelector(`.${CSS.escape(this.host.id)}-1`);
    const body = this.host.querySelector('tbody');
    if (!body || !this.isSortable || this.disableDefaultSort || isTree) return;
    const rows = [...body.rows];
    // Stored at the first sort only and kept while the direction changes. It is a copy, because
    // `sort` below reorders `rows` in place.
    this.unsortedRows ??= [...rows];
    const column = this.headers.indexOf(sorted);
    const direction = sorted.sortDirection ?? 'none';
    const order = cellOrder(direction);
    const cellText = (row: HTMLTableRowElement) => row.children[column]?.textContent?.trim();
    // Rows the page has removed since then are left out, or appending them would bring them back.
    const before = this.unsortedRows.filter((row) => rows.includes(row));
    // Appending rows that are already in the body moves them, so their listeners and state stay.
    // Rows with equal cells keep the order they have at the moment, as the sort is stable.
    body.append(...(direction === 'none' ? before : rows.sort((a, b) => order(cellText(a), cellText(b)))));
    if (direction === 'none') this.unsortedRows = undefined;
    this.dress();
  }

  /**
   * While the head is pinned there is a second `thead`. The hidden one is skipped, or each column
   * would count twice and the numbers would no longer match the cells.
   */
  private get headers(): Header[] {
    return [...this.host.querySelectorAll<Header>('thead:not([aria-hidden="true"]) orvo-th')];
  }

  private get bodyRows(): HTMLTableRowElement[] {
    return [...this.host.querySelectorAll<HTMLTableRowElement>('tbody > tr')];
  }

  private watch(): void {
    // Created once and only observed again after a move. New direct children of the host can
    // change the slots; other changes lead to a full `dress` or, if just the host's own style
    // changed, to the sticky parts alone.
    this.changes ??= new MutationObserver((records) => {
      if (records.some(({ target, type }) => target === this.host && type === 'childList')) this.lookAtSlots();
      if (records.some(changesTable)) this.dress();
      else if (records[0]?.target === this.host) this.dressStickyParts(); // its `style` holds the offsets
    });
    this.changes.observe(this.host, { childList: true, subtree: true, attributeFilter: ['class', 'style'] });
    // The room the parent gives decides the widths that offsets and pinned parts depend on, and no
    // mutation reports a change of it.
    this.parentSize ??= new ResizeObserver(() => this.dressStickyParts());
    if (this.host.parentElement) this.parentSize.observe(this.host.parentElement);
    this.dress();
  }

  private lookAtSlots(): void {
    // Looks at direct children only, so a slotted element deeper in the content doesn't open a bar
    // here.
    const has = (slot: string) => !!this.host.querySelector(`:scope > [slot="${slot}"]`);
    this.hasContent = !!this.host.querySelector('table, :scope > :not([slot])');
    this.hasLeft = has('left');
    this.hasRight = has('right');
  }

  /** Puts everything on again: a page that draws its rows anew has taken it off. */
  private dress(): void {
    if (!this.wrapper) return;
    // The order matters: headers have to be in the `thead` before columns are numbered, rows
    // opened or closed before tints are counted, and columns numbered before the sticky parts read
    // `header.sticky` and the number of columns.
    this.takeHeadersIn();
    dressRowTree(this.host, this.host.id, this);
    this.numberColumns();
    // A custom pattern wins over `zebra`, which stands for one plain row followed by one tinted.
    const pattern = this.customZebra ?? (this.zebra ? { numberOfNonTintedRows: 1, numberOfTintedRows: 1 } : undefined);
    if (pattern) tintRows(this.bodyRows, pattern);
    this.dressStickyParts();
  }

  private dressStickyParts(): void {
    const { headers } = this;
    const sticky = (side: string) => headers.filter((header) => header.sticky === side);
    placeStickyColumns(this.host, 'left', sticky('left'), this.columnNames.size, false);
    // Reversed so that the column at the right edge comes first, as the one at the left edge does
    // above.
    placeStickyColumns(this.host, 'right', sticky('right').reverse(), this.columnNames.size, false);
    // Taken off each time, so that the listener also goes away once both props are switched off.
    document.removeEventListener('scroll', this.evaluatePinning, true);
    if (this.stickyHeaders || this.stickyFooters) {
      // Scroll events of elements don't bubble. Capturing lets the document hear containers around
      // the table as well as the page itself.
      document.addEventListener('scroll', this.evaluatePinning, { capture: true, passive: true });
    }
    this.pinned?.resize();
    this.evaluatePinning();
    this.changes?.takeRecords(); // all of it was our own doing
  }

  /**
   * A field with an arrow function, so that adding and removing the listener use the same
   * reference. Pinning changes classes the observer watches; with the records left in place, each
   * scroll could start another `dress`.
   */
  private readonly evaluatePinning = () => {
    this.pinned?.evaluate(this.stickyHeaders, this.stickyFooters);
    this.changes?.takeRecords();
  };

  /** The browser's parser throws unknown elements out of a table: they land before it. */
  private takeHeadersIn(): void {
    const row = this.host.querySelector('thead > tr');
    // Only an empty row is filled, so headers a script has already put in place stay as they are,
    // and repeated calls do nothing.
    if (row && !row.children.length) row.append(...this.host.querySelectorAll('orvo-th'));
  }

  private numberColumns(): void {
    const { headers } = this;
    this.columnNames = new Map(
      headers.map((header, at) => {
        // Headers without text, such as that of a checkbox column, get a generated name, so that
        // they count as columns too.
        const name = header.textContent || uniqueId(`${header.type}${at}`);
        return [name, name];
      }),
    );
    if (!headers.length) return;
    for (const [at, header] of headers.entries()) {
      this.setColumn(header, at, undefined);
      const isLeading = header.classList.contains('orvo-table-column-checkbox')
        ? this.hasStickyCheckbox
        : this.hasStickyAvatar && header.type === 'empty';
      // A side the page has chosen itself is kept.
      if (isLeading && !header.sticky) header.sticky = 'left';
    }
    // by row: one that only says something has fewer cells
    for (const row of this.host.querySelectorAll('tbody > tr, tfoot:not([aria-hidden="true"]) > tr')) {
      // Cells beyond the last header have no header to follow and get just their number.
      for (const [column, cell] of [...row.children].entries()) this.setColumn(cell, column, headers[column]);
    }
  }

  private setColumn(cell: Element, column: number, header: Header | undefined): void {
    // If a cell moves from column 1 to 2, it loses `orvo-data-table-col-1` and both sticky classes
    // ending in 1 before it gets the new ones. Otherwise it would be placed as part of both
    // columns.
    const before = this.columnOf.get(cell);
    if (before !== undefined && before !== column) {
      cell.classList.remove(`orvo-data-table-col-${before}`, `sticky-left-${before}`, `sticky-right-${before}`);
    }
    this.columnOf.set(cell, column);
    cell.classList.add(`orvo-data-table-col-${column}`);
    if (!header) return;
    // An unset `visible` counts as shown. The toggles also take classes off, so a header that
    // stops being hidden or sticky frees its cells.
    cell.classList.toggle('orvo-data-table-col-hidden', header.visible === false);
    cell.classList.toggle('orvo-is-sticky', !!header.sticky);
    for (const side of ['left', 'right']) {
      cell.classList.toggle(`orvo-is-sticky--${side}`, header.sticky === side);
      cell.classList.toggle(`sticky-${side}-${column}`, header.sticky === side);
    }
  }

  /**
   * Takes in closed rows and rows without a checkbox as well. The report comes once at the end, so
   * the page gets one event however many rows there are.
   */
  private selectAll(checked: boolean): void {
    for (const row of this.bodyRows) {
      row.classList.toggle('orvo-table-row-selected', checked);
      const box = row.querySelector('.orvo-table-column-checkbox :is(orvo-checkbox-icon, orvo-checkbox)');
      if (box) (box as HTMLOrvoCheckboxIconElement).checked = checked;
    }
    this.reportSelection();
  }

  private reportSelection(): void {
    const rows = this.bodyRows;
    const isSelected = (row: Element) => row.classList.contains('orvo-table-row-selected');
    this.selectedRows = rows.filter(isSelected);
    const parent = this.headers.find((header) => header.type.startsWith('parent-checkbox'));
    // Not awaited: the event below goes out without waiting for the mark in the head. With one of
    // two rows selected the state is "mixed".
    void parent?.setParentCheckbox(stateOfAll(rows.map(isSelected)));
    this.orvoRowSelected.emit(this.selectedRows);
  }

  private renderHeader() {
    // A count of 0 still shows the selection text; only a missing or negative one hides it.
    const hasSelection = (this.selectionCount ?? -1) >= 0;
    // With nothing to put in it, the bar is left out altogether.
    if (!this.heading && !this.hasLeft && !this.hasRight && !hasSelection) return undefined;
    return (
      <orvo-data-table-header
        headerId={this.headerId}
        headingLevel={this.headingLevel}
        heading={this.heading}
        selectionNumber={this.selectionCount}
        selected={hasSelection}
        selectionLabel={this.selectionLabel}
      >
        {hasSelection && <slot name="selection-bar" slot="selection-bar"></slot>}
        {this.hasLeft && <slot name="left" slot="left"></slot>}
        {this.hasRight && <slot name="right" slot="right"></slot>}
      </orvo-data-table-header>
    );
  }

  /**
   * The wrapper scrolls inside the shadow root, and its scroll events don't leave it. The listener
   * on the document misses them, so the wrapper needs its own to let the pinned parts follow.
   */
  render() {
    const { start = 0, end = 0 } = this.range ?? {};
    return (
      <Host
        class={{
          'orvo-table-paging': start !== 0 || end !== 0,
          'orvo-is-loading': this.loading,
          'orvo-has-content': this.hasContent,
          'orvo-sticky-headers': this.stickyHeaders,
          'orvo-sticky-footers': this.stickyFooters,
          'orvo-right-align': this.align === 'right',
          'orvo-center-align': this.align === 'center',
          'orvo-no-row-hover': this.noRowHover || this.zebra || !!this.customZebra,
          orvo_sys_helper_scrollbarDark: true,
        }}
      >
        {this.renderHeader()}
        {this.loading && (
          <orvo-progress-minimal
            description={text('DATA_TABLE.TABLE_LOADING.message', 'Table loading')}
            hasTrack={false}
            isThin
          ></orvo-progress-minimal>
        )}
        <div
          class={{ 'orvo-table-wrapper': true, 'orvo-has-bottom-border': start > 0 || end > 0 }}
          ref={(wrapper) => (this.wrapper = wrapper!)}
          onScroll={(event) => this.pinned?.followScroll(event)}
        >
          <div class={{ 'main-content': true, 'orvo-empty-table-message': this.isEmpty }}>
            <slot></slot>
          </div>
        </div>
      </Host>
    );
  }
}
