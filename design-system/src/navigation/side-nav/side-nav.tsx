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
import { getFirstAndLastFocusable, moveFocusTo } from '../../foundation/focus';
import { getPresentedOverlays } from '../../foundation/overlay-controller';
import { text } from '../../foundation/translation';
import { storedState, storeState } from './stored-state';

export interface NavigationState {
  state: boolean;
  /** The open navigation pushes the page aside. */
  isPushstate: boolean;
  event?: null;
}

/** Who opened the navigation by keyboard pressed the key not longer ago. */
const keyMilliseconds = 400;

/**
 * A page with a navigation at its left: it pushes the page aside in a wide window and lies over it in a narrow one.
 * The `orvo-nav-menu` inside goes into the navigation, all else is the page.
 */
@Component({ tag: 'orvo-side-nav', styleUrl: 'side-nav.css', scoped: true })
export class OrvoSideNav {
  @Element() host!: HTMLOrvoSideNavElement;

  @Prop() isDark = false;
  /** The user keeps the navigation open. */
  @Prop({ mutable: true }) isPinned = false;
  /** Null: as the user left it. */
  @Prop() startOpen: boolean | null = null;
  /** A row with controls above the menu */
  @Prop() hasNavHeader = true;
  /** Whether the navigation pushes the page follows the pin, also in a wide window. */
  @Prop() manualVisualState = false;
  @Prop() hidePin = false;
  /** Window width in pixels from which the navigation pushes the page. */
  @Prop() windowSmallTrigger = 1366;
  /** Changes as the user opens and closes the navigation. */
  @Prop({ mutable: true }) isOpen = false;

  @Event({ eventName: 'drawerStateChanged' }) drawerStateChanged!: EventEmitter<NavigationState>;
  @Event() orvoClosedViaKeyboard!: EventEmitter<void>;

  @State() isPush = false;
  @State() isScrolled = false;

  private lastKeyAt = -Infinity;
  private openedByKey = false;
  private openedByPointer = false;
  private isInitialised = false;
  private hadFocus = false;
  private drawer?: HTMLOrvoDrawerElement;

  componentWillLoad() {
    for (const menu of this.host.querySelectorAll(':scope > orvo-nav-menu:not([slot])')) menu.slot = 'navigation';
    this.isPush = this.computePush();
    this.setAndEmitState(this.isPush && (this.startOpen ?? storedState() ?? true));
  }

  componentDidLoad() {
    trackElementUsage(this.host);
    this.passColors();
    const items = Array.from(this.host.querySelectorAll('orvo-nav-item'));
    if (items.length && !items.some((item) => item.focusable)) items[0].focusable = true;
    const scroller = this.menu?.querySelector('.orvo-menus-container');
    scroller?.addEventListener('scroll', () => {
      this.isScrolled = scroller.scrollTop !== 0 && !this.host.querySelector('orvo-tab-bar');
    });
    for (const element of this.host.querySelectorAll('orvo-tab-bar, orvo-tab, orvo-button')) {
      void (element as HTMLOrvoButtonElement).forceRender?.();
    }
    this.isInitialised = true;
  }

  private get menu(): HTMLOrvoNavMenuElement | null {
    return this.host.querySelector('orvo-nav-menu');
  }

  @Watch('isDark')
  protected passColors(): void {
    if (this.menu) this.menu.isDark = this.isDark;
  }

  private computePush(): boolean {
    return matchMedia(`(min-width: ${this.windowSmallTrigger}px)`).matches;
  }

  private setAndEmitState(open: boolean): void {
    this.isOpen = open;
    this.drawerStateChanged.emit({ state: this.isOpen, isPushstate: this.isPush });
  }

  /** Opens the navigation when it is closed, and closes it when it is open. */
  @Method()
  async toggle(): Promise<void> {
    await this.drawer?.triggerDrawer();
  }

  @Listen('orvoNavMenuButtonSelected')
  protected toggleByButton(): void {
    void this.toggle();
  }

  @Listen('resize', { target: 'window', passive: true })
  protected async setDrawerStateOnResize(): Promise<void> {
    this.isPush = this.computePush();
    const open = await this.drawer?.isDrawerOpen();
    if (open === undefined || open === this.isOpen) return;
    storeState(open);
    this.drawerStateChanged.emit({ state: open, event: null, isPushstate: this.isPush });
  }

  private isOwn(event: CustomEvent): boolean {
    return event.target === this.drawer;
  }

  /** Asked when it begins to open: a slow phone takes its time to arrive. A pin opens it anew around the focus. */
  private readonly handleWillOpen = (event: CustomEvent) => {
    if (!this.isOwn(event)) return;
    const isInside = !!this.drawer?.contains(document.activeElement);
    this.openedByKey = !isInside && performance.now() - this.lastKeyAt < keyMilliseconds;
  };

  private readonly handleDidOpen = (event: CustomEvent) => {
    if (!this.isOwn(event)) return;
    storeState(true);
    this.setAndEmitState(true);
    if (this.openedByKey) void moveFocusTo(this.getFirstFocusableElement());
    else if (this.isInitialised) {
      this.openedByPointer = true;
      // with the button that was pressed the focus has gone, too: no key would arrive here
      if (!this.host.contains(document.activeElement)) this.drawer?.focus();
    }
  };

  private readonly handleWillClose = (event: CustomEvent) => {
    if (this.isOwn(event)) this.hadFocus = !!this.drawer?.contains(document.activeElement);
  };

  private readonly handleDidClose = (event: CustomEvent) => {
    if (!this.isOwn(event)) return;
    this.openedByPointer = false;
    storeState(false);
    this.setAndEmitState(false);
    if (!this.hadFocus) return;
    // the button that opens the navigation is only drawn now
    setTimeout(() => {
      if (!this.isOpen) void moveFocusTo(this.host.querySelector<HTMLElement>('#nav-menu-button'));
    }, 50);
  };

  private getFirstFocusableElement(): HTMLElement | undefined {
    return this.drawer && getFirstAndLastFocusable(this.drawer).first;
  }

  @Listen('keydown')
  protected async onKeyDown(event: KeyboardEvent): Promise<void> {
    if (event.key === 'Enter' || event.key === ' ') this.lastKeyAt = performance.now();
    if (event.key === 'Tab' && this.openedByPointer) {
      this.openedByPointer = false;
      if (!this.drawer?.contains(event.target as Node)) await moveFocusTo(this.getFirstFocusableElement(), event);
      return;
    }
    const isHeldOpen = this.isPush && (!this.manualVisualState || this.isPinned);
    if (event.key !== 'Escape' || !this.isOpen || isHeldOpen || getPresentedOverlays(document).length) return;
    await this.drawer?.close();
    this.orvoClosedViaKeyboard.emit();
  }

  private header() {
    const close = text('NAVIGATION.CLOSE_NAVIGATION.message', 'Close Menu');
    const pin = this.isPinned
      ? text('NAVIGATION.UNPIN_NAVIGATION.message', 'Unpin')
      : text('NAVIGATION.PIN_NAVIGATION.message', 'Pin');
    return (
      <div class={{ 'orvo-side-nav-header': true, 'orvo-header-shadow': this.isScrolled }}>
        <orvo-button
          class="orvo-side-nav-close"
          emphasis="low"
          iconOnly
          parentIcon="close"
          aria-label={close}
          tooltipText={close}
          onClick={() => void this.drawer?.close()}
        ></orvo-button>
        {this.manualVisualState && this.isPush && !this.hidePin && (
          <orvo-button
            class="orvo-side-nav-pin"
            emphasis="low"
            iconOnly
            parentIcon={this.isPinned ? 'unpin' : 'pin'}
            aria-label={pin}
            tooltipText={pin}
            onClick={() => (this.isPinned = !this.isPinned)}
          ></orvo-button>
        )}
      </div>
    );
  }

  private get visualState() {
    if (!this.manualVisualState) return 'responsive';
    return this.isPush && this.isPinned ? 'push' : 'overlay';
  }

  render() {
    return (
      <Host dark={this.isDark}>
        <orvo-drawer-container class="orvo-side-nav-container">
          <div slot="base-main-content" class="orvo-side-nav-page">
            <slot></slot>
          </div>
          <orvo-drawer
            class={{ 'orvo-side-nav-drawer': true, 'orvo-dark': this.isDark }}
            role="navigation"
            tabindex="-1"
            aria-label={text('NAVIGATION.ARIA_LABEL.message', 'Side Menu')}
            isOpen={this.isOpen}
            visualState={this.visualState}
            pushBreakpoint={this.windowSmallTrigger}
            ref={(element) => (this.drawer = element)}
            onOrvoDrawerWillOpen={this.handleWillOpen}
            onOrvoDrawerDidOpen={this.handleDidOpen}
            onOrvoDrawerWillClose={this.handleWillClose}
            onOrvoDrawerDidClose={this.handleDidClose}
          >
            <div class="orvo-side-nav-content">
              {this.hasNavHeader && this.header()}
              <slot name="navigation"></slot>
            </div>
          </orvo-drawer>
        </orvo-drawer-container>
      </Host>
    );
  }
}
