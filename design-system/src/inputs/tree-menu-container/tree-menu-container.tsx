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
import { KeyCode } from '../../foundation/key-codes';
import { type MenuOption, highlightPieces } from '../../foundation/menu-option';
import { text } from '../../foundation/translation';
import type { Checked } from '../checkbox-icon/checked';
import { type TreeOption, createTreeList, filterTree } from './tree-options';

/* eslint-disable @typescript-eslint/no-explicit-any -- values are whatever pages choose */

type Item = HTMLOrvoTreeItemElement;
type Select = HTMLElement & { isSingleSelectListBox(): Promise<boolean> };

/** More items than these are drawn as the user comes to them. */
const firstItems = 60;

const countAll = (option: TreeOption): number => option.children.reduce((sum, child) => sum + countAll(child), 1);

/** The tree that the user sees in an open select, with its search field and OK button. */
@Component({ tag: 'orvo-tree-menu-container', styleUrl: 'tree-menu-container.css', scoped: true })
export class OrvoTreeMenuContainer {
  @Element() private readonly host!: HTMLOrvoTreeMenuContainerElement;
  private popoverParent?: HTMLOrvoInteractivePopoverElement | null;
  /** By value, so that a search, which draws only part of the tree, loses nothing. */
  private readonly checked = new Set<any>();
  private nearEnd?: IntersectionObserver;

  @Prop() readonly items: MenuOption[] = [];
  @Prop() readonly selectable: boolean = false;
  @Prop() readonly multiple: boolean = false;
  @Prop() readonly filterable: boolean = false;
  /** shows the search field for more options than these */
  @Prop() readonly filterAt: number = 20;
  /** options with others below them can be chosen too */
  @Prop() readonly parentSelectable: boolean = false;
  @Prop() readonly searchPlaceholder: string = '';
  /** The dialog around it has the buttons. */
  @Prop() readonly inDialog: boolean = false;
  @Prop() readonly emptyLabel?: string;
  @Prop() readonly okString?: string;
  /** the select that opened it */
  @Prop() readonly selectRef?: Select;

  @State() private filterValue = '';
  @State() private drawnItems = firstItems;

  @Event() orvoDismiss!: EventEmitter<{ value: any; originalEvent: Event }>;

  componentWillLoad(): void {
    this.takeItems();
  }

  componentDidLoad(): void {
    trackElementUsage(this.host);
    this.popoverParent = this.host.closest('orvo-interactive-popover');
    setTimeout(() => this.showChosen(), 100);
  }

  componentDidRender(): void {
    if (this.filterValue) void this.tree?.setExpandedOnChildren();
    this.watchEnd();
  }

  disconnectedCallback(): void {
    this.nearEnd?.disconnect();
  }

  @Watch('items')
  protected takeItems(): void {
    this.checked.clear();
    for (const { selected, value } of this.items) if (selected) this.checked.add(value);
  }

  /** What is chosen: one value, or a list in the order of the options. */
  @Method()
  async getChecked(): Promise<any> {
    const parents = new Set(this.items.map(({ parent }) => parent).filter(Boolean));
    const isGroup = ({ id, value }: MenuOption) => this.multiple && (parents.has(id) || parents.has(value));
    const values = this.items
      .filter((item) => this.checked.has(item.value) && !isGroup(item))
      .map(({ value }) => value);
    return this.multiple ? values : values[0];
  }

  @Method()
  async handleOkClick(originalEvent: Event): Promise<void> {
    this.orvoDismiss.emit({ value: await this.getChecked(), originalEvent });
  }

  /** Focuses the first choice, or the first item. */
  @Method()
  async focusCurrent(isShown = true): Promise<void> {
    const chosen = isShown ? this.host.querySelector<Item>('[aria-checked="true"], [aria-checked="mixed"]') : null;
    await (chosen ?? this.host.querySelector('orvo-tree-item'))?.select(isShown);
  }

  @Listen('orvoTreeItemChanged')
  protected takeChoice(event: CustomEvent<{ checked: Checked }>): void {
    const item = event.target as Item;
    const isChecked = String(event.detail.checked) === 'true';
    if (item.selectableGroup) return; // what lies below it reports itself
    if (this.multiple) {
      if (isChecked) this.checked.add(item.value);
      else this.checked.delete(item.value);
    } else if (isChecked) this.orvoDismiss.emit({ value: item.value, originalEvent: event });
  }

  /** From a plain list beside its field, Tab leads back there. */
  @Listen('keydown')
  protected leaveByTab(event: KeyboardEvent): void {
    const isPlain = !this.multiple && !this.hasSearch && !this.inDialog;
    if (event.keyCode !== KeyCode.TAB || !isPlain || !this.selectRef) return;
    event.preventDefault();
    void this.leaveToSelect(this.selectRef);
  }

  private async leaveToSelect(select: Select): Promise<void> {
    if (!(await select.isSingleSelectListBox())) return;
    await this.popoverParent?.dismiss();
    select.focus();
  }

  private get tree(): HTMLOrvoTreeElement | null {
    return this.host.querySelector('orvo-tree');
  }

  private get hasSearch(): boolean {
    return this.filterable || this.items.length > this.filterAt;
  }

  private showChosen(): void {
    const { tree } = this;
    const chosen = tree?.querySelector('[aria-checked="true"]');
    if (!tree || !chosen) return;
    const isBelow = chosen.getBoundingClientRect().top > tree.getBoundingClientRect().top + tree.clientHeight;
    if (isBelow) chosen.scrollIntoView({ block: 'center' });
  }

  private watchEnd(): void {
    this.nearEnd?.disconnect();
    const end = this.host.querySelector('.end');
    if (!end) return;
    this.nearEnd ??= new IntersectionObserver(
      (entries) => entries.some(({ isIntersecting }) => isIntersecting) && (this.drawnItems += firstItems),
      { rootMargin: '400px' },
    );
    this.nearEnd.observe(end);
  }

  private readonly actInSearch = (event: KeyboardEvent) => {
    const isTab = event.keyCode === KeyCode.TAB && !event.shiftKey;
    if (event.keyCode !== KeyCode.DOWN && !isTab) return;
    event.preventDefault();
    this.host.querySelector<Item>('orvo-tree-item[tabindex="0"]')?.focus();
  };

  /** The button that clears the search goes with the text: the focus then belongs in the field. */
  private readonly keepSearchFocus = ({ relatedTarget }: FocusEvent) => {
    const button = relatedTarget as Element | null;
    const searchbar = this.host.querySelector('orvo-searchbar');
    if (button?.localName === 'orvo-button' && searchbar?.contains(button)) void searchbar.setFocus();
  };

  private renderSearch() {
    const isPlainMenu = !this.selectable && !this.multiple && !!this.host.closest('.orvo-menu');
    return [
      <orvo-searchbar
        class={{ searchbar: true, 'tree-search': true, 'orvo-menu-non-selectable': isPlainMenu }}
        inputAriaLabel={text('SELECT.SEARCH_ARIA_LABEL.message', 'Search in the list of options below')}
        height="large"
        isBorderless
        debounce={100}
        placeholder={this.searchPlaceholder || undefined}
        onOrvoChange={(event) => {
          event.stopPropagation();
          this.filterValue = event.detail.value;
        }}
        onKeyUp={(event) => event.stopPropagation()}
        onKeyDown={this.actInSearch}
      ></orvo-searchbar>,
      <orvo-divider direction="horizontal" hasMargin={false}></orvo-divider>,
    ];
  }

  private generateLabel(label: string) {
    const pieces = highlightPieces(label, this.filterValue);
    return pieces ? [pieces[0], <b>{pieces[1]}</b>, pieces[2]] : label;
  }

  private generateTree(nodes: TreeOption[], depth = 0) {
    return nodes.map((option, place) => {
      const isParent = option.children.length > 0;
      const name = option.attributes?.['data-automation'];
      return (
        <orvo-tree-item
          key={option.key}
          value={option.value}
          checked={this.checked.has(option.value)}
          tabindex={depth === 0 && place === 0 ? '0' : '-1'}
          data-automation={name && `${name}-item`}
          selectable={isParent ? this.parentSelectable && !this.multiple : true}
          selectableGroup={isParent && this.parentSelectable && this.multiple}
          style={{ display: option.hidden && !isParent ? 'none' : '' }}
        >
          {option.icon && <orvo-icon slot="icon" name={option.icon}></orvo-icon>}
          <div slot="item">{this.generateLabel(option.label)}</div>
          {isParent && (
            <orvo-tree-branch slot="branch" expandable>
              {this.generateTree(option.children, depth + 1)}
            </orvo-tree-branch>
          )}
        </orvo-tree-item>
      );
    });
  }

  private renderTree() {
    const all = createTreeList(this.items);
    const roots = this.filterValue ? filterTree(all, this.filterValue) : all;
    if (!roots.length) {
      const label = this.emptyLabel ?? text('SELECT.NO_OPTIONS_STRING.message', 'No options found.');
      return <div class="empty-label">{label}</div>;
    }
    let count = 0;
    const drawn = roots.filter((root) => {
      const isNear = count < this.drawnItems;
      count += countAll(root);
      return isNear;
    });
    return [this.generateTree(drawn), drawn.length < roots.length && <div class="end"></div>];
  }

  render() {
    return (
      <Host tabindex="-1">
        {this.hasSearch && this.renderSearch()}
        <orvo-tree
          class="orvo-select-tree"
          aria-label={this.selectRef?.getAttribute('aria-label')?.split(':')[0]}
          singleSelectable={this.selectable}
          multiSelectable={this.multiple && !this.selectable}
          fullWidth
          onFocusout={this.keepSearchFocus}
        >
          {this.renderTree()}
        </orvo-tree>
        {this.multiple &&
          !this.inDialog && [
            <orvo-divider hasMargin={false}></orvo-divider>,
            <div class="orvo-select-footer">
              <orvo-button
                data-automation="orvo-menu-container-button-ok"
                aria-label={this.okString}
                emphasis="low"
                size="medium"
                onClick={(event) => void this.handleOkClick(event)}
              >
                {this.okString}
              </orvo-button>
            </div>,
          ]}
      </Host>
    );
  }
}
