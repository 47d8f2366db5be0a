/*
 * Draws a table from rows of data, with selection, sorting and one page at a time. Incoming rows
 * are numbered into a list of its own, which selection replaces and sorting never reorders; each
 * drawing derives the shown rows from it. Checkbox events from head, rows and cells meet in one
 * listener inside the shadow root, and a changed selection ends in one count that also tells the
 * page. After each drawing the sticky columns are placed again and the end of a long table is
 * watched, so that further rows follow as the reader gets near.
 */
import { Component, Element, Event, type EventEmitter, Host, Method, Prop, State, Watch, h } from '@stencil/core';
import { uniqueId } from '../../foundation/device';
import { trackElementUsage } from '../../foundation/element-usage';
import { createDesignSystemLogger } from '../../foundation/logger';
import { placeAfterKey } from '../../foundation/roving-focus';
import { stateOfAll } from '../../foundation/selection';
import { text } from '../../foundation/translation';
import type { CheckboxChange } from '../../inputs/checkbox-icon/checked';
import { cellClasses, cellContent } from './cell-content';
import type { RowRange } from './data-table';
import { type SortChange, type SortDirection, ariaSort, cellOrder, isAscending, nextDirection } from './sorting';
import { placeStickyColumns } from './sticky-columns';
import {
  type Column,
  type ColumnNames,
  type RowRecord,
  type TableRow,
  cellText,
  columnsOf,
  isCellRecord,
  numberRows,
} from './table-data';

/** A long table is drawn from the top, and further as the reader comes near the end of what is there. */
const firstRows = 25;
const moreRows = 50;

const keepPageStill = (event: KeyboardEvent) => {
  if (event.key === ' ') event.preventDefault();
};

/** A table drawn from data: it sorts, selects rows and shows one page of them. */
@Component({ tag: 'orvo-data-driven-table', styleUrls: ['data-driven-table.css', 'cells.css'], shadow: true })
export class OrvoDataDrivenTable {
  @Element() private readonly host!: HTMLOrvoDataDrivenTableElement;
  readonly Zeltlogger = createDesignSystemLogger('orvo-driven-data-table');
  private readonly headerId = uniqueId('data-table-header');
  private wrapper!: HTMLElement;
  private end?: HTMLElement;
  private nearEnd?: IntersectionObserver;
  private size?: ResizeObserver;
  private hasLeft = false;
  private hasRight = false;

  @Prop() readonly dataSource?: RowRecord[];
  @Prop() readonly columnNames?: ColumnNames;
  @Prop() readonly selectable?: boolean;
  @Prop() readonly hasAvatar?: boolean;
  @Prop() readonly hasStickyCheckbox: boolean = false;
  /** the avatars stay at the left edge, and the checkboxes with them */
  @Prop() readonly hasStickyAvatar: boolean = false;
  /** the page shown, from the paginator beside the table */
  @Prop() readonly range?: RowRange;
  /**
   * Governs the menu item for all rows. In an orvo-data-table-container, it is set to whether the
   * rows here are as many as the paginator counts.
   */
  @Prop() readonly canSelectAll: boolean = true;
  @Prop() readonly heading?: string;
  @Prop() readonly headingLevel: number = 1;
  @Prop() readonly selectionLabel?: string;
  @Prop() readonly loading: boolean = false;
  @Prop() readonly align: 'left' | 'right' | 'center' = 'left';
  @Prop() readonly isSortable: boolean = false;
  /** the page sorts, and shows it by `sort` */
  @Prop() readonly disableDefaultSort: boolean = false;
  /** all rows start selected */
  @Prop() readonly selected: boolean = false;

  @State() private rows: TableRow[] = [];
  @State() private selectedCount = 0;
  @State() private sortDirection: SortDirection = 'none';
  @State() private currentColumnSorted?: string;
  @State() private drawnRows = firstRows;

  @Event() orvoRowSelected!: EventEmitter<RowRecord['data'][]>;
  @Event() orvoParentCheckboxChanged!: EventEmitter<CheckboxChange>;
  @Event() orvoCellChanged!: EventEmitter<CheckboxChange>;
  @Event() orvoDataTableSortChanged!: EventEmitter<SortChange>;

  connectedCallback(): void {
    // On the first arrival there is nothing drawn to watch, and componentDidLoad starts the
    // observers; here they start again after the element was taken out and put back.
    if (this.wrapper) this.watchSizes();
  }

  disconnectedCallback(): void {
    this.nearEnd?.disconnect();
    this.size?.disconnect();
  }

  componentWillLoad(): void {
    // Rows come first, since the columns are worked out from them. The first column that names a
    // direction other than 'none' then starts as the sorted one.
    this.takeRows();
    const sorted = this.columns.find(({ sortDirection }) => sortDirection && sortDirection !== 'none');
    this.currentColumnSorted = sorted?.key;
    this.sortDirection = sorted?.sortDirection ?? 'none';
  }

  componentDidLoad(): void {
    trackElementUsage(this.host);
    // Listening inside the shadow root keeps event.target on the mark that changed; at the host it
    // would be the host itself, and takeCheck couldn't tell head, row and cell apart.
    this.wrapper.addEventListener('orvoCheckboxChanged', this.takeCheck as EventListener);
    this.watchSizes();
  }

  componentWillRender(): void {
    // Only direct children count, so slots filled inside a nested element don't open the header
    // here.
    const has = (slot: string) => !!this.host.querySelector(`:scope > [slot="${slot}"]`);
    this.hasLeft = has('left');
    this.hasRight = has('right');
  }

  componentDidRender(): void {
    this.placeColumns();
    this.watchEnd();
  }

  @Watch('dataSource')
  protected takeRows(): void {
    const { dataSource = [], range } = this;
    // Numbered with the range held at this moment; a later change of range alone doesn't renumber
    // them. The default above covers only undefined, so null is caught here.
    this.rows = numberRows(dataSource ?? [], range);
    if (this.selected) for (const row of this.rows) row.selected = true;
    this.drawnRows = firstRows;
    this.selectedCount = 0;
    // The event goes out only if some rows start selected; data without any just sets the count to
    // 0.
    if (this.rows.some(({ selected }) => selected)) this.refreshCount();
  }

  /** Shows a column as sorted, when the page sorts. */
  @Method()
  async sort(key: string, isAscendingOrder: boolean): Promise<void> {
    const column = this.columns.find((candidate) => candidate.key === key);
    // Does nothing for an unknown or unsortable column, or when the table sorts by itself.
    // Otherwise it changes the arrow and aria-sort and sends no event.
    if (!column || !this.isColumnSortable(column) || !this.disableDefaultSort) return;
    this.currentColumnSorted = key;
    this.sortDirection = isAscendingOrder ? 'asc' : 'desc';
  }

  @Method()
  async selectPage(): Promise<void> {
    this.choosePage(true);
  }

  @Method()
  async deselectPage(): Promise<void> {
    this.choosePage(false);
  }

  @Method()
  async selectAll(): Promise<void> {
    if (this.hasRange) this.choose(() => true, true);
    else this.refreshCount();
  }

  @Method()
  async deselectAll(): Promise<void> {
    this.choose(() => true, false);
  }

  private get columns(): Column[] {
    return columnsOf(this.columnNames, this.rows);
  }

  private get hasRange(): boolean {
    return !!this.range && this.range.start > -1 && this.range.end > -1;
  }

  private choosePage(selected: boolean): void {
    // Uses the rows that are shown, so rows still held while the next page loads are the ones
    // chosen. Without a range the set is empty and no row changes, but the event still goes out.
    const page = new Set(this.hasRange ? this.pageRows.map(({ index }) => index) : []);
    this.choose(({ index }) => page.has(index), selected);
  }

  private choose(isMeant: (row: TableRow) => boolean, selected: boolean): void {
    // A new list makes the table draw again, since state is compared by reference. Rows that
    // already have the wanted state stay the same objects, and rows that isMeant doesn't pick keep
    // their state.
    this.rows = this.rows.map((row) => (isMeant(row) && row.selected !== selected ? { ...row, selected } : row));
    this.refreshCount();
  }

  private refreshCount(): void {
    // Counted afresh over the rows of every page; the event carries just their data objects.
    const selected = this.rows.filter((row) => row.selected);
    this.selectedCount = selected.length;
    this.orvoRowSelected.emit(selected.map(({ data }) => data));
  }

  /**
   * The place of the mark decides: in the head it means every row, in the checkbox column the row
   * whose index is its value, anywhere else it is a cell's own checkbox. The head is asked first
   * because its cell has the checkbox column's class as well.
   */
  private readonly takeCheck = (event: CustomEvent<CheckboxChange>) => {
    const { target, detail } = event;
    const mark = target as HTMLElement;
    const checked = detail.checked === true;
    if (mark.closest('th')) {
      this.choose(() => true, checked);
      this.orvoParentCheckboxChanged.emit(detail);
    } else if (mark.closest('.orvo-table-column-checkbox')) {
      // The value is the row's index, written as text by renderCheckbox, not its place on the
      // screen, so it still fits after sorting.
      const index = parseInt(String(detail.value), 10);
      this.choose((row) => row.index === index, checked);
    } else {
      // The row's data aren't changed: only the button's state follows the mark, and the page
      // learns of it by the event.
      mark.closest('orvo-button')?.setAttribute('aria-checked', String(detail.checked));
      this.orvoCellChanged.emit({ ...detail });
    }
  };

  private isColumnSortable(column: Column): boolean {
    return this.isSortable && column.sortable !== false;
  }

  /**
   * The same column goes on to its next direction, another one starts upwards; once back at 'none'
   * no column is marked. The event goes out whether or not the table sorts by itself.
   */
  private advanceSort({ key }: Column): void {
    if (!this.disableDefaultSort) {
      this.sortDirection = this.currentColumnSorted === key ? nextDirection(this.sortDirection) : 'asc';
      this.currentColumnSorted = this.sortDirection === 'none' ? undefined : key;
    }
    this.orvoDataTableSortChanged.emit({ key, isAsc: isAscending(this.sortDirection) });
  }

  private readonly actOnHeaderKey = (event: KeyboardEvent, column: Column) => {
    const header = event.currentTarget as HTMLElement;
    const isSortable = this.isColumnSortable(column);
    const { key, shiftKey } = event;
    const isPress = key === 'Enter' || key === ' ';
    const isArrow = key === 'ArrowLeft' || key === 'ArrowRight';
    // Done before the check for sortable, so these keys don't scroll the page or reach elements
    // further out on other headers either.
    if (isPress || isArrow) {
      event.preventDefault();
      event.stopPropagation();
    }
    if (!isSortable) return;
    if (isPress) {
      this.advanceSort(column);
      return;
    }
    const headers = [...this.wrapper.querySelectorAll<HTMLElement>('th.orvo-sort')];
    const place = headers.findIndex((other) => other.innerText === header.innerText);
    // Tab keeps its usual effect; this only scrolls the next header free of the sticky columns.
    // Past either end there is no header, and scrollIntoView returns at once.
    if (key === 'Tab') {
      this.scrollIntoView(headers[place + (shiftKey ? -1 : 1)]);
    } else if (isArrow) {
      const next = headers[placeAfterKey(event, place, headers.length, { axis: 'horizontal', wrap: true }) ?? -1];
      if (!next) throw new Error('Navigating Headers Error: Could not find next header to navigate to');
      this.scrollIntoView(next);
      // preventScroll keeps the position just set; the browser's own scrolling could leave the
      // header beneath the sticky columns.
      next.focus({ preventScroll: true });
    }
  };

  /** Sideways, until the header stands free beside the columns that stay. */
  private scrollIntoView(header: HTMLElement | undefined): void {
    if (!header) return;
    const widthOf = (side: string) =>
      [...this.wrapper.querySelectorAll(`th.orvo-is-sticky--${side}`)].reduce((sum, th) => sum + th.clientWidth, 0);
    const box = header.getBoundingClientRect();
    const frame = this.wrapper.getBoundingClientRect();
    // Both measure how far the header lies outside the free area. With a frame from 0 to 600 and
    // 100 of sticky width on the left, a header at 40 gives 40 - 0 - 100 = -60, so the table
    // scrolls 60 back. With 50 on the right, a header ending at 650 gives 650 - 600 + 50 = 100, so
    // it scrolls 100 on.
    const before = box.left - frame.left - widthOf('left');
    const after = box.right - frame.right + widthOf('right');
    if (before < 0) this.wrapper.scrollLeft += before;
    else if (after > 0) this.wrapper.scrollLeft += after;
  }

  /** The ring around a header is for those who use the keyboard. */
  private markHeaders(isShown: boolean): void {
    for (const header of this.wrapper.querySelectorAll('th')) header.classList.toggle('orvo-sort-focus', isShown);
  }

  private watchSizes(): void {
    this.size ??= new ResizeObserver(() => this.placeColumns());
    this.size.observe(this.wrapper);
    this.watchEnd();
  }

  private placeColumns(): void {
    const { columns } = this;
    // Without th.data-cell, the sticky heads of the checkbox and avatar columns would be taken for
    // data columns.
    const headersAt = (side: string) => [
      ...this.wrapper.querySelectorAll<HTMLElement>(`th.data-cell.orvo-is-sticky--${side}`),
    ];
    placeStickyColumns(this.wrapper, 'left', headersAt('left'), columns.length, true);
    // Taken from the edge inwards, so the last column comes first.
    placeStickyColumns(this.wrapper, 'right', headersAt('right').reverse(), columns.length, true);
  }

  private watchEnd(): void {
    // Observing anew makes the observer report at once whether the end is near. Without that, an
    // end still within 1,000 pixels after 50 more rows wouldn't change its state, and the drawing
    // would stop there.
    this.nearEnd?.disconnect();
    if (!this.end) return;
    // Each report of a near end adds 50 rows: 25, 75, 125 and so on. The change of state draws
    // again, which comes back here, until the end is further than 1,000 pixels off or no rows are
    // left.
    this.nearEnd ??= new IntersectionObserver(
      (entries) => entries.some(({ isIntersecting }) => isIntersecting) && (this.drawnRows += moreRows),
      { rootMargin: '1000px' },
    );
    this.nearEnd.observe(this.end);
  }

  /** A page of the app that loads each page of rows by itself keeps those of now until the next ones are there. */
  private get pageRows(): TableRow[] {
    const { start, end } = this.range!;
    const rows = this.rows.filter(({ index }) => index >= start && index <= end);
    // For a page from 25 to 49, up to 49 + 1 - 25 = 25 rows are taken for a single loaded page: if
    // none of them is in the range, they stay. With 120 rows, a range that holds none of them
    // gives an empty page.
    const isOnePage = this.rows.length <= end + 1 - start;
    // Both branches are new arrays, so sorting them leaves the state alone.
    return (rows.length || !isOnePage ? rows : [...this.rows]).sort((a, b) => a.index - b.index);
  }

  /** The rows in the order in which they are shown. */
  private shownRows(isPaged: boolean): TableRow[] {
    // A page is in the order of its rows' index; the sorted column doesn't reorder it.
    if (isPaged) return this.pageRows;
    const key = this.currentColumnSorted;
    if (this.sortDirection === 'none' || !key || this.disableDefaultSort) return this.rows;
    const order = cellOrder(this.sortDirection);
    // Sorts a copy: this.rows keeps the order of the data, which is what 'none' goes back to.
    return [...this.rows].sort((a, b) => order(cellText(a.data[key]), cellText(b.data[key])));
  }

  /**
   * With a range, the button opens a menu that tells this page from all rows, and a page from 25
   * to 49 is counted as 25. Without one, the mark itself switches all rows through takeCheck.
   */
  private renderSelectAll() {
    const state = stateOfAll(this.rows.map(({ selected }) => selected));
    const { range } = this;
    const menuRef: { menu?: HTMLOrvoMenuElement } = {};
    const button = {
      class: 'orvo-data-table-checkbox-button',
      role: 'checkbox',
      'aria-checked': String(state),
      'aria-label': text('DATA_TABLE.SELECT_ALL.message', 'Select all'),
      inToolbar: true,
      manualColor: true,
      onKeyDown: keepPageStill,
    };
    const mark = {
      id: 'orvo-table-checkbox-parent',
      slot: 'icon-only',
      role: 'presentation',
      value: 'parent',
      tabIndex: -1,
      checked: state,
    };
    return (
      <th
        class={{
          'orvo-table-column-checkbox': true,
          'orvo-toolbar': true,
          'orvo-is-sticky--left': this.keepsCheckboxes,
        }}
      >
        <orvo-menu ref={(menu) => (menuRef.menu = menu)}>
          <orvo-menu-item id="data-table-select-page" clickHandler={() => void this.selectPage()}>
            {` ${text('DATA_TABLE.SELECT_ALL_ON_PAGE.message', 'Select all on this page')} (${range ? range.end + 1 - range.start : 0})`}
          </orvo-menu-item>
          <orvo-menu-item
            id="data-table-select-all"
            disabled={!this.canSelectAll}
            clickHandler={() => void this.selectAll()}
          >
            {text('DATA_TABLE.SELECT_ALL.message', 'Select all')}
          </orvo-menu-item>
          <orvo-menu-item
            id="data-table-deselect-all"
            hasDivider
            disabled={!this.selectedCount}
            clickHandler={() => void this.deselectAll()}
          >
            {text('DATA_TABLE.DESELECT_ALL.message', 'Deselect all')}
          </orvo-menu-item>
        </orvo-menu>
        {range ? (
          <orvo-button
            {...button}
            emphasis="low"
            childIcon="menu-caret-down"
            onOrvoMenuTrigger={(event) => void menuRef.menu!.present(event)}
          >
            <orvo-checkbox-icon {...mark} parent stopEmission></orvo-checkbox-icon>
          </orvo-button>
        ) : (
          <orvo-button {...button} iconOnly>
            <orvo-checkbox-icon {...mark}></orvo-checkbox-icon>
          </orvo-button>
        )}
      </th>
    );
  }

  private get keepsCheckboxes(): boolean {
    return this.hasStickyCheckbox || this.hasStickyAvatar;
  }

  private renderHeader(column: Column) {
    const isSortable = this.isColumnSortable(column);
    const direction = this.currentColumnSorted === column.key ? this.sortDirection : 'none';
    const align = column.align ?? this.align;
    // The arrow's box is drawn even when empty. It goes before text aligned to the right; centred
    // text gets a second, empty box in front to balance it.
    const arrow = (
      <div class="icon-container">
        {direction !== 'none' && (
          <orvo-icon name={direction === 'asc' ? 'arrow-up' : 'arrow-down'} size="s"></orvo-icon>
        )}
      </div>
    );
    const justify = { left: 'flex-start', center: 'center', right: 'flex-end' }[align];
    return (
      <th
        id={`orvo-data-table-col-${column.place}`}
        key={column.key}
        scope="col"
        class={{
          'data-cell': true,
          [`orvo-data-table-col-${column.place}`]: true,
          [`orvo-is-sticky--${column.sticky}`]: !!column.sticky,
          'orvo-sort': isSortable,
        }}
        tabindex={isSortable ? '0' : '-1'}
        aria-sort={isSortable ? ariaSort(direction) : undefined}
        onClick={() => isSortable && this.advanceSort(column)}
        onKeyDown={(event) => this.actOnHeaderKey(event, column)}
        onKeyUp={() => this.markHeaders(true)}
        onMouseDown={() => this.markHeaders(false)}
      >
        <div
          class={{ 'column-container': true, 'orvo-sentence-case': !this.columnNames }}
          style={{ justifyContent: justify }}
        >
          {align === 'right' && arrow}
          {align === 'center' && <div class="icon-container"></div>}
          <span>{column.label}</span>
          {align !== 'right' && arrow}
        </div>
      </th>
    );
  }

  private renderCheckbox(row: TableRow, columns: Column[], isPaged: boolean) {
    // The checkbox is named by the first visible cell that has text; 0 counts, undefined and ''
    // don't. A row without any is named by its number: index 4 gives 5.
    const name = columns.map(({ key }) => cellText(row.data[key])).find((value) => value !== undefined && value !== '');
    const button = (
      <orvo-button
        class="orvo-data-table-checkbox-button"
        role="checkbox"
        aria-checked={String(row.selected)}
        aria-label={String(name ?? row.index + 1)}
        manualColor
        iconOnly
        onKeyDown={keepPageStill}
      >
        <orvo-checkbox-icon
          slot="icon-only"
          role="presentation"
          value={String(row.index)}
          checked={row.selected}
        ></orvo-checkbox-icon>
      </orvo-button>
    );
    return (
      <td class={{ 'orvo-table-column-checkbox': true, 'orvo-is-sticky--left': this.keepsCheckboxes }}>
        {this.keepsCheckboxes && !isPaged ? <div class="data-sticky-cell-wrapper">{button}</div> : button}
      </td>
    );
  }

  private renderAvatar({ data }: TableRow) {
    const value = String(data['avatar'] ?? '');
    // Up to two characters are initials, anything longer is an image source: 'AB' is drawn as
    // letters.
    const isImage = value.length > 2;
    const avatar = (
      <orvo-avatar
        class="orvo-data-table-avatar"
        aria-label="avatar"
        size="s"
        initials={isImage ? '' : value}
        src={isImage ? value : ''}
      ></orvo-avatar>
    );
    return (
      <td class={{ 'orvo-table-column-avatar': true, 'orvo-is-sticky--left': this.hasStickyAvatar }}>
        {this.hasStickyAvatar ? <div class="data-sticky-cell-wrapper">{avatar}</div> : avatar}
      </td>
    );
  }

  /**
   * Without sticky, two class names contain 'undefined', but their value is false, so they aren't
   * set. Null and undefined give an empty cell, while 0 and false are written out.
   */
  private renderCell(value: unknown, { place, sticky, align, key }: Column) {
    const own = align === 'center' || align === 'right' ? align : undefined;
    const ofTable = this.align === 'center' || this.align === 'right' ? this.align : undefined;
    const name = `orvo-data-table-col-${place}`;
    return (
      <td
        key={key}
        class={{
          ...(isCellRecord(value) && cellClasses(value)),
          'data-cell': true,
          [name]: true,
          [`orvo-is-sticky--${sticky}`]: !!sticky,
          [`sticky-${sticky}-${place}`]: !!sticky,
        }}
        style={{ textAlign: own ?? ofTable ?? '' }}
      >
        <div class={{ [`${name}-wrapper`]: true, 'data-cell-wrapper': true, 'data-sticky-cell-wrapper': !!sticky }}>
          {isCellRecord(value) ? cellContent(value) : String(value ?? '')}
        </div>
      </td>
    );
  }

  private renderTable(hasHeader: boolean) {
    const columns = this.columns.filter(({ visible }) => visible !== false);
    const { range } = this;
    const isPaged = !!range && range.end > 0;
    const rows = this.shownRows(isPaged);
    const isLonger = rows.length > this.drawnRows;
    // The keys are row indexes, so a row's elements move with it when the order changes.
    // aria-rowindex counts the head as row 1, so on a page index 25 is row 27.
    return [
      <table
        role="table"
        aria-label={this.heading}
        aria-rowcount={range || isLonger ? String(this.rows.length + 1) : undefined}
        style={{ borderTop: hasHeader ? '' : '0' }}
      >
        <thead>
          <tr aria-rowindex={range ? '1' : undefined}>
            {this.selectable && this.renderSelectAll()}
            {this.hasAvatar && (
              <th
                class={{ 'orvo-table-column-avatar-header': true, 'orvo-is-sticky--left': this.hasStickyAvatar }}
              ></th>
            )}
            {columns.map((column) => this.renderHeader(column))}
          </tr>
        </thead>
        <tbody>
          {rows.slice(0, this.drawnRows).map((row, place) => (
            <tr
              key={row.index}
              id={`orvo-table-row-${isPaged ? row.index : place}`}
              aria-rowindex={isPaged ? String(row.index + 2) : undefined}
              class={{ 'orvo-table-row-selected': row.selected }}
            >
              {this.selectable && this.renderCheckbox(row, columns, isPaged)}
              {this.hasAvatar && this.renderAvatar(row)}
              {columns.map((column) => this.renderCell(row.data[column.key], column))}
            </tr>
          ))}
        </tbody>
      </table>,
      isLonger && <div class="end" ref={(end) => (this.end = end)}></div>,
    ];
  }

  render() {
    const { start = 0, end = 0 } = this.range ?? {};
    // While there are rows, the content given by the page is hidden rather than removed. The
    // wrapper is drawn in either case, since the size observer and the checkbox listener hold on
    // to it.
    const hasRows = this.rows.length > 0;
    const hasHeader = !!this.heading || this.hasLeft || this.hasRight || !!this.selectable;
    return (
      <Host
        class={{
          'orvo-table-paging': start !== 0 || end !== 0,
          'orvo-is-loading': this.loading,
          'orvo-has-content': hasRows,
          'orvo-right-align': this.align === 'right',
          'orvo-center-align': this.align === 'center',
          orvo_sys_helper_scrollbarDark: true,
        }}
      >
        {hasHeader && (
          <orvo-data-table-header
            headerId={this.headerId}
            headingLevel={this.headingLevel}
            heading={this.heading}
            selectionNumber={this.selectedCount}
            selectionLabel={this.selectionLabel}
            selected={!!this.selectable || this.selectedCount > 0}
          >
            {this.selectable && <slot name="selection-bar" slot="selection-bar"></slot>}
            {this.hasLeft && <slot name="left" slot="left"></slot>}
            {this.hasRight && <slot name="right" slot="right"></slot>}
          </orvo-data-table-header>
        )}
        {this.loading && (
          <orvo-progress-minimal
            description={text('DATA_TABLE.TABLE_LOADING.message', 'Table loading')}
            hasTrack={false}
            isThin
          ></orvo-progress-minimal>
        )}
        <div
          class={{ 'orvo-table-wrapper': true, 'orvo-has-bottom-border': !!this.range }}
          ref={(wrapper) => (this.wrapper = wrapper!)}
        >
          {hasRows && this.renderTable(hasHeader)}
          <div class={{ 'main-content': true, 'orvo-data-table-invisible': hasRows }}>
            <slot></slot>
          </div>
        </div>
      </Host>
    );
  }
}
