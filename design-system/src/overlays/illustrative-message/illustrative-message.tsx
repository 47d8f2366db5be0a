/*
 * Renders slots for title, text, action and picture, and marks the figure as empty while the host
 * has no picture of its own. The lookup runs before the first render and again on each slotchange,
 * so the class also follows pictures that are added or taken away later.
 */
import { Component, Element, Host, Prop, State, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';

/** An empty state or a piece of news: title, message, action and a picture beside or under them. */
@Component({ tag: 'orvo-illustrative-message', styleUrl: 'illustrative-message.css', shadow: true })
export class OrvoIllustrativeMessage {
  @Element() el!: HTMLOrvoIllustrativeMessageElement;

  @Prop() orientation: 'horizontal' | 'vertical' = 'horizontal';

  @State() hasIllustration = false;

  componentWillLoad() {
    this.findIllustration();
  }

  componentDidLoad() {
    trackElementUsage(this.el);
  }

  private readonly findIllustration = () => {
    // Only direct children count, so a picture that belongs to another message nested in the text
    // doesn't make this figure visible.
    this.hasIllustration = !!this.el.querySelector(':scope > [slot="illustration"]');
  };

  render() {
    return (
      <Host class={{ 'orvo-illustrative-message-vertical': this.orientation === 'vertical' }}>
        <div class="content">
          <slot name="title"></slot>
          <div class="message">
            <slot></slot>
          </div>
          <slot name="action"></slot>
        </div>
        <figure role="presentation" class={{ illustration: true, empty: !this.hasIllustration }}>
          <slot name="illustration" onSlotchange={this.findIllustration}></slot>
        </figure>
      </Host>
    );
  }
}
