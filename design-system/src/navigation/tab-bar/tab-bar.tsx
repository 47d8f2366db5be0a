import {
  Component,
  Element,
  Event,
  type EventEmitter,
  Host,
  Listen,
  Method,
  Prop,
  Watch,
  forceUpdate,
  h,
} from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { placeAfterKey, setTabStop } from '../../foundation/roving-focus';
import { moveUnderline, type TabDirection } from './underline';

export interface SelectedTab {
  identifier: string | undefined;
}

/** A row of tabs, of which one is active. Tab reaches that one, the arrow keys the others. */
@Component({ tag: 'orvo-tab-bar', styleUrl: 'tab-bar.css', shadow: true })
export class OrvoTabBar {
  @Element() host!: HTMLOrvoTabBarElement;

  /** A line under the tabs */
  @Prop() hasDivider = false;
  /** The tabs share the full width. */
  @Prop() isStretched = false;
  @Prop() align: 'left' | 'center' | 'right' = 'left';
  /** "leading" puts a tab's icon before its label. */
  @Prop() iconPosition: 'leading' | 'top' = 'leading';
  @Prop() direction: TabDirection = 'horizontal';
  /** What lies under the bar is scrolled: the bar stands out by a shadow. */
  @Prop() isScrolled = false;

  @Event() orvoTabSelected!: EventEmitter<SelectedTab>;

  /** The active tab, or the one that the line moves to. */
  private chosen?: HTMLOrvoTabElement;
  private callOffMove?: () => void;

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  disconnectedCallback() {
    this.callOffMove?.();
    if (this.chosen) this.activate(this.chosen);
  }

  private get tabs(): HTMLOrvoTabElement[] {
    return Array.from(this.host.querySelectorAll('orvo-tab'));
  }

  @Method()
  async selectTab(index: number): Promise<void> {
    const tab = this.tabs[index] as HTMLOrvoTabElement | undefined;
    if (tab) this.choose(tab);
  }

  @Method()
  async forceRender(): Promise<void> {
    forceUpdate(this);
  }

  @Listen('orvoSelectTab')
  protected chooseByUser(event: Event): void {
    this.choose(event.target as HTMLOrvoTabElement);
  }

  private choose(tab: HTMLOrvoTabElement): void {
    if (tab === this.chosen) return;
    this.callOffMove?.();
    const previous = this.tabs.find((other) => other.isActive && other !== tab);
    this.chosen = tab;
    this.showWhole(tab);
    this.orvoTabSelected.emit({ identifier: tab.identifier });
    this.callOffMove = moveUnderline(tab, previous, () => this.activate(tab), this.direction);
    this.updateTabStop();
  }

  private activate(tab: HTMLOrvoTabElement): void {
    for (const other of this.tabs) other.isActive = other === tab;
  }

  /** Pages also mark the active tab themselves, at the start or later. */
  @Listen('orvoTabStated')
  protected followPage(event: Event): void {
    const tab = event.target as HTMLOrvoTabElement;
    tab.classList.toggle('orvo-vertical', this.direction === 'vertical');
    if (tab.isActive && tab !== this.chosen) {
      this.callOffMove?.();
      this.chosen = tab;
      this.activate(tab);
    }
    this.updateTabStop();
  }

  @Watch('direction')
  protected turnTabs(): void {
    for (const tab of this.tabs) tab.classList.toggle('orvo-vertical', this.direction === 'vertical');
  }

  private updateTabStop(): void {
    const { tabs } = this;
    setTabStop(tabs, this.chosen && tabs.includes(this.chosen) ? this.chosen : tabs[0]);
  }

  /** Who comes back to the bar starts at the active tab again. */
  @Listen('focusout')
  protected leave(event: FocusEvent): void {
    if (!this.host.contains(event.relatedTarget as Node | null)) this.updateTabStop();
  }

  @Listen('keydown')
  protected moveByKey(event: KeyboardEvent): void {
    const { tabs } = this;
    const place = tabs.indexOf(event.target as HTMLOrvoTabElement);
    const next = place < 0 ? undefined : placeAfterKey(event, place, tabs.length, { wrap: true, axis: this.direction });
    if (next === undefined) return;
    event.preventDefault();
    tabs[next].focus();
  }

  /** Only the bar scrolls, never the page. */
  private showWhole(tab: HTMLElement): void {
    const [bar, box] = [this.host.getBoundingClientRect(), tab.getBoundingClientRect()];
    const beyond = Math.min(0, box.left - bar.left) + Math.max(0, box.right - bar.right);
    if (beyond) this.host.scrollBy({ left: beyond, behavior: 'smooth' });
  }

  render() {
    const classes = {
      [`orvo-tabs-${this.align}`]: true,
      [`orvo-tabs-${this.direction}`]: true,
      'orvo-tabs-icon-top': this.iconPosition === 'top',
      'orvo-has-divider': this.hasDivider,
      'orvo-stretched': this.isStretched,
      'orvo-scrolled': this.isScrolled,
    };
    return (
      <Host role="tablist" aria-orientation={this.direction} class={classes}>
        <slot onSlotchange={() => this.updateTabStop()}></slot>
      </Host>
    );
  }
}
