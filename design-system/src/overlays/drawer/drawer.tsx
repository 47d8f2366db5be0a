/*
 * Opens, closes and re-shapes a drawer, with `trigger` as the shared way for methods, the `isOpen`
 * property and window changes. It announces the movement, lets `move` style the host, records and
 * announces the result, and tells the container how much room to give. `isAnimating` admits one
 * movement at a time. `isOpen` is only a request and is not written back; `_isOpen` holds what is
 * in force and changes when a movement ends. The first layout bypasses `trigger` and so announces
 * no opening.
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
import { getFirstAndLastFocusable, wrapFocusOnTab } from '../../foundation/focus';
import { KeyCode } from '../../foundation/key-codes';
import { watchWidth } from '../../foundation/width-watcher';
import {
  type Breakpoint,
  type DrawerPosition,
  type DrawerState,
  applyDrawerTransition,
  breakpointWidth,
  isHorizontal,
  mainHeaderAround,
} from './drawer-movement';

export interface DrawerEventDetail {
  currentVisualState: DrawerState;
}

/** What moves the content beside a drawer. */
export interface DrawerContentMovement extends DrawerEventDetail {
  open: boolean;
  position: DrawerPosition;
  /** CSS length that the drawer takes away from the content. */
  size: string;
  milliseconds: number;
}

@Component({ tag: 'orvo-drawer', styleUrl: 'drawer.css', shadow: true })
export class OrvoDrawer {
  @Element() el!: HTMLOrvoDrawerElement;

  @Prop() isOpen = false;
  @Prop() position: DrawerPosition = 'left';
  /** 300px at the sides, else 100%. */
  @Prop({ mutable: true }) width?: string;
  /** 300px at the top and bottom, else 100%. */
  @Prop({ mutable: true }) height?: string;
  /** "responsive" chooses by the window's width. */
  @Prop() visualState: 'responsive' | DrawerState = 'responsive';
  /** From this width on the drawer pushes the content aside. */
  @Prop() pushBreakpoint: Breakpoint = 'XXXL';
  /** Below this width a drawer in mobile mode fills the screen. */
  @Prop() overlayBreakpoint: Breakpoint = 'XS';
  @Prop() isMobileMode = false;
  /** Against the window instead of the container, unless the drawer pushes. */
  @Prop() isOverlayPositionedTop = true;

  @Event() orvoDrawerWillOpen!: EventEmitter<DrawerEventDetail>;
  @Event() orvoDrawerDidOpen!: EventEmitter<DrawerEventDetail>;
  @Event() orvoDrawerWillClose!: EventEmitter<DrawerEventDetail>;
  @Event() orvoDrawerDidClose!: EventEmitter<DrawerEventDetail>;
  @Event() orvoDrawerAnimateContent!: EventEmitter<DrawerContentMovement>;

  @State() _isOpen = false;
  @State() isAnimating = false;
  @State() currentVisualState: DrawerState = 'overlay';

  /** Until its first layout it equals `_isOpen`. */
  private isClosed = false;
  /** What `isOpen` asked for during a movement. */
  private asked?: boolean;
  /** The header of the page that the drawer stands in: it would lie over an open drawer. */
  private mainHeaderEl?: HTMLElement | null;
  private stopWatching: (() => void)[] = [];

  connectedCallback() {
    // Runs on each attachment, so a drawer moved elsewhere watches the window again and finds the
    // header of its new page.
    this.watchWindow();
    this.mainHeaderEl = mainHeaderAround(this.el);
  }

  disconnectedCallback() {
    for (const stop of this.stopWatching.splice(0)) stop();
    // The header can outlive the drawer and would otherwise stay lowered.
    this.mainHeaderEl?.style.removeProperty('z-index');
  }

  componentWillLoad() {
    this._isOpen = this.isClosed = this.isOpen;
    const horizontal = isHorizontal(this.position);
    // Sizes that were not given are filled in once: a left drawer gets 300px by 100%, a top one
    // 100% by 300px. A later change of `position` does not derive them again.
    this.width ??= horizontal ? '300px' : '100%';
    this.height ??= horizontal ? '100%' : '300px';
    this.currentVisualState = this.computeState();
  }

  componentDidLoad() {
    trackElementUsage(this.el);
    this.layOut();
  }

  /** Toggles the drawer; a call during a movement does nothing. */
  @Method()
  async triggerDrawer(animate = true, moveContent = true): Promise<void> {
    this.trigger(animate, moveContent);
  }

  @Method()
  async open(animate = true, moveContent = true): Promise<void> {
    if (!this._isOpen) this.trigger(animate, moveContent);
  }

  @Method()
  async close(animate = true, moveContent = true): Promise<void> {
    if (this._isOpen) this.trigger(animate, moveContent);
  }

  @Method()
  async isDrawerOpen(): Promise<boolean> {
    return this._isOpen;
  }

  /** Looks again which state is in force. An open overlay that nobody uses closes. */
  @Method()
  async setCurrentVisualState(closeUnused?: boolean): Promise<void> {
    const before = this.currentVisualState;
    this.currentVisualState = this.computeState();
    // Focus on the host or anything inside it counts as use. With "responsive" an unused overlay
    // closes even if the state stayed the same, and otherwise an open drawer is laid out anew only
    // if the state changed. With a fixed state `closeUnused` decides whether an unused overlay
    // closes.
    const isUnusedOverlay = this.currentVisualState === 'overlay' && this._isOpen && !this.el.matches(':focus-within');
    if (this.visualState === 'responsive') {
      if (isUnusedOverlay) this.trigger();
      else if (this._isOpen && before !== this.currentVisualState) this.triggerTwice();
    } else if (isUnusedOverlay && closeUnused) this.trigger();
    else this.triggerTwice();
  }

  /** Closed and opened again, so that it is laid out for another state. */
  private triggerTwice(): void {
    // This works because a movement without animation ends inside the call, so `isAnimating` is
    // false again before the second one. The new state is already set, so both halves report it.
    // During a running movement both calls do nothing.
    this.trigger(false);
    this.trigger(false);
  }

  @Watch('isOpen')
  protected followIsOpen(open: boolean): void {
    // Only the last wish counts: false during an opening closes the drawer afterwards, while a
    // further true leaves it open.
    if (this.isAnimating) this.asked = open;
    else if (open !== this._isOpen) this.trigger();
  }

  @Watch('visualState')
  protected followVisualState(): void {
    void this.setCurrentVisualState();
  }

  @Watch('pushBreakpoint')
  @Watch('overlayBreakpoint')
  protected watchWindow(): void {
    for (const stop of this.stopWatching.splice(0)) stop();
    let started = false;
    const changed = () => {
      if (started && this.visualState === 'responsive') void this.setCurrentVisualState();
    };
    // One less, because `computeState` counts the breakpoint itself to the upper side: with 1000,
    // 999 is the last width that does not push.
    this.stopWatching = [this.pushBreakpoint, this.overlayBreakpoint].map((breakpoint) =>
      watchWidth(breakpointWidth(breakpoint) - 1, changed),
    );
    started = true;
  }

  private computeState(): DrawerState {
    if (this.visualState !== 'responsive') return this.visualState;
    if (innerWidth >= breakpointWidth(this.pushBreakpoint)) return 'push';
    return this.isMobileMode && innerWidth < breakpointWidth(this.overlayBreakpoint) ? 'full-screen' : 'overlay';
  }

  /** Its first layout, before anybody can see a movement. */
  private layOut(): void {
    const open = this._isOpen;
    this.move(open, false, () => undefined);
    this.isClosed = !open;
    if (open) this.moveContent(open, 0);
  }

  private trigger(animate = true, moveContent = true): void {
    if (this.isAnimating) return;
    this.isAnimating = true;
    // Before the first layout both flags are equal and the drawer goes where `_isOpen` says: if
    // both are true, it opens. Afterwards they differ and it toggles: `_isOpen` true with
    // `isClosed` false closes it.
    const open = this.isClosed === this._isOpen ? this._isOpen : !this._isOpen;
    const detail = { currentVisualState: this.currentVisualState };
    (open ? this.orvoDrawerWillOpen : this.orvoDrawerWillClose).emit(detail);
    const still = !animate || matchMedia('(prefers-reduced-motion: reduce)').matches;
    const milliseconds = this.move(open, !still, () => {
      this.isAnimating = false;
      this._isOpen = open;
      this.isClosed = !open;
      (open ? this.orvoDrawerDidOpen : this.orvoDrawerDidClose).emit(detail);
      const { asked } = this;
      // Cleared at once, or a later movement would end by following the old wish again.
      this.asked = undefined;
      if (asked !== undefined && asked !== this._isOpen) this.trigger();
    });
    // Comes after `move`, whose duration lets the content move as long as the drawer, such as
    // 312ms for 300px. Without animation the closing or opening has already been reported as done
    // by now.
    if (moveContent) this.moveContent(open, milliseconds);
  }

  private move(open: boolean, animate: boolean, done: () => void): number {
    const { position, currentVisualState: state, isOverlayPositionedTop: overWindow } = this;
    // The header goes down before the drawer slides in and comes back only after it has slid out,
    // so it does not cover the movement.
    if (open && state !== 'push') this.mainHeaderEl?.style.setProperty('z-index', '0');
    return applyDrawerTransition(this.el, { open, position, state, animate, overWindow }, () => {
      if (!open) this.mainHeaderEl?.style.removeProperty('z-index');
      done();
    });
  }

  private moveContent(open: boolean, milliseconds: number): void {
    const { position, currentVisualState } = this;
    const size = (isHorizontal(position) ? this.width : this.height) ?? '';
    this.orvoDrawerAnimateContent.emit({ currentVisualState, open, position, size, milliseconds });
  }

  /** Over the content, Tab goes round inside. */
  @Listen('keydown')
  protected async handleKeyDown(event: KeyboardEvent): Promise<void> {
    // A pushing drawer leaves the content usable, so Tab may leave it. A Tab whose default was
    // already prevented is left alone.
    if (event.keyCode !== KeyCode.TAB || this.currentVisualState === 'push' || event.defaultPrevented) return;
    const { first, last } = getFirstAndLastFocusable(this.el);
    await wrapFocusOnTab(event, first, last, event.shiftKey);
  }

  render() {
    const { position, _isOpen: open } = this;
    const horizontal = isHorizontal(position);
    // `_isOpen` changes at the end, so during an opening the class still says closed and the
    // inline styles carry the movement. The class for the visual state is present only on an open
    // drawer at rest.
    const classes = {
      'orvo-drawer': true,
      'orvo-drawer-horizontal': horizontal,
      'orvo-drawer-vertical': !horizontal,
      [`orvo-drawer-${open ? 'open' : 'closed'}-${position}`]: true,
      [`orvo-drawer-${this.currentVisualState}`]: open && !this.isAnimating,
    };
    // The tabindex lets a click on an empty part focus the host, which then counts as use in
    // `setCurrentVisualState`.
    return (
      <Host class={classes} tabindex="-1" style={{ width: this.width, height: this.height }}>
        <slot></slot>
      </Host>
    );
  }
}
