/*
 * Draws the menu from state that two sources can fill: the menus given by the page, or one loaded
 * for the user. Either way buildMenus numbers the entries with paths, and activate turns a wanted
 * entry, or the address of the page, into selectedPath and currentTab, from which render draws
 * tabs, entries and headings. Paths point into the tabs followed by the static menus, so they hold
 * only until the next build. Whatever rebuilds the menus therefore has to look the active entry up
 * again, as arrangeAnew does. Scrolling to that entry runs on a timer, after the drawing.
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
import { designSystemStore } from '../../foundation/design-system-store';
import { trackElementUsage } from '../../foundation/element-usage';
import { createDesignSystemLogger } from '../../foundation/logger';
import { safeAttributes } from '../../foundation/safe-markup';
import { text } from '../../foundation/translation';
import {
  type ActionButton,
  type Counts,
  countsOf,
  entryAt,
  findPath,
  menusOf,
  type NavMenuEntry,
  sorted,
  type Wanted,
  withPaths,
} from './menu-entries';
import { actionButton, type Drawing, emptyState, levelOf } from './menu-level';
import { type MenuSettings, type SettingChoice, settingChoices } from './menu-settings';
import { loadUserMenu } from './user-menu';

const logger = createDesignSystemLogger('orvo-nav-menu');
/** A drawer that opens or a tab that changes takes so long. */
const settleMilliseconds = 501;
/**
 * The pointer has to rest on a tab this long; leaving it earlier cancels the change.
 */
const hoverMilliseconds = 300;

/** The user's menu of pages, in one list or under tabs. The page gives it, or it is loaded for the signed-in user. */
@Component({ tag: 'orvo-nav-menu', styleUrl: 'nav-menu.css', scoped: true })
export class OrvoNavMenu {
  @Element() host!: HTMLOrvoNavMenuElement;

  /**
   * Loading needs this, authToken and applicationName together; while one of them is empty no
   * request is sent.
   */
  @Prop() gatewayUrl?: string;
  @Prop() authToken?: string;
  @Prop() applicationName?: string;
  /** The page gives the menus; nothing is loaded. */
  @Prop() isStandalone = false;
  /**
   * Read only when isStandalone is set, as are the static menus.
   */
  @Prop() tabMenus: NavMenuEntry[] = [];
  /** Below the tabs, each under its own heading. */
  @Prop() staticMenus: NavMenuEntry[] = [];
  @Prop() isDark = false;
  /** Groups stay open when the selection is cleared. */
  @Prop() maintainOpen = false;
  /**
   * Mutable, like the other options below, because the user's choice in the options menu is
   * written back to it.
   */
  @Prop({ mutable: true }) expandAll = false;
  @Prop({ mutable: true }) compactMode = false;
  /** Offers to sort the entries. */
  @Prop() sorting = false;
  @Prop({ mutable: true }) alphabeticalSorting = false;
  /** The pointer alone changes the tab. */
  @Prop({ mutable: true }) hoverTabs = false;
  @Prop() showMenuOptions = false;
  /** The tabs share the full width. */
  @Prop() strechTabs = false;

  @Event() orvoMenuLoaded!: EventEmitter<boolean>;
  /**
   * Tells what the user chose in the options menu; setInitialOptionsState changes the same options
   * without it.
   */
  @Event() orvoMenuOptionsChanged!: EventEmitter<MenuSettings>;
  @Event() orvoActionButtonClicked!: EventEmitter<void>;

  @State() tabs: NavMenuEntry[] = [];
  @State() others: NavMenuEntry[] = [];
  /**
   * Empty when nothing is selected. The first number counts through the tabs and then the static
   * menus: with 3 tabs, 4 means the second static menu.
   */
  @State() selectedPath: number[] = [];
  @State() currentTab = 0;
  @State() counts: Counts = {};
  @State() isScrolled = false;
  /** Other tab menus get a new element: old and new entries must not mix. */
  @State() updateTick = 0;

  private previousTab = 0;
  /**
   * Set while a scroll to the active entry is due, so that goToTab doesn't jump to the top in the
   * meantime.
   */
  private wantsScroll = false;
  private integrated?: NavMenuEntry;
  /**
   * Marks the newest request; an answer that belongs to an older one is dropped.
   */
  private latestRequest?: symbol;
  private endLanguageWatch?: () => void;
  private hoverTimer?: ReturnType<typeof setTimeout>;
  private scrollTimer?: ReturnType<typeof setTimeout>;
  /**
   * Kept from connecting to disconnecting, because by then the host has left its place and could
   * no longer look it up.
   */
  private drawer: Element | null = null;
  private tabBar?: HTMLOrvoTabBarElement;
  private scroller?: HTMLElement;
  private optionsMenu?: HTMLOrvoMenuElement;

  /**
   * Runs each time the element is put into a document, so whatever is registered here has to be
   * undone in disconnectedCallback.
   */
  connectedCallback() {
    this.endLanguageWatch = designSystemStore.onChange('activeLocale', () => void this.fetchIntegratedMenu());
    this.drawer = this.host.closest('orvo-drawer') ?? this.host.parentElement;
    this.drawer?.addEventListener('orvoDrawerWillOpen', this.showActive);
  }

  /**
   * The timers go too, or a tab change or a scroll would still run on an element that has left the
   * page.
   */
  disconnectedCallback() {
    this.endLanguageWatch?.();
    this.drawer?.removeEventListener('orvoDrawerWillOpen', this.showActive);
    clearTimeout(this.hoverTimer);
    clearTimeout(this.scrollTimer);
  }

  /**
   * The build comes first, since counts and selection are read from its result. The request isn't
   * awaited: the first drawing doesn't wait for the network, and followData brings the loaded menu
   * in later.
   */
  componentWillLoad() {
    this.buildMenus();
    this.takeCounts();
    this.activate({}, false, false);
    void this.fetchIntegratedMenu();
  }

  componentDidLoad() {
    trackElementUsage(this.host);
    this.orvoMenuLoaded.emit(true);
  }

  /**
   * Both steps need the drawn elements. If the tab bar answers selectTab with orvoSelectTab,
   * goToTab ignores it because the tab is already current, so no loop arises.
   */
  componentDidRender() {
    void this.tabBar?.selectTab(this.currentTab);
    this.keepOneTabStop();
  }

  /**
   * Until a menu has been loaded an empty entry stands in for it. Sorting concerns the children of
   * each menu; the menus keep their own order, and they are copied so that the page's objects
   * don't get the new children.
   */
  private buildMenus(): void {
    const { tabs, others } = this.isStandalone
      ? { tabs: this.tabMenus, others: this.staticMenus }
      : menusOf(this.integrated ?? { uniqueId: '', label: '' });
    const locale = designSystemStore.get('activeLocale');
    const inOrder = (menus: NavMenuEntry[]) =>
      this.alphabeticalSorting
        ? menus.map((menu) => ({ ...menu, children: sorted(menu.children ?? [], locale) }))
        : menus;
    // Compared as text because each build makes new objects. JSON leaves functions out, so a new
    // onClick alone doesn't count as a change and the drawn groups stay.
    const before = JSON.stringify(this.tabs);
    this.tabs = withPaths(inOrder(tabs));
    // Counting goes on after the tabs: with 2 tabs the first static menu starts its paths with 2,
    // its place in both lists joined.
    this.others = withPaths(inOrder(others), tabs.length);
    if (JSON.stringify(this.tabs) !== before) this.updateTick += 1;
  }

  /**
   * Counts in the new data replace those set through updateMenuCount; ids that the new data lacks
   * keep their last count.
   */
  private takeCounts(): void {
    this.counts = { ...this.counts, ...countsOf([...this.tabs, ...this.others]) };
  }

  /**
   * The counts are taken from the rebuilt menus, hence the order. A change of sorting runs
   * arrangeAnew alone and so leaves the counts as they are.
   */
  @Watch('tabMenus')
  @Watch('staticMenus')
  protected followData(): void {
    this.arrangeAnew();
    this.takeCounts();
  }

  /** Who reads the menu stays where they are, also when the page narrows it down; the first tabs show where that is. */
  @Watch('alphabeticalSorting')
  protected arrangeAnew(): void {
    // Read before the build, since afterwards the old path may lead to a different entry, while
    // the id still names the same one.
    const active = this.activeEntry?.uniqueId;
    // False only when there were no tabs yet and none had been asked for; then activate may move
    // to the tab of the active entry.
    const keepTab = this.tabs.length > 0 || this.currentTab > 0;
    this.buildMenus();
    this.activate({ id: active }, !this.tabs.at(0)?.isFiltering, keepTab);
    // Fewer tabs may be left than before: with currentTab 2 and 2 tabs remaining, the first one is
    // shown.
    if (this.currentTab >= this.tabs.length) this.currentTab = 0;
  }

  /**
   * Runs for each of these properties and for a new language. When several change together each
   * may start a request, and the last one started wins.
   */
  @Watch('gatewayUrl')
  @Watch('authToken')
  @Watch('applicationName')
  @Watch('isStandalone')
  protected async fetchIntegratedMenu(): Promise<void> {
    const { gatewayUrl, authToken, applicationName } = this;
    if (this.isStandalone || !gatewayUrl || !authToken || !applicationName) return;
    const request = (this.latestRequest = Symbol());
    const locale = designSystemStore.get('activeLocale') ?? (navigator.language || 'en-US');
    try {
      const menu = await loadUserMenu({ gatewayUrl, authToken, applicationName, locale });
      if (this.latestRequest !== request) return; // another user's menu, or another language, is on its way
      this.integrated = menu;
      this.followData();
    } catch (error) {
      // After a failed request the menu shown so far stays, because integrated is set only once
      // loading has succeeded.
      logger.warn('The menu could not be loaded', error);
    }
  }

  private get activeEntry(): NavMenuEntry | undefined {
    return entryAt([...this.tabs, ...this.others], this.selectedPath);
  }

  /**
   * Finds an entry by attribute and value or by id. Without a match the selection is cleared and,
   * unless keepTab is set, the first tab is shown.
   */
  @Method()
  async setActiveMenuItem(
    attribute?: string | null,
    value?: string | null,
    scroll = false,
    id?: string | null,
    keepTab = false,
  ): Promise<void> {
    this.activate({ attribute, value, id }, scroll, keepTab);
  }

  /**
   * Looks through the children of the menus, not the menus themselves, and sets selection and tab
   * together.
   */
  private activate(wanted: Wanted, scroll: boolean, keepTab: boolean): void {
    this.wantsScroll = scroll;
    const find = (menus: NavMenuEntry[]) =>
      findPath(
        menus.flatMap((menu) => menu.children ?? []),
        wanted,
        location.href,
      );
    // The current tab comes first, so an entry that several tabs contain doesn't pull the user
    // away. An index beyond the tabs gives an empty slice and the search simply goes on.
    const path = find(this.tabs.slice(this.currentTab, this.currentTab + 1)) ?? find(this.tabs) ?? find(this.others);
    if (path) this.selectedPath = path;
    else this.clearSelection();
    // Noted before currentTab may change, since showActive compares the two.
    this.previousTab = this.currentTab;
    // An entry in a static menu leaves the tab alone. With 3 tabs, a path starting with 1 opens
    // the second tab, while one starting with 4 changes nothing here.
    if (!keepTab && (!path || path[0] < this.tabs.length)) this.currentTab = path?.[0] ?? 0;
    if (path && scroll) this.showActive();
  }

  /**
   * Besides the path, the groups already drawn are told to deselect, as far as they offer it.
   * Before the first drawing there are none.
   */
  private clearSelection(): void {
    this.selectedPath = [];
    for (const group of this.rootGroups) void group.deselect?.();
  }

  /**
   * Looked up anew each time, because a changed key replaces the group elements.
   */
  private get rootGroups(): HTMLOrvoNavItemGroupElement[] {
    return Array.from(this.host.querySelectorAll<HTMLOrvoNavItemGroupElement>('.orvo-root-group'));
  }

  /** Goes to the entry as if the user had pressed it. */
  @Method()
  async navigateByAttribute(name: string, value: string): Promise<void> {
    // Attributes are compared one by one instead of through a selector, so name and value may hold
    // any characters.
    const all = Array.from(this.host.querySelectorAll<HTMLElement>('*'));
    const found = all.find((element) => element.getAttribute(name) === value);
    if (!found) return;
    // Selection and tab are set before the click, which goes to the link inside the element if it
    // has one.
    this.activate({ attribute: name, value }, true, false);
    (found.querySelector<HTMLElement>('.nav-anchor') ?? found).click();
  }

  /**
   * Accepts only ids that already have a count; 0 is a valid count, null is ignored. The object is
   * replaced because changing it in place wouldn't cause a new drawing.
   */
  @Method()
  async updateMenuCount(id: string | null = null, count: number | null = null): Promise<void> {
    if (id !== null && count !== null && id in this.counts) this.counts = { ...this.counts, [id]: count };
  }

  /**
   * Leaves the selection and the scroll position as they are, unlike goToTab.
   */
  @Method()
  async setActiveTab(index = 0): Promise<void> {
    this.currentTab = index;
  }

  @Method()
  async openMenus(expand = true): Promise<void> {
    await Promise.all(this.rootGroups.map((group) => group.expandOrCollapse(expand)));
  }

  /**
   * Null leaves hoverTabs and the sorting as they are, whereas false switches them off. A changed
   * sorting rearranges the menu through its watcher.
   */
  @Method()
  async setInitialOptionsState(
    expandAll: boolean,
    compact: boolean,
    hoverTabs: boolean | null = null,
    alphabeticalSorting: boolean | null = null,
  ): Promise<void> {
    this.expandAll = expandAll;
    this.compactMode = compact;
    this.hoverTabs = hoverTabs ?? this.hoverTabs;
    this.alphabeticalSorting = alphabeticalSorting ?? this.alphabeticalSorting;
  }

  /**
   * An arrow function, so that adding and removing the drawer's listener use the same function. A
   * new call replaces a scroll that is still waiting.
   */
  private readonly showActive = () => {
    clearTimeout(this.scrollTimer);
    const delay = this.previousTab === this.currentTab ? settleMilliseconds : 0;
    this.scrollTimer = setTimeout(() => this.scrollToActive(), delay);
  };

  /** Only the menu scrolls, never the page around it. Entries of a group that opens come a little later. */
  private scrollToActive(triesLeft = 10): void {
    const id = this.activeEntry?.uniqueId;
    // Ids come from the menu data and may hold quotes or other special characters, hence the
    // escaping.
    const item = id ? this.host.querySelector(`[id="${CSS.escape(id)}"]`) : null;
    if (!item || !this.scroller) return;
    // Browsers without checkVisibility count the entry as visible. A hidden one is tried again up
    // to 10 times, 50 ms apart, about half a second in all.
    if (item.checkVisibility?.({ visibilityProperty: true }) === false) {
      if (triesLeft) this.scrollTimer = setTimeout(() => this.scrollToActive(triesLeft - 1), 50);
      return;
    }
    const [box, view] = [item.getBoundingClientRect(), this.scroller.getBoundingClientRect()];
    // For a view from 100 to 500, an entry at 520 to 560 gives 60 and scrolls down, one at 80 to
    // 120 gives -20 and scrolls up, and one inside gives 0.
    const beyond = Math.min(0, box.top - view.top) + Math.max(0, box.bottom - view.bottom);
    this.scroller.scrollTop += beyond;
    this.wantsScroll = false;
  }

  /**
   * The tab is recognised by its element id, which tabsBar sets to uniqueId. An event from
   * elsewhere gives -1, which goToTab ignores.
   */
  @Listen('orvoSelectTab')
  protected changeTab(event: Event): void {
    this.goToTab(this.tabs.findIndex((tab) => tab.uniqueId === (event.target as Element).id));
  }

  private goToTab(index: number): void {
    if (index < 0 || index === this.currentTab) return;
    this.currentTab = index;
    // A tab the user opens starts at its top, unless a scroll to the active entry is still due.
    if (!this.wantsScroll && this.scroller) this.scroller.scrollTop = 0;
  }

  /**
   * Called without an index when the pointer leaves, which only cancels. The test is against
   * undefined because 0 is the first tab.
   */
  private hover(index?: number): void {
    clearTimeout(this.hoverTimer);
    if (this.hoverTabs && index !== undefined)
      this.hoverTimer = setTimeout(() => this.goToTab(index), hoverMilliseconds);
  }

  /** Of all the entries that can be seen, Tab reaches one. */
  private keepOneTabStop(): void {
    const items = Array.from(this.host.querySelectorAll('orvo-nav-item')).filter(
      (item) => item.checkVisibility?.() !== false,
    );
    // The present stop is kept while it can be seen; otherwise the first visible entry takes over,
    // and further stops among the visible ones are taken back.
    const stop = items.find((item) => item.focusable) ?? items.at(0);
    for (const item of items) item.focusable = item === stop;
  }

  /**
   * The selection is set before the entry's own handler runs, so the handler finds the menu
   * already up to date.
   */
  private readonly choose = (entry: NavMenuEntry) => {
    this.selectedPath = entry.path ?? [];
    entry.onClick?.();
  };

  /**
   * An action button is not an entry, so nothing stays selected once it is pressed.
   */
  private readonly act = (button: ActionButton) => {
    this.clearSelection();
    button.onClick?.();
    this.orvoActionButtonClicked.emit();
  };

  /**
   * The inner menu's event stops here; the page gets orvoMenuOptionsChanged instead, with all four
   * options as they are after the choice.
   */
  private readonly onOptionsChange = async (event: CustomEvent<{ value?: unknown } | undefined>) => {
    event.stopPropagation();
    const choice = event.detail?.value as SettingChoice | undefined;
    if (!choice?.type) return;
    const { type, value } = choice;
    if (type === 'item') {
      // Setting the property to the value it has changes nothing, so the groups are told directly.
      // This matters when the user closed single groups and then chooses to expand all again.
      if (this.expandAll === value) await this.openMenus(value);
      this.expandAll = value;
    } else if (type === 'layout') this.compactMode = value;
    else if (type === 'sort') this.alphabeticalSorting = value;
    else this.hoverTabs = value;
    const { expandAll, compactMode: compact, hoverTabs, alphabeticalSorting } = this;
    this.orvoMenuOptionsChanged.emit({ expandAll, compact, hoverTabs, alphabeticalSorting });
  };

  private get drawing(): Drawing {
    const { maintainOpen, expandAll, compactMode, isDark, selectedPath, counts, choose, act } = this;
    return { maintainOpen, expandAll, compactMode, isDark, selectedPath, counts, choose, act };
  }

  /**
   * The page's attributes are spread first, so the component's own id and label win over them. A
   * tab with an icon shows no label; its tooltip and aria-label carry the name.
   */
  private tabsBar() {
    if (!this.tabs.length) return undefined;
    return (
      <orvo-tab-bar
        hasDivider
        isStretched={this.strechTabs}
        isScrolled={this.isScrolled}
        ref={(element) => (this.tabBar = element)}
      >
        {this.tabs.map((tab, index) => [
          <orvo-tab
            {...safeAttributes(tab.attributes)}
            key={tab.uniqueId}
            id={tab.uniqueId}
            identifier={tab.uniqueId}
            aria-label={tab.label}
            label={tab.icon ? undefined : tab.label}
            icon={tab.icon}
            setActiveOnFocus
            onMouseEnter={() => this.hover(index)}
            onMouseLeave={() => this.hover()}
          ></orvo-tab>,
          tab.icon && <orvo-tooltip key={`${tab.uniqueId}-tip`} text={tab.label} for={tab.uniqueId}></orvo-tooltip>,
        ])}
      </orvo-tab-bar>
    );
  }

  private generateMenuHeading(label: string | undefined, id: string) {
    if (!label) return undefined;
    // The tooltip finds the button by this id, so spaces are replaced: " My pages " gives
    // "My-pages-options-button".
    const buttonId = `${id.trim().replace(/\s+/g, '-')}-options-button`;
    const options = text('NAVIGATION.NAVIGATION_OPTIONS.message', 'Menu Options');
    return (
      <div class="orvo-heading-row">
        <h2
          class={{
            'orvo-nav-menu-heading': true,
            [`orvo-nav-menu-title-${this.isDark ? 'dark' : 'light'}`]: true,
          }}
        >
          {label}
        </h2>
        <orvo-button
          id={buttonId}
          class="options-menu-button"
          emphasis="low"
          iconOnly
          smallHover
          parentIcon="menu-overflow"
          aria-label={options}
          aria-haspopup="menu"
          hidden={!this.showMenuOptions}
          onOrvoMenuTrigger={(event) => void this.optionsMenu?.present(event, event.currentTarget as HTMLElement)}
        ></orvo-button>
        {this.showMenuOptions && <orvo-tooltip text={options} for={buttonId}></orvo-tooltip>}
      </div>
    );
  }

  /**
   * Every tab is handed to levelOf and emptyState, with a flag for the current one. The key
   * changes with updateTick and forces a new group element.
   */
  private tabContent() {
    const current = this.tabs.at(this.currentTab);
    return (
      <orvo-nav-item-group
        key={`tabs-${this.updateTick}`}
        class="orvo-root-group"
        level="root"
        maintainOpen={this.maintainOpen}
        expandAll={this.expandAll}
        compactMode={this.compactMode}
        isDark={this.isDark}
        data-automation="orvo-root-nav-group"
      >
        {this.tabs.map((tab, index) => [
          levelOf(tab, this.drawing, index === this.currentTab),
          emptyState(tab, this.drawing, index === this.currentTab),
        ])}
        {current?.actionButton && actionButton(current.actionButton, this.act)}
      </orvo-nav-item-group>
    );
  }

  private staticContent() {
    // A menu without a visible entry is left out along with its heading and divider. The group's
    // key still names all static menus, so hiding entries doesn't replace the element.
    const shown = this.others.filter((menu) => menu.children?.some((entry) => !entry.hide));
    return (
      <orvo-nav-item-group
        key={`static-${this.others.map((menu) => menu.uniqueId).join()}`}
        class="orvo-root-group"
        level="root"
        maintainOpen={this.maintainOpen}
        expandAll={this.expandAll}
        compactMode={this.compactMode}
        isDark={this.isDark}
        data-automation="orvo-root-nav-group"
      >
        {shown.map((menu, index) => [
          (index > 0 || this.tabs.length > 0) && (
            <orvo-divider key={`${menu.uniqueId}-line`} nav-item="" bg={this.isDark ? 'dark' : 'light'}></orvo-divider>
          ),
          this.generateMenuHeading(menu.label, menu.uniqueId),
          levelOf(menu, this.drawing, true),
        ])}
      </orvo-nav-item-group>
    );
  }

  /**
   * One options menu at the end serves the buttons of all headings. The container inside, not the
   * host, is what scrolls, and its position tells the tab bar whether anything has moved.
   */
  render() {
    const current = this.tabs.at(this.currentTab);
    return (
      <Host class={{ 'orvo-dark': this.isDark }}>
        <slot name="nav-top-content"></slot>
        <div class="orvo-nav-content-container">
          {this.tabsBar()}
          <div
            class="orvo-menus-container"
            onScroll={() => (this.isScrolled = (this.scroller?.scrollTop ?? 0) > 0)}
            ref={(element) => (this.scroller = element)}
          >
            {this.generateMenuHeading(current?.label, current?.uniqueId ?? '')}
            <slot name="orvo-tab-content"></slot>
            {this.tabs.length > 0 && this.tabContent()}
            {this.staticContent()}
          </div>
        </div>
        <orvo-menu
          id="options-menu"
          popoverLabel="options-menu"
          items={settingChoices(this, this.sorting, this.tabs.length > 0)}
          ref={(element) => (this.optionsMenu = element)}
          onOrvoMenuChanged={this.onOptionsChange}
        ></orvo-menu>
      </Host>
    );
  }
}
