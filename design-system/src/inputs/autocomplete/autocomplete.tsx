import {
  Component,
  Element,
  Event,
  type EventEmitter,
  Host,
  Listen,
  Method,
  Prop,
  State,
  Watch,
  h,
} from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { KeyCode } from '../../foundation/key-codes';
import type { MenuOption } from '../../foundation/menu-option';
import { debounce } from '../../foundation/timing';
import { text } from '../../foundation/translation';
import { typedCharacter } from '../../foundation/type-ahead';

type Field = HTMLElement & { value?: string | null; setFocus?: (isShown?: boolean) => Promise<void> };

/** A finger that moves on so many suggestions scrolls them, not the page. */
const scrolledFrom = 5;

/** Shows suggestions for the field inside it. The page supplies them. */
@Component({ tag: 'orvo-autocomplete', styleUrl: 'autocomplete.css', scoped: true })
export class OrvoAutocomplete {
  @Element() private readonly host!: HTMLOrvoAutocompleteElement;
  private menu!: HTMLOrvoMenuElement;
  private popover?: HTMLOrvoInteractivePopoverElement;
  private presented = false;
  private focusedIn = false;
  private inChipInput = false;
  private recentEvent?: Event;
  private hasCustomContent = false;
  private readonly undo: (() => void)[] = [];

  /** shown when the field gets the focus */
  @Prop() readonly initialResults: MenuOption[] = [];
  /** shown for what was typed */
  @Prop() readonly searchResults: MenuOption[] = [];
  @Prop() readonly showSearchResults: boolean = false;
  /** shows the page's own content instead */
  @Prop() readonly showCustomSearch: boolean = false;
  @Prop() readonly noResultsLabel: string = '';
  @Prop() readonly fixedHeight: 'none' | 'small' | 'large' = 'small';
  /** The page adds suggestions when it hears `orvoInfiniteScroll`. */
  @Prop() readonly hasMore: boolean = true;
  @Prop() readonly loading: boolean = false;
  @Prop() readonly groupBy: boolean = false;
  @Prop() readonly popoverLabel?: string;
  /** id of the field, when it isn't the first one inside */
  @Prop() readonly focusableId?: string;
  /** what the suggestions open beside; without it the element with the id `inputId`, else the field */
  @Prop() readonly triggerElement?: HTMLElement;
  @Prop() readonly inputId?: string;
  /** what closes the suggestions when it is scrolled */
  @Prop() readonly scrollingElement?: string;
  /** Only `present` opens the suggestions. */
  @Prop() readonly manuallyPresent: boolean = false;

  @State() private liveRegionContent = '';

  @Event() orvoAutocompleteLoad!: EventEmitter<void>;
  @Event() orvoAutocompletePresented!: EventEmitter<void>;
  @Event() orvoAutocompleteWillDismiss!: EventEmitter<void>;
  @Event() orvoAutocompleteDismissed!: EventEmitter<void>;
  @Event() orvoSelect!: EventEmitter<MenuOption>;
  @Event() orvoInfiniteScroll!: EventEmitter<void>;
  @Event() orvoFocusedOut!: EventEmitter<void>;

  private readonly announceSoon = debounce(() => this.announce(), 1500);

  componentWillLoad(): void {
    this.hasCustomContent = !!this.host.querySelector(':scope > [slot="custom-content"]');
    this.inChipInput = !!this.host.closest('orvo-chip-input');
  }

  componentDidLoad(): void {
    trackElementUsage(this.host);
    this.orvoAutocompleteLoad.emit();
    this.handleScrollingElement();
  }

  disconnectedCallback(): void {
    for (const undo of this.undo.splice(0)) undo();
    void this.close(false);
  }

  @Watch('initialResults')
  @Watch('searchResults')
  protected resultsChanged(): void {
    this.announceSoon();
  }

  @Watch('showSearchResults')
  protected async followSearch(isShown: boolean): Promise<void> {
    if (!this.focusedIn) return;
    if (!this.presented && isShown) this.openAgain();
    else if (this.presented && !isShown && !this.initialResults.length) await this.closeButStay();
  }

  @Watch('showCustomSearch')
  protected async handleCustomSearch(isShown: boolean): Promise<void> {
    if (!this.focusedIn) return;
    if (!this.presented && isShown) this.openAgain();
    else if (this.presented && !isShown) await this.closeButStay();
  }

  @Method()
  async present(event?: Event): Promise<void> {
    this.focusedIn = true;
    await this.setUpPopover(event ?? this.recentEvent);
  }

  @Method()
  async dismiss(): Promise<void> {
    await this.close(true);
  }

  @Method()
  async setUpPopover(event?: Event): Promise<void> {
    this.recentEvent = event;
    const hasSomething = !!this.initialResults.length || this.showSearchResults || this.showCustomSearch;
    if (this.presented || !hasSomething) return;
    this.presented = true;
    const anchor = this.triggerElement ?? this.inputId ?? this.field ?? undefined;
    const popover: HTMLOrvoInteractivePopoverElement = await this.menu.present(event, anchor, false, 1);
    this.popover = popover;
    const container = popover.querySelector('orvo-menu-container');
    this.announceSoon();
    if (!container) return;
    if (this.showSearchResults) container.items = this.createResults(); // they may have come while it opened
    container.addEventListener('keydown', this.handleKeyDownOnMenu);
    container.addEventListener('focusout', ({ relatedTarget }: FocusEvent) => {
      if (relatedTarget && this.isElsewhere(relatedTarget)) void this.close(false);
    });
    if (this.inChipInput) await container.lockSize(this.initialResults.length);
    this.orvoAutocompletePresented.emit();
  }

  @Listen('focusin')
  protected openOnFocus(event: FocusEvent): void {
    if (this.focusedIn || !this.isInField(event.target)) return;
    void this.onFocusIn(event);
  }

  @Listen('focusout')
  protected leave({ relatedTarget }: FocusEvent): void {
    if (relatedTarget && !this.isElsewhere(relatedTarget)) return;
    this.focusedIn = false;
    this.orvoFocusedOut.emit();
  }

  /** In a chip input Enter makes a chip; elsewhere it takes the first suggestion. */
  @Listen('keydown')
  protected actInField(event: KeyboardEvent): void {
    if (!this.presented || !this.isInField(event.target)) return;
    if (event.key === 'Enter' && !this.inChipInput && this.field?.value) {
      const first = this.popover?.querySelector<HTMLElement>('orvo-select-item:not(.empty-state-item)');
      if (first) event.preventDefault();
      first?.click();
    } else if (event.key === 'ArrowDown') {
      event.preventDefault();
      void this.menu.setFocus();
    } else if (event.key === 'Escape') {
      event.stopPropagation();
      void this.close(false);
    }
  }

  @Listen('click', { target: 'document', capture: true })
  @Listen('focusin', { target: 'document' })
  protected closeFromOutside(event: Event): void {
    if (this.presented && event.composedPath().every((node) => !(node instanceof Node) || this.isElsewhere(node)))
      void this.close(false);
  }

  private get field(): Field | null {
    return this.focusableId ? document.getElementById(this.focusableId) : this.host.querySelector('orvo-input, input');
  }

  private isInField(target: EventTarget | null): boolean {
    return !!this.field?.contains(target as Node | null);
  }

  private isElsewhere(target: EventTarget): boolean {
    return !this.popover?.contains(target as Node) && !this.isInField(target);
  }

  private async onFocusIn(event?: Event, manual = this.manuallyPresent): Promise<void> {
    if (manual) return;
    this.focusedIn = true;
    await this.setUpPopover(event);
  }

  private openAgain(): void {
    void this.onFocusIn(this.recentEvent);
  }

  private async closeButStay(): Promise<void> {
    await this.close(true);
    this.focusedIn = true;
  }

  /** A key or a choice leads back to the field. Who tapped something else stays there. */
  private async close(returnsFocus: boolean): Promise<void> {
    if (!this.presented) return;
    this.presented = false;
    this.liveRegionContent = ''; // the same number is news again next time
    this.orvoAutocompleteWillDismiss.emit();
    const { field } = this;
    if (returnsFocus) await (field?.setFocus ? field.setFocus() : field?.focus());
    await this.menu.dismiss();
    this.orvoAutocompleteDismissed.emit();
  }

  /** It also closes without this element's doing, for instance when the window changes its size. */
  private readonly noticeDismissal = () => {
    if (!this.presented) return;
    this.presented = false;
    this.liveRegionContent = '';
    this.orvoAutocompleteDismissed.emit();
  };

  private readonly handleKeyDownOnMenu = (event: KeyboardEvent) => {
    const { field } = this;
    const character = typedCharacter(event);
    if (character && field) {
      event.preventDefault();
      field.value = `${field.value ?? ''}${character}`;
      void (field.setFocus ? field.setFocus() : field.focus());
    } else if (event.keyCode === KeyCode.BACKSPACE) {
      event.preventDefault();
      if (field?.value) field.value = field.value.slice(0, -1);
      void this.close(true);
    } else if (['Tab', 'Escape', 'ArrowRight', 'ArrowLeft'].includes(event.key)) {
      event.preventDefault();
      event.stopPropagation();
      void this.close(true);
    }
  };

  private handleScrollingElement(): void {
    const element = this.scrollingElement ? document.querySelector(this.scrollingElement) : null;
    const close = (event: Event) => {
      const isInList = !!(event.target as Element).closest?.('orvo-select-item');
      const scrollsList = event.type !== 'scroll' && isInList && this.visibleCount >= scrolledFrom;
      if (!scrollsList) void this.close(false);
    };
    for (const type of ['scroll', 'mousewheel', 'touchmove']) {
      element?.addEventListener(type, close, { passive: true });
      this.undo.push(() => element?.removeEventListener(type, close));
    }
  }

  private get results(): MenuOption[] {
    return this.showSearchResults ? this.searchResults : this.initialResults;
  }

  private get visibleCount(): number {
    return this.showSearchResults ? this.results.filter(({ hidden }) => !hidden).length : this.results.length;
  }

  private announce(): void {
    if (!this.presented) return;
    const count = this.results.filter(({ hidden }) => !hidden).length;
    this.liveRegionContent = text('AUTOCOMPLETE.SUGGESTIONS.message', `${count} suggestions`, { count });
  }

  private createResults(): MenuOption[] {
    return this.results.map((result) => ({
      ...result,
      onClick: (event) => {
        result.onClick?.(event);
        this.choose(result);
      },
    }));
  }

  private choose(result: MenuOption): void {
    if (!this.inChipInput && this.field) this.field.value = result.label;
    this.orvoSelect.emit(result);
    void this.close(true);
  }

  render() {
    return (
      <Host>
        <orvo-live-region role="status" aria-live="polite" aria-atomic="true" aria-relevant="additions text">
          {this.liveRegionContent}
        </orvo-live-region>
        <slot></slot>
        <orvo-menu
          ref={(menu) => (this.menu = menu!)}
          emptyLabel={this.noResultsLabel}
          liveUpdate
          fixedHeight={this.fixedHeight}
          focusOnPresent={false}
          matchWidth
          customInfiniteScroll={this.hasMore}
          backdrop={false}
          items={this.createResults()}
          loading={this.loading}
          groupBy={this.groupBy}
          popoverLabel={this.popoverLabel ?? text('MENU_CONTAINER.POPOVER_LABEL.message', 'Suggestions')}
          onOrvoScroll={() => this.orvoInfiniteScroll.emit()}
          onOrvoMenuDismissed={this.noticeDismissal}
        >
          {this.hasCustomContent && (
            <div slot={this.showCustomSearch ? 'custom-content' : undefined}>
              <slot name="custom-content"></slot>
            </div>
          )}
        </orvo-menu>
      </Host>
    );
  }
}
