/*
 * Shows the chosen range in a button-like host and opens a menu of ranges, from which a last entry
 * can lead on to a calendar. The choice is held as `selected` flags on copies of the page's items
 * and on one custom item, and is read back by looking for the flag. `open` creates and presents
 * the menu; its dismissal ends in `takeMenuChoice`, which applies the choice, frees the overlay,
 * returns the focus and only then may open the calendar. The calendar's result arrives in
 * `takeCustomRange`.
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
  Watch,
  h,
} from '@stencil/core';
import { designSystemStore } from '../../foundation/design-system-store';
import { uniqueId } from '../../foundation/device';
import { trackElementUsage } from '../../foundation/element-usage';
import type { MenuOption } from '../../foundation/menu-option';
import { popoverController } from '../../foundation/popover-controller';
import { pressHandlers } from '../../foundation/press-handler';
import type { DateChoice } from '../date-picker/present-date-picker';
import { labelId, visibleLabel } from '../field/field-frame';
import { type FieldState, FieldStateReport, fieldState } from '../field/field-state';
import { formatDateRangeLabel } from './range-label';
import { dateRangeMenuEnterAnimation } from './range-menu-animation';

/**
 * Ids should be unique within the list: the menu reports a choice by id alone, and `mark` flags
 * every item that carries it.
 */
export interface DateRangeItem {
  id: string;
  /** absent: the range itself in words */
  label?: string;
  value: { startDate: string; endDate: string };
  selected?: boolean;
  disabled?: boolean;
  /** The range isn't repeated below the label. */
  noMetaLabel?: boolean;
}

/**
 * Both fields are undefined when nothing is chosen.
 */
export interface DateRangeSelection {
  id?: string;
  value?: DateRangeItem['value'];
}

type Overlay = HTMLOrvoInteractivePopoverElement;

/**
 * Reserved for the user's own range; a page item with this id would be flagged together with it.
 */
const customId = 'custom-date';
const wideWindow = 768;

/**
 * An item without a value gives an empty text instead of an error.
 */
const rangeOf = ({ value }: DateRangeItem) => formatDateRangeLabel(value?.startDate, value?.endDate);

/** A field that offers ranges of the page, such as "Last month", and a calendar for any other. */
@Component({ tag: 'orvo-date-range-selector', styleUrl: 'date-range-selector.css', scoped: true })
export class OrvoDateRangeSelector {
  @Element() private readonly host!: HTMLOrvoDateRangeSelectorElement;
  private readonly ownId = uniqueId('date-range-selector');
  private readonly stateReport = new FieldStateReport((state) => this.orvoStyle.emit(state));
  private readonly press = pressHandlers(() => void this.open());
  private controller?: HTMLOrvoDatePickerControllerElement;
  /**
   * Holds the promise from the first call of `open` until the dismissal, so it also guards the
   * time in which the menu is still being created.
   */
  private overlay?: Promise<Overlay>;
  /**
   * Raised by the custom entry and read once the menu has closed, so that menu and calendar never
   * compete for the focus.
   */
  private wantsCustomDate = false;
  /** `aria-labelledby` as the page wrote it; the element's own also names the choice */
  private pageLabelledBy: string | null = null;

  @Prop() readonly rangeItems?: DateRangeItem[];
  @Prop() readonly noCustomOption: boolean = false;
  /** Menu and calendar open beside it. */
  @Prop() readonly targetSource?: HTMLElement;
  /** properties of the calendar */
  @Prop() readonly dateRangePickerProps?: Partial<HTMLOrvoDatePickerElement>;
  /** id of an element whose text names the field */
  @Prop() readonly ariaLabelledBy?: string;

  /**
   * Copies of `rangeItems`: flags change here, while the page's own objects stay as they were.
   */
  @State() private items: DateRangeItem[] = [];
  @State() private customDate?: DateRangeItem;
  @State() private isExpanded = false;
  @State() private hasFocus = false;

  @Event() orvoPresented!: EventEmitter<void>;
  @Event() orvoDismissed!: EventEmitter<void>;
  /** The user chose another range. */
  @Event() orvoChange!: EventEmitter<DateRangeSelection>;
  @Event() orvoFocus!: EventEmitter<void>;
  @Event() orvoStyle!: EventEmitter<FieldState>;

  /**
   * A new list brings its own selection. If it flags an item, the custom range gives up its flag;
   * if it flags none, a chosen custom range stays chosen. Watchers don't run for the first value,
   * so `componentWillLoad` calls this once itself.
   */
  @Watch('rangeItems')
  protected normalizeRangeItems(): void {
    this.items = (this.rangeItems ?? []).map((item) => ({ ...item }));
    if (this.customDate && this.items.some(({ selected }) => selected)) this.customDate.selected = false;
  }

  connectedCallback(): void {
    this.stateReport.startAnew();
  }

  /**
   * Waiting for the promise also catches a menu that is still being created when the field leaves
   * the page.
   */
  disconnectedCallback(): void {
    void this.overlay?.then((overlay) => overlay.dismiss());
  }

  componentWillLoad(): void {
    // Must be read before the first render, which writes the element's own `aria-labelledby` over
    // it.
    this.pageLabelledBy = this.host.getAttribute('aria-labelledby');
    this.normalizeRangeItems();
  }

  componentDidLoad(): void {
    trackElementUsage(this.host);
  }

  /**
   * Running after each render, this reports a choice or its loss however it came about: by the
   * user, by `clear` or by a new list.
   */
  componentDidRender(): void {
    this.stateReport.send(fieldState({ disabled: false, readonly: false }, !!this.selectedRangeItem, false));
  }

  @Method()
  async setFocus(): Promise<void> {
    this.host.focus();
  }

  /** Opens the menu. While it is open, or about to be, there is no second one. */
  @Method()
  async open(): Promise<Overlay | undefined> {
    if (this.overlay) return undefined;
    this.isExpanded = true;
    this.overlay = this.createMenu();
    // A failed creation must release `overlay`, or the check above would turn away every later
    // call. The error still reaches the caller.
    const overlay = await this.overlay.catch((error: unknown) => {
      this.closed();
      throw error;
    });
    // Both moments are subscribed to before `present` is called, so that neither can pass unheard.
    // The timeout moves the focus to a later task, after the other work of presenting.
    void overlay.onDidPresent().then(() => setTimeout(() => void this.focusMenu(overlay)));
    void overlay
      .onDidDismiss()
      .then(({ data }) => this.takeMenuChoice((data as { value?: string } | undefined)?.value));
    await overlay.present();
    return overlay;
  }

  /** Silently chooses nothing. */
  @Method()
  async clear(): Promise<void> {
    // No item has an undefined id, so every flag falls. A custom range stays in the menu,
    // unselected.
    this.mark(undefined);
  }

  @Method()
  async getValue(): Promise<DateRangeSelection> {
    const { id, value } = this.selectedRangeItem ?? {};
    return { id, value };
  }

  @Listen('focus')
  protected takeFocus(): void {
    this.hasFocus = true;
    this.orvoFocus.emit();
  }

  @Listen('blur')
  protected loseFocus(): void {
    this.hasFocus = false;
  }

  /**
   * Up and down both open the menu; without `preventDefault` the page would scroll as well.
   */
  @Listen('keydown')
  protected openByArrow(event: KeyboardEvent): void {
    if (event.key !== 'ArrowDown' && event.key !== 'ArrowUp') return;
    event.preventDefault();
    void this.open();
  }

  private get choices(): DateRangeItem[] {
    return this.customDate ? [...this.items, this.customDate] : this.items;
  }

  /**
   * If the page flags several items, the first one counts.
   */
  private get selectedRangeItem(): DateRangeItem | undefined {
    return this.choices.find(({ selected }) => selected);
  }

  /** What menu and calendar open beside. */
  private get anchor(): HTMLElement {
    return this.targetSource ?? this.host.closest<HTMLElement>('orvo-input-container') ?? this.host;
  }

  /** What gets the focus back. */
  private get opener(): HTMLElement {
    return this.targetSource ?? this.host;
  }

  /**
   * Builds new objects and a new array, because Stencil renders when a state is assigned, not when
   * something inside it changes. An id that matches nothing leaves nothing selected.
   */
  private mark(id: string | undefined): void {
    this.items = this.items.map((item) => ({ ...item, selected: item.id === id }));
    if (this.customDate) this.customDate = { ...this.customDate, selected: id === customId };
  }

  /**
   * Compares the selected item before and after as JSON, so choosing the current range again emits
   * nothing. With "week" selected, choosing "week" leaves the text equal and ends here, while
   * "spring" changes it and emits that id with its dates.
   */
  private choose(id: string): void {
    const before = JSON.stringify(this.selectedRangeItem);
    this.mark(id);
    if (JSON.stringify(this.selectedRangeItem) === before) return;
    const { value } = this.selectedRangeItem ?? {};
    this.orvoChange.emit({ id, value });
  }

  /**
   * The dates appear as a second text only beside a real label: "This week" gets "Mar 3 - 9 2024",
   * whereas an item without a label already shows its dates as the label.
   */
  private get options(): MenuOption[] {
    return this.choices.map((item) => {
      const range = rangeOf(item);
      return {
        label: item.label ?? range,
        metaLabel: item.noMetaLabel || !item.label ? undefined : range,
        value: item.id,
        id: item.id,
        selected: !!item.selected,
        disabled: !!item.disabled,
        attributes: { role: 'menuitem', ...(item.selected && { 'aria-current': 'true' }) },
      };
    });
  }

  private get customOption(): MenuOption {
    return {
      label: 'Custom Date...',
      id: 'orvo-custom-date-range',
      selected: false,
      divider: true,
      icon: 'calendar',
      attributes: { role: 'menuitem' },
      // Only raises the flag; the calendar waits for `takeMenuChoice`.
      onClick: () => (this.wantsCustomDate = true),
    };
  }

  private async createMenu(): Promise<Overlay> {
    // The options are a snapshot: a list that changes while the menu is open shows at the next
    // opening. The event is a stand-alone object with nothing but a target, as `open` can be
    // called without any user event. Windows narrower than 768 pixels get no animation from here.
    const overlay = await popoverController.create({
      targetSource: this.anchor,
      event: { target: this.opener } as unknown as Event,
      component: 'orvo-menu-container',
      componentProps: {
        items: this.options,
        dateSelectorFooter: this.noCustomOption ? undefined : this.customOption,
        selectable: true,
        selectRef: this.host,
        attrs: { role: 'menu' },
        focusOnPresent: true,
      },
      contentType: 'select',
      cssClass: ['orvo-menu', 'orvo-match-width'],
      maxWidth: 'calc(100vw - 1rem)',
      ...(innerWidth >= wideWindow && { enterAnimation: dateRangeMenuEnterAnimation }),
    });
    // The visible label goes before `aria-label`; with neither, the menu gets no name from here.
    const name = visibleLabel(this.host) ?? this.host.getAttribute('aria-label');
    if (name) overlay.setAttribute('aria-label', name);
    return overlay;
  }

  /**
   * The size is locked only in an `orvo-interactive-popover`, and before the focus moves to an
   * entry.
   */
  private async focusMenu(overlay: Overlay): Promise<void> {
    this.orvoPresented.emit();
    if (overlay.localName === 'orvo-interactive-popover')
      await overlay.querySelector('orvo-menu-container')?.lockSize();
    await overlay.querySelector('orvo-select-item-group')?.focusOnChild();
  }

  private closed(): void {
    this.overlay = undefined;
    this.isExpanded = false;
  }

  /**
   * The order matters: the overlay is released before `orvoDismissed` is emitted, so a listener
   * can call `open` again at once, and the focus is back on the opener before a calendar takes it.
   * Without an id, as after Escape, the choice stays as it was.
   */
  private takeMenuChoice(id: string | undefined): void {
    if (id) this.choose(id);
    this.closed();
    this.opener.focus();
    this.orvoDismissed.emit();
    if (this.wantsCustomDate) void this.openCalendar();
    this.wantsCustomDate = false;
  }

  /**
   * Dates given by the page win over the range chosen last. Without them, a selected custom range
   * of May 1 to 2 opens the calendar on those two days; if an item of the page is selected
   * instead, no dates are passed. `isRange` and `useModal` come last, so the page's properties
   * can't override them.
   */
  private async openCalendar(): Promise<void> {
    const props = this.dateRangePickerProps ?? {};
    const isGiven = !!props.startDate || !!props.endDate;
    const former = !isGiven && this.customDate?.selected ? this.customDate.value : {};
    await this.controller?.present(
      { ...former, ...props, isRange: true, useModal: false },
      { onWillClose: (detail) => this.takeCustomRange(detail?.data) },
      { target: this.anchor },
      undefined,
      true,
    );
  }

  /**
   * A single day counts as a range of one: ["2024-05-01"] gives the same start and end and the
   * label "May 1 2024". Without a first date nothing changes or is emitted, but the focus still
   * returns.
   */
  private takeCustomRange(choice: DateChoice | undefined): void {
    const [startDate, endDate = startDate] = Array.isArray(choice?.data) ? choice.data : [];
    if (startDate) {
      const value = { startDate, endDate };
      const label = formatDateRangeLabel(startDate, endDate);
      // Takes the flag from the page's items; the line below then replaces the custom range as a
      // whole. Unlike `choose`, this emits even if the same range is picked again.
      this.mark(customId);
      this.customDate = { id: customId, label, value, selected: true, noMetaLabel: true };
      this.orvoChange.emit({ id: customId, value });
    }
    setTimeout(() => this.opener.focus()); // the calendar lets go of the focus first
  }

  render() {
    // The result isn't used: reading the store while rendering is what ties the element to it, so
    // the dates are written anew when the locale changes.
    designSystemStore.get('dateLocale');
    const id = this.host.id || this.ownId;
    const chosen = this.selectedRangeItem;
    const label = chosen && (chosen.label ?? rangeOf(chosen));
    // An element named by `aria-labelledby` loses its `aria-label`, so the host lists its own id
    // to keep that text in the name.
    const named = this.host.hasAttribute('aria-label') ? id : this.pageLabelledBy;
    // The label comes first, then the chosen value, which is how "Period" and "This week" are read
    // as "Period This week". With nothing chosen, the value's id is left out.
    const names = [labelId(this.host, id) ?? this.ariaLabelledBy ?? named, label && `${id}-value`].filter(Boolean);
    return (
      <Host
        id={id}
        role="button"
        tabindex="0"
        aria-haspopup="menu"
        aria-expanded={this.isExpanded ? 'true' : null}
        aria-labelledby={names.join(' ') || null}
        class={{ 'orvo-date-range-custom': !!this.targetSource, 'orvo-has-focus': this.hasFocus }}
        {...this.press}
      >
        <div id={`${id}-value`} class="orvo-date-range-selector-value" data-selected-counter={label}>
          {label}
        </div>
        <orvo-icon name="menu-caret-down" size="s" aria-hidden="true"></orvo-icon>
        {!this.noCustomOption && (
          <orvo-date-picker-controller
            ref={(controller) => (this.controller = controller)}
          ></orvo-date-picker-controller>
        )}
      </Host>
    );
  }
}
