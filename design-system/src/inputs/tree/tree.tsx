/*
 * Leads the focus through the items and hands them the settings of the tree. It stores neither a
 * list nor a current item: items are looked up in the DOM when needed, the current one is the one
 * with tabIndex 0, and the chosen ones are those that are checked. A move asks the target item for
 * select(), whose event comes back to moveTo, and there the tab stop and the focus change. An item
 * that has loaded announces itself by an event and gets the settings in reply. Keys arrive here
 * when no item has stopped them first.
 */
import { Component, Element, Host, Listen, Method, Prop, Watch, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { setTabStop } from '../../foundation/roving-focus';
import { startsWith, typedCharacter } from '../../foundation/type-ahead';
import { type TreeState, checkedItems, visibleItems } from './tree-state';

type Item = HTMLOrvoTreeItemElement;

/** Items that open and close, by finger, mouse and keys. It can let the user choose one of them or several. */
@Component({ tag: 'orvo-tree', styleUrl: 'tree.css', shadow: true })
export class OrvoTree {
  @Element() private readonly host!: HTMLOrvoTreeElement;

  @Prop() readonly singleSelectable: boolean = false;
  @Prop() readonly multiSelectable: boolean = false;
  /** opening an item closes the others of its level */
  @Prop() readonly autoCollapse: boolean = false;
  @Prop() readonly fullWidth: boolean = false;

  componentDidLoad(): void {
    trackElementUsage(this.host);
    this.giveTabStop();
  }

  @Watch('singleSelectable')
  @Watch('multiSelectable')
  @Watch('autoCollapse')
  @Watch('fullWidth')
  protected tellItems(): void {
    for (const item of this.items) void item.setState(this.state);
  }

  @Method()
  async selectNext(focus = true): Promise<void> {
    const items = visibleItems(this.host);
    // Past the last item there is nothing to select, so the focus stays. When no visible item has
    // the tab stop the place is -1, and this picks the first.
    await items[this.placeOfCurrent(items) + 1]?.select(focus);
  }

  @Method()
  async selectPrev(focus = true): Promise<void> {
    const items = visibleItems(this.host);
    // From place 0 this asks for items[-1], which is undefined, so nothing wraps round.
    await items[this.placeOfCurrent(items) - 1]?.select(focus);
  }

  @Method()
  async selectFirst(focus = true): Promise<void> {
    await visibleItems(this.host)[0]?.select(focus);
  }

  @Method()
  async selectLast(focus = true): Promise<void> {
    await visibleItems(this.host).at(-1)?.select(focus);
  }

  /** From an open item to the first one below it. */
  @Method()
  async selectNextChild(focus = true): Promise<void> {
    if (this.focused?.querySelector('orvo-tree-branch')) await this.selectNext(focus);
  }

  /** The next item that begins so, else the first of all. */
  @Method()
  async selectNextMatch(prefix: string, focus = true): Promise<void> {
    const items = visibleItems(this.host);
    // With Apple, Berries and Cars visible and the stop on Cars, nothing is left to search, so 'b'
    // goes to Apple; a second 'b' then finds Berries.
    const later = items.slice(this.placeOfCurrent(items) + 1);
    const match = later.find((item) => startsWith(item.textContent, prefix.toLowerCase()));
    await (match ?? items[0])?.select(focus);
  }

  @Method()
  async expandSiblingsTreeItems(): Promise<void> {
    // Without a focused item the level is empty and nothing opens.
    const level = [...(this.focused?.parentNode?.children ?? [])];
    await Promise.all(level.map((sibling) => sibling.localName === 'orvo-tree-item' && (sibling as Item).expand()));
  }

  @Method()
  async setExpandedOnChildren(expanded = true): Promise<void> {
    const branches = [...this.host.querySelectorAll('orvo-tree-branch')].filter((branch) => branch.expandable);
    // Goes through open and close, so unlike setExpandOnChildren of a branch it raises an event
    // for each branch that changes.
    await Promise.all(branches.map((branch) => (expanded ? branch.open() : branch.close())));
  }

  /** One value, a list of them, or null where nothing can be chosen. */
  @Method()
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  async getTreeValue(): Promise<any> {
    if (!this.singleSelectable && !this.multiSelectable) return null;
    const values = checkedItems(this.host).map((item) => item.value);
    // With nothing chosen this is an empty list, or undefined in a single-choice tree. If both
    // modes are set, the list wins.
    return this.multiSelectable ? values : values[0];
  }

  @Listen('orvoTreeItemCreated')
  protected welcome({ target }: Event): void {
    void (target as Item).setState(this.state);
    this.giveTabStop();
  }

  @Listen('orvoTreeItemSelected')
  protected moveTo({ target, detail }: CustomEvent<{ preventScroll?: boolean } | null>): void {
    const item = target as Item;
    // Events of a tree nested inside this one rise to here as well and are left to that tree.
    if (item.closest('orvo-tree') !== this.host) return;
    // Comes before focus(), so that followFocus finds the item at tabIndex 0 and has nothing to
    // do.
    setTabStop(this.items, item);
    item.focus({ preventScroll: !!detail?.preventScroll });
  }

  /** Who taps an item goes on from there by keyboard. */
  @Listen('focusin')
  protected followFocus({ target }: Event): void {
    const item = (target as Element).closest('orvo-tree-item');
    if (item && item.tabIndex !== 0) setTabStop(this.items, item);
  }

  @Listen('orvoTreeBranchExpanded')
  protected closeSiblings({ target }: Event): void {
    if (!this.autoCollapse) return;
    const opened = (target as Element).closest('orvo-tree-item');
    // Just the branch directly below a sibling closes; those deeper inside keep their state. Where
    // it is closed already, close() returns without an event.
    for (const sibling of opened?.parentElement?.children ?? []) {
      if (sibling !== opened)
        void sibling.querySelector<HTMLOrvoTreeBranchElement>(':scope > orvo-tree-branch')?.close();
    }
  }

  /** An item in a closed branch can't keep the tab stop: Tab would pass the whole tree by. */
  @Listen('orvoTreeBranchCollapsed')
  protected keepReachable({ target }: Event): void {
    const branch = target as Element;
    const above = branch.closest('orvo-tree-item');
    if (above && branch.querySelector('orvo-tree-item[tabindex="0"]')) setTabStop(this.items, above);
  }

  @Listen('keydown')
  protected moveByKey(event: KeyboardEvent): void {
    // With the focus on a link or field inside a label, focused is undefined and the key keeps its
    // usual effect.
    if (event.ctrlKey || event.altKey || event.metaKey || !this.focused) return;
    const moves: Record<string, () => Promise<void>> = {
      ArrowDown: () => this.selectNext(),
      ArrowUp: () => this.selectPrev(),
      PageUp: () => this.selectFirst(),
      Home: () => this.selectFirst(),
      PageDown: () => this.selectLast(),
      End: () => this.selectLast(),
      '*': () => this.expandSiblingsTreeItems(),
    };
    const move = moves[event.key];
    const typed = typedCharacter(event);
    if (move) {
      // Keeps the page from scrolling along with the focus.
      event.preventDefault();
      void move();
    } else if (event.key === 'ArrowRight') {
      // A closed item has used ArrowRight to open and stopped it, so what arrives here comes from
      // an open item or a leaf. A leaf has no branch and stays where it is.
      void this.selectNextChild();
    } else if (typed && /\p{L}/u.test(typed)) {
      void this.selectNextMatch(typed);
    }
  }

  private get items(): NodeListOf<Item> {
    return this.host.querySelectorAll('orvo-tree-item');
  }

  private get state(): TreeState {
    const { singleSelectable, multiSelectable, autoCollapse, fullWidth } = this;
    return { singleSelectable, multiSelectable, autoCollapse, fullWidth };
  }

  private get focused(): Item | undefined {
    // For a tree inside a shadow root, document.activeElement would name the outer host, so the
    // root around the tree is asked.
    const active = (this.host.getRootNode() as Document | ShadowRoot).activeElement;
    return active?.localName === 'orvo-tree-item' && this.host.contains(active) ? (active as Item) : undefined;
  }

  private placeOfCurrent(items: Item[]): number {
    return items.findIndex((item) => item.tabIndex === 0);
  }

  /** One item can always be reached by Tab, also when the one that could has gone. */
  private giveTabStop(): void {
    const items = [...this.items];
    if (!items.some((item) => item.getAttribute('tabindex') === '0')) setTabStop(items, items[0]);
  }

  /**
   * The slot tells of changes directly in the tree; items added deeper come in through welcome.
   */
  render() {
    return (
      <Host role="tree" aria-multiselectable={this.multiSelectable ? 'true' : null}>
        <slot onSlotchange={() => this.giveTabStop()}></slot>
      </Host>
    );
  }
}
