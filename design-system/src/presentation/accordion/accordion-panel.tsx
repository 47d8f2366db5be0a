/*
 * Renders one collapsible section: a heading button over slotted content. A click, Enter, Space or
 * a method ends in `change`, which sets `active` and reports the trigger; rendering then hands
 * `active` to the inner expansion panel. The content element in there answers with events, from
 * which this class sets `isOpening` and sends its own will and did events. So `active` is the
 * wanted state, while `isOpening` drives the arrow and `aria-expanded`. Before its first render
 * the panel announces itself, so that an accordion around it can answer through `setState`.
 */
import { Component, Element, Event, type EventEmitter, Host, Listen, Method, Prop, State, h } from '@stencil/core';
import { uniqueId } from '../../foundation/device';
import { trackElementUsage } from '../../foundation/element-usage';
import { placeAfterKey } from '../../foundation/roving-focus';

/** What an accordion says about the look of its panels. */
export interface PanelLook {
  leadingIcon?: boolean | null;
  fullWidth?: boolean | null;
  grayBg?: boolean | null;
  removeDivider?: boolean | null;
  headingLevel?: string | null;
  headingStyle?: string | null;
}

const stop = (event: Event) => event.stopPropagation();

@Component({ tag: 'orvo-accordion-panel', styleUrl: 'accordion-panel.css', shadow: true })
export class OrvoAccordionPanel {
  @Element() host!: HTMLOrvoAccordionPanelElement;

  /** The title, unless the slot "header" has one. */
  @Prop() header?: string;
  @Prop({ mutable: true }) active = false;
  @Prop() disabled = false;
  @Prop() noContentPadding = false;
  @Prop({ mutable: true }) headingLevel = '2';
  @Prop({ mutable: true }) headingStyle = 'regular';
  /** The arrow stands before the title. */
  @Prop({ mutable: true }) leadingIcon = false;
  @Prop({ mutable: true }) fullWidth = false;
  @Prop({ mutable: true }) grayBg = false;
  @Prop({ mutable: true }) removeDivider = true;

  /** For the accordion, which says how the panel looks. */
  @Event() orvoAccordionPanelWillLoad!: EventEmitter<void>;
  @Event() orvoAccordionPanelTriggered!: EventEmitter<{ isExpanded: boolean }>;
  @Event() orvoAccordionPanelWillOpen!: EventEmitter<void>;
  @Event() orvoAccordionPanelWillClose!: EventEmitter<void>;
  @Event() orvoAccordionPanelDidOpen!: EventEmitter<void>;
  @Event() orvoAccordionPanelDidClose!: EventEmitter<void>;

  /** Follows the content, which takes a moment to move. */
  @State() isOpening = false;
  @State() hasFocus = false;
  @State() hasHover = false;

  private readonly panelId = uniqueId('expansion-panel');
  private readonly triggerId = uniqueId('expansion-panel-trigger');
  private regionRole = 'group';
  private isMouseDown = false;
  private trigger?: HTMLButtonElement;
  private content?: HTMLOrvoExpansionContentElement;

  componentWillLoad() {
    // No content event has come yet, so a panel that starts open needs the flag set here to show
    // the right arrow from the first render.
    this.isOpening = this.active;
    this.orvoAccordionPanelWillLoad.emit();
  }

  /** The page's role is about the content, not about the panel with its header. */
  componentWillRender() {
    // With the role "region", the first render stores it and removes the attribute; the next one
    // finds null and keeps the stored value.
    this.regionRole = this.host.getAttribute('role') ?? this.regionRole;
    this.host.removeAttribute('role');
  }

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  @Method()
  async setState(look: PanelLook): Promise<void> {
    // `??` skips only null and undefined, so an accordion's `false` wins over the panel's `true`,
    // while a value the accordion lacks leaves the panel's own. The result is stored here, so a
    // later undefined keeps what was passed last.
    this.leadingIcon = look.leadingIcon ?? this.leadingIcon;
    this.fullWidth = look.fullWidth ?? this.fullWidth;
    this.grayBg = look.grayBg ?? this.grayBg;
    this.removeDivider = look.removeDivider ?? this.removeDivider;
    this.headingLevel = look.headingLevel ?? this.headingLevel;
    this.headingStyle = look.headingStyle ?? this.headingStyle;
  }

  @Method()
  async expandPanel(): Promise<void> {
    // Asks the content rather than `active`, so a call on an open panel sends no second trigger
    // event. Before the content exists the answer is undefined, which counts as closed;
    // `collapsePanel` then does nothing.
    if (!(await this.content?.isOpen())) this.change(true);
  }

  @Method()
  async collapsePanel(): Promise<void> {
    if (await this.content?.isOpen()) this.change(false);
  }

  @Method()
  async togglePanel(): Promise<void> {
    this.change(!this.active);
  }

  /** Focuses the header; the flag of other elements' `setFocus` has no meaning here. */
  @Method()
  async setFocus(_viaKeyboard?: boolean): Promise<void> {
    this.trigger?.focus();
  }

  private change(active: boolean): void {
    // Set before the event goes out, so listeners already read the new value. Setting `active`
    // from outside skips this event, but the will and did events still follow, as they come from
    // the content.
    this.active = active;
    this.orvoAccordionPanelTriggered.emit({ isExpanded: active });
  }

  private readonly press = () => {
    // A click drops the focus look; the keyboard's way through `handleKey` doesn't pass here and
    // keeps it.
    this.hasFocus = false;
    if (!this.disabled) this.change(!this.active);
  };

  private readonly handleKey = (event: KeyboardEvent) => {
    if (event.key === 'Enter' || event.key === ' ') {
      // Enter on a button also makes a click, which would run `press` and undo this toggle at
      // once.
      event.preventDefault();
      // A held key repeats its keydown; only the first one toggles.
      if (!this.disabled && !event.repeat) this.change(!this.active);
      return;
    }
    // Without an accordion this is null, and the panels under the same parent are searched
    // instead; the filter then keeps those that are in no accordion either. Panels of a nested
    // accordion drop out in both cases.
    const accordion = this.host.closest('orvo-accordion');
    const all = Array.from((accordion ?? this.host.parentElement)?.querySelectorAll('orvo-accordion-panel') ?? []);
    const panels = all.filter((panel) => panel.closest('orvo-accordion') === accordion);
    // Disabled panels count too. With three panels, ArrowUp on the first (place 0) wraps to place
    // 2; undefined means that the key moves nothing, and it keeps its normal effect.
    const next = placeAfterKey(event, panels.indexOf(this.host), panels.length, { wrap: true });
    if (next === undefined) return;
    event.preventDefault();
    void panels[next].setFocus(true);
  };

  @Listen('mousedown')
  protected startPress(): void {
    // Mousedown comes before the focus it causes, so `followFocus` can tell the pointer from the
    // keyboard. The release is awaited on the window because it may happen outside the panel.
    this.isMouseDown = true;
    addEventListener('mouseup', () => (this.isMouseDown = false), { once: true });
  }

  private readonly followFocus = (event: Event) => {
    stop(event);
    this.hasFocus = event.type === 'focus' && !this.isMouseDown;
  };

  private readonly followPointer = (event: Event) => {
    stop(event);
    // Moving between the button's children sends mouseout and then mouseover, so the flag ends up
    // true.
    this.hasHover = event.type === 'mouseover';
  };

  private readonly contentWillChange = (event: CustomEvent<{ open: boolean }>) => {
    if (!this.isOwn(event)) return;
    // `detail.open` is the state before the change: false means that the content is about to open.
    this.isOpening = !event.detail.open;
    if (this.isOpening) this.orvoAccordionPanelWillOpen.emit();
    else this.orvoAccordionPanelWillClose.emit();
  };

  private readonly contentChanged = (event: Event) => {
    if (!this.isOwn(event)) return;
    if (this.active) this.orvoAccordionPanelDidOpen.emit();
    else this.orvoAccordionPanelDidClose.emit();
  };

  /** What a panel in the page's content tells isn't about this one: it travels on. */
  private readonly isOwn = (event: Event): boolean => {
    // Compared with the target because events from elements in the slot pass here as well. The
    // expanding and collapsing events are bound to this function directly, merely to stop them.
    const own = event.target === this.content;
    if (own) stop(event);
    return own;
  };

  /**
   * A disabled button gets `aria-disabled` and tabindex -1 instead of `disabled`: Tab passes it
   * by, but the arrow keys can still focus it. The style "small" adds only
   * `orvo-accordion-heading-small`; a name other than "regular" and "small" is also added as a
   * class of its own.
   */
  private title() {
    const Heading = `h${this.headingLevel}`;
    const style = this.headingStyle;
    const classes = {
      'orvo-accordion-heading-wrapper': true,
      [`orvo-accordion-heading-${style}`]: true,
      'orvo-accordion-icon-left': this.leadingIcon,
      [style]: style !== 'regular' && style !== 'small',
    };
    const arrow = (
      <orvo-icon
        class={this.isOpening ? 'orvo-icon-accordion-expanded' : 'orvo-icon-accordion-collapsed'}
        name={this.leadingIcon ? 'paginate-right' : 'expand-more'}
        size="sm"
      ></orvo-icon>
    );
    return (
      <Heading class={classes}>
        <button
          type="button"
          id={this.triggerId}
          aria-disabled={String(this.disabled)}
          aria-expanded={String(this.isOpening)}
          aria-controls={this.panelId}
          tabindex={this.disabled ? '-1' : '0'}
          onClick={this.press}
          onKeyDown={this.handleKey}
          onFocus={this.followFocus}
          onBlur={this.followFocus}
          onMouseOver={this.followPointer}
          onMouseOut={this.followPointer}
          ref={(element) => (this.trigger = element)}
        >
          <span class="title">
            <slot name="header">{this.header}</slot>
          </span>
          {arrow}
        </button>
      </Heading>
    );
  }

  /**
   * The focus and hover looks are masked while the panel is disabled, though their flags go on
   * changing. The trigger labels the content only for the role "region".
   */
  render() {
    const classes = {
      'orvo-accordion-panel': true,
      'orvo-accordion-panel-full-width': this.fullWidth,
      'orvo-accordion-panel-gray-bg': this.grayBg,
      'orvo-accordion-panel-disabled': this.disabled,
      'orvo-accordion-panel-no-padding': this.noContentPadding,
      'orvo-accordion-panel-has-focus': this.hasFocus && !this.disabled,
      'orvo-accordion-panel-has-hover': this.hasHover && !this.disabled,
    };
    return (
      <Host class={classes}>
        <orvo-expansion-panel id={this.panelId} expanded={this.active}>
          <div class="header">
            {this.title()}
            <slot name="secondary"></slot>
          </div>
          <orvo-expansion-content
            ref={(element) => (this.content = element)}
            onOrvoExpansionContentWillTrigger={this.contentWillChange}
            onOrvoExpansionContentIsExpanding={this.isOwn}
            onOrvoExpansionContentIsCollapsing={this.isOwn}
            onOrvoExpansionContentWasTriggered={this.contentChanged}
          >
            <div
              class="content"
              role={this.regionRole}
              aria-labelledby={this.regionRole === 'region' ? this.triggerId : undefined}
            >
              <slot></slot>
            </div>
          </orvo-expansion-content>
        </orvo-expansion-panel>
        {!this.removeDivider && <orvo-divider hasMargin={false}></orvo-divider>}
      </Host>
    );
  }
}
