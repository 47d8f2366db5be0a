/*
 * Draws a page header with title, optional back, close and menu buttons, and slots for more. Three
 * outside sources feed its state: window size and drawer events decide about the menu button, the
 * scroll position of the content named by headerFor gives the shadow, and the theme in the store
 * gives the colours. Theme subscription and scroll listener are taken up on connecting or loading
 * and dropped on disconnecting, so a header that is moved in the page must take them up again.
 */
import { Component, Element, Event, type EventEmitter, Host, Listen, Prop, State, Watch, h } from '@stencil/core';
import { screenSizeOf, type ScreenSize } from '../../foundation/breakpoints';
import { designSystemStore } from '../../foundation/design-system-store';
import { trackElementUsage } from '../../foundation/element-usage';
import { recolorButtons, themeColors, type ThemeColors } from '../../foundation/theme';
import { text } from '../../foundation/translation';

type SideNavigation = HTMLElement & { windowSmallTrigger?: number; isOpen?: boolean };
/** Page contents that scroll inside themselves hand out what scrolls. */
type Scrolling = HTMLElement & { getScrollElement?: () => Promise<HTMLElement> };

/**
 * Window width from which an open side navigation pushes the page aside, used when the navigation
 * names no windowSmallTrigger of its own.
 */
const pushingFrom = 1366;
/**
 * Counts the headers made so far, so that each title gets an id of its own.
 */
let headers = 0;

@Component({ tag: 'orvo-nav-header', styleUrl: 'nav-header.css', scoped: true })
export class OrvoNavHeader {
  @Element() host!: HTMLOrvoNavHeaderElement;

  @Prop() heading?: string;
  @Prop() subtitle?: string;
  /** Id of the content whose scrolling gives the header its shadow. */
  @Prop() headerFor?: string;
  @Prop() headerRole: string | null = null;
  /** Heading level of the title */
  @Prop() headerPriority = 1;
  @Prop() showBackButton = false;
  @Prop() backButtonAriaLabel = '';
  @Prop() backButtonId?: string;
  @Prop() showCloseButton?: boolean;
  @Prop() closeButtonAriaLabel = '';
  @Prop() closeButtonId?: string;
  /** Null lets the header decide by the side navigation around it. */
  @Prop() showMenuButton: boolean | null = null;
  @Prop() menuButtonAriaLabel = '';
  @Prop() isOverlay = false;
  @Prop() disableGradient = false;
  @Prop() disableTheming = false;
  @Prop() hasVerticalDivider = false;
  @Prop() hasHorizontalDivider = true;
  @Prop() smallHeader = false;
  @Prop() truncate = false;
  @Prop() manualColor = false;
  @Prop() isDark = false;

  @Event() orvoNavBackButtonSelected!: EventEmitter<void>;
  @Event() orvoNavCloseButtonSelected!: EventEmitter<void>;
  @Event() orvoHeaderClosedViaKeyboard!: EventEmitter<void>;
  /**
   * Sent when the window passes into another screen size, not for each resize.
   */
  @Event() orvoScreenChangedEvent!: EventEmitter<ScreenSize>;

  /**
   * Null until componentWillLoad has run; connectedCallback tells a first connection from a later
   * one by it.
   */
  @State() menuButtonShown: boolean | null = null;
  @State() screenSize: ScreenSize = 'mobile';
  @State() hasShadow = false;

  private readonly headerId = String(++headers);
  /**
   * Null until the first drawerStateChanged; until then the navigation's own isOpen is asked.
   */
  private drawerOpen: boolean | null = null;
  private endThemeSubscription?: () => void;
  private scroller?: HTMLElement;

  connectedCallback() {
    // Waits for the next frame, so the buttons are recoloured after the store has finished telling
    // its listeners.
    this.endThemeSubscription = designSystemStore.onChange('theme', () => requestAnimationFrame(this.recolorIcons));
    // On the first connection componentDidLoad starts the following, once there is something
    // rendered. It does not run again when the header is moved, so that case is handled here.
    if (this.host.isConnected && this.menuButtonShown !== null) void this.followScrolling();
  }

  disconnectedCallback() {
    this.endThemeSubscription?.();
    this.scroller?.removeEventListener('scroll', this.onScroll);
  }

  componentWillLoad() {
    this.screenSize = screenSizeOf(innerWidth);
    this.menuButtonShown = this.shouldShowMenuButton();
  }

  componentDidLoad() {
    trackElementUsage(this.host);
    this.recolorIcons();
    void this.followScrolling();
  }

  @Listen('resize', { target: 'window', passive: true })
  protected onResize(): void {
    const size = screenSizeOf(innerWidth);
    // Worked out before the early return: the width at which the navigation starts to push need
    // not be a border between two screen sizes.
    this.menuButtonShown = this.shouldShowMenuButton();
    if (size === this.screenSize) return;
    this.screenSize = size;
    this.orvoScreenChangedEvent.emit(size);
  }

  @Listen('drawerStateChanged', { target: 'window' })
  protected onDrawerChange(event: CustomEvent<{ state: boolean }>): void {
    this.drawerOpen = event.detail.state;
    this.menuButtonShown = this.shouldShowMenuButton();
  }

  @Watch('showMenuButton')
  protected onMenuButtonChange(value: boolean | null): void {
    this.menuButtonShown = this.shouldShowMenuButton(value);
  }

  /**
   * Moves the scroll listener from the old content to the one that headerFor names now. The
   * content may hand out an inner element that does the scrolling; if it has no getScrollElement,
   * it is taken to scroll itself. An unknown id ends in no listener.
   */
  @Watch('headerFor')
  protected async followScrolling(): Promise<void> {
    this.scroller?.removeEventListener('scroll', this.onScroll);
    this.scroller = undefined;
    const content = this.headerFor ? (document.getElementById(this.headerFor) as Scrolling | null) : null;
    const scroller = (await content?.getScrollElement?.()) ?? content;
    // The header may have been removed during the await. Its disconnectedCallback is then over,
    // and a listener added now would stay behind.
    if (!scroller || !this.host.isConnected) return;
    this.scroller = scroller;
    scroller.addEventListener('scroll', this.onScroll, { passive: true });
    // Content that is already scrolled gives the shadow at once, without waiting for the next
    // scroll event.
    this.onScroll();
  }

  /**
   * An arrow function in a field keeps one identity, which removeEventListener needs to find it
   * again.
   */
  private readonly onScroll = () => {
    this.hasShadow = (this.scroller?.scrollTop ?? 0) > 0;
  };

  /** An open side navigation that pushes the page has its own button: a second one would only close it again. */
  private shouldShowMenuButton(forced: boolean | null = null): boolean {
    // A forced value comes first, then the property, and only if both are null the surroundings.
    // With an open navigation around the header and the limit at 1366, a window of 1400 hides the
    // button and one of 1200 shows it. A header outside the navigation, or without one, gets the
    // button.
    const decided = forced ?? this.showMenuButton;
    if (decided !== null) return decided;
    const navigation = document.querySelector<SideNavigation>('orvo-side-nav');
    const pushed = innerWidth >= (navigation?.windowSmallTrigger ?? pushingFrom);
    const open = this.drawerOpen ?? navigation?.isOpen; // a new page's header heard of no change yet
    return !(navigation?.contains(this.host) && open && pushed);
  }

  private emitEvent(button: 'back' | 'close', event: MouseEvent): void {
    if (button === 'back') {
      this.orvoNavBackButtonSelected.emit();
      return;
    }
    this.orvoNavCloseButtonSelected.emit();
    // Enter or Space on the button makes a click with detail 0, a mouse click has 1 or more. The
    // close event has gone out before this one.
    if (event.detail === 0) this.orvoHeaderClosedViaKeyboard.emit(); // a pointer counts its clicks
  }

  /**
   * Reaches just the buttons that the page put into the icons slot; the back and close buttons
   * have no slot attribute. As an arrow function it can be handed to requestAnimationFrame and
   * keep its this.
   */
  private readonly recolorIcons = () => {
    recolorButtons(this.host.querySelectorAll('orvo-button[slot="icons"]'), this.isNeutral);
  };

  /** Without the company's colours, and so without what can be read on them. */
  private get isNeutral(): boolean {
    return this.isOverlay || this.disableTheming;
  }

  /**
   * With theming disabled all colours are undefined, which render turns into empty styles. An
   * overlay still asks themeColors, telling it that it is one.
   */
  private theme(): ThemeColors {
    const none: ThemeColors = { background: undefined, buttonText: undefined, text: undefined };
    return this.disableTheming ? none : themeColors(this.isOverlay);
  }

  /**
   * A background from the theme takes the gradient's place. The text 'undefined' counts as no
   * colour.
   */
  private hideGradient(): boolean {
    const { background } = themeColors(this.isOverlay);
    return !!background && background !== 'undefined';
  }

  private button(which: 'back' | 'close', id: string | undefined, ariaLabel: string) {
    // The general label is always the tooltip, and the accessible name only if the page gave none:
    // with "Close request" as ariaLabel the tooltip still says "Close".
    const label =
      which === 'back'
        ? text('NAVIGATION.BACK_BUTTON_TEXT.message', 'Back')
        : text('NAVIGATION.CLOSE_BUTTON_TEXT.message', 'Close');
    return (
      <orvo-button
        id={id}
        class={`nav-${which}-button`}
        emphasis="low"
        iconOnly
        parentIcon={which === 'back' ? 'arrow-back' : 'close'}
        aria-label={ariaLabel || label}
        tooltipText={label}
        manualColor={this.manualColor}
        isDark={this.isDark || undefined}
        onClick={(event: MouseEvent) => this.emitEvent(which, event)}
      ></orvo-button>
    );
  }

  render() {
    // Kept between h1 and h6: 0 gives h1, 2 gives h2 and 9 gives h6.
    const Heading = `h${Math.min(6, Math.max(1, this.headerPriority))}`;
    const theme = this.theme();
    const classes = {
      [`orvo-screen-${this.screenSize}`]: true,
      'orvo-header-neutral': this.isNeutral,
      'orvo-header-branded': !!theme.buttonText,
      'orvo-header-gradient': !this.isNeutral && !this.disableGradient && !this.hideGradient(),
      'orvo-header-small': this.smallHeader,
      'orvo-header-truncate': this.truncate,
      'orvo-header-shadow': this.hasShadow,
      'orvo-header-divider': this.hasHorizontalDivider,
      'orvo-on-dark': this.isDark,
    };
    // The empty strings in the style take an earlier theme's inline colours off again when the
    // theme goes.
    return (
      <Host
        class={classes}
        role={this.headerRole ?? undefined}
        style={{
          background: theme.background ?? '',
          color: theme.text ?? '',
          '--orvo-nav-header-button-text': theme.buttonText ?? '',
        }}
      >
        <div class="header-row">
          {this.menuButtonShown && (
            <orvo-nav-menu-button
              buttonAriaLabel={this.menuButtonAriaLabel}
              manualColor={this.manualColor}
              isDark={this.isDark}
              color={theme.buttonText}
            ></orvo-nav-menu-button>
          )}
          {this.showBackButton && this.button('back', this.backButtonId, this.backButtonAriaLabel)}
          <slot name="left"></slot>
          {this.hasVerticalDivider && <orvo-divider class="header-divider" direction="vertical"></orvo-divider>}
          <div class="header-text">
            <Heading class="header-title" id={`header-title-${this.headerId}`} tabindex="-1">
              {this.heading}
            </Heading>
            {this.subtitle && <div class="header-subtitle">{this.subtitle}</div>}
          </div>
          <slot></slot>
          <slot name="icons"></slot>
          <slot name="right"></slot>
          {this.showCloseButton && this.button('close', this.closeButtonId, this.closeButtonAriaLabel)}
        </div>
      </Host>
    );
  }
}
