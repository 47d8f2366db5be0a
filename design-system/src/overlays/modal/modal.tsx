/*
 * Shows content in a box over the page, either slotted in by the page or attached from a
 * component. The shared overlay functions run presenting and dismissing and emit the four
 * lifecycle events; the modal listens to its own events, and lifecycle() then shows or hides the
 * box, drives the ModalLayer and passes the event on to the content. Backdrop taps, Escape and the
 * browser's way back all end in dismiss(). The layer is created after the first render, because it
 * needs the rendered box.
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
import { trackElementUsage } from '../../foundation/element-usage';
import { wrapFocusOnTab } from '../../foundation/focus';
import { takeAriaLabel } from '../../foundation/host-attributes';
import { KeyCode } from '../../foundation/key-codes';
import { ModalLayer } from '../../foundation/modal-layer';
import type { AnimationBuilder, RunningAnimation } from '../../foundation/overlay-animation';
import { type FrameworkDelegate, attachContent, contentReady, detachContent } from '../../foundation/overlay-content';
import {
  BACKDROP_ROLE,
  type Overlay,
  type OverlayDismissal,
  countOverlaysBeneath,
  dismissOverlay,
  forwardToContent,
  isTopmost,
  modalViewEventMap,
  presentOnce,
  presentOverlay,
  waitForOverlayEvent,
} from '../../foundation/overlay-controller';
import { modalEnterAnimation, modalLeaveAnimation } from './modal-animation';

@Component({ tag: 'orvo-modal', styleUrl: 'modal.css', scoped: true })
export class OrvoModal implements Overlay {
  @Element() el!: HTMLOrvoModalElement;

  /** Tells several modals of a page apart. */
  @Prop({ reflect: true }) name?: string;
  @Prop() component?: string | HTMLElement;
  @Prop() componentProps?: Record<string, unknown>;
  @Prop() delegate?: FrameworkDelegate;
  @Prop() isFullScreen = false;
  @Prop() hasDefaultSize = true;
  /** "s", "xl" or any CSS margin. */
  @Prop() margin = 'xl';
  /** Header and footer stay while the content scrolls. */
  @Prop() autoScroll = false;
  /** The content scrolls by itself. */
  @Prop() noFullscreenScroll = false;
  /**
   * When false the backdrop is still rendered, just told not to be visible, so backdropDismiss
   * keeps its meaning.
   */
  @Prop() showBackdrop = true;
  @Prop() backdropDismiss = true;
  /**
   * Escape closes the modal only if both this and dismissOnEsc are true.
   */
  @Prop() keyboardClose = true;
  @Prop() dismissOnEsc = true;
  @Prop() dismissOnPopstate = false;
  @Prop() animated = true;
  @Prop() enterAnimation?: AnimationBuilder;
  @Prop() leaveAnimation?: AnimationBuilder;
  @Prop() trapFocus = false;
  /** Tab goes round between the first and the last, given by id or as elements. */
  @Prop() firstElementId?: string;
  @Prop() lastElementId?: string;
  @Prop() firstChildElement?: HTMLElement;
  @Prop() lastChildElement?: HTMLElement;
  @Prop() initialFocusSelector?: string;
  @Prop() disableInitialFocus = false;
  /** Stays where it is declared instead of moving to the body while it is open. */
  @Prop() disableAppend = false;
  /** The page behind stays usable. */
  @Prop() disableInert = false;
  /**
   * Added to the z-index on top of the number of overlays beneath, to lift or lower this modal
   * among others.
   */
  @Prop() indexModifier = 0;
  @Prop() overlayIndex = 0;
  @Prop({ mutable: true }) presented = false;

  @Event({ eventName: 'orvoModalWillPresent' }) willPresent!: EventEmitter<void>;
  @Event({ eventName: 'orvoModalDidPresent' }) didPresent!: EventEmitter<void>;
  @Event({ eventName: 'orvoModalWillDismiss' }) willDismiss!: EventEmitter<OverlayDismissal>;
  @Event({ eventName: 'orvoModalDidDismiss' }) didDismiss!: EventEmitter<OverlayDismissal>;
  /**
   * Comes after orvoModalDidPresent, and not at all if the modal was dismissed while still
   * entering.
   */
  @Event() orvoModalAnimationEnter!: EventEmitter<void>;

  /** From the start of the enter animation to the end of the leave animation. */
  @State() shown = false;
  @State() overlays = 0;
  @State() label?: string;

  animation?: RunningAnimation;

  /**
   * Where the event given to present() came from, handed to the layer as the opener; undefined
   * when there was no event.
   */
  private target?: Element | null;
  /**
   * What attachContent returned: the receiver of the forwarded lifecycle events, and what
   * dismiss() detaches again.
   */
  private content?: HTMLElement;
  private layer?: ModalLayer;
  private endLabelWatch?: () => void;

  connectedCallback() {
    // The label goes to the inner element with the dialog role. Moving the modal disconnects and
    // reconnects it, so the watch is ended and begun anew each time.
    this.endLabelWatch = takeAriaLabel(this.el, (label) => (this.label = label));
  }

  disconnectedCallback() {
    this.endLabelWatch?.();
    // A move disconnects and reconnects within the same task, so by the time the microtask runs
    // isConnected is true again and the layer is kept.
    queueMicrotask(() => !this.el.isConnected && this.layer?.release()); // not when it only moves
  }

  componentDidLoad() {
    trackElementUsage(this.el);
    // The options are a function, so the layer reads the props and the opener as they are when it
    // asks, not as they were at load.
    this.layer = new ModalLayer(this.el, this.wrapper!, () => ({
      disableAppend: this.disableAppend || !this.isSlottedModal,
      disableInert: this.disableInert,
      trapFocus: this.wantsTrap,
      initialFocusSelector: this.initialFocusSelector,
      disableInitialFocus: this.disableInitialFocus,
      opener: this.target,
    }));
  }

  @Method()
  present(event?: Event): Promise<void> {
    return presentOnce(this, async () => {
      this.target = event?.target as Element | undefined;
      const { wrapper } = this;
      if (!wrapper) throw new Error('container is undefined');
      const props = { ...this.componentProps, modal: this.el };
      // With no component the slot's own wrapper is the content, which is how slotted content
      // comes to hear the forwarded events.
      const component = this.component ?? wrapper.querySelector<HTMLElement>('.modal-slot-wrapper')!;
      this.content = await attachContent(this.delegate, wrapper, component, [], props);
      // Waited for before the animation starts, so the box doesn't fade in around content that
      // isn't ready.
      await contentReady(this.content);
      await presentOverlay(this, modalEnterAnimation);
      // The modal may have been dismissed during the enter animation; then this event would be
      // untrue.
      if (this.presented) this.orvoModalAnimationEnter.emit();
    });
  }

  @Method()
  async dismiss(data?: unknown, role?: string): Promise<boolean> {
    // Read once before anything is awaited, so that dismissOverlay and the detaching below act on
    // the same answer.
    const declared = this.isSlottedModal;
    const dismissed = await dismissOverlay(this, data, role, modalLeaveAnimation, undefined, declared);
    // Slotted content belongs to the page and is left alone. Nothing is detached either if the
    // dismissal didn't go through.
    if (dismissed && !declared) await detachContent(this.delegate, this.content);
    return dismissed;
  }

  @Method()
  onWillPresent(): Promise<void> {
    return waitForOverlayEvent(this.el, 'orvoModalWillPresent');
  }

  @Method()
  onDidPresent(): Promise<void> {
    return waitForOverlayEvent(this.el, 'orvoModalDidPresent');
  }

  @Method()
  onWillDismiss(): Promise<OverlayDismissal> {
    return waitForOverlayEvent(this.el, 'orvoModalWillDismiss');
  }

  @Method()
  onDidDismiss(): Promise<OverlayDismissal> {
    return waitForOverlayEvent(this.el, 'orvoModalDidDismiss');
  }

  private get wrapper(): HTMLElement | null {
    return this.el.querySelector('.modal-wrapper');
  }

  /** A page declared it around its own content: it stays in the page once dismissed. */
  private get isSlottedModal(): boolean {
    // Passing an element as component still counts as slotted; a tag name doesn't, and neither do
    // componentProps, even an empty object.
    return (
      !this.wrapper?.querySelector('.modal-page') &&
      !this.el.classList.contains('orvo-overlay-controller') &&
      typeof this.component !== 'string' &&
      !this.componentProps
    );
  }

  private get first(): HTMLElement | null | undefined {
    // An element wins over an id. The id is looked up on each use, so it may name something
    // rendered after the modal opened.
    return this.firstChildElement ?? (this.firstElementId ? document.getElementById(this.firstElementId) : undefined);
  }

  private get last(): HTMLElement | null | undefined {
    return this.lastChildElement ?? (this.lastElementId ? document.getElementById(this.lastElementId) : undefined);
  }

  /**
   * One end is enough to ask the layer for a trap, but the wrapping in onKeyDown needs both ends
   * to be found.
   */
  private get wantsTrap(): boolean {
    const { firstElementId, lastElementId, firstChildElement, lastChildElement } = this;
    return this.trapFocus || !!(firstElementId || lastElementId || firstChildElement || lastChildElement);
  }

  @Watch('firstChildElement')
  @Watch('lastChildElement')
  protected trapLate(): void {
    // For a page that sets the elements after opening. Before that nothing needs doing, as the
    // layer asks wantsTrap through its options.
    if (this.presented && this.wantsTrap) this.layer?.startTrap();
  }

  @Listen('orvoModalWillPresent')
  @Listen('orvoModalDidPresent')
  @Listen('orvoModalWillDismiss')
  @Listen('orvoModalDidDismiss')
  protected lifecycle(event: CustomEvent): void {
    if (event.target !== this.el) return; // of a modal inside
    if (event.type === 'orvoModalWillPresent') {
      // Counted afresh at each opening, since the z-index depends on what is open now: with two
      // beneath and no modifier it is 20002.
      this.overlays = countOverlaysBeneath(this.el);
      this.shown = true;
      this.layer?.enter();
    } else if (event.type === 'orvoModalWillDismiss') {
      // Let go as the dismissal begins; leave() has to wait until the animation is over and the
      // box is hidden.
      this.layer?.release();
    } else if (event.type === 'orvoModalDidDismiss') {
      this.shown = false;
      this.layer?.leave();
    }
    // Comes last, so the content hears of a change after the modal's own state has been updated.
    forwardToContent(event, this.content, modalViewEventMap);
  }

  @Listen('orvoBackdropTap')
  protected onBackdropTap(event: CustomEvent): void {
    // A modal inside another would otherwise close the outer one too, as the tap bubbles up to it.
    event.stopPropagation();
    // The role travels in the dismissal events, so a page can tell a tap beside the modal from
    // other ways of closing.
    void this.dismiss(undefined, BACKDROP_ROLE);
  }

  @Listen('popstate', { target: 'window' })
  protected popstateListener(): void {
    if (this.presented && this.dismissOnPopstate) void this.dismiss();
  }

  /** On the body too: the element that had the focus may have gone. */
  @Listen('keydown')
  @Listen('keydown', { target: 'body' })
  protected onKeyDown(event: KeyboardEvent): void {
    // A control inside that has used the key itself can prevent its default, and the modal then
    // stays open.
    if (!this.presented || event.defaultPrevented) return;
    // Keys from inside count, and keys on the body only for the topmost overlay. With two modals
    // open and the focus lost, Escape thus closes just the upper one.
    if (!this.el.contains(event.target as Node) && (event.target !== document.body || !isTopmost(this.el))) return;
    if (event.keyCode === KeyCode.ESCAPE) {
      event.stopPropagation(); // what lies beneath stays open
      // The key has been stopped above even if this declines it, so Escape never closes an overlay
      // beneath instead.
      if (this.keyboardClose && this.dismissOnEsc) void this.dismiss();
    } else if (this.first && this.last) {
      void wrapFocusOnTab(event, this.first, this.last, event.shiftKey);
    }
  }

  render() {
    // "s" and "xl" become a class such as modal-wrapper-xl-margin and leave the inline margin
    // empty; another value, say "16px", goes into the inline style and gets no class.
    const named = this.margin === 's' || this.margin === 'xl';
    const classes = {
      'orvo-modal-hidden': !this.shown,
      'orvo-modal-full-screen': this.isFullScreen,
      'orvo-modal-max-height': this.isFullScreen,
      'orvo-modal-auto-scroll': this.autoScroll,
      'orvo-modal-disable-fullscreen-autoscroll': this.noFullscreenScroll,
    };
    const wrapperClasses = {
      'modal-wrapper': true,
      'modal-wrapper-default-size': this.hasDefaultSize,
      [`modal-wrapper-${this.margin}-margin`]: named,
    };
    // The backdrop exists only while the modal is shown, but the box and its slots are always
    // rendered, because the layer and present() need the wrapper before the first opening.
    return (
      <Host class={classes} style={{ zIndex: String(20000 + this.overlays + this.indexModifier) }}>
        {this.shown && <orvo-backdrop visible={this.showBackdrop} tappable={this.backdropDismiss}></orvo-backdrop>}
        <div
          class={wrapperClasses}
          style={{ margin: named ? '' : this.margin }}
          tabindex="-1"
          role="dialog"
          aria-modal="true"
          aria-label={this.label}
        >
          <slot name="modal-header"></slot>
          <div class="modal-slot-wrapper">
            <slot></slot>
          </div>
          <slot name="modal-footer"></slot>
        </div>
      </Host>
    );
  }
}
