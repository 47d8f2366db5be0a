/*
 * Puts a header, sticky content and action buttons into a drawer on the right, and manages the
 * focus around it. The public methods only pass the request to the inner drawer; its events come
 * back, update the open state and are emitted again under this component's names. Document-wide
 * key and pointer listeners keep track of whether the last action came from the keyboard, which
 * decides where the focus goes after opening and whether it returns after closing.
 */
import { Component, Element, Event, type EventEmitter, Host, Listen, Method, Prop, State, h } from '@stencil/core';
import { uniqueId } from '../../foundation/device';
import { trackElementUsage } from '../../foundation/element-usage';
import { moveFocusTo, prepareFocus } from '../../foundation/focus';
import { KeyCode } from '../../foundation/key-codes';
import { getPresentedOverlays } from '../../foundation/overlay-controller';
import { text } from '../../foundation/translation';
import type { DrawerEventDetail } from '../drawer/drawer';
import type { Breakpoint, DrawerState } from '../drawer/drawer-movement';

@Component({ tag: 'orvo-task-drawer', styleUrl: 'task-drawer.css', scoped: true })
export class OrvoTaskDrawer {
  @Element() el!: HTMLOrvoTaskDrawerElement;

  /**
   * Read once before the first render; later the drawer's own events decide the state.
   */
  @Prop() isOpen = false;
  @Prop() visualState: 'responsive' | DrawerState = 'responsive';
  @Prop() width = '360px';
  @Prop() pushBreakpoint: Breakpoint = 'XXXL';
  @Prop() overlayBreakpoint: Breakpoint = 'XS';
  /** Over its container instead of the window. */
  @Prop() isOverlayPositionedAbsolute = false;
  @Prop() heading = '';
  @Prop() subtitle = '';
  /** In place of the close button */
  @Prop() hasBackButton = false;
  @Prop() hideCloseButton = false;
  @Prop() closeButtonId?: string;
  @Prop() backButtonId?: string;
  @Prop() hasVerticalDivider = false;
  @Prop() hasSurfaceLightNav = false;
  @Prop() hasResetButton = false;
  @Prop() disableResetButton = false;
  @Prop() resetButtonText?: string;
  @Prop() resetButtonAriaLabel?: string;
  @Prop() hasApplyButton = false;
  @Prop() disableApplyButton = false;
  @Prop() applyButtonText?: string;
  @Prop() applyButtonAriaLabel?: string;
  @Prop() hasPadding = true;

  @Event() orvoTaskDrawerWillOpen!: EventEmitter<void>;
  @Event() orvoTaskDrawerDidOpen!: EventEmitter<DrawerEventDetail>;
  @Event() orvoTaskDrawerWillClose!: EventEmitter<void>;
  @Event() orvoTaskDrawerDidClose!: EventEmitter<DrawerEventDetail>;
  @Event() orvoTaskDrawerResetButtonClicked!: EventEmitter<MouseEvent>;
  @Event() orvoTaskDrawerApplyButtonClicked!: EventEmitter<MouseEvent>;

  /**
   * True from the start of opening to the end of closing, so the content isn't hidden from
   * assistive technology while it slides.
   */
  @State() _isOpen = false;
  @State() hasLeftNavSlot = false;

  private readonly contentId = uniqueId('orvo-task-drawer-content');
  /**
   * True between a will event and its did event; the keyup handler needs it to judge Enter.
   */
  private isAnimating = false;
  /** The last open or close came from the keyboard: the focus goes along. */
  private enterSpacePressed = false;
  /**
   * What had the focus when the opening began, taken before the focus moves into the drawer.
   */
  private previousActiveElement?: Element | null;
  /**
   * Set by the ref in render, so the methods do nothing before the first render.
   */
  private drawer?: HTMLOrvoDrawerElement;

  componentWillLoad() {
    this._isOpen = this.isOpen;
    this.hasLeftNavSlot = !!this.el.querySelector(':scope > [slot="nav-header-left"]');
  }

  componentDidLoad() {
    trackElementUsage(this.el);
  }

  /** Opens the drawer when it is closed and closes it when it is open. */
  @Method()
  async triggerDrawer(animate = true, moveContent = true): Promise<void> {
    // No state is set here: the drawer answers with its events, and their handlers do that.
    await this.drawer?.triggerDrawer(animate, moveContent);
  }

  @Method()
  async open(animate = true, moveContent = true): Promise<void> {
    await this.drawer?.open(animate, moveContent);
  }

  @Method()
  async close(animate = true, moveContent = true): Promise<void> {
    await this.drawer?.close(animate, moveContent);
  }

  @Method()
  async isDrawerOpen(): Promise<boolean> {
    // Still true while the drawer is closing.
    return this._isOpen;
  }

  private readonly onDrawerWillOpen = () => {
    this.isAnimating = this._isOpen = true;
    this.previousActiveElement = document.activeElement;
    this.orvoTaskDrawerWillOpen.emit();
  };

  /**
   * The open state stays true here and falls only when the drawer has closed.
   */
  private readonly onDrawerWillClose = () => {
    this.isAnimating = true;
    this.orvoTaskDrawerWillClose.emit();
  };

  private readonly onDrawerDidOpen = ({ detail }: CustomEvent<DrawerEventDetail>) => {
    this.isAnimating = false;
    this.orvoTaskDrawerDidOpen.emit({ currentVisualState: detail.currentVisualState });
    // If nothing on the page had the focus before, it isn't moved at all. Otherwise a keyboard
    // user lands on the first button, ready to press, and a pointer user on the drawer itself.
    if (this.previousActiveElement && this.previousActiveElement !== document.body) {
      void moveFocusTo(this.enterSpacePressed ? this.el.querySelector<HTMLElement>('orvo-button') : this.drawer);
    }
    // Used up here, so that a later closing by pointer doesn't count as one by keyboard.
    this.enterSpacePressed = false;
  };

  private readonly onDrawerDidClose = ({ detail }: CustomEvent<DrawerEventDetail>) => {
    this.isAnimating = this._isOpen = false;
    this.orvoTaskDrawerDidClose.emit({ currentVisualState: detail.currentVisualState });
    // Copied first, as the flag is reset on the next line and the opener is used only in a later
    // task.
    const { previousActiveElement: opener, enterSpacePressed } = this;
    this.enterSpacePressed = false;
    // After closing by pointer the focus stays where the user put it.
    if (!opener || !enterSpacePressed) return;
    // Waits for a later task, so the other listeners of this event are done before the focus
    // moves.
    setTimeout(async () => {
      await prepareFocus(opener);
      await moveFocusTo(opener as HTMLElement);
    });
  };

  /**
   * On the document, so Escape closes the drawer even when the focus is outside it.
   */
  @Listen('keydown', { target: 'document' })
  protected async onKeyDown(event: KeyboardEvent): Promise<void> {
    const { keyCode, defaultPrevented } = event;
    if (keyCode === KeyCode.ENTER || keyCode === KeyCode.SPACE) this.enterSpacePressed = true;
    // A prevented Escape was already used by another handler. The check of the open state matters
    // too, as triggerDrawer toggles and would open a closed drawer.
    if (keyCode !== KeyCode.ESCAPE || defaultPrevented || !this._isOpen) return;
    if (getPresentedOverlays(document).length) return; // it belongs to that overlay
    this.enterSpacePressed = true; // closed by a key as well
    await this.drawer?.triggerDrawer();
  }

  /**
   * A button reacts to Enter on keydown, so by keyup the drawer is moving if that key started it;
   * otherwise the flag is dropped. Space presses a button only after keyup, so the flag has to
   * stay up for the click still to come.
   */
  @Listen('keyup', { target: 'document' })
  protected onKeyUp({ keyCode }: KeyboardEvent): void {
    if (keyCode === KeyCode.ENTER) this.enterSpacePressed &&= this.isAnimating;
    if (keyCode === KeyCode.SPACE) this.enterSpacePressed = true;
  }

  /** A space typed into a field doesn't make the next tap one by keyboard. */
  @Listen('pointerdown', { target: 'document', passive: true })
  protected onPointerDown(): void {
    this.enterSpacePressed = false;
  }

  /**
   * Serves both the close and the back button of the header, of which at most one is shown.
   */
  private readonly closeByHeader = () => void this.drawer?.close();

  private buttons() {
    // Only a missing own text falls back to the translation; an empty string is kept. With
    // reset-button-text="Clear" the button shows Clear, while its aria-label is looked up
    // separately.
    const label = (own: string | undefined, key: string, fallback: string) =>
      own ?? text(`TASK_DRAWER.${key}.message`, fallback);
    return (
      <div slot="right" class="task-buttons">
        {this.hasResetButton && (
          <orvo-button
            id="taskResetButton"
            size="medium"
            emphasis="low"
            noMinWidth
            disabled={this.disableResetButton}
            aria-label={label(this.resetButtonAriaLabel, 'RESET_BUTTON_ARIA_LABEL', 'Reset')}
            onClick={(event: MouseEvent) => void this.orvoTaskDrawerResetButtonClicked.emit(event)}
          >
            {label(this.resetButtonText, 'RESET_BUTTON_TEXT', 'Reset')}
          </orvo-button>
        )}
        {this.hasApplyButton && (
          <orvo-button
            id="taskApplyButton"
            size="medium"
            noMinWidth
            disabled={this.disableApplyButton}
            aria-label={label(this.applyButtonAriaLabel, 'APPLY_BUTTON_ARIA_LABEL', 'Apply')}
            onClick={(event: MouseEvent) => void this.orvoTaskDrawerApplyButtonClicked.emit(event)}
          >
            {label(this.applyButtonText, 'APPLY_BUTTON_TEXT', 'Apply')}
          </orvo-button>
        )}
      </div>
    );
  }

  /**
   * A back button rules out the close button, and hideCloseButton has no effect on the back
   * button. The header is tied to the scrolling content by the id they share.
   */
  private header() {
    return (
      <orvo-nav-header
        class={this.hasSurfaceLightNav ? 'task-nav-header-surface-light' : 'task-nav-header'}
        aria-label="task-navigation"
        headerPriority={2}
        heading={this.heading}
        subtitle={this.subtitle}
        showMenuButton={false}
        showCloseButton={!this.hasBackButton && !this.hideCloseButton}
        showBackButton={this.hasBackButton}
        closeButtonId={this.closeButtonId}
        backButtonId={this.backButtonId}
        hasVerticalDivider={this.hasVerticalDivider}
        headerFor={this.contentId}
        disableTheming
        disableGradient
        truncate
        onOrvoNavCloseButtonSelected={this.closeByHeader}
        onOrvoNavBackButtonSelected={this.closeByHeader}
      >
        {this.hasLeftNavSlot && (
          <div slot="left" class="nav-header-left">
            <slot name="nav-header-left"></slot>
          </div>
        )}
        {this.buttons()}
        <slot name="bottom"></slot>
      </orvo-nav-header>
    );
  }

  /**
   * The drawer gets back the state it reported itself, so a render in the middle of a movement
   * doesn't contradict it. aria-hidden is written as a word, so an open drawer carries an explicit
   * "false". The absolute setting is turned round for the drawer, whose property means the
   * opposite.
   */
  render() {
    return (
      <Host role="navigation" aria-hidden={String(!this._isOpen)}>
        <orvo-drawer
          ref={(element) => (this.drawer = element)}
          isOpen={this._isOpen}
          isMobileMode
          visualState={this.visualState}
          width={this.width}
          position="right"
          pushBreakpoint={this.pushBreakpoint}
          overlayBreakpoint={this.overlayBreakpoint}
          isOverlayPositionedTop={!this.isOverlayPositionedAbsolute}
          onOrvoDrawerWillOpen={this.onDrawerWillOpen}
          onOrvoDrawerWillClose={this.onDrawerWillClose}
          onOrvoDrawerDidOpen={this.onDrawerDidOpen}
          onOrvoDrawerDidClose={this.onDrawerDidClose}
        >
          <orvo-divider
            class="orvo-left-divider orvo-no-margin-right orvo-no-margin-left"
            direction="vertical"
          ></orvo-divider>
          <div class="orvo-task-drawer-sticky-content">
            {this.header()}
            <slot name="sticky-content"></slot>
          </div>
          <div
            id={this.contentId}
            class={{ 'task-drawer-content-container': true, 'content-no-padding': !this.hasPadding }}
          >
            <slot></slot>
          </div>
        </orvo-drawer>
      </Host>
    );
  }
}
