/*
 * Draws the options of a menu or select and turns clicks, ticks, keys and typing into events for
 * whatever opened it. `items` become `options`, `createItems` filters and arranges them into
 * `shown`, and only the part in `drawn` is rendered. `current` is a place in `shown`, not in the
 * DOM, so finding its row means subtracting `drawn.from`. Scrolling and moving by keyboard extend
 * or shift the drawn part. A sub-menu is another container one level deeper, and a choice in it is
 * handed up through the levels.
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
import { queryWithDocumentFallback } from '../../foundation/host-attributes';
import { KeyCode } from '../../foundation/key-codes';
import type { MenuOption } from '../../foundation/menu-option';
import { placeAfterKey } from '../../foundation/roving-focus';
import { debounce } from '../../foundation/timing';
import { text } from '../../foundation/translation';
import type { CheckboxChange } from '../../inputs/checkbox-icon/checked';
import {
  type Arrangement,
  type CheckedOption,
  type DrawnPart,
  type ListedOption,
  arrange,
  getItemFitCount,
  keepTicks,
  listed,
  partAround,
} from './option-list';

type Row = HTMLElement & { setFocus(isShown?: boolean): Promise<void>; componentOnReady(): Promise<unknown> };
type Select = HTMLElement & { isSingleSelectListBox(): Promise<boolean> };

/** More options than these are drawn as the user comes to them, also when the page doesn't ask for it. */
const longList = 60;
/**
 * Step by which a list with `infiniteScroll` grows at its end.
 */
const rowsPerPage = 10;
/**
 * Step for long lists without `infiniteScroll`, for rows added above, and for a move by keyboard
 * past the last drawn row.
 */
const rowsAhead = 40;

/**
 * Tab pressed inside one of these is not redirected into the list by `handleTab`.
 */
const reachedOtherwise = 'orvo-popover, orvo-modal, orvo-interactive-popover, orvo-chip-input';

/** Keys that write, and would write into the search field. */
const writes = (code: number) =>
  (code >= KeyCode.ZERO && code <= KeyCode.NINE) ||
  (code >= KeyCode.LETTER_A && code <= KeyCode.LETTER_Z) ||
  (code >= 96 && code <= 111) ||
  (code >= 186 && code <= 192) ||
  code === KeyCode.BACKSPACE;

/** The list that the user sees in an open menu or select, with its search field, sub-menus and OK button. */
@Component({ tag: 'orvo-menu-container', styleUrl: 'menu-container.css', scoped: true })
export class OrvoMenuContainer {
  @Element() private readonly host!: HTMLOrvoMenuContainerElement;
  /**
   * All options, also those that the search text hides; `checkedValues` reads from here, so hidden
   * ticks are still reported.
   */
  private options: ListedOption[] = [];
  private searchbarEl?: HTMLOrvoSearchbarElement;
  private rowGroup?: HTMLOrvoSelectItemGroupElement;
  private scrollBox?: Element;
  private popoverParent?: HTMLOrvoInteractivePopoverElement | null;
  private openedSubmenuIndex?: number;
  private subMenu?: HTMLOrvoMenuElement;
  /**
   * The scroll height before rows were added above. While it is set, no further rows are added
   * there.
   */
  private heightAbove?: number;
  private readonly undo: (() => void)[] = [];

  @Prop() readonly items: MenuOption[] = [];
  @Prop() readonly filterable: boolean = false;
  /** for the popover around the list */
  @Prop() readonly focusOnPresent: boolean = true;
  @Prop() readonly level: number = 1;
  @Prop() readonly liveUpdate: boolean = false;
  @Prop() readonly infiniteScroll: boolean = false;
  /** The page adds options when it hears `orvoScroll`. */
  @Prop() readonly customInfiniteScroll: boolean = false;
  @Prop() readonly selectable: boolean = false;
  @Prop() readonly matchWidth: boolean = false;
  @Prop() readonly multiple: boolean = false;
  @Prop() readonly emptyLabel?: string;
  @Prop() readonly loading: boolean = false;
  @Prop() readonly group: boolean = false;
  /** the select that opened the list */
  @Prop() readonly isSelect?: Select;
  @Prop() readonly groupSelectedItems: boolean = false;
  @Prop() readonly attrs?: Record<string, string>;
  @Prop() readonly defaultHighlight: boolean = false;
  @Prop() readonly searchPlaceholder?: string;
  /** what the page scrolls beneath the open list, which then closes */
  @Prop() readonly scrollElement?: string;
  @Prop() readonly dialog?: HTMLElement;
  /** one more option, after the list */
  @Prop() readonly dateSelectorFooter?: MenuOption;
  @Prop() readonly okString?: string;
  @Prop() readonly label?: string;

  @State() private shown: Arrangement = { options: [], selectedFirst: 0 };
  /**
   * `from` is included and `to` is not: 40 to 60 draws the places 40 up to 59.
   */
  @State() private drawn: DrawnPart = { from: 0, to: 0 };
  @State() private filterText = '';
  /** The row that Tab reaches. */
  @State() private current = 0;
  /** Options carry their own state; this tells that one of them has changed. */
  @State() private checks = 0;

  @Event() orvoDismiss!: EventEmitter<unknown>;
  @Event() orvoValueChanged!: EventEmitter<CheckedOption[]>;
  @Event() orvoScroll!: EventEmitter<void>;

  private readonly reportEnd = debounce(() => this.orvoScroll.emit(), 100);
  private readonly loadMoreSoon = debounce(() => this.loadMore(), 100);
  /**
   * The delay keeps sub-menus from opening under a mouse that only passes over the rows; each row
   * it enters starts the wait again.
   */
  private readonly openSubMenuSoon = debounce(
    (option: ListedOption, place: number, event: Event) => void this.openSubMenu(option, place, event),
    250,
  );

  componentWillLoad(): void {
    this.takeItems();
  }

  componentDidLoad(): void {
    trackElementUsage(this.host);
    this.popoverParent = this.host.closest('orvo-interactive-popover');
    // In a dialog the host itself scrolls, otherwise the group of rows does.
    this.scrollBox = this.dialog ? this.host : this.rowGroup;
    this.listen(this.scrollBox, 'scroll', this.followScroll);
    const page = this.scrollElement ? document.querySelector(this.scrollElement) : null;
    this.listen(page, 'scroll', () => this.orvoDismiss.emit());
    // The dialog brings its own search field, which lies outside this render, so keys and filter
    // changes are listened for on the dialog's elements. `render` leaves out its own field and key
    // listener in this case.
    if (this.dialog) {
      this.listen(this.dialog, 'keydown', (event) => this.handleKeyDown(event as KeyboardEvent));
      this.searchbarEl = this.dialog.querySelector('orvo-searchbar') ?? undefined;
      this.listen(this.searchbarEl, 'orvoChange', (event) => this.handleFilterChanged(event as CustomEvent));
    }
    this.showCurrent();
  }

  componentDidRender(): void {
    // Rows added above have changed the height only once they are rendered, so the place is
    // corrected here.
    this.keepPlace();
  }

  disconnectedCallback(): void {
    for (const undo of this.undo.splice(0)) undo();
    void this.subMenu?.dismiss();
  }

  /**
   * Runs once on loading without arguments, and then for each new `items` with the old list as
   * `before`.
   */
  @Watch('items')
  protected takeItems(_items?: MenuOption[], before: MenuOption[] = []): void {
    // Read before `createItems`, which replaces `shown` and sets `current` anew.
    const current = this.shown.options[this.current];
    const options = (this.items ?? []).map(listed);
    // Ticks made by the user live in the old options, so they are carried over before those are
    // replaced.
    if (this.multiple) keepTicks(options, before, this.options);
    this.options = options;
    for (const { ref, rowId } of options) if (ref) (ref as HTMLOrvoMenuItemElement).presentedElId = rowId;
    this.createItems(this.filterText);
    // A list that doesn't follow the page starts again at its choice or first row, as
    // `createItems` has set it.
    if (!current || !this.isFollowing) return;
    const place = this.shown.options.findIndex(({ ref, value }) => ref === current.ref && value === current.value);
    // A place outside the drawn part has no row that Tab could reach, so there the result of
    // `createItems` stays.
    if (place >= this.drawn.from && place < this.drawn.to) this.current = place;
  }

  /** The open list follows what the page adds and changes: the user goes on where they are. */
  private get isFollowing(): boolean {
    return this.liveUpdate || this.customInfiniteScroll;
  }

  /** True when there is a search field to focus. */
  @Method()
  async focusSearch(): Promise<boolean> {
    if (!this.searchbarEl) return false;
    await this.searchbarEl.setFocus(true);
    return true;
  }

  /** Keeps the size while the options change. `count`: room for so many, up to four. */
  @Method()
  async lockSize(count?: number): Promise<void> {
    if (!this.host.closest('orvo-interactive-popover')) return;
    const { offsetHeight, offsetWidth, style } = this.host;
    // With a count each row gets 60px: three make 180px, five stop at 240px. Without one the
    // present height less 16px is kept.
    style.height = `${count === undefined ? offsetHeight - 16 : Math.min(60 * count, 240)}px`;
    style.width = `${offsetWidth}px`;
    this.showCurrent();
  }

  @Method()
  async getChecked(): Promise<CheckedOption[]> {
    return this.checkedValues;
  }

  /** Back from this sub-menu to the menu that opened it. */
  @Method()
  async close(): Promise<void> {
    const above = document.getElementById(
      `orvo-menu-container-${this.level - 1}`,
    ) as HTMLOrvoMenuContainerElement | null;
    // The first level has no container above it, so nothing happens there.
    if (!above) return;
    // Forgets the open sub-menu first; otherwise the same row would count as open and couldn't
    // open it again.
    await above.resetIndex();
    await this.popoverParent?.dismiss();
    const first = above.firstElementChild as Row | null;
    if (first?.setFocus) await first.setFocus();
    else first?.focus();
  }

  @Method()
  async resetIndex(): Promise<void> {
    this.openedSubmenuIndex = undefined;
  }

  /** Focuses the row of the nth option, also one far down that isn't drawn yet. */
  @Method()
  async focusOption(place: number, isShown = true): Promise<void> {
    // Filtering and grouping change the order, so the nth item is looked up by its `trackBy`, or
    // by its number if it has none. If the filter has hidden it, the place is -1 and `focusRow`
    // does nothing.
    await this.focusRow(
      this.shown.options.findIndex(({ trackBy }) => trackBy === (this.items[place]?.trackBy ?? place)),
      isShown,
    );
  }

  /** Focuses the choice, or the first row. */
  @Method()
  async focusCurrent(isShown = true): Promise<void> {
    await this.focusRow(this.current, isShown);
  }

  private async focusRow(place: number, isShown = true): Promise<void> {
    const { options } = this.shown;
    // The footer's place is one past the last option. It is always drawn, as the last row, so the
    // drawn part needn't change for it.
    if (this.dateSelectorFooter && place === options.length) {
      this.current = place;
      await this.rows.at(-1)?.setFocus(isShown);
      return;
    }
    if (!options[place]) return;
    const { from, to } = this.drawn;
    // A place out of reach gets a new part drawn around it. The next one down only extends the
    // part: with 0 to 60 drawn out of 200, place 60 gives 0 to 100, and the rows above stay.
    if (place < from || place > to) this.drawn = partAround(place, options.length, getItemFitCount());
    else if (place === to) this.drawn = { from, to: Math.min(options.length, to + rowsAhead) };
    this.current = place;
    // The row may have come into the drawn part just now, so the render gets a frame to create it
    // before it is looked up.
    await new Promise(requestAnimationFrame);
    const row = this.rowAt(place);
    await row?.componentOnReady();
    if (this.current === place) await row?.setFocus(isShown); // else the user is further by now
  }

  /**
   * The row for selecting all is a control and not a choice, so it isn't reported.
   */
  private get checkedValues(): CheckedOption[] {
    return this.options
      .filter(({ selectAll }) => !selectAll)
      .map(({ label, selected, value, selectAll }) => ({ label, checked: !!selected, value, selectAll }));
  }

  private get rows(): Row[] {
    // The row for an empty list is left out, because it has no place in `shown`. The footer is
    // included and comes last.
    return [...this.host.querySelectorAll<Row>('orvo-select-item:not(.empty-state-item), orvo-checkbox')];
  }

  private rowAt(place: number): Row | undefined {
    // With 40 as the first drawn place, place 42 is the third row, at index 2. An undrawn place
    // further down gives undefined.
    return this.rows[place - this.drawn.from];
  }

  private listen(target: EventTarget | null | undefined, type: string, listener: (event: Event) => void): void {
    target?.addEventListener(type, listener, { passive: type === 'scroll' });
    // The listener is removed without the options given above, which is enough, since only
    // `capture` has to match.
    this.undo.push(() => target?.removeEventListener(type, listener));
  }

  private setupMenu(): void {
    this.createItems('');
  }

  /**
   * Works out `shown`, `current` and `drawn` together; they have to change together, as the other
   * two are places in `shown`.
   */
  private createItems(filterText: string): void {
    const groupSelected = this.groupSelectedItems && this.multiple;
    this.shown = arrange(this.options, { text: filterText, group: this.group, groupSelected });
    const { options } = this.shown;
    // A list with ticks starts at its first row. A single choice starts at the selected one, and
    // the -1 for none becomes 0 below.
    const chosen = this.multiple ? 0 : options.findIndex(({ selected }) => selected);
    this.current = Math.max(0, chosen);
    // 60 options are still drawn at once, 61 in parts.
    const isPaged = this.infiniteScroll || options.length > longList;
    // A list that follows the page asks for at least as many rows as it had reached, so an update
    // doesn't shrink it under the user.
    const size = Math.max(getItemFitCount(), this.isFollowing ? this.drawn.to : 0);
    this.drawn = isPaged ? partAround(this.current, options.length, size) : { from: 0, to: options.length };
  }

  private get isAllDrawn(): boolean {
    return this.drawn.from === 0 && this.drawn.to >= this.shown.options.length;
  }

  private loadMore(count = rowsPerPage): void {
    const { from, to } = this.drawn;
    // Stops at the end of the list: 50 of 55 drawn plus 10 gives 55.
    this.drawn = { from, to: Math.min(this.shown.options.length, to + count) };
  }

  private readonly followScroll = () => {
    this.host.querySelector('.orvo-group-selected-items')?.classList.add('orvo-margin-xs-right');
    const { scrollTop, clientHeight, scrollHeight } = this.scrollBox!;
    // The pixels still hidden below: a height of 2000, scrolled by 1500 in a box of 450, leaves
    // 50, which counts as the end.
    const below = scrollHeight - scrollTop - clientHeight;
    // Reported even when every option is drawn, since the page may have more to add.
    if (below <= 80 && (this.infiniteScroll || this.customInfiniteScroll)) this.reportEnd();
    const { from, to } = this.drawn;
    if (to < this.shown.options.length) {
      // With `infiniteScroll` the list grows by ten rows when the end is reached, after a short
      // wait. Otherwise it grows by 40 at once while up to 800px are still left, so the user
      // doesn't come to the edge.
      if (this.infiniteScroll && below <= 80) this.loadMoreSoon();
      else if (!this.infiniteScroll && below < 800) this.loadMore(rowsAhead);
    }
    // Happens when the list was opened around a choice far down. One batch at a time: the next
    // waits until `keepPlace` has cleared the height.
    if (from > 0 && scrollTop < 800 && this.heightAbove === undefined) {
      this.heightAbove = scrollHeight;
      this.drawn = { from: Math.max(0, from - rowsAhead), to: this.drawn.to };
    }
  };

  /** Rows that came above must not push away what the user looks at. Most browsers see to that themselves. */
  private keepPlace(): void {
    const before = this.heightAbove;
    if (before === undefined) return;
    // Rows have their final height only after loading, so the new ones at the top are awaited
    // before measuring.
    void Promise.all(this.rows.slice(0, rowsAhead).map((row) => row.componentOnReady())).then(() => {
      const box = this.scrollBox!;
      // A box that has grown from 2000 to 3600 is scrolled 1600 further, so the same rows stay in
      // view.
      if (!CSS.supports('overflow-anchor', 'auto')) box.scrollTop += box.scrollHeight - before;
      this.heightAbove = undefined;
    });
  }

  private showCurrent(): void {
    // The first row is at the top already and needs no scrolling.
    if (!this.current) return;
    const row = this.rowAt(this.current);
    void row?.componentOnReady().then(() => {
      const box = this.scrollBox!;
      const below = row.getBoundingClientRect().bottom - box.getBoundingClientRect().bottom;
      // Brings the row's lower edge to the middle of the box: 300px below a box 400px high scrolls
      // by 300 + 200 = 500.
      if (below > 0) box.scrollTop += below + box.clientHeight / 2;
    });
  }

  private handleFilterChanged(event: CustomEvent<{ value: string }>): void {
    event.stopPropagation(); // the select's own event has the same name
    this.filterText = event.detail.value;
    // The options are arranged from the full list each time, so a shorter search text brings
    // hidden ones back.
    this.createItems(this.filterText);
  }

  /**
   * An option's own handler takes the place of a click on its element. An option with a sub-menu
   * opens it and leaves the list open; any other one asks for the list to be closed and sends its
   * value along.
   */
  private choose(option: ListedOption, place: number, event: Event): void {
    if (option.disabled) return;
    if (option.onClick) option.onClick(event);
    else option.ref?.click();
    if (option.opens) void this.openSubMenu(option, place, event);
    else this.orvoDismiss.emit({ value: option.value, label: option.label, id: option.id, originalEvent: event });
  }

  private takeCheck(option: ListedOption, { detail }: CustomEvent<CheckboxChange>): void {
    // A half-checked box is not `true`, so it counts as not selected.
    option.selected = detail.checked === true;
    if (option.selectAll) this.setUpSelectAllItemClick(option);
    // The option is changed in place, which Stencil doesn't notice; the new number brings about
    // the render.
    this.checks++;
    this.orvoValueChanged.emit(this.checkedValues);
  }

  private setUpSelectAllItemClick({ selected }: ListedOption): void {
    // Covers options that are filtered out or not drawn as well, while disabled ones keep their
    // state.
    for (const option of this.options) if (!option.disabled) option.selected = selected;
    for (const row of this.rows as unknown as HTMLOrvoCheckboxElement[]) if (!row.disabled) row.checked = !!selected;
    this.setupMenu();
  }

  private async openSubMenu(option: ListedOption, place: number, event: Event): Promise<void> {
    // A click after the mouse has already opened this row's sub-menu must not close and reopen it.
    if (this.openedSubmenuIndex === place) return;
    await this.subMenu?.dismiss();
    this.subMenu = undefined;
    this.openedSubmenuIndex = undefined;
    const root = this.host.getRootNode() as Document | ShadowRoot;
    // A row without a sub-menu finds none and returns below, but only after the open one has been
    // dismissed: moving the mouse to a plain row closes it.
    const menu = option.opens ? queryWithDocumentFallback(root, `#${CSS.escape(option.opens)}`) : null;
    // The list may have been closed while the dismissal was awaited.
    if (!menu || !this.host.isConnected) return;
    this.subMenu = menu as HTMLOrvoMenuElement;
    this.openedSubmenuIndex = place;
    // Once the sub-menu has closed, by whatever means, its row can open it again.
    menu.addEventListener('orvoMenuDismissed', () => void this.resetIndex(), { once: true });
    const popover = await this.subMenu.present(event, undefined, true, this.level + 1);
    this.readySubmenuForClosing(popover);
  }

  /** A choice below ends this level too. */
  private readySubmenuForClosing(popover: HTMLElement | undefined): void {
    // The request of the level below is emitted again by this container, and the level above does
    // the same: a choice on level 3 passes 2 and then 1, and each popover closes on its own
    // container's event.
    const below = popover?.querySelector(`#orvo-menu-container-${this.level + 1}`);
    below?.addEventListener('orvoDismiss', (event) => this.orvoDismiss.emit((event as CustomEvent<unknown>).detail));
  }

  private readonly handleOkClick = (originalEvent: Event) => {
    this.orvoDismiss.emit({ value: this.checkedValues, originalEvent });
  };

  private handleKeys(option: ListedOption, place: number, event: KeyboardEvent): void {
    const { key } = event;
    // The footer can be reached with the arrow keys, too, so it counts as one more place.
    const count = this.shown.options.length + (this.dateSelectorFooter ? 1 : 0);
    // A plain menu goes round from the last row to the first; a list box stops at its ends.
    const next = placeAfterKey(event, this.current, count, { wrap: !this.isListBox });
    if (next !== undefined) {
      event.preventDefault();
      void this.focusRow(next);
    } else if ((key === 'Enter' || key === ' ') && !this.multiple) {
      // Keeps Space from scrolling the list as well.
      event.preventDefault();
      (event.currentTarget as HTMLElement).click();
    } else if (key === 'Enter') {
      // In a list with ticks only Enter is turned into a click here; Space is left to the
      // checkbox.
      (event.currentTarget as HTMLElement).click();
    } else if (key === 'ArrowRight' && option.opens) {
      event.preventDefault();
      // Focuses the sub-menu also when the mouse had opened it before, since opening it again then
      // returns at once.
      void this.openSubMenu(option, place, event).then(() => this.subMenu?.setFocus());
    } else if (key === 'ArrowLeft' && this.level > 1) {
      event.preventDefault();
      void this.close();
    }
  }

  private readonly handleKeyDown = (event: KeyboardEvent) => {
    const { keyCode, shiftKey, ctrlKey, metaKey, altKey } = event;
    const target = event.target as Element;
    // In a dialog the search field isn't inside the host, so the element itself is asked and not
    // the host.
    const isInSearch = !!this.searchbarEl?.contains(target);
    const isOnButton = target.localName === 'orvo-button';
    const isTab = keyCode === KeyCode.TAB;
    const isCommand = ctrlKey || metaKey || altKey;
    if (this.searchbarEl && !isInSearch && !isOnButton && !isCommand && (writes(keyCode) || (isTab && shiftKey))) {
      // A writing key on a row, or Shift and Tab, leads to the search field. Key combinations such
      // as Ctrl+C don't, and neither do keys pressed on a button.
      event.preventDefault();
      void this.searchbarEl.setFocus(true);
    } else if (
      (keyCode === KeyCode.DOWN && !event.defaultPrevented) ||
      (isTab && !shiftKey && isInSearch && !isOnButton) ||
      (isTab && shiftKey && isOnButton && !isInSearch && target.previousElementSibling?.localName !== 'orvo-button')
    ) {
      // Three ways into the rows: the Down key, Tab from the search field, and Shift with Tab from
      // the first button below. A Down key that a row has already handled arrives with its default
      // prevented and is left alone.
      event.preventDefault();
      void this.rowGroup?.focusOnChild();
    }
  };

  /** A list that opened without taking the focus is what Tab reaches next; from a plain select Tab leads back to it. */
  @Listen('keydown', { target: 'document' })
  protected handleTab(event: KeyboardEvent): void {
    if (event.keyCode !== KeyCode.TAB) return;
    // Asks for the focused element and not the event's target, because the key may have been
    // pressed on something outside, such as the opener.
    const isInside = this.host.contains(document.activeElement);
    const isPlainSelect = !this.multiple && !this.filterable && !this.dialog;
    if (isInside && this.isSelect && isPlainSelect) {
      event.preventDefault();
      void this.leaveToSelect(this.isSelect);
    } else if (!isInside && !event.defaultPrevented && !(event.target as Element).closest(reachedOtherwise)) {
      event.preventDefault();
      void (this.searchbarEl ?? this.rowGroup)?.setFocus(true);
    }
  }

  private async leaveToSelect(select: Select): Promise<void> {
    // Only a select that shows a single-choice list box gets the focus back this way.
    if (!(await select.isSingleSelectListBox())) return;
    // The rest of the page may be inert until the popover has gone, and an inert select can't take
    // the focus.
    await this.popoverParent?.dismiss();
    select.focus();
  }

  /**
   * Decides whether rows are announced as options or as menu items, and whether the arrow keys go
   * round.
   */
  private get isListBox(): boolean {
    return this.selectable || this.multiple || !!this.isSelect;
  }

  private createFilter() {
    const isPlainMenu = !this.selectable && !this.multiple && !!this.host.closest('.orvo-menu');
    return [
      <orvo-searchbar
        ref={(searchbar) => (this.searchbarEl = searchbar)}
        class={{ searchbar: true, 'orvo-menu-non-selectable': isPlainMenu }}
        inputAriaLabel={text('SELECT.SEARCH_ARIA_LABEL.message', 'Search in the list of options below')}
        isBorderless
        debounce={0}
        placeholder={this.searchPlaceholder}
        onOrvoChange={(event) => this.handleFilterChanged(event)}
      ></orvo-searchbar>,
      <orvo-divider direction="horizontal" hasMargin={false}></orvo-divider>,
    ];
  }

  private rowAttributes({ attributes = {} }: ListedOption): Record<string, string> {
    const name = attributes['data-automation'];
    // `save` becomes `save-item`, while a name that already ends in `-item` stays as it is. The
    // option's own attributes aren't changed.
    return name && !name.endsWith('-item') ? { ...attributes, 'data-automation': `${name}-item` } : attributes;
  }

  private createSingleSelectItem(option: ListedOption, place: number, noMarginTop = false) {
    // An avatar takes the place of the icon, so the icon is shown only without one.
    const hasAvatar = !!option.avatarSrc || !!option.avatarInitials;
    const selected = !!option.selected;
    // Divider, heading and row get keys made from `trackBy`, so Stencil keeps matching them to the
    // same option while filtering moves them about.
    return [
      option.divider && (
        <orvo-divider
          key={`${option.trackBy}-divider`}
          aria-hidden="true"
          class={{ 'orvo-margin-y-xs': true, 'orvo-no-margin-top': noMarginTop }}
        ></orvo-divider>
      ),
      option.heading && (
        <div class="container" key={`${option.trackBy}-heading`}>
          {option.heading}
        </div>
      ),
      <orvo-select-item
        key={option.trackBy}
        id={option.rowId}
        role={option.attributes?.['role'] ?? (this.isListBox ? 'option' : 'menuitem')}
        attrs={this.rowAttributes(option)}
        tabindex={place === this.current ? '0' : '-1'}
        label={option.label}
        metaLabel={option.metaLabel}
        customLabel={option.customLabel}
        highlight={option.highlight || (this.defaultHighlight ? this.filterText : '')}
        value={option.value}
        selected={selected}
        showCheckIcon={selected}
        disabled={option.disabled}
        icon={option.icon}
        showIcon={!hasAvatar && !!option.icon}
        iconColor={option.iconColor}
        avatarSrc={option.avatarSrc}
        avatarInitials={option.avatarInitials}
        avatarColor={option.avatarColor}
        inputId={option.inputId}
        isButton={option.isButton}
        small={option.small}
        hasSubMenu={!!option.opens}
        aria-haspopup={option.opens ? 'menu' : null}
        aria-label={option.attributes?.['aria-label'] ?? null}
        aria-selected={!option.attributes?.['role'] && (this.multiple || selected) ? String(selected) : null}
        class={{ 'orvo-menu-select-item': !this.isSelect }}
        onClick={(event) => this.choose(option, place, event)}
        onKeyDown={(event) => this.handleKeys(option, place, event)}
        onTouchStart={(event) => option.opens && void this.openSubMenu(option, place, event)}
        onPointerEnter={(event) => {
          event.preventDefault();
          // Only a mouse opens sub-menus by hovering; a finger does so through the touch event
          // above, without the delay.
          if (event.pointerType === 'mouse') this.openSubMenuSoon(option, place, event);
        }}
      ></orvo-select-item>,
    ];
  }

  private createMultiSelectItem(option: ListedOption, place: number, allOthersSelected: boolean) {
    // The row for selecting all shows a tick worked out from the other rows, not one of its own;
    // every other row shows its option's state.
    const { label, metaLabel, selectAll, value } = option;
    const name = option.attributes?.['data-automation'];
    return [
      option.divider && <orvo-divider key={`${option.trackBy}-divider`} class="orvo-margin-y-xs"></orvo-divider>,
      <orvo-checkbox
        key={option.trackBy}
        id={`orvo-menu-${option.id ? `${option.id}_` : ''}${String(value)}`}
        tabindex={place === this.current ? '0' : '-1'}
        role="option"
        value={value}
        data-automation={name && `${name}-item`}
        disabled={option.disabled}
        checked={selectAll ? allOthersSelected : !!option.selected}
        noRoundedCorners
        isMenuCheckbox
        isMenuDialogCheckbox={!!this.dialog}
        class={{ 'orvo-select-all': !!selectAll, 'orvo-menu-select-item': !this.isSelect }}
        onOrvoCheckboxChanged={(event) => this.takeCheck(option, event)}
        onClick={() => option.onClick?.(!!option.selected)}
        onKeyDown={(event) => this.handleKeys(option, place, event)}
      >
        {label}
        {metaLabel && (
          <orvo-label type="tertiary" style={{ display: 'block' }}>
            {metaLabel}
          </orvo-label>
        )}
      </orvo-checkbox>,
    ];
  }

  private createElements() {
    const { options, selectedFirst } = this.shown;
    const { from, to } = this.drawn;
    // The row for selecting all is ticked when no enabled option is left without a tick. Two
    // ticked and one disabled count as all; at least one tick is needed, so a list of nothing but
    // unticked disabled options doesn't.
    const others = options.filter(({ selectAll }) => !selectAll);
    const isAllChosen =
      others.some(({ selected }) => selected) && others.every(({ selected, disabled }) => selected || disabled);
    return options.slice(from, to).flatMap((option, at) => {
      // Back from the place in the slice to the one in `shown`: the third drawn row of a part that
      // starts at 40 has place 42.
      const place = from + at;
      const row = this.multiple
        ? this.createMultiSelectItem(option, place, isAllChosen)
        : this.createSingleSelectItem(option, place);
      // The line goes above the first row after the selected ones: with `selectedFirst` at 3 it
      // stands before place 3. At 0 there is none.
      const isAfterSelected = selectedFirst > 0 && place === selectedFirst;
      const line = <orvo-divider key="selected" class="orvo-group-selected-items" aria-hidden="true"></orvo-divider>;
      return isAfterSelected ? [line, ...row] : row;
    });
  }

  /**
   * The row is disabled and carries a class that `rows` leaves out, so the arrow keys and focus
   * methods don't come upon it.
   */
  private renderEmpty() {
    const label = this.emptyLabel ?? text('SELECT.NO_OPTIONS_STRING.message', 'No options found.');
    if (this.shown.options.length || !label) return undefined;
    return (
      <div aria-live="polite">
        <orvo-select-item
          disabled
          role="option"
          label={label}
          class={{
            'empty-state-item': true,
            'orvo-menu-select-item': !this.isSelect,
            'orvo-small': this.options.some(({ small }) => small),
          }}
        ></orvo-select-item>
      </div>
    );
  }

  /**
   * The select's name comes first, without what follows the colon: `Colour: red` gives `Colour`.
   * Then the label from outside is used, and at last a text with the number of options, counted
   * before filtering.
   */
  private get groupLabel(): string {
    const ofSelect = this.isSelect?.getAttribute('aria-label')?.split(':')[0];
    const count = this.options.length + (this.dateSelectorFooter ? 1 : 0);
    return ofSelect || this.label || text('MENU_CONTAINER.OPTIONS_STRING.message', '', { count });
  }

  render() {
    // The footer is drawn apart from the options, so neither filtering nor the drawn part affects
    // it. Its place is the number of shown options, which is what `focusRow` and `handleKeys`
    // expect. The host's id holds the level, by which `close` finds the menu above and
    // `readySubmenuForClosing` the one below.
    const footer = this.dateSelectorFooter;
    return (
      <Host
        id={`orvo-menu-container-${this.level}`}
        tabindex="-1"
        class={{
          'orvo-menu-container': true,
          'orvo-menu-multiple': this.multiple,
          'orvo-menu-multiple-dialog': this.multiple && !!this.dialog,
        }}
        onKeyDown={this.dialog ? undefined : this.handleKeyDown}
      >
        {this.filterable && !this.dialog && this.createFilter()}
        {this.loading && (
          <orvo-progress-minimal
            isThin
            hasTrack={false}
            description={text('PROGRESS_CIRCULAR.LOADING.message', 'Loading')}
          ></orvo-progress-minimal>
        )}
        <orvo-select-item-group
          ref={(group) => (this.rowGroup = group)}
          aria-label={this.groupLabel}
          class={{ 'dialog-select-group': !!this.dialog }}
          infiniteScroll={!this.isAllDrawn}
          selectable={this.selectable}
          singleSelect={!this.multiple}
          attrs={this.attrs}
        >
          {this.renderEmpty()}
          {footer ? <div class="scrolled-rows">{this.createElements()}</div> : this.createElements()}
          {footer && this.createSingleSelectItem(listed(footer, 'footer'), this.shown.options.length, true)}
        </orvo-select-item-group>
        {!!this.isSelect &&
          this.multiple &&
          !this.dialog && [
            <orvo-divider hasMargin={false}></orvo-divider>,
            <div class="orvo-select-footer">
              <orvo-button
                data-automation="orvo-menu-container-button-ok"
                aria-label={this.okString}
                emphasis="low"
                size="medium"
                onClick={this.handleOkClick}
              >
                {this.okString}
              </orvo-button>
            </div>,
          ]}
      </Host>
    );
  }
}
