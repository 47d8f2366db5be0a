/*
 * Shows the picture at src, or an icon in its place when there is no src or the picture failed to
 * load.
 */
import { Component, Element, Host, Prop, State, Watch, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';

/** A small picture beside a text that says the same: assistive technology passes it by. */
@Component({ tag: 'orvo-thumbnail', styleUrl: 'thumbnail.css', shadow: true })
export class OrvoThumbnail {
  @Element() host!: HTMLOrvoThumbnailElement;

  @Prop() src?: string;

  @State() failed = false;

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  /**
   * A failure counts for one src only. Without the reset the icon would stay, as no img is
   * rendered while failed is set.
   */
  @Watch('src')
  protected tryAgain(): void {
    this.failed = false;
  }

  render() {
    return (
      <Host>
        {this.src && !this.failed ? (
          <img src={this.src} alt="" loading="lazy" decoding="async" onError={() => (this.failed = true)} />
        ) : (
          <orvo-icon name="image-outline" size="l"></orvo-icon>
        )}
      </Host>
    );
  }
}
