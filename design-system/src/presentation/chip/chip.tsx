/*
 * Draws a small label with an optional icon or avatar, which can act as a button and can carry
 * another button to dismiss it. A click on that button, or Delete or Backspace, goes through one
 * routine: it calls the handler, then sends the event, and removes the element unless a listener
 * cancels. If the chip held the focus, the chips around it are noted before it goes, and one of
 * them may take the focus afterwards.
 */
import { Component, Element, Event, type EventEmitter, Host, Prop, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { text } from '../../foundation/translation';
import type { OrvoAvatar } from '../avatar/avatar';

type AvatarProps = Partial<Pick<OrvoAvatar, 'src' | 'initials' | 'color'>>;

@Component({ tag: 'orvo-chip', styleUrl: 'chip.css', shadow: { delegatesFocus: true } })
export class OrvoChip {
  @Element() host!: HTMLOrvoChipElement;

  @Prop() isDismissible = true;
  @Prop() dismissAriaLabel?: string;
  /** Value of the dismiss button's `data-automation`. */
  @Prop() dismissAttribute?: string;
  /** Called when the user dismisses the chip, before the event. */
  @Prop() dismissHandler?: (event: Event) => void;
  /** Unless told, a chip that can be dismissed but not selected isn't a button itself. */
  @Prop() nonActionable?: boolean;
  @Prop() disabled = false;
  @Prop() error = false;
  @Prop() selected?: boolean;
  @Prop() value?: string;
  @Prop() icon?: string;
  @Prop() avatarProps?: AvatarProps;
  @Prop() avatarSrc?: string;
  @Prop() isDraggable = false;

  /** Carries the user's event. Unless a listener cancels it, the chip then takes itself away. */
  @Event({ cancelable: true }) orvoOnDismiss!: EventEmitter<Event>;

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  private readonly dismiss = (event: Event) => {
    event.stopPropagation(); // not a tap on the chip
    if (this.disabled) return;
    // Both are read while the chip is still in place: once it is removed, it has no parent to
    // search and no longer holds the focus.
    const neighbours = this.neighbours();
    const hadFocus = document.activeElement === this.host;
    this.dismissHandler?.(event);
    if (!this.orvoOnDismiss.emit(event).defaultPrevented) this.host.remove();
    if (hadFocus) setTimeout(() => this.passFocus(neighbours)); // a page takes its chips away itself, a little later
  };

  /** Those after it come first. */
  private neighbours(): HTMLOrvoChipElement[] {
    // A chip without a parent element gets an empty list. Of A, B, C and D, dismissing C gives D,
    // B, A: first those after it, then those before it from the nearest outwards.
    const all = Array.from(this.host.parentElement?.querySelectorAll('orvo-chip') ?? []);
    const place = all.indexOf(this.host);
    return [...all.slice(place + 1), ...all.slice(0, place).reverse()];
  }

  /** Else who uses the keyboard begins at the top of the page again. */
  private passFocus(neighbours: HTMLOrvoChipElement[]): void {
    // A cancelled event may leave the chip in the page, and the page may have focused something
    // itself; in both cases nothing is moved. Focus counts as lost only when it has fallen back to
    // the body.
    if (this.host.isConnected || document.activeElement !== document.body) return;
    // A neighbour may have been removed in the meantime, and a disabled one can't take the focus.
    neighbours.find((chip) => chip.isConnected && !chip.disabled)?.focus();
  }

  private readonly dismissByKey = (event: KeyboardEvent) => {
    if (this.isDismissible && (event.key === 'Delete' || event.key === 'Backspace')) this.dismiss(event);
  };

  private get isActionable(): boolean {
    // With nonActionable unset, a chip is a button if it can't be dismissed or if selected is
    // given, even as false. The defaults, isDismissible true and selected undefined, give false.
    return this.nonActionable === undefined ? !this.isDismissible || this.selected !== undefined : !this.nonActionable;
  }

  render() {
    const hasAvatar = !!this.avatarSrc || !!this.avatarProps;
    const content = [
      hasAvatar && (
        <orvo-avatar size="xs" {...this.avatarProps} src={this.avatarSrc ?? this.avatarProps?.src}></orvo-avatar>
      ),
      this.icon && <orvo-icon name={this.icon} size="sm"></orvo-icon>,
      <span id="label" class="label">
        <slot></slot>
      </span>,
    ];
    const classes = {
      'orvo-selected': !!this.selected,
      'orvo-disabled': this.disabled,
      'orvo-has-error': this.error,
      'orvo-actionable': this.isActionable,
      'orvo-dismissible': this.isDismissible,
    };
    const inList = this.host.closest('orvo-chip-group') !== null;
    return (
      <Host
        role={this.host.getAttribute('role') ?? (inList ? 'listitem' : undefined)}
        class={classes}
        draggable={this.isDraggable ? 'true' : undefined}
        onKeyDown={this.dismissByKey}
      >
        {this.isActionable ? (
          <button
            type="button"
            class="body"
            disabled={this.disabled}
            aria-pressed={this.selected === undefined ? undefined : String(this.selected)}
          >
            {content}
          </button>
        ) : (
          <span class="body">{content}</span>
        )}
        {this.isDismissible && (
          <button
            type="button"
            id="dismiss"
            class="dismiss"
            aria-label={this.dismissAriaLabel || text('SEARCH.CLEAR.message', 'Clear')}
            aria-labelledby={this.dismissAriaLabel ? undefined : 'dismiss label'}
            disabled={this.disabled}
            data-automation={this.dismissAttribute}
            onClick={this.dismiss}
          >
            <orvo-icon name="close" size="s"></orvo-icon>
          </button>
        )}
      </Host>
    );
  }
}
