/*
 * Shows a text beside a target while the pointer rests on it, the keyboard focuses it or a finger
 * stays on it. attach finds the target and adds listeners, which set flags and start timers; these
 * lead through show to present, which opens and places the popover. Leaving, pressing, Escape and
 * the removal of the target lead to dismiss. detach undoes attach whenever the element leaves the
 * page or its target changes. Variables of the module let one tooltip know of the others.
 */
import { Component, Element, Event, type EventEmitter, Host, Method, Prop, State, Watch, h } from '@stencil/core';
import { isTouchDevice } from '../../foundation/device';
import { trackElementUsage } from '../../foundation/element-usage';
import { queryWithDocumentFallback } from '../../foundation/host-attributes';
import { rootFontSizePx } from '../../foundation/library-version';
import { placeTooltip, type TooltipPosition } from './tooltip-placement';

const showDelay = 500;
const hideDelay = 100;
const gapRem = { pointer: 0.125, touch: 2.5 }; // a finger hides what lies close to it
/** Who reads one tooltip and moves on to the next doesn't want to wait again. */
const recently = 500;

/** Shared by all tooltips: whether the next one fades in calmly or at once, and when the last one went. */
let animated = true;
/**
 * -Infinity makes the time since the last one infinite, so the very first tooltip waits the full
 * delay.
 */
let lastDismissed = -Infinity;
/**
 * Goes up in present and down in dismiss, or when present fails; if the two got out of step, later
 * tooltips would take the short delay for good.
 */
let presentedCount = 0;

type Timer = ReturnType<typeof setTimeout>;
type Listeners = [EventTarget, string, (event: Event) => void][];

@Component({ tag: 'orvo-tooltip', styleUrl: 'tooltip.css', scoped: true })
export class OrvoTooltip {
  @Element() host!: HTMLOrvoTooltipElement;

  @Prop() text?: string;
  /** Id of the target. */
  @Prop() for?: string;
  /** The target itself, or a selector of it. */
  @Prop() selector?: string | HTMLElement;
  @Prop() position: TooltipPosition = 'bottom';
  @Prop() hoverOnly = false;
  @Prop() inModal = false;
  @Prop() inOverlay = false;
  @Prop() isDark: boolean | null = null;
  @Prop() touchShowDelay = 500;
  @Prop() touchHideDelay = 1500;
  @Prop() recentlyPresentedDelay = 150;
  @Prop() indexModifier = 0;
  @Prop({ mutable: true }) presented = false;
  @Prop() recentlyPresented = false;

  @Event() orvoTooltipPresented!: EventEmitter<void>;
  @Event() orvoTooltipDismissed!: EventEmitter<void>;

  @State() placedAt?: TooltipPosition;

  private mouseInTarget = false;
  private mouseInContent = false;
  private mousedown = false;
  private showTimer?: Timer;
  private longPressTimer?: Timer;
  private hideTimer?: Timer;
  private target?: HTMLElement | null;
  private content?: HTMLElement;
  private removals?: MutationObserver;
  /**
   * What attach has added, kept with the same function objects because removeEventListener needs
   * them. A filled list also tells that the tooltip is attached.
   */
  private listeners: Listeners = [];
  private savedUserSelect?: [string, string];
  private loaded = false;

  /**
   * The first time, componentDidLoad attaches instead, as the content isn't rendered yet; this
   * serves an element that is put back into the page.
   */
  connectedCallback() {
    if (this.loaded) this.attach();
  }

  disconnectedCallback() {
    this.detach();
  }

  componentDidLoad() {
    trackElementUsage(this.host);
    this.loaded = true;
    requestAnimationFrame(() => this.attach()); // the target may be drawn in the same round
  }

  @Method()
  async present(): Promise<void> {
    const { target, content } = this;
    const menuIsOpen = target?.shadowRoot?.querySelector('.orvo-button-native[aria-expanded="true"]');
    // Each of these makes the call do nothing: already shown, no target, not rendered yet, or a
    // menu of the target is open, be it marked on the target or on the button in its shadow root.
    if (this.presented || !target || !content || menuIsOpen || target.getAttribute('aria-expanded') === 'true') return;
    this.presented = true;
    presentedCount += 1;
    try {
      // A hide still waiting from the last dismiss would otherwise close the popover that opens
      // now.
      clearTimeout(this.hideTimer);
      content.showPopover?.(); // above everything, whatever the page clips or moves
      const touch = isTouchDevice();
      const gap = gapRem[touch ? 'touch' : 'pointer'] * rootFontSizePx;
      // Comes after showPopover, because a closed popover has no box to measure.
      this.placedAt = placeTooltip({ content, target, gap }, this.position);
      this.dismissWhenRemoved(target);
      document.addEventListener('keydown', this.dismissOnEscape);
    } catch (error) {
      console.error(error);
      // Takes back the flag and the count, so that a later call can try again.
      this.presented = false;
      presentedCount -= 1;
    }
  }

  @Method()
  async dismiss(): Promise<boolean> {
    if (!this.presented) return false;
    this.presented = false;
    presentedCount -= 1;
    lastDismissed = performance.now();
    this.removals?.disconnect();
    document.removeEventListener('keydown', this.dismissOnEscape);
    // The popover stays open until the fade is over; presented is already false by then, and a new
    // present cancels this timer.
    this.hideTimer = setTimeout(() => this.content?.isConnected && this.content.hidePopover?.(), 300); // faded by then
    this.orvoTooltipDismissed.emit();
    return true;
  }

  private readonly dismissOnEscape = (event: KeyboardEvent) => {
    if (event.key === 'Escape') void this.dismiss();
  };

  private findTarget(): HTMLElement | null {
    if (this.selector instanceof HTMLElement) return this.selector;
    const selector = this.selector || (this.for && `#${CSS.escape(this.for)}`);
    if (!selector) return null;
    // Pages stay in the document under the one that is shown, each with the same ids.
    const near = this.host.parentElement?.querySelector<HTMLElement>(selector);
    // The surroundings of the host come first; only without a match there does the search widen to
    // its root.
    return near ?? (queryWithDocumentFallback(this.host.getRootNode() as ParentNode, selector) as HTMLElement | null);
  }

  @Watch('for')
  @Watch('selector')
  protected changeTarget(): void {
    // The old listeners go even before the first load, while the new target is looked up only once
    // the content exists.
    this.detach();
    if (this.loaded) this.attach();
  }

  /**
   * Also resets the flags, since no mouseleave or mouseup will come from listeners that are gone,
   * and gives back text selection if a touch was under way.
   */
  private detach(): void {
    for (const timer of [this.showTimer, this.longPressTimer, this.hideTimer]) clearTimeout(timer);
    for (const [target, name, listener] of this.listeners) target.removeEventListener(name, listener);
    this.listeners = [];
    this.restoreUserSelect();
    this.mouseInTarget = this.mouseInContent = this.mousedown = false;
    void this.dismiss();
  }

  private attach(): void {
    // The frame that componentDidLoad waits for may come after the element has left the page or
    // was attached in another way; a second round would double the listeners.
    if (!this.host.isConnected || this.listeners.length) return;
    this.target = this.findTarget();
    const { target, content } = this;
    const on = (to: EventTarget, name: string, listener: (event: Event) => void) => {
      // touchend must not be passive, because longPressEnd may prevent its default.
      to.addEventListener(name, listener, { passive: name === 'touchstart' });
      this.listeners.push([to, name, listener]);
    };
    // The tooltip's own listeners keep it open while the pointer is on it, and leaving it counts
    // like leaving the target.
    if (content) {
      on(content, 'mouseenter', () => (this.mouseInContent = true));
      on(content, 'mouseleave', () => {
        this.mouseInContent = false;
        this.hoverEnd();
      });
    }
    if (!target) return;
    if (isTouchDevice()) {
      on(target, 'touchstart', () => this.longPressStart());
      on(target, 'touchend', (event) => this.longPressEnd(event));
      on(target, 'touchcancel', () => this.longPressEnd()); // the finger scrolls
      on(target, 'focusout', () => this.hoverEnd());
      return;
    }
    on(target, 'mouseenter', (event) => this.hoverStart(event));
    on(target, 'mouseleave', () => this.hoverEnd());
    on(target, 'mousedown', () => this.press());
    if (this.hoverOnly) return;
    on(target, 'focusin', (event) => this.hoverStart(event));
    on(target, 'focusout', () => this.hoverEnd());
  }

  /** Who clicks knows what the button does: no tooltip until the pointer comes back. */
  private press(): void {
    this.mousedown = true;
    clearTimeout(this.showTimer);
    void this.dismiss();
    // Listened for on the window, as the button may be released away from the target.
    addEventListener('mouseup', () => (this.mousedown = false), { once: true });
  }

  private hoverStart(event?: Event): void {
    const byKeyboard = this.target?.matches('.focus-visible') || this.target?.querySelector('.focus-visible');
    // Focus that comes from a click or from code without the focus-visible class shows nothing.
    if (event?.type === 'focusin' && !byKeyboard) return;
    this.mouseInTarget = true;
    if (this.mousedown) return;
    // Another tooltip is shown, or the last one went under 500 ms ago: if it went 200 ms ago, this
    // one waits 150 ms instead of 500, both by default, and fades faster.
    const soon = this.recentlyPresented || presentedCount > 0 || performance.now() - lastDismissed < recently;
    animated = !soon;
    clearTimeout(this.showTimer);
    this.showTimer = setTimeout(() => void this.show(), soon ? this.recentlyPresentedDelay : showDelay);
  }

  private async show(): Promise<void> {
    if (!this.mouseInTarget) return;
    await this.present();
    // present may have declined, so the event depends on the flag and not on the call.
    if (this.presented) this.orvoTooltipPresented.emit();
  }

  private hoverEnd(): void {
    clearTimeout(this.showTimer);
    this.mouseInTarget = false;
    // Leaves 100 ms to cross from target to tooltip or back; the flags are read only afterwards,
    // so an arrival in between keeps it open.
    setTimeout(() => {
      if (!this.mouseInContent && !this.mouseInTarget) void this.dismiss();
    }, hideDelay);
  }

  private longPressStart(): void {
    const { style } = document.body;
    // Saved only once: a second finger would otherwise store the "none" set below as the setting
    // to return to.
    this.savedUserSelect ??= [style.userSelect, style.webkitUserSelect];
    style.userSelect = style.webkitUserSelect = 'none'; // else the press selects text
    clearTimeout(this.longPressTimer);
    this.longPressTimer = setTimeout(() => {
      // Tells longPressEnd that the press was long enough.
      this.longPressTimer = undefined;
      this.mouseInTarget = true;
      void this.show();
    }, this.touchShowDelay);
  }

  private longPressEnd(event?: Event): void {
    // A timer still waiting means a short touch: it is cancelled and the tap goes through. Without
    // one the tooltip was called for, and the click is held back. touchcancel passes no event, so
    // nothing is prevented there.
    if (this.longPressTimer) clearTimeout(this.longPressTimer);
    else if (event?.cancelable) event.preventDefault(); // reading isn't tapping
    this.longPressTimer = undefined;
    this.restoreUserSelect();
    // By default the text stays for 1500 ms after the finger is lifted, plus the 100 ms of
    // hoverEnd.
    setTimeout(() => this.hoverEnd(), this.touchHideDelay);
  }

  private restoreUserSelect(): void {
    if (!this.savedUserSelect) return;
    [document.body.style.userSelect, document.body.style.webkitUserSelect] = this.savedUserSelect;
    this.savedUserSelect = undefined;
  }

  /** Watches the document only while there is something to dismiss. */
  private dismissWhenRemoved(target: Element): void {
    // Asks whether the target is still connected rather than searching the removed nodes, so it
    // also notices when a parent was taken away.
    this.removals = new MutationObserver(() => !target.isConnected && void this.dismiss());
    this.removals.observe(document, { childList: true, subtree: true });
  }

  private stackingOrder(): number {
    // Rises with each overlay shown: two of them and a modifier of 5 give 20008.
    return 20001 + document.querySelectorAll('.orvo-overlay-presented').length + this.indexModifier;
  }

  render() {
    const classes = {
      presented: this.presented,
      'orvo-tooltip-in-overlay': this.inModal || this.inOverlay,
      [`tooltip-${this.placedAt}`]: !!this.placedAt,
      orvo_sys_color_text_highEmphasis_onDark: !!this.isDark,
    };
    const style = {
      '--orvo-tooltip-zIndex': this.presented ? String(this.stackingOrder()) : '',
      '--orvo-tooltip-transition-duration': animated ? '300ms' : '50ms',
    };
    return (
      <Host role="tooltip" aria-hidden="true" tabindex="-1" class={classes} style={style}>
        <div class="tooltip-wrapper">
          <div class="tooltip-content" popover="manual" ref={(element) => (this.content = element)}>
            <div class="tooltip-text">{this.text}</div>
          </div>
        </div>
      </Host>
    );
  }
}
