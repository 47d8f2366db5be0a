/*
 * Shows a message in a popover and announces it through a status element that stands outside that
 * popover. Opening shows the bar, starts the closing timer and fills in the announcement a moment
 * later; the timer, an action and the dismiss button all end in dismiss. Pointer or focus in the
 * bar stops the timer, and leaving starts the full duration again.
 */
import { Component, Element, Host, Method, Prop, State, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { text } from '../../foundation/translation';

export interface SnackbarAction {
  label: string;
  /**
   * Without a handler the button just closes the bar.
   */
  handler?: () => void;
}

@Component({ tag: 'orvo-snackbar', styleUrl: 'snackbar.css', shadow: true })
export class OrvoSnackbar {
  @Element() host!: HTMLOrvoSnackbarElement;

  /** Seconds; 0 leaves the message until it is dismissed. */
  @Prop() duration = 5;
  @Prop() isOnDark = false;
  @Prop() hasDismissButton = false;
  @Prop() dismissAriaLabel?: string;
  @Prop() actions?: SnackbarAction[] = [];
  /** The first one is shown; without any, the slotted content. */
  @Prop() messages?: string[] = [];

  @State() isOpen = false;
  @State() announcement = '';

  private bar?: HTMLElement;
  private closing?: ReturnType<typeof setTimeout>;

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  /**
   * A closed state also drops an announcement that is still waiting for its 100 ms.
   */
  disconnectedCallback() {
    clearTimeout(this.closing);
    this.isOpen = false;
  }

  @Method()
  async open(): Promise<void> {
    this.isOpen = true;
    // Emptied first, so that opening again with the same text is a change in the status element
    // and can be announced again.
    this.announcement = '';
    // showPopover throws on an element outside the document, hence the check; the ?. before the
    // call lets browsers without popovers go on.
    if (this.bar?.isConnected) this.bar.showPopover?.(); // above the page, wherever the element stands in it
    this.closeLater();
    setTimeout(() => {
      // by now the page has put its text in
      if (this.isOpen) this.announcement = this.messages?.[0] ?? this.host.textContent?.trim() ?? '';
    }, 100);
  }

  @Method()
  async dismiss(): Promise<void> {
    clearTimeout(this.closing);
    this.isOpen = false;
    this.announcement = '';
    if (this.bar?.isConnected) this.bar.hidePopover?.();
  }

  /** Starts again whenever the reader comes back to the message. */
  private readonly closeLater = () => {
    // Cleared first, so that no earlier timer closes the bar too soon. A duration of 5 waits 5000
    // ms, 0 starts no timer.
    clearTimeout(this.closing);
    if (this.duration > 0) this.closing = setTimeout(() => void this.dismiss(), this.duration * 1000);
  };

  private readonly stay = () => clearTimeout(this.closing);

  private run(action: SnackbarAction): void {
    // Closes before the handler runs, so a handler that throws leaves no open bar, and one that
    // opens the snackbar again isn't undone.
    void this.dismiss();
    action.handler?.();
  }

  render() {
    const onDarkBar = !this.isOnDark;
    return (
      <Host class={{ 'orvo-on-dark': this.isOnDark, 'orvo-open': this.isOpen }}>
        <div class="announcement" role="status">
          {this.announcement}
        </div>
        <div
          class="bar"
          popover="manual"
          ref={(element) => (this.bar = element)}
          onMouseEnter={this.stay}
          onMouseLeave={this.closeLater}
          onFocusin={this.stay}
          onFocusout={this.closeLater}
        >
          <div class="message">{this.messages?.[0] ?? <slot></slot>}</div>
          {this.actions?.map((action) => (
            <orvo-button emphasis="low" size="small" manualColor isDark={onDarkBar} onClick={() => this.run(action)}>
              {action.label}
            </orvo-button>
          ))}
          {this.hasDismissButton && (
            <orvo-button
              iconOnly
              parentIcon="close"
              manualColor
              isDark={onDarkBar}
              aria-label={this.dismissAriaLabel ?? text('NAVIGATION.CLOSE_BUTTON_TEXT.message', 'Close')}
              onClick={() => void this.dismiss()}
            ></orvo-button>
          )}
        </div>
      </Host>
    );
  }
}
