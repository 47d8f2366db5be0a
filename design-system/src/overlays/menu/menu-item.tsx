import { Component, Element, Event, type EventEmitter, Host, Method, Prop, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';

/** An entry of a menu, as its page writes it. It never shows itself: the open menu shows a row for it. */
@Component({ tag: 'orvo-menu-item', styleUrl: 'menu-item.css', scoped: true })
export class OrvoMenuItem {
  @Element() private readonly host!: HTMLOrvoMenuItemElement;
  private wasRendered = false;

  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  @Prop() readonly value?: any;
  @Prop() readonly metaLabel?: string;
  @Prop() readonly icon?: string;
  @Prop() readonly iconColor?: string;
  @Prop() readonly selected: boolean = false;
  @Prop() readonly disabled: boolean = false;
  /** a line above the entry */
  @Prop() readonly hasDivider: boolean = false;
  /** chooses or clears all others */
  @Prop() readonly selectAll: boolean = false;
  @Prop() readonly isButton: boolean = false;
  @Prop() readonly small: boolean = false;
  @Prop() readonly clickHandler?: (clickOrSelected: Event | boolean) => void;
  /** id of the menu that opens beside this entry */
  @Prop() readonly opens?: string;
  @Prop() readonly avatarSrc?: string;
  @Prop() readonly avatarInitials?: string;
  @Prop() readonly avatarColor?: string;
  @Prop() readonly group?: string;
  /** id of the row that stands for this entry in the open menu */
  @Prop() readonly presentedElId: string = '';

  @Event() orvoItemChanged!: EventEmitter<void>;

  componentDidLoad(): void {
    trackElementUsage(this.host);
  }

  /** The open menu writes this one: that is no news to it. */
  componentShouldUpdate(_now: unknown, _before: unknown, property: string): boolean {
    return property !== 'presentedElId';
  }

  componentDidRender(): void {
    if (this.wasRendered) this.orvoItemChanged.emit();
    this.wasRendered = true;
  }

  @Method()
  async setFocus(): Promise<void> {
    if (!this.presentedElId) return;
    const row = document.getElementById(this.presentedElId) as (HTMLElement & { setFocus?: () => unknown }) | null;
    if (row?.setFocus) await row.setFocus();
    else row?.focus();
  }

  render() {
    return <Host />;
  }
}
