import {
  Component,
  Element,
  Event,
  type EventEmitter,
  Host,
  Listen,
  Method,
  Prop,
  forceUpdate,
  h,
} from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { mergeHostAttributes, watchAttributes, type HostAttributes } from '../../foundation/host-attributes';

/** What a page says about a row that acts. It counts on the row's control, inside the element. */
const controlAttributes: HostAttributes = {
  'aria-checked': null,
  'aria-current': null,
  'aria-expanded': null,
  'aria-haspopup': null,
  'aria-label': null,
  'aria-pressed': null,
  'aria-selected': null,
};
const watched = ['tabindex', ...Object.keys(controlAttributes)];

/**
 * One row of a list. A row that can be tapped takes `tabindex="0"` from its page: its text is then a button (or what
 * the page's `role` says) that answers to Enter and Space, while the row stays an item of its list.
 */
@Component({ tag: 'orvo-list-item', styleUrl: 'list-item.css', shadow: { delegatesFocus: true } })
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

  private pageRole: string | null = null;
  private control?: HTMLElement;
  private endWatching?: () => void;

  connectedCallback() {
    this.endWatching = watchAttributes(this.host, watched, () => forceUpdate(this));
  }

  disconnectedCallback() {
    this.endWatching?.();
  }

  componentWillLoad() {
    this.pageRole = this.host.getAttribute('role');
    this.orvoListItemWillLoad.emit();
  }

  componentDidLoad() {
    this.orvoListItemDidLoad.emit();
    trackElementUsage(this.host);
  }

  /** Focuses a row that can be tapped; the flag of other elements' `setFocus` has no meaning here. */
  @Method()
  async setFocus(_viaKeyboard?: boolean): Promise<void> {
    this.control?.focus();
  }

  @Listen('click', { capture: true })
  protected holdBack(event: MouseEvent): void {
    if (this.disabled) event.stopImmediatePropagation();
  }

  @Listen('click')
  protected reportClick(event: MouseEvent): void {
    this.orvoListItemClicked.emit(event);
  }

  private readonly clickByKey = (event: KeyboardEvent) => {
    if (event.target !== this.control || (event.key !== 'Enter' && event.key !== ' ')) return;
    event.preventDefault();
    if (!event.repeat) this.host.click();
  };

  /** Null for a row that only shows something. */
  private get controlRole(): string | null {
    if (this.pageRole && this.pageRole !== 'listitem') return this.pageRole;
    return this.host.hasAttribute('tabindex') ? 'button' : null;
  }

  render() {
    const role = this.controlRole;
    const staysInList = !role || role === 'button' || role === 'link';
    const classes = {
      'orvo-list-item-inline': this.isInline,
      'orvo-has-divider': this.hasDivider || this.lines === 'full' || this.lines === 'inset',
      'orvo-full-divider': this.lines === 'full',
      'orvo-disabled': this.disabled,
      'orvo-low-emphasis': this.lowEmphasis,
      'orvo-actionable': !!role,
    };
    const control = role
      ? {
          ...mergeHostAttributes(controlAttributes, this.host, {}),
          role,
          tabindex: '0',
          'aria-disabled': this.disabled ? 'true' : undefined,
        }
      : {};
    return (
      <Host
        role={staysInList ? 'listitem' : 'none'}
        aria-disabled={this.disabled && !role ? 'true' : undefined}
        class={classes}
      >
        <slot name="left"></slot>
        <div {...control} class="lines" ref={(element) => (this.control = element)} onKeyDown={this.clickByKey}>
          <slot></slot>
        </div>
        <slot name="meta"></slot>
        <slot name="right-divider"></slot>
        <slot name="right"></slot>
      </Host>
    );
  }
}
