/*
 * Shows slotted or attached content in a dialog and takes care of the page around it. `present`
 * readies the content and hands over to the overlay controller, whose four events come back to
 * `lifecycle`; there the page is prepared, the focus set and everything released again. Escape,
 * the backdrop, a resize, a request of the content and the loss of the opener all end in
 * `dismiss`. What opening changes in the page is collected as undo functions, which run on
 * dismissal or when the element leaves the document.
 */
import { Component, Element, Event, type EventEmitter, Host, Listen, Method, Prop, State, h } from '@stencil/core';
import { automationName } from '../../foundation/automation-name';
import { cssClassMap } from '../../foundation/class-maps';
import { isTouchDevice } from '../../foundation/device';
import { trackElementUsage } from '../../foundation/element-usage';
import { prepareFocus, wrapFocusOnTab } from '../../foundation/focus';
import { joinFrameworkOverlays } from '../../foundation/framework-overlays';
import { KeyCode } from '../../foundation/key-codes';
import { openerName } from '../../foundation/opener-name';
import type { AnimationBuilder, RunningAnimation } from '../../foundation/overlay-animation';
import { type FrameworkDelegate, attachContent, contentReady, detachContent } from '../../foundation/overlay-content';
import {
  BACKDROP_ROLE,
  type Overlay,
  type OverlayDismissal,
  countOverlaysBeneath,
  dismissOverlay,
  forwardToContent,
  popoverViewEventMap,
  presentOnce,
  presentOverlay,
  waitForOverlayEvent,
} from '../../foundation/overlay-controller';
import { type OverlayTrap, createOverlayTrap } from '../../foundation/overlay-focus';
import { keepUsable, makeRestInert, moveToBody } from '../../foundation/overlay-surroundings';
import { positionSelectPopover } from '../../foundation/popover-placement';
import { dropdownEnterAnimation, interactivePopoverLeaveAnimation } from './dropdown-animation';

/** What menu containers and option lists offer; any of it may be missing. */
type MenuContent = Partial<Element> & {
  filterable?: boolean;
  focusSearch?: () => unknown;
  focusOnChild?: () => unknown;
};

@Component({ tag: 'orvo-interactive-popover', styleUrl: 'interactive-popover.css', scoped: true })
export class OrvoInteractivePopover implements Overlay {
  @Element() el!: HTMLOrvoInteractivePopoverElement;

  /** Tag name or element of the content, for popovers that a controller makes. */
  @Prop({ mutable: true }) component?: string | HTMLElement;
  @Prop() componentProps?: Record<string, unknown>;
  @Prop() contentType: 'menu' | 'select' = 'menu';
  /** What opened the popover: its target gets the focus back. */
  @Prop({ mutable: true }) event?: Event;
  /** The popover opens beside it. */
  @Prop({ mutable: true }) targetSource?: HTMLElement;
  @Prop() enterAnimation?: AnimationBuilder;
  @Prop() leaveAnimation?: AnimationBuilder;
  @Prop() animated?: boolean;
  @Prop() hasBackdrop = true;
  @Prop() fixedHeight: 'none' | 'small' | 'large' = 'none';
  @Prop() maxWidth?: string;
  @Prop() cssClass?: string | string[];
  @Prop() fullScreenBreakpoint = 380;
  @Prop() disableFullScreenOnBreakpoint = false;
  @Prop() keyboardClose = false;
  @Prop() popoverTag = 'orvo-interactive-popover';
  /** With both set, Tab goes round between them. */
  @Prop() firstChildElement?: HTMLElement;
  @Prop() lastChildElement?: HTMLElement;
  @Prop() indexModifier = 0;
  @Prop() overlayIndex = 0;
  @Prop() delegate?: FrameworkDelegate;
  @Prop({ mutable: true }) presented = false;

  @Event({ eventName: 'orvoPopoverWillPresent' }) willPresent!: EventEmitter<void>;
  @Event({ eventName: 'orvoPopoverDidPresent' }) didPresent!: EventEmitter<void>;
  @Event({ eventName: 'orvoPopoverWillDismiss' }) willDismiss!: EventEmitter<OverlayDismissal>;
  @Event({ eventName: 'orvoPopoverDidDismiss' }) didDismiss!: EventEmitter<OverlayDismissal>;

  @State() hasSlot = false;
  @State() fullScreen = false;
  @State() overlays = 0;
  @State() label?: string;

  animation?: RunningAnimation;

  /**
   * The latest detail of `orvoValueChanged`, reported when Escape or the backdrop closes the
   * popover.
   */
  private multiSelectValues?: unknown;
  /**
   * True from a mouse press in the popover until the next key press in it; `leave` reads it.
   */
  private mouseLastClicked = false;
  private content?: HTMLElement;
  private trap?: OverlayTrap;
  private removals?: MutationObserver;
  private readonly undo: (() => void)[] = [];
  /**
   * Kept apart from `undo`, because it runs only after the popover has left, while `undo` runs as
   * soon as it starts to leave.
   */
  private moveBack?: () => void;
  /**
   * Set on opening and looked up again on dismissal, as menus further up may have closed in
   * between.
   */
  private returnTo?: Element;

  connectedCallback() {
    // Appending runs this callback again, but by then the root is the document, so it ends there.
    if (this.el.getRootNode() !== document && this.el.isConnected) document.body.append(this.el);
  }

  disconnectedCallback() {
    this.removals?.disconnect();
    // A move disconnects and connects the element in one go, so only after the running code has
    // finished does `isConnected` tell a move from a removal.
    queueMicrotask(() => {
      if (this.el.isConnected) return; // only moved
      this.releasePage();
      this.trap?.release();
    });
  }

  componentWillRender() {
    // Popovers made by a controller carry this class and get their content attached; the others
    // show what the page put into them.
    this.hasSlot = !this.el.classList.contains('orvo-overlay-controller');
  }

  componentDidLoad() {
    trackElementUsage(this.el);
    const wrapper = this.el.querySelector<HTMLElement>('.popover-wrapper')!;
    // The trap is made once, but `returnTo` is a function, so it gives the opener of the current
    // opening.
    this.trap = createOverlayTrap(wrapper, () => ({
      returnTo: () => this.returnTo,
      disableInitialFocus: this.contentType === 'select', // a select knows better where to start
    }));
  }

  @Method()
  present(event?: Event, targetSource?: HTMLElement): Promise<void> {
    return presentOnce(this, async () => {
      const container = this.contentBox;
      if (!container) throw new Error('container is undefined');
      // Decided anew for each opening, before the content is attached and placed: header, backdrop
      // and placement depend on it.
      this.fullScreen = this.isFullScreenNow();
      await prepareFocus(container);
      if (this.maxWidth) container.style.maxWidth = this.maxWidth;
      // Slotted content is already in its wrapper, so the wrapper itself serves as the content.
      // Without a slot or a component an empty div is attached.
      const component = this.hasSlot ? container.querySelector<HTMLElement>('.popover-slot-wrapper')! : this.component;
      const classes = ['popover-viewport', 'sc-orvo-interactive-popover'];
      this.content = await attachContent(this.delegate, container, component ?? 'div', classes, this.componentProps);
      await contentReady(this.content);
      // What the caller leaves out is kept from before, so `present()` without arguments opens
      // beside the same element again.
      this.event = event ?? this.event;
      this.targetSource = targetSource ?? this.targetSource;
      const enter = this.contentType === 'select' ? positionSelectPopover : dropdownEnterAnimation;
      await presentOverlay(this, enter, this.targetElement);
    });
  }

  @Method()
  async dismiss(data?: unknown, role?: string): Promise<boolean> {
    const leave = interactivePopoverLeaveAnimation;
    const dismissed = await dismissOverlay(this, data, role, leave, this.event as object | undefined, this.hasSlot);
    // Slotted content stays for the next opening. Attached content is taken out only when this
    // call really closed the popover.
    if (dismissed && !this.hasSlot) await detachContent(this.delegate, this.content);
    return dismissed;
  }

  @Method()
  onWillPresent(): Promise<void> {
    return waitForOverlayEvent(this.el, 'orvoPopoverWillPresent');
  }

  @Method()
  onDidPresent(): Promise<void> {
    return waitForOverlayEvent(this.el, 'orvoPopoverDidPresent');
  }

  @Method()
  onWillDismiss(): Promise<OverlayDismissal> {
    return waitForOverlayEvent(this.el, 'orvoPopoverWillDismiss');
  }

  @Method()
  onDidDismiss(): Promise<OverlayDismissal> {
    return waitForOverlayEvent(this.el, 'orvoPopoverDidDismiss');
  }

  @Method()
  async isFullScreen(): Promise<boolean> {
    return this.isFullScreenNow();
  }

  private isFullScreenNow(): boolean {
    // With the default of 380 a window 380px wide gives full screen, one of 381px doesn't.
    return !this.disableFullScreenOnBreakpoint && innerWidth <= this.fullScreenBreakpoint;
  }

  /**
   * The event's target comes first here, since it is what had the user's attention;
   * `targetElement` prefers `targetSource`, which is where the popover is placed.
   */
  private get opener(): Element | undefined {
    return (this.event?.target as Element | null) ?? this.targetSource;
  }

  /** A choice in a sub-menu closes the menus above it, too: the focus goes back to what opened the first of them. */
  private get openerThatStays(): Element | undefined {
    let opener = this.opener;
    // Goes up while the opener lies in a popover that has closed. If a button opened menu A and a
    // row of A opened menu B, a choice that closes both leads from the row to the button; if A is
    // still open, the row is the answer.
    for (let above; (above = opener?.closest('orvo-interactive-popover')) && !above.presented;) {
      opener = (above.event?.target as Element | null) ?? above.targetSource;
    }
    return opener;
  }

  private get targetElement(): HTMLElement | undefined {
    return this.targetSource ?? ((this.event?.target as HTMLElement | null) || undefined);
  }

  private get contentBox(): HTMLElement | null {
    return this.el.querySelector('.popover-content');
  }

  /** The content wants the focus: its props say so, or there are none. */
  private get takesFocus(): boolean {
    return !this.componentProps || !!this.componentProps['focusOnPresent'];
  }

  /**
   * The popover listens to its own events, so the steps around opening and closing run wherever
   * the call came from. Afterwards the event is passed on to the content, unless `leave` says that
   * it needn't hear of it.
   */
  @Listen('orvoPopoverWillPresent')
  @Listen('orvoPopoverDidPresent')
  @Listen('orvoPopoverWillDismiss')
  @Listen('orvoPopoverDidDismiss')
  protected lifecycle(event: CustomEvent): void {
    if (event.target !== this.el) return; // of a popover inside
    if (event.type === 'orvoPopoverWillPresent') this.prepare();
    else if (event.type === 'orvoPopoverDidPresent') this.settle();
    else if (event.type === 'orvoPopoverWillDismiss') {
      this.returnTo = this.openerThatStays;
      // The page can be used again while the popover is still fading out.
      this.releasePage();
    } else if (!this.leave()) return;
    forwardToContent(event, this.content, popoverViewEventMap);
  }

  /**
   * Runs before the popover becomes visible. The order matters: the element is moved first, and
   * the watch on the opener starts last, because moving disconnects the element and
   * `disconnectedCallback` would stop the watch.
   */
  private prepare(): void {
    this.returnTo = this.opener;
    if (this.hasSlot || this.fullScreen) this.moveBack = moveToBody(this.el);
    // Goes into the z-index: with two overlays beneath and no modifier it is 20000 + 2 = 20002.
    this.overlays = countOverlaysBeneath(this.el);
    // The label set by an earlier opening is also an `aria-label` attribute by now, so `label` is
    // checked first and renewed.
    if (this.label || !this.el.hasAttribute('aria-label')) this.label = openerName(this.opener); // else the page named it
    // Ticks of an earlier opening must not be reported by this one.
    this.multiSelectValues = undefined;
    this.undo.push(keepUsable(this.el), joinFrameworkOverlays(this.el));
    this.closeWithOpener();
  }

  private settle(): void {
    // Without full screen or an explicit wish for the focus, the page beside the popover stays
    // usable.
    if (this.fullScreen || this.componentProps?.['focusOnPresent']) this.undo.push(makeRestInert(this.el));
    // An element with a transform becomes the reference for fixed elements inside it, which would
    // put overlays in the content in the wrong place.
    if (this.contentBox) this.contentBox.style.transform = 'none';
    if (this.takesFocus) this.trap?.activate();
    // Menus that belong to a select are left out here.
    if (this.contentType === 'menu' && this.componentProps?.['focusOnPresent'] && !this.componentProps['isSelect']) {
      void this.focusMenu();
    }
  }

  /**
   * Picks the first focus in a menu: the search field if the list can be filtered, otherwise a
   * row, but only after opening by keyboard.
   */
  private async focusMenu(): Promise<void> {
    const container = this.el.querySelector('orvo-menu-container') as MenuContent | null;
    if (container?.filterable) {
      setTimeout(() => void container.focusSearch?.(), 50);
      return;
    }
    // A mouse event has no `keyCode`, so a menu opened with the mouse stops here.
    if (!(this.event as KeyboardEvent | undefined)?.keyCode) return;
    // Resolves to false when the content has no search field, and then the group of rows is tried.
    if (await (this.content as MenuContent | undefined)?.focusSearch?.()) return;
    const group = this.el.querySelector('orvo-select-item-group') as MenuContent | null;
    await group?.focusOnChild?.();
  }

  private releasePage(): void {
    // `splice(0)` empties the list before the functions run, so each runs once even though both
    // dismissal and removal call this.
    for (const undo of this.undo.splice(0)) undo();
    this.removals?.disconnect();
  }

  /** False when the content needn't hear of it: the mouse closed the popover, and takes no focus with it. */
  private leave(): boolean {
    this.moveBack?.();
    this.moveBack = undefined;
    if (this.takesFocus) this.trap?.release();
    // An unset `focusOnPresent` still lets the content hear of it; only an explicit false doesn't.
    return !this.mouseLastClicked && this.componentProps?.['focusOnPresent'] !== false;
  }

  /** Watches the document only while there is something to close. */
  private closeWithOpener(): void {
    // Held for the whole opening, so a later change of `event` or `targetSource` doesn't alter
    // which element is watched.
    const opener = this.opener;
    if (!opener) return;
    this.removals = new MutationObserver(() => {
      if (!opener.isConnected) void this.dismiss(undefined, BACKDROP_ROLE);
    });
    this.removals.observe(document, { childList: true, subtree: true });
  }

  /** The content asks to be closed. */
  @Listen('orvoDismiss')
  protected onDismiss(event: CustomEvent): void {
    // Otherwise a popover further out would take the same request as its own and close, too.
    event.stopPropagation();
    event.preventDefault();
    void this.dismiss(event.detail, 'DISMISS');
  }

  @Listen('orvoBackdropTap')
  protected onBackdropTap(originalEvent: CustomEvent): void {
    originalEvent.stopPropagation();
    const value = this.multiSelectValues;
    // With ticks both calls are made and the first decides: the result holds the values and has no
    // role. Without ticks only the second runs and reports the backdrop.
    if (value) void this.dismiss({ value, originalEvent });
    void this.dismiss({ value: undefined, originalEvent }, BACKDROP_ROLE);
  }

  @Listen('orvoValueChanged')
  protected handleMultiSelectValueChange(event: CustomEvent): void {
    // Each event replaces the value before it, so the content has to send its full choice every
    // time.
    this.multiSelectValues = event.detail;
  }

  /** A finger's window changes its size when the keyboard comes up. */
  @Listen('resize', { target: 'window', passive: true })
  protected handleResize(): void {
    // The position was worked out for the old window size, so the popover closes instead of
    // standing in the wrong place.
    if (this.presented && !isTouchDevice())
      void this.dismiss(undefined, this.targetElement ? undefined : BACKDROP_ROLE);
  }

  @Listen('mousedown', { passive: true })
  protected onMouseDown(): void {
    this.mouseLastClicked = true;
  }

  @Listen('keydown')
  protected keyDownHandler(event: KeyboardEvent): void {
    // Comes before the check below, so that a key pressed while the popover is still opening
    // counts, too.
    this.mouseLastClicked = false;
    if (!this.presented) return;
    if (event.keyCode === KeyCode.ESCAPE) {
      event.stopPropagation(); // what lies beneath stays open
      // The ticks are passed as they are, not wrapped in an object with `value` as the backdrop
      // does; without ticks the data is undefined.
      void this.dismiss(this.multiSelectValues);
      return;
    }
    const { firstChildElement, lastChildElement } = this;
    if (!firstChildElement || !lastChildElement) return;
    // In full screen the header's close button stands before the content, so the round starts
    // there.
    const closeButton = this.el.querySelector<HTMLElement>('orvo-nav-header orvo-button');
    void wrapFocusOnTab(event, closeButton ?? firstChildElement, lastChildElement, event.shiftKey);
  }

  /**
   * Attached content doesn't appear here: `present` puts it into the box from outside the render.
   */
  private contentAndHeader() {
    return (
      <div
        class={{ 'popover-content': true, 'fullscreen-popover': this.fullScreen }}
        data-automation="orvo-popover-content-slotted"
      >
        {this.fullScreen && (
          <orvo-nav-header
            isOverlay
            showMenuButton={false}
            showCloseButton
            onOrvoNavCloseButtonSelected={() => void this.dismiss()}
          ></orvo-nav-header>
        )}
        {this.hasSlot && (
          <div class="popover-slot-wrapper">
            <slot></slot>
          </div>
        )}
      </div>
    );
  }

  render() {
    // Only slotted popovers are hidden by class, because they stay in the page while closed.
    const classes = {
      ...cssClassMap(this.cssClass),
      'orvo-popover-hidden': this.hasSlot && !this.presented,
      'has-slot': this.hasSlot,
      'orvo-popover-fixed-height': this.fixedHeight === 'small',
      'orvo-popover-fixed-large-height': this.fixedHeight === 'large',
      'orvo-popover-fullscreen': this.fullScreen,
    };
    // The backdrop exists only while the popover is open, and not in full screen, where the close
    // button in the header is the way out.
    return (
      <Host
        role="dialog"
        aria-modal="true"
        aria-label={this.label}
        data-automation={automationName(this.targetSource, 'popover')}
        class={classes}
        style={{ zIndex: String(20000 + this.overlays + this.indexModifier) }}
      >
        {this.hasBackdrop && !this.fullScreen && this.presented && (
          <orvo-backdrop class="popover-backdrop" tappable visible={false}></orvo-backdrop>
        )}
        <div class="popover-wrapper" tabindex="-1">
          {this.contentAndHeader()}
        </div>
      </Host>
    );
  }
}
