import { Component, Element, Event, type EventEmitter, Host, Listen, Method, Prop, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { type MenuOption, optionAttributes } from '../../foundation/menu-option';
import { loadAnimationEngine } from '../../foundation/overlay-animation';
import { BACKDROP_ROLE, type OverlayDismissal } from '../../foundation/overlay-controller';
import { popoverController } from '../../foundation/popover-controller';
import { text } from '../../foundation/translation';
import { dropdownEnterAnimation } from '../interactive-popover/dropdown-animation';
import type { CheckedOption } from './option-list';
import { subMenuEnterAnimation } from './sub-menu-animation';

type Popover = HTMLOrvoInteractivePopoverElement;
type Item = HTMLOrvoMenuItemElement;
type Choice = { value?: unknown } | undefined;

/** A drop-down menu. The page declares it once with its items and opens it from whatever the user pressed. */
@Component({ tag: 'orvo-menu', styleUrl: 'menu.css', scoped: true })
export class OrvoMenu {
  @Element() private readonly host!: HTMLOrvoMenuElement;
  private children: MenuOption[] = [];
  private popover?: Popover;
  /** from the call on: a double tap opens one popover */
  private opening?: Promise<Popover>;
  private closing = false;

  /** ready-made options, shown instead of those that the page wrote into the menu */
  @Prop() readonly items?: MenuOption[];
  @Prop() readonly filterable: boolean = false;
  @Prop() readonly level: number = 1;
  /** its entries are choices: the chosen one is marked */
  @Prop() readonly selectable: boolean = false;
  @Prop() readonly infiniteScroll: boolean = false;
  /** The page adds options when it hears `orvoScroll`. */
  @Prop() readonly customInfiniteScroll: boolean = false;
  /** as wide as what opened it */
  @Prop() readonly matchWidth: boolean = false;
  @Prop() readonly multiple: boolean = false;
  @Prop() readonly emptyLabel?: string;
  @Prop() readonly fixedHeight: 'none' | 'small' | 'large' = 'none';
  @Prop() readonly focusOnPresent: boolean = true;
  /** changes of the entries show in the open menu */
  @Prop() readonly liveUpdate: boolean = false;
  /** its entries are native `option` elements */
  @Prop() readonly nativeHtmlOption: boolean = false;
  @Prop() readonly backdrop: boolean = true;
  @Prop() readonly loading: boolean = false;
  @Prop() readonly groupBy: boolean = false;
  @Prop() readonly popoverLabel: string = '';
  /** what the page scrolls beneath the open menu, which then closes */
  @Prop() readonly scrollElement?: string;
  @Prop() readonly menuContainerTag: string = 'orvo-menu-container';

  @Event() orvoMenuPresented!: EventEmitter<void>;
  @Event() orvoMenuWillDismiss!: EventEmitter<{ data: unknown }>;
  @Event() orvoMenuDismissed!: EventEmitter<void>;
  @Event() orvoMenuChanged!: EventEmitter<Choice>;
  @Event() orvoScroll!: EventEmitter<void>;

  componentWillLoad(): void {
    // A call arrives here a moment later. By then an event from inside a shadow root no longer tells where it began.
    const call = this.host.present.bind(this.host);
    const present: typeof call = (event, target, ...rest) =>
      call(event, target ?? (event?.target as HTMLElement | null) ?? undefined, ...rest);
    Object.defineProperty(this.host, 'present', { value: present });
  }

  componentDidLoad(): void {
    trackElementUsage(this.host);
    // without it the menu has no place, and the connection may be gone by then
    void loadAnimationEngine().catch(() => undefined);
  }

  componentDidRender(): void {
    if (this.items || this.loading) this.updateOpenMenu();
  }

  disconnectedCallback(): void {
    void this.dismiss();
  }

  /** `target`: an element or its id, to open beside instead of where the event came from. */
  @Method()
  async present(event?: Event, target?: HTMLElement | string, isSubMenu = false, level = 1): Promise<Popover> {
    if (this.opening) return this.opening;
    const anchor = typeof target === 'string' ? document.getElementById(target) : target;
    const source = event as Partial<KeyboardEvent & CustomEvent> | undefined;
    const opener = {
      keyCode: source?.keyCode ?? null,
      target: anchor ?? event?.target ?? null,
      detail: source?.detail ?? null,
    } as unknown as Event;
    const content = this.host.querySelector<HTMLElement>(':scope > [slot="custom-content"]');
    if (content) return this.presentContent(content, opener, isSubMenu);
    await this.getChildren();
    return this.createAndPresent(opener, isSubMenu, level);
  }

  @Method()
  async createAndPresent(event: Event, isSubMenu = false, level = 1): Promise<Popover> {
    return (this.opening ??= this.openPopover(event, isSubMenu, {
      component: this.menuContainerTag,
      componentProps: { ...this.containerProps, level, focusOnPresent: this.takesFocus(event, isSubMenu) },
    }));
  }

  @Method()
  async setFocus(): Promise<void> {
    await this.popover?.querySelector('orvo-select-item-group')?.focusOnChild();
  }

  /** Reads the entries anew. */
  @Method()
  async getChildren(): Promise<void> {
    const entries = [...this.host.querySelectorAll<Item>(this.nativeHtmlOption ? 'option' : 'orvo-menu-item')];
    this.children = entries.map((entry) => ({
      selected: !!entry.selected,
      icon: entry.icon,
      iconColor: entry.iconColor ?? '$orvo-icon-enabled-on-light',
      onClick: entry.clickHandler,
      value: entry.value,
      label: (entry.innerText || entry.textContent || '').replace(/\s+/g, ' ').trim(),
      metaLabel: entry.metaLabel,
      id: entry.id,
      opens: entry.opens,
      divider: entry.hasDivider,
      disabled: entry.disabled,
      attributes: optionAttributes(entry),
      avatarSrc: entry.avatarSrc,
      avatarInitials: entry.avatarInitials,
      avatarColor: entry.avatarColor,
      selectAll: entry.selectAll,
      isButton: entry.isButton,
      small: entry.small,
      group: entry.group,
      ref: entry,
    }));
  }

  @Method()
  async dismiss(): Promise<void> {
    if (!this.popover) await this.opening?.catch(() => undefined); // still on its way
    await this.popover?.dismiss();
  }

  @Listen('orvoItemChanged')
  protected async handleMenuItemLoaded(): Promise<void> {
    if (this.liveUpdate && this.popover && !this.closing) {
      await this.getChildren();
      this.updateOpenMenu();
    }
    this.closing = false;
  }

  /** An entry is clicked when its row is. What lies around the menu, a row or a header, has not been. */
  @Listen('click')
  protected keepClick(event: Event): void {
    event.stopPropagation();
  }

  private get containerProps(): Partial<HTMLOrvoMenuContainerElement> {
    const { filterable, selectable, infiniteScroll, matchWidth, multiple, scrollElement, liveUpdate } = this;
    return {
      items: this.items ?? this.children,
      emptyLabel: this.emptyLabel ?? text('SELECT.NO_OPTIONS_STRING.message', 'No options found.'),
      customInfiniteScroll: this.customInfiniteScroll,
      loading: this.loading,
      group: this.groupBy,
      ...{ filterable, selectable, infiniteScroll, matchWidth, multiple, scrollElement, liveUpdate },
    };
  }

  /** A sub-menu that opened under the pointer leaves the focus where it is: its parent can still be used. */
  private takesFocus(event: Event, isSubMenu: boolean): boolean {
    return this.focusOnPresent && (!isSubMenu || !!(event as KeyboardEvent).keyCode);
  }

  private updateOpenMenu(): void {
    const container = this.popover?.querySelector<HTMLOrvoMenuContainerElement>(this.menuContainerTag);
    if (!container || this.closing || !(this.liveUpdate || this.customInfiniteScroll)) return;
    const { items, loading, emptyLabel, customInfiniteScroll } = this.containerProps;
    Object.assign(container, { items, loading, emptyLabel, customInfiniteScroll });
  }

  private async openPopover(event: Event, isSubMenu: boolean, options: Partial<Popover>): Promise<Popover> {
    const hasContent = typeof options.component !== 'string';
    const popover = await popoverController.create(
      {
        targetSource: event.target as HTMLElement,
        event,
        contentType: 'menu',
        fixedHeight: this.fixedHeight,
        disableFullScreenOnBreakpoint: true,
        enterAnimation: isSubMenu ? subMenuEnterAnimation : dropdownEnterAnimation,
        hasBackdrop: this.backdrop && !isSubMenu,
        cssClass: [...(hasContent ? ['menu'] : []), 'orvo-menu', ...(this.matchWidth ? ['orvo-match-width'] : [])],
        ...options,
      },
      true,
    );
    this.popover = popover;
    this.wire(popover, event.target as Element | null, hasContent ? (options.component as HTMLElement) : undefined);
    await popover.present();
    return popover;
  }

  private wire(popover: Popover, trigger: Element | null, content?: HTMLElement): void {
    const on = (type: string, listener: (dismissal: OverlayDismissal<Choice>) => void) =>
      popover.addEventListener(type, (event) => {
        if (event.target === popover) listener((event as CustomEvent<OverlayDismissal<Choice>>).detail);
      });
    popover.addEventListener('orvoScroll', () => this.orvoScroll.emit());
    on('orvoPopoverWillPresent', () => {
      trigger?.setAttribute('aria-expanded', 'true');
      // its scripts have come late, and the user has gone on
      if (trigger?.getClientRects().length === 0) void popover.dismiss(undefined, BACKDROP_ROLE);
    });
    on('orvoPopoverDidPresent', () => {
      const name = this.popoverLabel || trigger?.getAttribute('aria-label') || trigger?.textContent?.trim();
      if (!content && name) popover.setAttribute('aria-label', name);
      this.orvoMenuPresented.emit();
    });
    on('orvoPopoverWillDismiss', ({ data }) => {
      if (!content) this.orvoMenuWillDismiss.emit({ data });
      this.closing = true;
      trigger?.setAttribute('aria-expanded', 'false');
    });
    on('orvoPopoverDidDismiss', ({ data }) => {
      this.popover = undefined;
      this.opening = undefined;
      if (content) {
        setTimeout(() => {
          this.orvoMenuDismissed.emit();
          this.host.append(content);
          this.closing = false;
        });
        return;
      }
      this.orvoMenuDismissed.emit();
      if (data?.value) {
        this.updateChildren(data.value);
        this.orvoMenuChanged.emit(data);
      }
      setTimeout(() => (this.closing = false));
    });
  }

  /** The page's own content goes into the popover, and comes back into the menu afterwards. */
  private presentContent(component: HTMLElement, event: Event, isSubMenu: boolean): Promise<Popover> {
    this.opening = this.openPopover(event, isSubMenu, { component, componentProps: { focusOnPresent: false } });
    return this.opening;
  }

  /** Next time the menu opens with the marks at what was chosen. */
  private updateChildren(value: unknown): void {
    const items = this.children.map(({ ref }) => ref as Item);
    if (this.multiple && Array.isArray(value)) {
      const checked = new Map((value as CheckedOption[]).map((option) => [option.value as unknown, option.checked]));
      for (const item of items) item.selected = checked.get(item.value) ?? item.selected;
    } else if (this.selectable) {
      for (const item of items) item.selected = item.value === value;
    }
  }

  render() {
    return <Host />;
  }
}
