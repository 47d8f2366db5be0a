/*
 * Draws a card's icon, title and subtitle, with a slot for more, and acts as a heading unless the
 * page gives it another role. Clicks on controls inside it don't bubble on to the card.
 */
import { Component, Element, Event, type EventEmitter, Host, Listen, Prop, h } from '@stencil/core';
import { comesFromControlIn } from '../../foundation/controls';
import { trackElementUsage } from '../../foundation/element-usage';

@Component({ tag: 'orvo-card-header', styleUrl: 'card-header.css', shadow: true })
export class OrvoCardHeader {
  @Element() host!: HTMLOrvoCardHeaderElement;

  @Prop() cardTitle?: string;
  @Prop() subtitle?: string;
  /** Name of an icon before the title. */
  @Prop() icon?: string;

  /** Carries the title, before the header is first drawn. */
  @Event() orvoCardHeader!: EventEmitter<string | undefined>;

  /**
   * The page's own `role` and `aria-level`, null if it set none.
   */
  private pageRole: string | null = null;
  private pageLevel: string | null = null;

  /**
   * Read before the first drawing, since `render` writes both attributes to the host and a later
   * look would find the component's own values.
   */
  componentWillLoad() {
    this.pageRole = this.host.getAttribute('role');
    this.pageLevel = this.host.getAttribute('aria-level');
    this.orvoCardHeader.emit(this.cardTitle);
  }

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  @Listen('click')
  protected keepControls(event: MouseEvent): void {
    if (comesFromControlIn(this.host, event)) event.stopPropagation();
  }

  render() {
    // Without a role the header is a heading of level 3. A page's own role gets no level unless
    // the page gives that too.
    return (
      <Host role={this.pageRole ?? 'heading'} aria-level={this.pageLevel ?? (this.pageRole ? null : '3')}>
        {this.icon && <orvo-icon name={this.icon}></orvo-icon>}
        <div class="orvo-header-container">
          <div>
            {this.cardTitle && <orvo-card-title>{this.cardTitle}</orvo-card-title>}
            {this.subtitle && <orvo-card-subtitle>{this.subtitle}</orvo-card-subtitle>}
          </div>
          <slot></slot>
        </div>
      </Host>
    );
  }
}
