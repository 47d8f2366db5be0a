/*
 * Wraps an icon button and its tooltip for opening the side navigation. It opens nothing by
 * itself: a click becomes an event that says whether a pointer was used, and whoever listens acts
 * on it.
 */
import { Component, Element, Event, type EventEmitter, Host, Prop, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { text } from '../../foundation/translation';

/**
 * The tooltip finds its button by this id, so both must use the same constant.
 */
const buttonId = 'nav-menu-button';

/** Opens the side navigation. Its id is fixed: a page has one. */
@Component({ tag: 'orvo-nav-menu-button', styleUrl: 'nav-menu-button.css', scoped: true })
export class OrvoNavMenuButton {
  @Element() host!: HTMLOrvoNavMenuButtonElement;

  @Prop() buttonAriaLabel = '';
  @Prop() manualColor = false;
  @Prop() isDark = false;
  /**
   * Colour of the icon alone; the header passes its theme's button text colour, which may be
   * undefined.
   */
  @Prop() color?: string;

  /** True for a pointer, false for the keyboard. */
  @Event() orvoNavMenuButtonSelected!: EventEmitter<boolean>;

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  render() {
    // One label serves as accessible name and as tooltip, so an empty buttonAriaLabel changes both
    // to the translated text.
    const label = this.buttonAriaLabel || text('NAVIGATION.BUTTON_TEXT.message', 'Side Navigation Menu');
    return (
      <Host>
        <orvo-button
          id={buttonId}
          data-automation={buttonId}
          emphasis="low"
          iconOnly
          aria-label={label}
          manualColor={this.manualColor}
          isDark={this.isDark || undefined}
          onClick={(event: MouseEvent) => this.orvoNavMenuButtonSelected.emit(event.detail > 0)}
        >
          <orvo-icon slot="icon-only" name="menu-main" color={this.color}></orvo-icon>
        </orvo-button>
        <orvo-tooltip for={buttonId} text={label} recentlyPresentedDelay={500}></orvo-tooltip>
      </Host>
    );
  }
}
