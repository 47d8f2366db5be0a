/*
 * Draws a native button in a shadow root and keeps it in step with the host element. Accessibility
 * attributes written on the host move into `attrs`, before the first drawing and later through a
 * mutation observer, and `render` puts them on the native button. A click meets `guardClick` in
 * the capture phase, which silences it or hands it to the native button, and then `press`, which
 * emits the events and clicks a hidden submit or reset button. `forwarding` marks clicks that the
 * component makes itself, so that both listeners let them pass. The room for a badge is measured
 * after drawing and causes another drawing if it has changed.
 */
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
  forceUpdate,
  h,
} from '@stencil/core';
import { contrastRatio, getParentBackground, isDarkColor } from '../../foundation/background-color';
import { trackElementUsage } from '../../foundation/element-usage';
import { delegateClick } from '../../foundation/focus';
import { createHiddenButton } from '../../foundation/form-participation';
import { createHiddenSpan } from '../../foundation/hidden-span';
import { mergeHostAttributes, type HostAttributes } from '../../foundation/host-attributes';
import { KeyCode } from '../../foundation/key-codes';
import { applyFocusVisible } from '../../inputs/focus-visible/focus-visible';
import type { BadgePosition } from '../icon/icon';

/** What assistive technology has to hear from the native button instead of the host. */
const passedAttributes: HostAttributes = {
  role: null,
  'aria-pressed': null,
  'aria-expanded': null,
  'aria-hidden': null,
  'aria-describedby': null,
  'aria-controls': null,
  'aria-label': null,
  'aria-haspopup': null,
  'aria-checked': null,
  'aria-current': null,
};

/**
 * The last five aren't in `passedAttributes`, but a change to one of them still has to wake the
 * observer.
 */
const watchedAttributes = [...Object.keys(passedAttributes), 'title', 'tabindex', 'form', 'name', 'value'];

/**
 * Text directly in the button counts, and so does an element for the default slot, unless it is a
 * button or an icon. The hidden form button has a slot name and so isn't taken for a label.
 */
const isLabel = (node: Node) =>
  node instanceof HTMLElement ? !node.slot && !node.matches('button, orvo-icon') : node instanceof Text;

/**
 * With `delegatesFocus`, focusing the host puts the focus on the native button.
 */
@Component({ tag: 'orvo-button', styleUrl: 'button.css', shadow: { delegatesFocus: true } })
export class OrvoButton {
  @Element() host!: HTMLOrvoButtonElement;

  @Prop({ reflect: true }) disabled = false;
  @Prop() emphasis: 'high' | 'mid' | 'low' = 'high';
  @Prop() size: 'small' | 'medium' | 'large' = 'medium';
  @Prop() type: 'button' | 'submit' | 'reset' | 'text' = 'button';
  /** Full width */
  @Prop() expand = false;
  @Prop() iconOnly = false;
  @Prop({ reflect: true }) parentIcon?: string;
  @Prop() childIcon?: string;
  /** Of the icons, in rem. */
  @Prop() iconSize?: number;
  @Prop() parentIconAriaLabel: string | null = null;
  @Prop() childIconAriaLabel: string | null = null;
  @Prop() smallHover = false;
  @Prop() noMinWidth = false;
  /** Text buttons only: the label stands in line with the text around it. */
  @Prop() isOutdented = false;
  @Prop() orvoStepperNextButton = false;
  @Prop() orvoStepperPrevButton = false;
  /** Read after the name, never shown. */
  @Prop() description: string | null = null;
  @Prop() tooltipText: string | null = null;
  @Prop() isToggle = false;
  /**
   * Reaches assistive technology as `aria-pressed` if `isToggle` is set; the class follows it in
   * either case.
   */
  @Prop() selected = false;
  @Prop() inToolbar = false;
  @Prop() vertical = false;
  /** Don't look at the background behind the button. */
  @Prop() manualColor = false;
  @Prop() isDark?: boolean;
  /**
   * Spread late in `render`: a role or an `aria-label` given here wins over the computed one,
   * while class, part and key handlers stay as they are.
   */
  @Prop() innerButtonsDelegatedAttributes: Record<string, string> = {};
  @Prop() hasBadge = false;
  @Prop() badgeValue?: string | number;
  @Prop() badgeColor?: string;
  @Prop() badgePosition: BadgePosition = 'bottom';

  /** Carries the click, at which a menu opens. */
  @Event() orvoMenuTrigger!: EventEmitter<MouseEvent>;
  @Event() orvoStepperNext!: EventEmitter<void>;
  @Event() orvoStepperPrev!: EventEmitter<void>;
  @Event() orvoFocus!: EventEmitter<void>;
  @Event() orvoBlur!: EventEmitter<void>;

  /**
   * Replaced, not changed in place: a new object is what makes Stencil draw again. The initial
   * object is shared by all buttons, so writing into it would reach the others.
   */
  @State() attrs: HostAttributes = passedAttributes;

  private native?: HTMLButtonElement;
  private buttonRole = 'button';
  private renderLink = false;
  private formControl?: HTMLButtonElement;
  /**
   * True just while `forwardClick` runs its click.
   */
  private forwarding = false;
  /**
   * Set by `hostClasses` at each drawing and read by `ariaLabel`, which therefore has to run after
   * it. `takeHostChanges` compares it with the present content.
   */
  private labelShown = false;
  /**
   * Right padding of the host as a CSS length; empty when there is no badge to make room for.
   */
  private badgeSpace = '';
  private observer?: MutationObserver;

  /**
   * The observer is made anew at each connection, as an element that moves within the page is
   * disconnected and connected again. `subtree` is needed for edits inside the label's text nodes,
   * which aren't changes of the host itself.
   */
  connectedCallback() {
    this.observer = new MutationObserver(() => this.takeHostChanges());
    this.observer.observe(this.host, {
      attributes: true,
      attributeFilter: watchedAttributes,
      childList: true,
      characterData: true,
      subtree: true,
    });
  }

  disconnectedCallback() {
    this.observer?.disconnect();
  }

  /**
   * The attributes are taken over before the first drawing, because the observer doesn't report
   * what was on the host before it started.
   */
  componentWillLoad() {
    this.passAttributes();
    // What was passed on isn't on the host any more: a page that takes it back would change nothing, one that asks for it
    // would be told nothing.
    this.host.getAttribute = (name) =>
      HTMLElement.prototype.getAttribute.call(this.host, name) ?? this.attrs[name] ?? null;
    // A passed attribute is cleared in `attrs`, which draws again. `tabindex` and `title` need the
    // explicit update: once they are gone, `takeHostChanges` may find no watched attribute on the
    // host and would leave the button as it was.
    this.host.removeAttribute = (name) => {
      HTMLElement.prototype.removeAttribute.call(this.host, name);
      if (this.attrs[name]) this.attrs = { ...this.attrs, [name]: null };
      else if (name === 'tabindex' || name === 'title') forceUpdate(this);
    };
  }

  /**
   * Before each drawing, so that a new `type` or `disabled` reaches the hidden button too.
   */
  componentWillRender() {
    this.updateFormControl();
  }

  componentDidLoad() {
    applyFocusVisible(this.host.shadowRoot!, true);
    trackElementUsage(this.host);
  }

  /**
   * A badge has a width only once it is laid out, so this can't be part of `render`.
   */
  componentDidRender() {
    this.makeRoomForBadge();
  }

  /** Focuses the button; the flag of other elements' `setFocus` has no meaning here. */
  @Method()
  async setFocus(_viaKeyboard?: boolean): Promise<void> {
    this.native?.focus();
  }

  /** Looks again at what isn't a property: the background behind the button, its label. */
  @Method()
  async forceRender(): Promise<void> {
    forceUpdate(this);
  }

  /** Before any listener of the page: a disabled button is silent, a scripted click comes from the native button. */
  @Listen('click', { capture: true })
  protected guardClick(event: MouseEvent): void {
    // The targets of `forwardClick` are children of the host, so their clicks come through here as
    // well. Without this return the button would treat them as new presses.
    if (this.forwarding) return;
    if (this.disabled) {
      event.preventDefault();
      event.stopImmediatePropagation();
    } else {
      // who enables a button and presses it at once comes before it is drawn again
      if (this.native) this.native.disabled = false;
      delegateClick(event, this.native);
    }
  }

  /**
   * The menu event goes out first and synchronously: a listener that calls `preventDefault` on the
   * click it carries keeps the form from being submitted or reset. The stepper events follow the
   * form's click.
   */
  @Listen('click')
  protected press(event: MouseEvent): void {
    if (this.forwarding || this.disabled) return;
    this.orvoMenuTrigger.emit(event);
    this.forwardClick(event.defaultPrevented ? undefined : this.formControl);
    if (this.orvoStepperNextButton) this.orvoStepperNext.emit();
    if (this.orvoStepperPrevButton) this.orvoStepperPrev.emit();
    // An icon button may hold a radio or checkbox mark as a direct child. A press beside the mark
    // is passed on to it; a press on the mark has already reached it and would otherwise count
    // twice.
    const mark = this.iconOnly
      ? this.host.querySelector<HTMLElement>(':scope > orvo-radio-icon, :scope > orvo-checkbox-icon')
      : undefined;
    if (mark && !event.composedPath().includes(mark)) this.forwardClick(mark);
  }

  /**
   * `click()` runs its listeners before it returns, so the flag covers just this one click.
   * Without a target nothing happens.
   */
  private forwardClick(target: HTMLElement | null | undefined): void {
    this.forwarding = true;
    target?.click();
    this.forwarding = false;
  }

  /**
   * `hasAttribute` isn't overridden, unlike `getAttribute`, and so tells what is really on the
   * host now. New label text shows through the slot by itself; a redraw is needed when a label
   * appears or disappears, as classes and name depend on that.
   */
  private takeHostChanges(): void {
    if (watchedAttributes.some((name) => this.host.hasAttribute(name))) this.passAttributes();
    if (this.hasLabel() !== this.labelShown) forceUpdate(this);
    this.makeRoomForBadge();
  }

  /**
   * Starts from the present `attrs`, so values taken earlier survive a later call. The role is
   * kept apart in `buttonRole`: after `role="link"` has been taken from the host, a merge that
   * finds no role leaves the button a link.
   */
  private passAttributes(): void {
    const merged = mergeHostAttributes({ ...this.attrs, role: null }, this.host, { removeFromElement: true });
    if (merged['role']) {
      this.buttonRole = merged['role'];
      this.renderLink = merged['role'] === 'link';
    }
    delete merged['role'];
    this.attrs = merged;
  }

  /** A native button outside the shadow root: it submits the page's form, also by Enter in one of the fields. */
  private updateFormControl(): void {
    // Links and the types `button` and `text` need no hidden button, and one left from an earlier
    // type is removed. Between `submit` and `reset` the same element is kept and just changes its
    // type.
    const { type } = this;
    if (this.renderLink || (type !== 'submit' && type !== 'reset')) {
      this.formControl?.remove();
      this.formControl = undefined;
      return;
    }
    const attribute = (name: string) => this.host.getAttribute(name);
    if (!this.formControl) {
      this.formControl = createHiddenButton(type, attribute('name'), attribute('value') ?? '');
      this.formControl.slot = 'form-control'; // no such slot: never shown
      // The forwarded click would otherwise bubble up and reach the page as a second click.
      this.formControl.addEventListener('click', (event) => event.stopPropagation());
      this.host.append(this.formControl);
    }
    this.formControl.type = type;
    // A disabled submit button also stops Enter in a field from submitting the form through it.
    this.formControl.disabled = this.disabled;
    // Ties the button to a form elsewhere in the page by its id.
    const form = attribute('form');
    if (form) this.formControl.setAttribute('form', form);
  }

  /**
   * White space between tags is no label: a button with just an icon and line breaks around it has
   * none.
   */
  private hasLabel(): boolean {
    return Array.from(this.host.childNodes).some((node) => isLabel(node) && !!node.textContent?.trim());
  }

  /**
   * Measures the badge of the first slotted icon. A badge 24px wide at the position `bottom` gives
   * 2 + 24 - 20, so `calc(0.25rem + 6px)`; at `middle` it is 6 + 24 - 20, so 10px. No badge, or
   * one without width, gives an empty string.
   */
  private makeRoomForBadge(): void {
    const icon = Array.from(this.host.children).find((child) => child.localName === 'orvo-icon') as
      HTMLOrvoIconElement | undefined;
    const badge = icon?.hasBadge ? icon.shadowRoot?.querySelector('orvo-badge') : undefined;
    const width = badge?.getBoundingClientRect().width ?? 0;
    const offset = icon?.badgePosition === 'middle' ? 6 : 2;
    const space = width ? `calc(0.25rem + ${offset + width - 20}px)` : '';
    // Ends the cycle: `componentDidRender` calls this method, and an update without this check
    // would draw for ever.
    if (space === this.badgeSpace) return;
    this.badgeSpace = space;
    forceUpdate(this);
  }

  /**
   * A native button is pressed by Space, a link by Enter alone. The handler is bound to both key
   * events, and other roles keep the Space key.
   */
  private readonly stopSpaceOfLink = (event: KeyboardEvent) => {
    if (this.buttonRole === 'link' && event.keyCode === KeyCode.SPACE) event.preventDefault();
  };

  /**
   * Draws nothing without a name. `badge` is false unless the caller passes it, which `render`
   * does for the parent icon alone.
   */
  private icon(name: string | undefined, label: string | null, badge = false) {
    if (!name) return undefined;
    return (
      <orvo-icon
        name={name}
        size={this.iconOnly ? 'm' : 'sm'}
        style={this.iconSize ? { fontSize: `${this.iconSize}rem` } : undefined}
        iconAriaLabel={label ?? undefined}
        hasBadge={badge}
        badgeValue={this.badgeValue}
        badgeColor={this.badgeColor}
        badgePosition={this.badgePosition}
      ></orvo-icon>
    );
  }

  private hostClasses(): Record<string, boolean> {
    // With `manualColor` nothing is looked up: the light and bright classes stay off, and dark
    // depends on `isDark` alone.
    const behind = this.manualColor ? undefined : getParentBackground(this.host);
    const dark = this.isDark || (!!behind && isDarkColor(behind));
    const slotted = Array.from(this.host.children).some((child) => child.localName === 'orvo-icon');
    const hasIcons = slotted || !!this.parentIcon || !!this.childIcon;
    this.labelShown = this.hasLabel();
    // In a vertical toolbar a button with icons and no label looks like an icon button without the
    // property being set. Emphasis and size classes are then left out.
    const iconOnly = this.iconOnly || (this.inToolbar && this.vertical && hasIcons && !this.labelShown);
    return {
      'orvo-on-light': !dark && !this.manualColor,
      'orvo-on-dark': dark,
      'orvo-on-bright': !dark && !!behind && contrastRatio(behind, '#fff') > 1.3, // such as a yellow brand colour
      [`orvo-button-${this.emphasis}-emphasis`]: !iconOnly,
      [`orvo-button-${this.size}`]: !iconOnly,
      'orvo-has-badge': !!this.badgeSpace,
      'orvo-in-toolbar': this.inToolbar,
      'orvo-button-vertical': this.vertical,
      'orvo-is-toggle': this.isToggle,
      'orvo-selected': this.selected,
      'orvo-button-expand': this.expand,
      'orvo-small-hover': this.smallHover,
      'orvo-button-disabled': this.disabled,
      'orvo-icon-only': iconOnly,
      'orvo-button-icon': this.iconOnly,
      'orvo-no-button-text': !this.labelShown,
      'orvo-has-icons': hasIcons,
      'orvo-no-min-width': this.noMinWidth || this.emphasis === 'low' || iconOnly,
      'orvo-outdent': this.isOutdented && this.emphasis === 'low',
      'orvo-color': this.emphasis === 'high' && !iconOnly && !this.disabled,
    };
  }

  /** An icon alone has no name: the text that explains it is better than none. */
  private ariaLabel(): string | null {
    // Without a label of its own, a button with visible text, or with a named icon and no badge,
    // is named by its content. Otherwise the first text found becomes the name, followed by the
    // badges: `aria-label="Mail"` with a badge of 3 gives "Mail, 3".
    const icons = this.slottedIcons;
    const labels = [this.parentIconAriaLabel, this.childIconAriaLabel, ...icons.map((icon) => icon.iconAriaLabel)];
    const iconLabel = labels.filter(Boolean).join(' ');
    const badges = this.badgeTexts();
    const own = this.attrs['aria-label'];
    if (!own && (this.labelShown || (iconLabel && !badges.length))) return own;
    const label = own || iconLabel || this.host.title || this.tooltipText || this.description;
    return label && [label, ...badges].join(', ');
  }

  private get slottedIcons(): HTMLOrvoIconElement[] {
    return Array.from(this.host.querySelectorAll<HTMLOrvoIconElement>(':scope > orvo-icon'));
  }

  /** A name, of the button or of its icon, hides the number at the icon. */
  private badgeTexts(): string[] {
    // The button stands in the list beside its icons because it has the same two badge properties.
    // A value of 0 is kept as "0"; a missing one becomes an empty string and is dropped.
    const badges = [this, ...this.slottedIcons].filter(({ hasBadge }) => hasBadge);
    return badges.map(({ badgeValue }) => String(badgeValue ?? '')).filter(Boolean);
  }

  /**
   * A badge changed on a slotted icon alters no property of the button, yet its name and padding
   * depend on it.
   */
  @Listen('orvoIconBadgeChanged')
  protected tellNewBadge(event: Event): void {
    event.stopPropagation();
    forceUpdate(this);
  }

  /**
   * Both ids are in the same shadow root as the native button, where they can be resolved. They
   * take the place of an `aria-describedby` from the page; with tooltip and description the result
   * is "btn-tooltip btn-desc".
   */
  private describedBy(): string | null {
    const ids = [this.tooltipText && 'btn-tooltip', this.description && 'btn-desc'].filter(Boolean);
    return ids.length ? ids.join(' ') : (this.attrs['aria-describedby'] ?? null);
  }

  render() {
    // The default slot is drawn in one of two places: beside the icons, or below them in a
    // vertical toolbar.
    const labelBelow = this.inToolbar && this.vertical;
    // `text` is a look, not a native button type, and a link must not submit.
    const type = this.renderLink || this.type === 'text' ? 'button' : this.type;
    // Null leaves the attribute out, so the native button keeps its usual place in the tab order.
    const tabIndex = this.disabled ? '-1' : this.host.getAttribute('tabindex');
    return (
      <Host
        class={this.hostClasses()}
        style={{ paddingRight: this.badgeSpace }}
        onFocus={() => this.orvoFocus.emit()}
        onBlur={() => this.orvoBlur.emit()}
      >
        {this.description && createHiddenSpan({ id: 'btn-desc' }, this.description)}
        <button
          {...this.attrs}
          type={type}
          role={this.buttonRole}
          disabled={this.disabled}
          aria-label={this.ariaLabel()}
          aria-describedby={this.describedBy()}
          aria-pressed={this.isToggle ? String(this.selected) : this.attrs['aria-pressed']}
          {...(tabIndex === null ? {} : { tabindex: tabIndex })}
          {...this.innerButtonsDelegatedAttributes}
          class="orvo-button-native"
          part="native"
          ref={(element) => (this.native = element)}
          onKeyDown={this.stopSpaceOfLink}
          onKeyUp={this.stopSpaceOfLink}
        >
          <span class="orvo-button-inner">
            {this.icon(this.parentIcon, this.parentIconAriaLabel, this.hasBadge)}
            <slot name="parent-icon"></slot>
            <slot name="icon-only"></slot>
            {!labelBelow && <slot></slot>}
            {this.icon(this.childIcon, this.childIconAriaLabel)}
            <slot name="child-icon"></slot>
          </span>
          {labelBelow && <slot></slot>}
        </button>
        {this.tooltipText && (
          <orvo-tooltip
            id="btn-tooltip"
            text={this.tooltipText}
            selector=".orvo-button-native"
            isDark={this.isDark}
          ></orvo-tooltip>
        )}
      </Host>
    );
  }
}
