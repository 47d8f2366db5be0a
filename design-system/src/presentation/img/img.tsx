import { Component, Element, Event, type EventEmitter, Host, Prop, State, Watch, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { createDesignSystemLogger } from '../../foundation/logger';

const logger = createDesignSystemLogger('img');

@Component({ tag: 'orvo-img', styleUrl: 'img.css', shadow: true })
export class OrvoImg {
  @Element() host!: HTMLOrvoImgElement;

  @Prop() src?: string;
  @Prop() alt?: string;
  @Prop() accessibilityRole?: string;

  @Event() orvoImgDidLoad!: EventEmitter<void>;
  @Event() orvoError!: EventEmitter<void>;

  /** The address in use; empty until the image is in view. */
  @State() loadSrc = '';

  private observer?: IntersectionObserver;

  connectedCallback() {
    if (this.loadSrc !== this.src) this.arm();
  }

  disconnectedCallback() {
    this.observer?.disconnect();
  }

  componentDidLoad() {
    trackElementUsage(this.host);
    if (this.alt === undefined && this.accessibilityRole !== 'presentation') {
      logger.warn(
        '"Alt" tag is needed for accessibility with orvo-img unless "accessibilityRole" attribute is set to "presentation".',
      );
    }
  }

  @Watch('src')
  protected arm(): void {
    this.observer?.disconnect();
    if (!this.src) {
      this.loadSrc = '';
      return;
    }
    if (!('IntersectionObserver' in window)) {
      setTimeout(() => this.load(), 200);
      return;
    }
    this.observer = new IntersectionObserver((entries) => {
      if (!entries.some((entry) => entry.isIntersecting)) return;
      this.observer?.disconnect();
      this.load();
    });
    this.observer.observe(this.host);
  }

  private load(): void {
    this.loadSrc = this.src ?? '';
  }

  render() {
    return (
      <Host>
        <img
          src={this.loadSrc || undefined}
          alt={this.alt}
          decoding="async"
          role={this.accessibilityRole}
          onLoad={() => this.orvoImgDidLoad.emit()}
          onError={() => this.loadSrc && this.orvoError.emit()}
        />
      </Host>
    );
  }
}
