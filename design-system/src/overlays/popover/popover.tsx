/*
 * Shows slotted content as a dialog beside a trigger, or over the whole window when that is
 * narrow. Opening collects undo steps, computes a place and only then marks the popover as
 * presented; with a trigger beside it, the place is then kept up to date. Escape, the way back, a
 * tap outside and the public method all end in one synchronous dismissal, which runs the undo
 * steps backwards between its two events. Placement is asynchronous, so the code checks after each
 * wait whether the popover was closed in the meantime.
 */
import { type Middleware, autoUpdate, computePosition, flip, limitShift, offset, shift } from '@floating-ui/dom';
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
import { joinFrameworkOverlays } from '../../foundation/framework-overlays';
import { KeyCode } from '../../foundation/key-codes';
import { openerName } from '../../foundation/opener-name';
import { type OverlayDismissal, countOverlaysBeneath, waitForOverlayEvent } from '../../foundation/overlay-controller';
import { type OverlayTrap, createOverlayTrap } from '../../foundation/overlay-focus';
import { keepUsable, makeRestInert, moveToBody } from '../../foundation/overlay-surroundings';
import { text } from '../../foundation/translation';
import { type PopoverPlacement, getFallbackPositions } from './popover-positions';

/**
 * Scoped, not shadow: the component's own markup stays in the light DOM, where queries on the host
 * find the panel and the header slot.
 */
@Component({ tag: 'orvo-popover', styleUrl: 'popover.css', scoped: true })
export class OrvoPopover {
  @Element() el!: HTMLOrvoPopoverElement;

  @Prop() position: PopoverPlacement = 'bottom';
  @Prop() positionStrategy: 'absolute' | 'fixed' = 'absolute';
  /** Pixels between the trigger and the popover; less than 0 overlaps the trigger. */
  @Prop() offset = 8;
  /** Goes on looking for a side with room while the page scrolls. */
  @Prop() keepInView = false;
  /** Windows up to this width show the popover in full. */
  @Prop() fullScreenBreakpoint = 380;
  @Prop() disableFullScreenOnBreakpoint = false;
  @Prop() type = 'standard';
  /** The trigger when `present` is called without one. */
  @Prop() targetSource?: HTMLElement;
  @Prop() indexModifier = 0;
  @Prop() overlayIndex?: number;
  @Prop() padding?: string;
  @Prop() fixedHeight?: string;
  @Prop() headerTitle?: string;
  @Prop() headerSubtitle?: string;
  @Prop() headerAvatarSrc?: string;
  @Prop() headerAvatarInitials?: string;
  @Prop() headerAvatarColor?: string;
  @Prop() initialFocusSelector?: string;
  @Prop() disableInitialFocus = false;
  /**
   * Set by announce and cleared by close. No watcher acts on it, so writing it from outside
   * doesn't run the steps of present.
   */
  @Prop({ mutable: true }) presented = false;

  @Event() orvoPopoverWillPresent!: EventEmitter<void>;
  @Event() orvoPopoverDidPresent!: EventEmitter<HTMLElement | undefined>;
  @Event() orvoPopoverWillDismiss!: EventEmitter<OverlayDismissal>;
  @Event() orvoPopoverDidDismiss!: EventEmitter<OverlayDismissal>;

  @State() fullScreen = false;
  @State() overlays = 0;
  @State() label?: string;
  @State() hasHeaderSlot = false;

  private readonly headerId = uniqueId('orvo-popover-header');
  /**
   * The placement the next computation starts from. It differs from the wished position after a
   * flip, until close or a change of text resets it.
   */
  private currentPosition!: PopoverPlacement;
  private fallbackPositions: PopoverPlacement[] = [];
  /**
   * Kept after closing, so that the focus trap can still ask where the focus should return.
   */
  private trigger?: HTMLElement;
  /** From the call of `present` on, while `presented` still waits for the first placement. */
  private opening = false;
  /**
   * On the clock of performance.now, which event time stamps share, so the two can be compared.
   */
  private openedAt = 0;
  private stopUpdates?: () => void;
  /**
   * What the current opening changed around the popover, in the order it was done; close empties
   * it from the end.
   */
  private readonly undo: (() => void)[] = [];
  /**
   * True while the host is being moved within the document, which also fires the disconnect
   * callback.
   */
  private moving = false;
  private trap?: OverlayTrap;
  private readonly textChanges = new MutationObserver(() => void this.followContent());

  /**
   * Runs again after each move in the document. Observing the same element twice replaces the
   * earlier registration, so changes aren't handled double.
   */
  connectedCallback() {
    this.textChanges.observe(this.el, { characterData: true, subtree: true });
  }

  /**
   * A real removal cleans up without dismissal events. A move to or from the body must not, or
   * going full screen would close the popover at once.
   */
  disconnectedCallback() {
    if (this.moving) return;
    this.textChanges.disconnect();
    this.close();
  }

  /**
   * A watcher doesn't run for the initial value, so the position is handled here by hand. The
   * header slot is looked up once, among direct children only.
   */
  componentWillLoad() {
    this.handlePosition();
    this.hasHeaderSlot = !!this.el.querySelector(':scope > [slot="header"]');
  }

  /**
   * The panel exists only after the first render. The options come from a function, so they are
   * read from the current properties at each call, and the trigger may be another one at each
   * opening.
   */
  componentDidLoad() {
    trackElementUsage(this.el);
    this.trap = createOverlayTrap(this.el.querySelector<HTMLElement>('.popover-panel')!, () => ({
      initialFocusSelector: this.initialFocusSelector,
      disableInitialFocus: this.disableInitialFocus,
      returnTo: () => this.trigger,
    }));
  }

  /**
   * An unknown position throws before either field is changed.
   */
  @Watch('position')
  protected handlePosition(): void {
    this.fallbackPositions = getFallbackPositions(this.position);
    this.currentPosition = this.position;
  }

  @Method()
  async present(trigger?: HTMLElement): Promise<void> {
    // A second call during the first placement is ignored as well, together with its trigger.
    if (this.presented || this.opening) return;
    this.opening = true;
    this.openedAt = performance.now();
    // Decided once per opening, and the limit is included: with the default, a window 380 wide is
    // covered and one 381 wide is not. A later resize doesn't switch the form.
    this.fullScreen = !this.disableFullScreenOnBreakpoint && innerWidth <= this.fullScreenBreakpoint;
    this.orvoPopoverWillPresent.emit();
    this.trigger = trigger ?? this.targetSource;
    this.overlays = countOverlaysBeneath(this.el);
    // Once label is set, the attribute on the host is the component's own and must be renewed, as
    // the next opening may have another trigger.
    if (this.label || !this.el.hasAttribute('aria-label')) this.label = openerName(this.trigger); // else the page named it
    this.undo.push(keepUsable(this.el), joinFrameworkOverlays(this.el));
    this.el.classList.toggle('orvo-popover-fullscreen', this.fullScreen); // it is measured before it is drawn again
    if (this.fullScreen) this.coverPage();
    // Must come before the placement, since an element that isn't displayed has no size to
    // measure.
    this.el.style.display = 'flex';
    await this.autoUpdatePopover();
    // Still false if the popover was dismissed during the placement; a trap activated then would
    // hold the focus in a hidden panel.
    if (this.presented) this.trap?.activate();
  }

  /** Always reports, also when there was nothing to close. */
  @Method()
  async dismiss(data?: unknown, role?: string): Promise<void> {
    this.dismissNow(data, role);
  }

  @Method()
  onWillPresent(): Promise<void> {
    return waitForOverlayEvent(this.el, 'orvoPopoverWillPresent');
  }

  @Method()
  onDidPresent(): Promise<HTMLElement | undefined> {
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

  /**
   * The first event goes out while the popover is still open, the second after everything is
   * undone. Nothing is awaited, so callers find it closed on return.
   */
  private dismissNow(data?: unknown, role?: string, tapped?: Element | null): void {
    this.orvoPopoverWillDismiss.emit({ data, role });
    this.close(tapped);
    this.orvoPopoverDidDismiss.emit({ data, role });
  }

  /**
   * Can be called repeatedly: splice empties the undo list, so a second call reverts nothing
   * twice. Clearing opening as well makes a placement still under way drop its result.
   */
  private close(tapped?: Element | null): void {
    this.stopUpdates?.();
    this.stopUpdates = undefined;
    this.currentPosition = this.position;
    this.opening = this.presented = false;
    // Backwards, as later steps build on earlier ones, and before the trap is released, so that
    // the trigger is no longer inert when the focus goes back to it.
    for (const undo of this.undo.splice(0).reverse()) undo();
    this.trap?.release(tapped);
    this.el.style.transform = '';
    this.el.style.display = 'none';
  }

  /** A page's own layers would cut off what should fill the window. */
  private coverPage(): void {
    // The flag is up only during the move itself, because the browser calls the disconnect
    // callback within it. Moving back needs the same cover.
    const move = (run: () => void) => {
      this.moving = true;
      run();
      this.moving = false;
    };
    move(() => {
      const moveBack = moveToBody(this.el);
      this.undo.push(() => move(moveBack));
    });
    // Pushed after the move and so undone before it: the rest of the page becomes usable first,
    // then the popover returns to its place.
    this.undo.push(makeRestInert(this.el));
  }

  /**
   * In full screen or without a trigger there is nothing to align to, so the popover is announced
   * at once. Otherwise the first placement may flip sides and announces it, and only then do the
   * continuous updates start.
   */
  private async autoUpdatePopover(): Promise<void> {
    const { trigger } = this;
    if (this.fullScreen || !trigger) {
      this.announce();
      return;
    }
    await this.updatePopover(trigger, this.getMiddleware(true), true);
    if (!this.presented) return; // dismissed meanwhile
    // close knows only the latest subscription, so an earlier one has to end before it is
    // replaced.
    this.stopUpdates?.();
    // Without keepInView these updates don't flip, so the popover stays on its chosen side while
    // the page scrolls.
    this.stopUpdates = autoUpdate(trigger, this.el, () => {
      void this.updatePopover(trigger, this.getMiddleware(false), false);
    });
  }

  private async updatePopover(reference: Element, middleware: Middleware[], announce: boolean): Promise<void> {
    const { x, y, placement } = await computePosition(reference, this.el, {
      placement: this.currentPosition,
      middleware,
      strategy: this.positionStrategy,
    });
    // The result arrives later; if the popover was closed by then, it must neither be styled nor
    // announced.
    if (!this.opening && !this.presented) return;
    Object.assign(this.el.style, { left: `${Math.round(x)}px`, top: `${Math.round(y)}px` });
    this.currentPosition = placement; // what turned to the other side stays there
    if (announce) this.announce();
  }

  /**
   * The state changes before the event, so a listener already sees the popover as presented. Full
   * screen sends no element along.
   */
  private announce(): void {
    this.opening = false;
    this.presented = true;
    this.orvoPopoverDidPresent.emit(this.fullScreen ? undefined : this.el);
  }

  /**
   * If the page can't scroll, only the visible window counts as room; otherwise places further
   * down the document do too, as the user can scroll there. With a visible height of 844, a body
   * 700 high gives the viewport and one 2000 high the document.
   */
  private getMiddleware(initial: boolean): Middleware[] {
    const scrollLocked = getComputedStyle(document.body).overflowY === 'hidden';
    const shortPage = document.body.scrollHeight < (visualViewport?.height ?? innerHeight);
    const fits = scrollLocked || shortPage;
    const { fallbackPositions: fallbackPlacements, keepInView } = this;
    // The offset comes first, so that flip and shift test the coordinates including the gap. The
    // shift keeps 8 pixels from the edge, and its limiter stops it before the popover loses touch
    // with the trigger.
    return [
      offset(this.offset),
      ...(initial || keepInView ? [flip({ fallbackPlacements, rootBoundary: fits ? 'viewport' : 'document' })] : []),
      shift({
        crossAxis: true,
        padding: 8,
        limiter: limitShift(),
        rootBoundary: fits || keepInView ? 'viewport' : 'document',
      }),
    ];
  }

  /**
   * Longer or shorter text may fit another side, so the search starts again from the wished
   * position, with flipping allowed. It isn't announced, as the popover was open already.
   */
  private async followContent(): Promise<void> {
    if (!this.presented || this.fullScreen) return;
    this.handlePosition();
    await this.updatePopover(this.trigger ?? this.el, this.getMiddleware(true), false);
  }

  /**
   * Listens on the host, so Escape counts only while the focus is inside the popover.
   */
  @Listen('keydown')
  protected handleKeydown(event: KeyboardEvent): void {
    if (event.keyCode !== KeyCode.ESCAPE || !this.presented) return;
    event.stopPropagation(); // what lies beneath stays open
    this.dismissNow();
  }

  @Listen('popstate', { target: 'window' })
  protected handlePopState(): void {
    // The check matters because dismissNow reports even when nothing is open, and this event
    // reaches every popover on the page.
    if (this.presented) this.dismissNow();
  }

  /**
   * A finger on plain text gives no click in some browsers, so the pointer counts as well. On the trigger only the
   * click does: the page may close the popover with it, and must not find it closed already and open it again.
   */
  @Listen('pointerup', { target: 'document' })
  @Listen('click', { target: 'document' })
  protected handleActionOutside(event: Event): void {
    // A click stamped 1000 that calls present at 1003 reaches the document later, still stamped
    // 1000, and is ignored as 1000 <= 1003.
    if (!this.presented || event.timeStamp <= this.openedAt) return; // the click that opened it is still on its way
    const path = event.composedPath();
    // After a tap elsewhere pointerup closes the popover, and the click that follows finds it no
    // longer presented. The tapped element goes on to the trap, which decides about the focus.
    if (path.includes(this.el) || (event.type === 'pointerup' && this.trigger && path.includes(this.trigger))) return;
    this.dismissNow(undefined, undefined, event.target as Element);
  }

  /**
   * The close button appears only in full screen, where no page is left beside the popover to tap
   * on. The id sits on the text block, which names the dialog.
   */
  private header() {
    const { headerAvatarSrc, headerAvatarInitials } = this;
    const close = text('NAVIGATION.CLOSE_BUTTON_TEXT.message', 'Close');
    return (
      <div class="popover-header">
        {this.fullScreen && (
          <orvo-button
            class="popover-header-close-btn"
            emphasis="low"
            iconOnly
            parentIcon="close"
            aria-label={close}
            tooltipText={close}
            onClick={() => this.dismissNow()}
          ></orvo-button>
        )}
        {(headerAvatarSrc || headerAvatarInitials) && (
          <orvo-avatar
            class="popover-header-avatar"
            size="s"
            src={headerAvatarSrc}
            initials={headerAvatarInitials}
            color={this.headerAvatarColor}
          ></orvo-avatar>
        )}
        <div class="popover-header-text" id={this.headerId}>
          <div class="popover-header-title">
            <slot name="header">{this.headerTitle}</slot>
          </div>
          {this.headerSubtitle && <div class="popover-header-subtitle">{this.headerSubtitle}</div>}
        </div>
      </div>
    );
  }

  render() {
    const { fullScreen, fixedHeight } = this;
    const classes = {
      [`orvo-popover-${this.type}`]: true,
      [`orvo-popover-position-${this.positionStrategy}`]: true,
      [`orvo-padding-${this.padding ?? (fullScreen ? 'large' : 'small')}`]: true,
      [`orvo-popover-fixed-${fixedHeight}-height`]: !!fixedHeight,
      'orvo-popover-fullscreen': fullScreen,
    };
    // The dialog gets its name either from the visible title or from the label, not both. Full
    // screen draws the header even without a title, for its close button.
    const hasTitle = this.hasHeaderSlot || !!this.headerTitle;
    return (
      <Host
        role="dialog"
        tabindex="-1"
        data-automation="orvo-popover-content"
        aria-label={hasTitle ? undefined : this.label}
        aria-labelledby={hasTitle ? this.headerId : undefined}
        class={classes}
        style={{ zIndex: String(20000 + this.overlays + this.indexModifier) }}
      >
        <div class="popover-panel" tabindex="-1">
          {(hasTitle || fullScreen) && this.header()}
          <div class="popover-slot-wrapper">
            <slot></slot>
          </div>
        </div>
      </Host>
    );
  }
}
