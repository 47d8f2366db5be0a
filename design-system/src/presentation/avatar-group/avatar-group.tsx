/*
 * Shows the first children of the group and sums up the others as a number, all inside one link
 * when href is set. Each render offers a default slot and a hidden one named "more"; alignAvatars
 * then assigns every child to one of them, after a render and on slotchange. The itemCount state
 * feeds the counter, so it is taken once before the first render and again whenever slotted
 * children change.
 */
import { Component, Element, Event, type EventEmitter, Host, Listen, Prop, State, forceUpdate, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { delegateClick, delegateFocus } from '../../foundation/focus';
import { watchAttributes } from '../../foundation/host-attributes';
import { applyFocusVisible } from '../../inputs/focus-visible/focus-visible';

/** The first avatars of a group of people, and how many more there are. */
@Component({ tag: 'orvo-avatar-group', styleUrl: 'avatar-group.css', shadow: { delegatesFocus: true } })
export class OrvoAvatarGroup {
  @Element() host!: HTMLOrvoAvatarGroupElement;

  @Prop() compact = false;
  /** Makes the group one link. */
  @Prop() href?: string;

  @Event() orvoFocus!: EventEmitter<void>;
  @Event() orvoBlur!: EventEmitter<void>;

  @State() itemCount = 0;

  private link?: HTMLAnchorElement;
  private endNameWatch?: () => void;

  /**
   * The aria-label is read from the host during render and is no prop, so only this watch makes a
   * later change reach the link. Each connection starts a watch, and disconnecting ends it.
   */
  connectedCallback() {
    this.endNameWatch = watchAttributes(this.host, ['aria-label'], () => forceUpdate(this));
  }

  disconnectedCallback() {
    this.endNameWatch?.();
  }

  private get maxItems(): number {
    return this.compact ? 3 : 5;
  }

  componentWillLoad() {
    this.itemCount = this.host.children.length;
  }

  componentDidLoad() {
    applyFocusVisible(this.host.shadowRoot!, true);
    trackElementUsage(this.host);
  }

  /**
   * A switch to compact lowers maxItems from 5 to 3 without any slotchange, so the children at
   * places 3 and 4 move to the hidden slot only because this runs after the render.
   */
  componentDidRender() {
    this.alignAvatars();
  }

  private readonly countAvatars = () => {
    this.itemCount = this.host.children.length;
    this.alignAvatars();
  };

  private alignAvatars(): void {
    for (const avatar of this.host.querySelectorAll('orvo-avatar')) {
      avatar.setAttribute('aria-hidden', 'true');
      avatar.size = 's';
      // A link inside the group's own link would be invalid and compete with it, so an avatar's
      // own href is dropped.
      avatar.href = undefined;
    }
    for (const [place, child] of Array.from(this.host.children).entries()) {
      child.slot = place < this.maxItems ? '' : 'more';
    }
  }

  @Listen('click', { capture: true })
  protected passClick(event: MouseEvent): void {
    if (this.href) delegateClick(event, this.link);
  }

  @Listen('focus')
  protected passFocus(event: FocusEvent): void {
    if (this.href && !delegateFocus(event, this.link)) this.orvoFocus.emit();
  }

  @Listen('blur')
  protected reportBlur(): void {
    this.orvoBlur.emit();
  }

  private readonly clickBySpace = (event: KeyboardEvent) => {
    if (event.key !== ' ') return;
    event.preventDefault(); // else the page scrolls
    // Links react to Enter natively but not to Space; acting on keyup keeps a held key from
    // clicking repeatedly.
    if (event.type === 'keyup') this.link?.click();
  };

  render() {
    // Eight children leave 3, shown as "+3"; in compact form they leave 5. From 100 on it reads
    // "99+", and zero or less draws no counter.
    const more = this.itemCount - this.maxItems;
    const content = [
      <slot onSlotchange={this.countAvatars}></slot>,
      <span hidden>
        <slot name="more" onSlotchange={this.countAvatars}></slot>
      </span>,
      more > 0 && (
        <div class="orvo-avatar-group-counter" aria-hidden="true">
          {more < 100 ? `+${more}` : '99+'}
        </div>
      ),
    ];
    return (
      <Host class={{ 'orvo-avatar-group-compact': this.compact }} role={this.href ? undefined : 'presentation'}>
        {this.href ? (
          <a
            class="avatar-group-wrapper"
            href={this.href}
            aria-label={this.host.getAttribute('aria-label')}
            ref={(element) => (this.link = element)}
            onKeyDown={this.clickBySpace}
            onKeyUp={this.clickBySpace}
          >
            {content}
          </a>
        ) : (
          <div class="avatar-group-wrapper">{content}</div>
        )}
      </Host>
    );
  }
}
