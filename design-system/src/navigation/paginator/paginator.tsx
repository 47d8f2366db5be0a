/*
 * Keeps the current page and the page size, and derives range, page count and disabled buttons
 * from them and the total. Buttons, menus and setPage lead through goTo or announce, which limit
 * the page, store it and send orvoPageChanged. New totals and sizes from outside come in through
 * watchers and are fitted to the same rules. The total may be unknown: then there is no last page,
 * and the user can go on without end. The component holds no items itself; whoever listens has to
 * show the range it is told.
 */
import { Component, Element, Event, type EventEmitter, Host, Method, Prop, State, Watch, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { text } from '../../foundation/translation';
import { existingPage, knownTotal, pageCount, type PageRange, rangeOf, rangeText } from './page-range';

export interface PageInfo {
  currentPage: number;
  rowsPerPage: number;
}

export interface PageChange {
  range: PageRange;
  pageInfo: PageInfo;
  /** The new page lies after the former one. */
  nextPage: boolean;
}

type Step = 'first' | 'prev' | 'next' | 'last';
type Menu = 'rows' | 'pages';

/**
 * The key becomes part of the translation's name, PAGINATOR.NEXT_PAGE.message for example, with
 * the fallback as its English text.
 */
const steps: Record<Step, { icon: string; key: string; fallback: string }> = {
  first: { icon: 'paginate-first-page', key: 'FIRST_PAGE', fallback: 'First page' },
  prev: { icon: 'paginate-left', key: 'PREV_PAGE', fallback: 'Previous page' },
  next: { icon: 'paginate-right', key: 'NEXT_PAGE', fallback: 'Next page' },
  last: { icon: 'paginate-last-page', key: 'LAST_PAGE', fallback: 'Last page' },
};
/**
 * Stands among the page numbers in the page menu, so it must not read as a number.
 */
const everything = 'show-all';
/** Longer lists of pages are drawn as they are scrolled to. */
const manyPages = 100;

/**
 * "10" gives 10, while 0 and text without a number give 25, and -3 gives 1. The size is thus at
 * least 1, and dividing by it is possible.
 */
const wholeNumber = (value: string | number) => Math.max(1, parseInt(String(value), 10) || 25);

/** Where the user is in a long list, and the ways through it page by page. */
@Component({ tag: 'orvo-paginator', styleUrl: 'paginator.css', shadow: true })
export class OrvoPaginator {
  @Element() host!: HTMLOrvoPaginatorElement;

  /** -1 or null: not known. */
  @Prop() totalItems: number | null = -1;
  @Prop() rowsPerPage: string | number = '25';
  @Prop() rowsOptions: number[] = [5, 10, 25, 50];
  /** Back to the first page when the total or the size of a page changes. */
  @Prop() resetOnChange = false;
  @Prop() hasPageRange = true;
  @Prop() pageRangeAlignment: 'left' | 'center' | 'right' = 'left';
  @Prop() hasStartEndButtons = true;
  @Prop() hasRowCount = true;
  @Prop() hasPageSelection = true;
  @Prop() disableStartButton = false;
  @Prop() disablePrevButton = false;
  @Prop() disableNextButton = false;
  @Prop() disableEndButton = false;
  /** Menus without a mark at the chosen entry, as wide as their buttons. */
  @Prop() noCheckmark = false;
  @Prop() enableShowAll = false;
  @Prop({ mutable: true }) isShowingAll = false;
  /** Follows the total while all items are shown. */
  @Prop() showingAllItemsLabel = 'items';
  @Prop() firstPageAriaLabel?: string;
  @Prop() lastPageAriaLabel?: string;
  @Prop() nextPageAriaLabel?: string;
  @Prop() prevPageAriaLabel?: string;

  @Event() orvoPageChanged!: EventEmitter<PageChange>;
  /** What the first page shows, before it does; again when a new total changes it. */
  @Event() orvoPageWillLoad!: EventEmitter<Omit<PageChange, 'nextPage'>>;

  @State() currentPage = 1;
  /**
   * The size in use. A choice in the menu changes this one alone; rowsPerPage keeps what the page
   * gave.
   */
  @State() rows = 25;
  @State() openMenu?: Menu;

  /**
   * Until the first drawing is done, announce changes the state without sending orvoPageChanged.
   */
  private isInitialised = false;
  private menus: Partial<Record<Menu, HTMLOrvoMenuElement>> = {};
  private pressed?: HTMLOrvoButtonElement;

  /**
   * The size has to be known before the first range is worked out from it.
   */
  componentWillLoad() {
    this.rows = wholeNumber(this.rowsPerPage);
    this.tellFirstPage();
  }

  componentDidLoad() {
    this.isInitialised = true;
    trackElementUsage(this.host);
  }

  /** At either end the pressed button is disabled: who uses the keyboard would be thrown out of the list. */
  componentDidRender() {
    // Taken and cleared at once, so a press moves the focus at most once and later drawings leave
    // it alone.
    const { pressed } = this;
    this.pressed = undefined;
    if (!pressed?.disabled) return;
    // Buttons come in the order they are drawn: on the last page the focus goes to "First page",
    // on the first page to the page menu's button, if these are shown.
    const others = Array.from(this.host.shadowRoot!.querySelectorAll<HTMLOrvoButtonElement>('.step, #page-of-button'));
    void others.find((button) => !button.disabled)?.setFocus(true);
  }

  /**
   * Numbers outside the list are brought to its nearest page; the current page causes no event.
   */
  @Method()
  async setPage(page: number): Promise<void> {
    this.goTo(page);
  }

  private get total() {
    return knownTotal(this.totalItems);
  }

  /**
   * Null without a known total, 0 for an empty list.
   */
  private get pages(): number | null {
    return pageCount(this.total, this.rows);
  }

  /**
   * All items can be shown only when their number is known; otherwise the range of the current
   * page holds.
   */
  private get range(): PageRange {
    if (this.isShowingAll && this.total !== null) return { start: 0, end: this.total - 1 };
    return rangeOf(this.currentPage, this.rows, this.total);
  }

  private get pageInfo(): PageInfo {
    // With a total of 0 the usual size is told, so listeners don't get a page of 0 rows.
    if (this.isShowingAll && this.total) return { currentPage: 1, rowsPerPage: this.total };
    return { currentPage: this.currentPage, rowsPerPage: this.rows };
  }

  private tellFirstPage(): void {
    this.orvoPageWillLoad.emit({ range: this.range, pageInfo: this.pageInfo });
  }

  /**
   * The current page is announced again only while all items are shown, because choosing it then
   * returns to single pages.
   */
  private goTo(wanted: number): void {
    const page = existingPage(wanted, this.pages);
    if (page !== this.currentPage || this.isShowingAll) this.announce(page);
  }

  private announce(page: number, showAll = false): void {
    // Compared before currentPage is overwritten; the range and pageInfo in the event are read
    // afterwards and describe the new page.
    const nextPage = page > this.currentPage;
    this.currentPage = page;
    this.isShowingAll = showAll;
    if (this.isInitialised) this.orvoPageChanged.emit({ range: this.range, pageInfo: this.pageInfo, nextPage });
  }

  /**
   * If the page number stays, orvoPageWillLoad tells its new range; otherwise orvoPageChanged
   * does. On page 5 by 25, a total that drops to 30 leaves 2 pages and leads to page 2.
   */
  @Watch('totalItems')
  protected followTotal(): void {
    const page = this.resetOnChange ? 1 : existingPage(this.currentPage, this.pages);
    if (page === this.currentPage) this.tellFirstPage();
    else this.announce(page);
  }

  @Watch('rowsPerPage')
  protected followRows(): void {
    this.changeRows(wholeNumber(this.rowsPerPage));
  }

  /** What was at the top stays on the page. */
  private changeRows(rows: number): void {
    if (rows === this.rows) return;
    // Read before the size changes, since the range depends on it. Index 50 at the top, with 10
    // rows, gives floor(50 / 10) + 1 = page 6. The change is announced even if the page number
    // stays, because the range differs.
    const { start } = this.range;
    this.rows = rows;
    this.announce(this.resetOnChange ? 1 : existingPage(Math.floor(start / rows) + 1, this.pages));
  }

  /**
   * The inner menu's event stops here, so the page hears only of the resulting change.
   */
  private readonly chooseRows = (event: CustomEvent<{ value?: unknown } | undefined>) => {
    event.stopPropagation();
    const value = event.detail?.value;
    if (typeof value === 'string' && value) this.changeRows(wholeNumber(value));
  };

  /**
   * The entry for all items goes straight to announce; page numbers arrive as text and pass
   * through goTo, which limits them.
   */
  private readonly choosePage = (event: CustomEvent<{ value?: unknown } | undefined>) => {
    event.stopPropagation();
    const value = event.detail?.value;
    if (value === everything) this.announce(1, true);
    else if (value) this.goTo(Number(value));
  };

  /**
   * The button is remembered for componentDidRender, which moves the focus on if this step
   * disables it. Page 0 or one past the end may come out here; goTo corrects them.
   */
  private readonly takeStep = (step: Step, event: MouseEvent) => {
    this.pressed = event.currentTarget as HTMLOrvoButtonElement;
    const { currentPage, pages } = this;
    this.goTo({ first: 1, prev: currentPage - 1, next: currentPage + 1, last: pages ?? currentPage }[step]);
  };

  /**
   * Without a total neither end counts as reached, so of the four only "last" is disabled by
   * itself. An empty list has start 0 and end -1 and disables all. While all items are shown there
   * is nowhere to step to.
   */
  private isDisabled(step: Step): boolean {
    const { total, isShowingAll } = this;
    const { start, end } = this.range;
    const atStart = total !== null && start <= 0;
    const atEnd = total !== null && end >= total - 1;
    const forced = {
      first: atStart || this.disableStartButton,
      prev: atStart || this.disablePrevButton,
      next: atEnd || this.disableNextButton,
      last: atEnd || this.pages === null || this.disableEndButton,
    };
    return isShowingAll || forced[step];
  }

  /**
   * The label property is found by the step's name, so the names in Step and those of the four
   * label properties have to match.
   */
  private stepButton(step: Step) {
    const { icon, key, fallback } = steps[step];
    return (
      <orvo-button
        key={step}
        id={`paginate-${step}-page-btn`}
        class="step"
        emphasis="low"
        iconOnly
        parentIcon={icon}
        aria-label={this[`${step}PageAriaLabel`] ?? text(`PAGINATOR.${key}.message`, fallback)}
        disabled={this.isDisabled(step)}
        onClick={(event: MouseEvent) => this.takeStep(step, event)}
      ></orvo-button>
    );
  }

  /**
   * The caret follows openMenu, which the menu's own events set, so it also turns back when the
   * menu is dismissed in some other way.
   */
  private menuButton(menu: Menu, id: string, className: string, content: string) {
    return (
      <orvo-button
        id={id}
        class={className}
        inToolbar
        size="medium"
        emphasis="low"
        aria-haspopup="listbox"
        aria-label={content}
        childIcon={this.openMenu === menu ? 'menu-caret-up' : 'menu-caret-down'}
        onOrvoMenuTrigger={(event) => void this.menus[menu]?.present(event, event.currentTarget as HTMLElement)}
      >
        {content}
      </orvo-button>
    );
  }

  /**
   * The reference is stored under the menu's name, where menuButton finds it to open it.
   */
  private menu(menu: Menu, label: string, choose: (event: CustomEvent) => void) {
    const items = menu === 'rows' ? this.rowItems() : this.pageItems();
    return (
      <orvo-menu
        popoverLabel={label}
        matchWidth={this.noCheckmark}
        selectable={!this.noCheckmark}
        infiniteScroll={items.length > manyPages}
        items={items}
        ref={(element) => (this.menus[menu] = element)}
        onOrvoMenuPresented={() => (this.openMenu = menu)}
        onOrvoMenuDismissed={() => (this.openMenu = undefined)}
        onOrvoMenuChanged={choose}
      ></orvo-menu>
    );
  }

  /**
   * A size that isn't among the options leaves every entry unselected.
   */
  private rowItems() {
    return this.rowsOptions.map((rows) => ({ value: String(rows), label: String(rows), selected: rows === this.rows }));
  }

  /**
   * Without a total the list ends at the current page: on page 7 it offers 1 to 7.
   */
  private pageItems() {
    const pages = Array.from({ length: this.pages ?? this.currentPage }, (_, at) => ({
      id: `page-${at + 1}-menu-item`,
      value: String(at + 1),
      label: String(at + 1),
      selected: !this.isShowingAll && at + 1 === this.currentPage,
    }));
    const all = {
      id: 'page-show-all-menu-item',
      value: everything,
      label: 'Show all',
      selected: this.isShowingAll,
    };
    return this.enableShowAll ? [all, ...pages] : pages;
  }

  /**
   * Drawn only with a known total, which render checks. The polite live region lets screen readers
   * tell the new range without interrupting.
   */
  private rangeDisplay() {
    const [id, content] = this.isShowingAll
      ? [
          'showing-all-range',
          text('PAGINATOR.TOTAL_ITEMS.message', `${this.total} ${this.showingAllItemsLabel}`, {
            totalItems: this.total,
            itemsLabel: this.showingAllItemsLabel,
          }),
        ]
      : ['page-range', `${rangeText(this.range)} ${text('PAGINATOR.OF.message', 'of')} ${this.total}`];
    return (
      <span id={id} class="description range-numbers" aria-live="polite">
        {content}
      </span>
    );
  }

  private pageButtonText(): string {
    if (this.isShowingAll) return text('PAGINATOR.SHOWING_ALL.message', 'Showing all');
    const { currentPage, pages } = this;
    if (pages === null) return String(currentPage);
    return text('PAGINATOR.PAGE_OF.message', `Page ${currentPage} of ${pages}`, { currentPage, totalPages: pages });
  }

  render() {
    const showsRange = this.hasPageRange && this.total !== null;
    // Also true for an empty list. The host is hidden only if, besides, neither the page size nor
    // showing all is offered.
    const hasOnePage = this.pages !== null && this.pages < 2;
    const perPage = `${this.rows} ${text('PAGINATOR.PER_PAGE.message', 'per page')}`;
    return (
      <Host
        class={{
          'orvo-hidden': hasOnePage && !this.hasRowCount && !this.enableShowAll,
          [`orvo-range-${this.pageRangeAlignment}`]: true,
        }}
      >
        {(this.hasRowCount || showsRange) && (
          <div
            class="state-display orvo-paginator-div"
            role="group"
            aria-label={text('PAGINATOR.ARIALABEL.message', 'paginator')}
          >
            {showsRange && this.rangeDisplay()}
            {this.hasRowCount && this.menuButton('rows', 'row-count-button', 'rows-per-page-trigger', perPage)}
          </div>
        )}
        <div class="orvo-paginator-button-group-section orvo-paginator-div">
          {this.hasStartEndButtons && this.stepButton('first')}
          {this.stepButton('prev')}
          {this.hasPageSelection &&
            this.menuButton('pages', 'page-of-button', 'orvo-page-of-trigger', this.pageButtonText())}
          {this.stepButton('next')}
          {this.hasStartEndButtons && this.stepButton('last')}
        </div>
        {this.menu('rows', text('PAGINATOR.MENU_ARIALABEL.message', 'paginator menu'), this.chooseRows)}
        {this.menu('pages', text('PAGINATOR.PAGE_MENU_ARIALABEL.message', 'page menu'), this.choosePage)}
      </Host>
    );
  }
}
