/*
 * Draws one row and turns keys and clicks on it into opening, choosing or following a link. The
 * branch below owns the open state; the item keeps a copy and refreshes it on branch events. A
 * choice runs through toggleCheck into checked, whose watcher reports it and passes it on: down
 * from a group, or as an uncheck to the rivals in a single-choice tree. Changes below a group come
 * back up as events and make it sum up again. The focus isn't moved here: select() raises an
 * event, and the tree does the rest.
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
import { stateOfAll } from '../../foundation/selection';
import { text } from '../../foundation/translation';
import { type Checked, checkedState } from '../checkbox-icon/checked';
import { type TreeState, selectableItems } from './tree-state';

/** One item of a tree: its label or link, a check mark where the tree lets choose, and the branch below it. */
@Component({ tag: 'orvo-tree-item', styleUrl: 'tree-item.css', shadow: true })
export class OrvoTreeItem {
  @Element() private readonly host!: HTMLOrvoTreeItemElement;
  private readonly uniqueID = uniqueId('tree-item-cb');
  /**
   * Stays false until loading is over, so a check set before then isn't reported as a change.
   */
  private didInit = false;
  private expandButton?: HTMLElement;
  private mark?: HTMLElement;
  private looksAtGroup = false;

  @Prop() readonly selectable: boolean = false;
  /** stands for everything below it that can be chosen */
  @Prop() readonly selectableGroup: boolean = false;
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  @Prop() readonly value: any = '';
  @Prop({ mutable: true }) checked: Checked = false;
  @Prop() readonly name?: string;
  /** These two follow the branch. */
  @Prop({ mutable: true }) expandable: boolean = false;
  @Prop({ mutable: true }) expanded: boolean = false;
  /** These four come from the tree. */
  @Prop({ mutable: true }) singleSelectable: boolean = false;
  @Prop({ mutable: true }) multiSelectable: boolean = false;
  @Prop({ mutable: true }) autoCollapse: boolean = false;
  @Prop({ mutable: true }) fullWidth: boolean = false;

  @State() private isALink = false;
  @State() private subTree?: HTMLOrvoTreeBranchElement;

  @Event() orvoTreeItemCreated!: EventEmitter<void>;
  @Event() orvoTreeItemSelected!: EventEmitter<{ preventScroll?: boolean } | void>;
  @Event() orvoTreeItemChanged!: EventEmitter<{ checked: Checked }>;

  componentWillLoad(): void {
    this.lookAtContent();
  }

  componentDidLoad(): void {
    this.didInit = true;
    trackElementUsage(this.host);
    this.orvoTreeItemCreated.emit();
    if (this.selectableGroup) this.updateSelectableGroup(false);
  }

  @Watch('checked')
  protected followCheck(checked: Checked, before: Checked): void {
    // Both values are brought to one form first, so a write that means the same state raises no
    // event and touches no other item.
    const state = checkedState(checked);
    if (state === checkedState(before)) return;
    if (this.didInit) this.orvoTreeItemChanged.emit({ checked });
    // A mixed group passes nothing down, or summing up one checked and one unchecked item would
    // overwrite both. The items set here report back to followGroup, whose recount then finds the
    // group already in that state and stops.
    if (this.multiSelectable && this.selectableGroup && state !== 'mixed') {
      for (const item of selectableItems(this.host)) item.checked = state;
    } else if (this.singleSelectable && state === true) {
      // Searches the whole tree, not just this level. The item that loses its check runs this
      // watcher with false, so it reports the change but clears nobody in turn.
      const others = selectableItems(this.host.closest('orvo-tree') ?? this.host).filter((item) => item !== this.host);
      for (const item of others) item.checked = false;
    }
  }

  @Method()
  async setState(state: Partial<TreeState>): Promise<void> {
    // A field left out keeps its value; false does get through, since ?? skips just null and
    // undefined.
    this.singleSelectable = state.singleSelectable ?? this.singleSelectable;
    this.multiSelectable = state.multiSelectable ?? this.multiSelectable;
    this.autoCollapse = state.autoCollapse ?? this.autoCollapse;
    this.fullWidth = state.fullWidth ?? this.fullWidth;
  }

  /** Moves the tab stop and the focus here. Without the flag the focus isn't shown: the user has a pointer in hand. */
  @Method()
  async select(focus = true): Promise<void> {
    this.host.classList.toggle('orvo-tree-item-focus-hidden', !focus);
    this.orvoTreeItemSelected.emit();
  }

  @Method()
  async expand(): Promise<void> {
    await this.subTree?.open();
  }

  @Method()
  async toggleSubTree(): Promise<void> {
    await this.subTree?.toggle();
  }

  /** Who chooses the chosen one again keeps it, and is told so: a list that closes on a choice closes. */
  @Method()
  async toggleCheck(): Promise<void> {
    // Mixed counts as not checked: in a multi-choice tree a group with one of two items chosen
    // goes to true and takes both, and the next toggle clears both.
    const isChecked = checkedState(this.checked) === true;
    if (this.singleSelectable && isChecked) this.orvoTreeItemChanged.emit({ checked: true });
    else this.checked = !isChecked;
  }

  /** Once for a whole group that changes at a stroke. */
  @Listen('orvoTreeItemChanged')
  protected followGroup({ target }: Event): void {
    if (!this.selectableGroup || !this.multiSelectable || target === this.host || this.looksAtGroup) return;
    this.looksAtGroup = true;
    // A microtask runs when the loop that set the items is through: ten items unchecked together
    // give ten events but one recount, which sees them in their final state.
    queueMicrotask(() => {
      this.looksAtGroup = false;
      this.updateSelectableGroup();
    });
  }

  @Listen('orvoTreeBranchCreated')
  @Listen('orvoTreeBranchUpdated')
  @Listen('orvoTreeBranchExpanded')
  @Listen('orvoTreeBranchCollapsed')
  protected followBranch({ target }: Event): void {
    // Events of deeper branches rise through here too; just the branch directly below this item is
    // mirrored.
    if ((target as Element).parentElement === this.host) this.lookAtContent();
  }

  @Listen('keydown')
  protected actOnKey(event: KeyboardEvent): void {
    this.host.classList.remove('orvo-tree-item-focus-hidden');
    const { target } = event;
    const code = event.code || (event.key === ' ' ? 'Space' : event.key); // on-screen keyboards give no code
    const isOwn = target === this.host;
    const isPress = code === 'Enter' || code === 'NumpadEnter' || code === 'Space';
    // Keys that an item below didn't use rise to this one; the nearest item around the target is
    // then not the host.
    const isFromItemBelow = !isOwn && (target as Element).closest('orvo-tree-item') !== this.host;
    // a link or a button inside the label acts for itself
    if (event.ctrlKey || event.altKey || event.metaKey || (!isOwn && !isFromItemBelow)) return;

    // Stopping the event keeps the items above and the tree from acting on the same key.
    const done = (act: () => unknown) => {
      event.preventDefault();
      event.stopPropagation();
      act();
    };
    // On a link that can also be chosen, Enter follows the link and Space falls through to the
    // next case, which toggles the check.
    if (isOwn && this.isALink && isPress && (code !== 'Space' || !this.isSelectable)) {
      done(() => this.link?.click());
    } else if (isOwn && this.isSelectable && isPress) {
      done(() => void this.toggleCheck());
    } else if (this.expandable) {
      const acts = isPress && !this.isSelectable && !this.isALink;
      if (!this.expanded && (code === 'ArrowRight' || acts)) done(() => void this.subTree?.open());
      else if (this.expanded && (code === 'ArrowLeft' || acts)) {
        // ArrowLeft on a leaf does nothing there and rises to the open item above, which takes the
        // focus. Pressed again, now on that item itself, it closes the branch.
        done(() => void (isOwn ? this.subTree?.close() : this.select()));
      }
    }
  }

  private get isSelectable(): boolean {
    return this.selectable || this.selectableGroup;
  }

  private get link(): HTMLAnchorElement | null {
    return this.host.querySelector(':scope > a[href][slot="item"]');
  }

  private lookAtContent(): void {
    const { link } = this;
    this.isALink = !!link;
    if (link) link.tabIndex = -1; // the item has the focus, and passes Enter on
    // Without a branch these fall back to undefined and false. At the first look the branch may
    // not have loaded yet; orvoTreeBranchCreated brings another one.
    this.subTree = this.host.querySelector<HTMLOrvoTreeBranchElement>(':scope > orvo-tree-branch') ?? undefined;
    this.expandable = !!this.subTree?.expandable;
    this.expanded = !!this.subTree?.expanded;
  }

  private updateSelectableGroup(report = true): void {
    const state = stateOfAll(selectableItems(this.host).map((item) => checkedState(item.checked)));
    // When the sum agrees with the mark there is nothing to do, which ends the round after a group
    // has set its own items.
    if (state === checkedState(this.checked)) return;
    this.checked = state;
    if (report) this.orvoTreeItemChanged.emit({ checked: state });
  }

  /** The outermost level keeps no room for an arrow that none of its items has. */
  private removeIndent(): boolean {
    const level = this.host.parentElement;
    return level?.localName === 'orvo-tree' && !level.querySelector('orvo-tree-branch');
  }

  /**
   * Sits on the label row and not around the slot of the branch, so clicks on items below don't
   * run it for this item.
   */
  private readonly press = (event: MouseEvent) => {
    const path = event.composedPath();
    // The button toggles the branch by its own handler; going on could toggle it a second time and
    // leave it as it was.
    if (path.includes(this.expandButton!)) return;
    void this.select(false);
    const isOnMark = path.includes(this.mark!);
    if (this.isALink) {
      // The browser follows the link by itself. What remains is the radio mark, as a checkbox
      // reports through takeMark.
      if (isOnMark && this.singleSelectable) void this.toggleCheck();
    } else if (this.isSelectable) {
      // A click on the checkbox arrives through takeMark as well, so toggling here too would undo
      // it. The radio's own event is stopped in renderMark, which leaves the toggle to this line.
      if (!isOnMark || this.singleSelectable) void this.toggleCheck();
    } else if (this.expandable) void this.toggleSubTree();
  };

  private readonly takeMark = (event: Event) => {
    event.stopPropagation(); // the item reports it
    void this.toggleCheck();
  };

  private get showsMark(): boolean {
    return this.isSelectable && (this.multiSelectable || this.singleSelectable);
  }

  private renderExpandButton() {
    return (
      <orvo-button
        class="orvo-tree-item-expand-button"
        ref={(button) => (this.expandButton = button)}
        iconOnly
        smallHover
        parentIcon="expand-more"
        aria-hidden="true"
        tabindex="-1"
        manualColor
        onClick={() => void this.toggleSubTree()}
      ></orvo-button>
    );
  }

  private renderMark() {
    const state = checkedState(this.checked);
    if (this.multiSelectable) {
      return (
        <orvo-checkbox-icon
          key={this.uniqueID}
          ref={(mark) => (this.mark = mark)}
          class="orvo-tree-item-select-icon"
          role="presentation"
          aria-hidden="true"
          tabindex="-1"
          stopPropagation={false}
          parent={this.selectableGroup}
          value={this.value}
          name={this.name}
          checked={state}
          onOrvoCheckboxChanged={this.takeMark}
        ></orvo-checkbox-icon>
      );
    }
    // Mixed is drawn as checked here. Preventing the default of the mouse press keeps the browser
    // from moving the focus to the mark, and the mark's event ends here because the row does the
    // toggling.
    return (
      <orvo-radio-icon
        ref={(mark) => (this.mark = mark)}
        class="orvo-tree-item-select-icon"
        aria-hidden="true"
        value={this.value}
        checked={state !== false}
        focusable={false}
        onMouseDown={(event) => event.preventDefault()}
        onOrvoSelect={(event) => event.stopPropagation()}
      ></orvo-radio-icon>
    );
  }

  render() {
    const { expandable, isSelectable } = this;
    // Set by the tree's mode alone, so an item that can't be chosen still gets the class in a tree
    // that lets choose.
    const isInSelectableTree = this.singleSelectable || this.multiSelectable;
    return (
      <Host
        role="treeitem"
        aria-expanded={expandable ? String(this.expanded) : null}
        aria-checked={isSelectable ? String(checkedState(this.checked)) : null}
        class={{
          'orvo-tree-item-expandable': expandable,
          'orvo-tree-item-expanded': expandable && this.expanded,
          'orvo-tree-item-selectable': isSelectable,
          'orvo-selectable-tree': isInSelectableTree,
          'orvo-tree-item-link': this.isALink,
          'orvo-tree-item-remove-indent': this.removeIndent(),
          'orvo-tree-item-full-width': this.fullWidth,
        }}
      >
        <div class="row">
          {expandable && isSelectable && this.renderExpandButton()}
          <div class={{ content: true, 'orvo-tree-action-content': expandable || isSelectable }} onClick={this.press}>
            {expandable && !isSelectable && this.renderExpandButton()}
            <div class="orvo-tree-item-content">
              {this.showsMark && this.renderMark()}
              <slot name="icon"></slot>
              <slot name="item" onSlotchange={() => this.lookAtContent()}></slot>
              <slot></slot>
              {this.isALink && (
                <span class="orvo-tree-item-a11y-label">{text('TREE.LINK_INDICATOR.message', '(link)')}</span>
              )}
            </div>
          </div>
        </div>
        <slot name="branch" onSlotchange={() => this.lookAtContent()}></slot>
      </Host>
    );
  }
}
