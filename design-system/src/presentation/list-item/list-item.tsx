import { Component, Element, Event, type EventEmitter, Host, Listen, Prop, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';

/**
 * One row of a list. A row that can be tapped takes `tabindex="0"` from its page: it then answers to Enter and Space
 * and shows that it can be used.
 */
@Component({ tag: 'orvo-list-item', styleUrl: 'list-item.css', shadow: true })
export class OrvoListItem {
  @Element() host!: HTMLOrvoListItemElement;

  /** The lines stand beside each other; set by the list. */
  @Prop() isInline = false;
  @Prop() hasDivider = false;
  /** "full" draws the divider from edge to edge. */
  @Prop() lines?: 'full' | 'inset' | 'none';
  @Prop() disabled = false;
  @Prop() lowEmphasis = false;

  @Event() orvoListItemClicked!: EventEmitter<MouseEvent>;
  /** For the list around it, which counts its rows. */
  @Event() orvoListItemWillLoad!: EventEmitter<void>;
  @Event() orvoListItemDidLoad!: EventEmitter<void>;

  componentWillLoad() {
    this.orvoListItemWillLoad.emit();
  }

  componentDidLoad() {
    this.orvoListItemDidLoad.emit();
    trackElementUsage(this.host);
  }

  @Listen('click', { capture: true })
  protected holdBack(event: MouseEvent): void {
    if (this.disabled) event.stopImmediatePropagation();
  }

  @Listen('click')
  protected reportClick(event: MouseEvent): void {
    this.orvoListItemClicked.emit(event);
  }

  @Listen('keydown')
  protected clickByKey(event: KeyboardEvent): void {
    if (event.target !== this.host || (event.key !== 'Enter' && event.key !== ' ')) return;
    event.preventDefault();
    this.host.click();
  }

  render() {
    const classes = {
      'orvo-list-item-inline': this.isInline,
      'orvo-has-divider': this.hasDivider || this.lines === 'full' || this.lines === 'inset',
      'orvo-full-divider': this.lines === 'full',
      'orvo-disabled': this.disabled,
      'orvo-low-emphasis': this.lowEmphasis,
    };
    return (
      <Host
        role={this.host.getAttribute('role') ?? 'listitem'}
        aria-disabled={this.disabled ? 'true' : undefined}
        class={classes}
      >
        <slot name="left"></slot>
        <div class="lines">
          <slot></slot>
        </div>
        <slot name="meta"></slot>
        <slot name="right-divider"></slot>
        <slot name="right"></slot>
      </Host>
    );
  }
}
