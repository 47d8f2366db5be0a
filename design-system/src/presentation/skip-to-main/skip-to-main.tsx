/*
 * Shows a button in the role of a link that leads to href or, without one, calls the page's own
 * function, and then reports the click with an event.
 */
import { Component, Element, Event, type EventEmitter, Host, Prop, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { text } from '../../foundation/translation';

@Component({ tag: 'orvo-skip-to-main', styleUrl: 'skip-to-main.css', shadow: true })
export class OrvoSkipToMain {
  @Element() host!: HTMLOrvoSkipToMainElement;

  /**
   * Goes before the callback, which isn't called when this is set. An empty string counts as not
   * set.
   */
  @Prop() href?: string;
  @Prop() skipToMainCallback?: () => void;

  @Event() skipToMainClicked!: EventEmitter<void>;

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  private readonly skip = () => {
    // A fragment alone would otherwise be looked up on the page that the base address names.
    if (this.href?.startsWith('#')) location.hash = this.href;
    else if (this.href) location.assign(this.href);
    else this.skipToMainCallback?.();
    // Sent in all three cases, after the navigation was asked for or the callback has returned; a
    // callback that throws keeps it from being sent.
    this.skipToMainClicked.emit();
  };

  render() {
    const label = text('SKIP_TO_MAIN.TEXT.message', 'Skip to main content');
    return (
      <Host>
        <orvo-button-group noMargin>
          <orvo-button
            class="skip-button"
            size="medium"
            emphasis="low"
            role="link"
            aria-label={label}
            onClick={this.skip}
          >
            {label}
          </orvo-button>
        </orvo-button-group>
      </Host>
    );
  }
}
