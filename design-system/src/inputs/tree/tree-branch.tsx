/*
 * Keeps the open state of the items nested in an item and draws them as a group. open() and
 * close() change the state and raise an event, while a plain write to expanded raises none; either
 * way the watcher copies the value to the item directly above. The events rise through the DOM,
 * where that item reads the branch again and the tree closes siblings or moves its tab stop.
 */
import { Component, Element, Event, type EventEmitter, Host, Method, Prop, Watch, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';

/** The items below an item of a tree. */
@Component({ tag: 'orvo-tree-branch', styleUrl: 'tree-branch.css', shadow: true })
export class OrvoTreeBranch {
  @Element() private readonly host!: HTMLOrvoTreeBranchElement;

  @Prop() readonly expandable: boolean = false;
  @Prop({ mutable: true }) expanded: boolean = false;

  @Event() orvoTreeBranchCreated!: EventEmitter<void>;
  @Event() orvoTreeBranchUpdated!: EventEmitter<void>;
  @Event() orvoTreeBranchExpanded!: EventEmitter<void>;
  @Event() orvoTreeBranchCollapsed!: EventEmitter<void>;

  componentDidLoad(): void {
    trackElementUsage(this.host);
    this.orvoTreeBranchCreated.emit();
  }

  @Watch('expandable')
  protected reportUpdate(): void {
    this.orvoTreeBranchUpdated.emit();
  }

  /** Also when it changes without an event, the item above has to say whether it is open. */
  @Watch('expanded')
  protected tellItem(): void {
    const item = this.host.parentElement;
    if (item?.localName === 'orvo-tree-item') (item as HTMLOrvoTreeItemElement).expanded = this.expanded;
  }

  @Method()
  async toggle(): Promise<void> {
    await (this.expanded ? this.close() : this.open());
  }

  @Method()
  async open(): Promise<void> {
    if (this.expanded) return;
    // Set before the event goes out, because the item above reads expanded while handling it.
    this.expanded = true;
    this.orvoTreeBranchExpanded.emit();
  }

  @Method()
  async close(): Promise<void> {
    if (!this.expanded) return;
    this.expanded = false;
    this.orvoTreeBranchCollapsed.emit();
  }

  /** Opens or closes everything below at once, without an event for each. */
  @Method()
  async setExpandOnChildren(expanded = true, includeItself = false): Promise<void> {
    for (const branch of this.host.querySelectorAll('orvo-tree-branch')) {
      // A branch that isn't expandable shows its items whatever expanded says, so it is left
      // alone.
      if (branch.expandable) branch.expanded = expanded;
    }
    if (includeItself) this.expanded = expanded;
  }

  render() {
    // The aria-hidden that follows from this also steers the keys: visibleItems skips what lies
    // below a branch that has it.
    const isClosed = this.expandable && !this.expanded;
    return (
      <Host role="group" class={{ 'orvo-tree-branch-collapsed': isClosed }} aria-hidden={isClosed ? 'true' : null}>
        <slot></slot>
      </Host>
    );
  }
}
