import { Component, Element, Host, Listen, Method, Prop, State, Watch, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { safeAttributes } from '../../foundation/safe-markup';
import { focusEntry, headerOf, neighbour, takeTabStop } from './tab-stop';

/** Opening takes a moment; what is hidden can't take the focus. */
const openingMilliseconds = 100;
const groups = 'orvo-nav-item-group';

/**
 * Entries of the navigation menu, under a header that opens and closes them unless this is the root. Up and down move
 * within one list, left closes a group, right opens it.
 */
@Component({ tag: 'orvo-nav-item-group', styleUrl: 'nav-item-group.css', scoped: true })
export class OrvoNavItemGroup {
  @Element() host!: HTMLOrvoNavItemGroupElement;

  /** "root" for the outermost; the others find out by themselves. */
  @Prop() level?: string;
  @Prop() header = '';
  /** Markup shown instead of the header. */
  @Prop() htmlHeader = '';
  /** Put on the header. */
  @Prop() htmlAttributes: Record<string, string> = {};
  @Prop() focusable = false;
  @Prop() badgeValue?: string;
  @Prop() hasBadge = false;
  /** Stays open when the selection is cleared. */
  @Prop() maintainOpen = false;
  @Prop() expandAll = false;
  @Prop() initialExpand = false;
  @Prop({ mutable: true }) expand = false;
  @Prop() compactMode = false;
  @Prop({ mutable: true }) selected = false;
  /** Without it the surroundings decide. */
  @Prop() isDark?: boolean;
  /** A line above a root group */
  @Prop() hasDivider?: boolean;

  @State() dark = false;

  componentWillLoad() {
    if (this.initialExpand || this.expandAll) this.expand = true;
  }

  componentWillRender() {
    this.dark = this.isDark ?? this.surroundingsAreDark();
  }

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  private get ownLevel(): string {
    if (this.level) return this.level;
    const outer = this.host.parentElement?.closest(groups);
    return !outer || outer.level === 'root' ? 'L1' : 'L2';
  }

  private get isRoot(): boolean {
    return this.level === 'root';
  }

  private surroundingsAreDark(): boolean {
    const said = this.host.parentElement?.dataset['dark'];
    if (said === 'true' || said === 'false') return said === 'true';
    return this.isRoot && !!this.host.closest('orvo-side-nav')?.hasAttribute('dark');
  }

  private get groupsInside(): HTMLOrvoNavItemGroupElement[] {
    return Array.from(this.host.querySelectorAll(groups));
  }

  private get itemsInside(): HTMLOrvoNavItemElement[] {
    return Array.from(this.host.querySelectorAll('orvo-nav-item'));
  }

  /** The root tells all the others, once. */
  @Watch('expandAll')
  protected async followExpandAll(expand: boolean): Promise<void> {
    if (this.isRoot) await this.expandOrCollapse(expand);
  }

  /** A branch with the selected entry stays open. */
  @Method()
  async expandOrCollapse(expand: boolean, moveTabStop = true): Promise<void> {
    if (!this.isRoot) {
      this.expand = expand || this.itemsInside.some((item) => item.selected && !item.groupItem);
      if (!this.expand && moveTabStop) moveTabStop = !this.rescueTabStop();
    }
    for (const group of this.groupsInside) {
      if (group.parentElement?.closest(groups) === this.host) await group.expandOrCollapse(expand, moveTabStop);
    }
  }

  /** Tab couldn't reach the menu any more if the one item that it reaches were hidden. */
  private rescueTabStop(): boolean {
    const header = headerOf(this.host);
    const hidden = this.itemsInside.some((item) => item !== header && item.focusable);
    if (header && hidden) takeTabStop(header);
    return hidden;
  }

  @Method()
  async deselect(): Promise<void> {
    this.selected = false;
    if (!this.isRoot && !this.maintainOpen) this.setExpanded(false);
    for (const item of this.itemsInside) item.selected = false;
    for (const group of this.groupsInside) {
      if (group.parentElement?.closest(groups) === this.host) await group.deselect();
    }
  }

  @Method()
  async setExpand(expand: boolean): Promise<void> {
    this.setExpanded(expand);
  }

  private setExpanded(expand: boolean): void {
    this.expand = expand;
    if (!expand) this.rescueTabStop();
  }

  /** The selected entry is seen. */
  @Listen('orvoNavItemChange')
  protected showSelected(event: Event): void {
    const item = event.target as HTMLOrvoNavItemElement;
    if (!this.isRoot && item.selected && item !== headerOf(this.host)) this.expand = true;
  }

  @Listen('focus')
  protected passFocus(): void {
    focusEntry(this.host);
  }

  @Listen('keydown')
  protected moveByKey(event: KeyboardEvent): void {
    if (!/^Arrow(Up|Down|Left|Right)$/.test(event.key)) return;
    event.preventDefault();
    const item = event.target as HTMLOrvoNavItemElement;
    if (item.localName !== 'orvo-nav-item' || item.closest(groups) !== this.host) return;
    const isHeader = item === headerOf(this.host);
    if (event.key === 'ArrowUp' || event.key === 'ArrowDown') {
      focusEntry(neighbour(isHeader ? this.host : item, event.key === 'ArrowUp' ? -1 : 1));
    } else if (event.key === 'ArrowLeft') {
      this.leave(isHeader ? this.host.parentElement?.closest(groups) : this.host);
    } else if (isHeader) {
      this.enter();
    }
  }

  private leave(group: HTMLOrvoNavItemGroupElement | null | undefined): void {
    if (!group || group.level === 'root') return;
    focusEntry(group);
    void group.setExpand(false);
  }

  private enter(): void {
    this.expand = true;
    setTimeout(() => focusEntry(this.host.querySelector('.orvo-group-list')?.firstElementChild), openingMilliseconds);
  }

  private headerItem() {
    return (
      <orvo-nav-item
        {...safeAttributes(this.htmlAttributes)}
        focusable={this.focusable}
        badgeValue={this.badgeValue}
        isDark={this.dark}
        value={this.header}
        htmlValue={this.htmlHeader}
        accordion
        expand={this.expand}
        level={this.ownLevel}
        selected={this.selected}
        maintainOpen={this.maintainOpen}
        groupItem
        compactMode={this.compactMode}
        onClick={() => this.setExpanded(!this.expand)}
      ></orvo-nav-item>
    );
  }

  render() {
    const level = this.ownLevel;
    const data = { 'data-level': level, 'data-dark': String(this.dark) };
    const listClasses = {
      'orvo-group-list': true,
      'orvo-accordion-group': level === 'L1',
      'orvo-accordion-group-l3': level === 'L2',
    };
    return (
      <Host {...data} role={this.isRoot ? 'menubar' : 'none'} tabindex="-1">
        <div class={{ 'orvo-group-container': true, 'orvo-hide': !this.expand, 'orvo-dark': this.dark }}>
          {this.isRoot
            ? this.hasDivider && <orvo-divider nav-item="" bg={this.dark ? 'dark' : 'light'}></orvo-divider>
            : this.headerItem()}
          <div
            {...data}
            class={listClasses}
            role={this.isRoot ? 'none' : 'group'}
            aria-label={this.header || undefined}
          >
            <slot></slot>
          </div>
        </div>
      </Host>
    );
  }
}
