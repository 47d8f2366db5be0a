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
import { uniqueId } from '../../foundation/device';
import { trackElementUsage } from '../../foundation/element-usage';
import { FormValue } from '../../foundation/form-participation';
import { getOverlayAppRoot } from '../../foundation/overlay-controller';
import { popoverController } from '../../foundation/popover-controller';
import { adjustTreePopoverHeight, positionSelectPopover } from '../../foundation/popover-placement';
import { text } from '../../foundation/translation';
import { watchWidth } from '../../foundation/width-watcher';
import { labelId } from '../field/field-frame';
import { type FieldState, FieldStateReport, fieldState } from '../field/field-state';
import { selectHost } from '../select/field-host';
import { treeDialogEnterAnimation } from '../tree-menu-container/tree-dialog';

/* eslint-disable @typescript-eslint/no-explicit-any -- values are whatever pages choose */

type Overlay = HTMLOrvoInteractivePopoverElement | HTMLOrvoDialogElement;

const isEmpty = (value: unknown) =>
  value === undefined || value === null || value === '' || (Array.isArray(value) && !value.length);

/** A field whose choices are a tree that the page writes into it. The tree itself opens, and comes back afterwards. */
@Component({ tag: 'orvo-tree-select', styleUrl: '../select/select.css', shadow: true })
export class OrvoTreeSelect {
  @Element() private readonly host!: HTMLOrvoTreeSelectElement;
  private readonly inputId = uniqueId('orvo-tree-select');
  private readonly formValue = new FormValue();
  private readonly stateReport = new FieldStateReport((state) => this.orvoStyle.emit(state));
  private overlay?: Overlay;
  private endWidthWatch?: () => void;

  @Prop({ mutable: true }) value?: any;
  @Prop() readonly name?: string;
  @Prop() readonly disabled: boolean = false;
  @Prop() readonly required: boolean = false;
  @Prop() readonly multiple: boolean = false;
  @Prop() readonly filter: boolean = false;
  /** shown instead of the labels of what is checked */
  @Prop() readonly selectText?: string;
  @Prop() readonly placeholder?: string;
  /** "error" marks the field invalid */
  @Prop() readonly selectState?: string;
  @Prop() readonly error: boolean = false;
  @Prop() readonly smallFont: boolean = false;
  /** from this window width on the tree opens beside the field, else in a dialog */
  @Prop() readonly screenWidthBreakpoint: number = 768;

  @State() private isExpanded = false;
  @State() private hasFocus = false;
  @State() private isNarrow = false;
  @State() private checkedText = '';

  @Event() orvoPresented!: EventEmitter<void>;
  @Event() orvoDismissed!: EventEmitter<void>;
  @Event() orvoInputRequired!: EventEmitter<{ required: boolean }>;
  @Event() orvoStyle!: EventEmitter<FieldState>;

  connectedCallback(): void {
    this.formValue.join(this.host);
    this.stateReport.startAnew();
    this.watchWindow();
  }

  disconnectedCallback(): void {
    this.endWidthWatch?.();
    this.formValue.leave();
    void this.overlay?.dismiss();
  }

  componentDidLoad(): void {
    trackElementUsage(this.host);
    this.reportRequired();
    void this.takeSelection(this.host);
  }

  componentDidRender(): void {
    const { disabled, placeholder } = this;
    this.stateReport.send(fieldState({ disabled, placeholder, readonly: false }, !isEmpty(this.value), this.isInvalid));
  }

  @Watch('required')
  protected reportRequired(): void {
    this.orvoInputRequired.emit({ required: this.required });
  }

  @Watch('screenWidthBreakpoint')
  protected watchWindow(): void {
    this.endWidthWatch?.();
    this.endWidthWatch = watchWidth(this.screenWidthBreakpoint - 1, (isNarrow) => (this.isNarrow = isNarrow));
  }

  @Method()
  async setFocus(_viaKeyboard?: boolean): Promise<void> {
    if (!this.disabled) this.host.focus();
  }

  /** Opens the tree. Gives nothing when the field is disabled or open already. */
  @Method()
  async present(event?: Event): Promise<Overlay | undefined> {
    if (this.disabled || this.isExpanded) return undefined;
    this.isExpanded = true;
    const container = document.createElement('div');
    container.className = 'orvo-container';
    container.style.cssText = 'flex: 1 1 auto; min-height: 0; padding-block: 0.5rem; overflow: auto';
    const giveBack = this.lendContent(container);
    const overlay = await (this.isNarrow ? this.createDialog(container) : this.createPopover(container, event));
    if (!this.host.getClientRects().length) {
      // its scripts have come late, and the user has gone on
      this.isExpanded = false;
      giveBack();
      overlay.remove();
      return undefined;
    }
    this.overlay = overlay;
    const stopWatching = this.isNarrow ? undefined : this.keepPlaced(overlay, container);
    container.addEventListener('orvoTreeItemChanged', () => void this.takeSelection(container));
    void overlay.onDidDismiss().then(() => {
      this.overlay = undefined;
      this.isExpanded = false;
      stopWatching?.();
      giveBack();
      this.orvoDismissed.emit();
      void this.setFocus();
    });
    void overlay.onDidPresent().then(() => this.orvoPresented.emit());
    await overlay.present(event);
    await this.focusOnFirstChild(container, !(event as MouseEvent | undefined)?.detail);
    return overlay;
  }

  @Listen('click')
  protected open(event: MouseEvent): void {
    void this.present(event);
  }

  @Listen('keydown')
  protected openByKey(event: KeyboardEvent): void {
    if (!['Enter', ' ', 'ArrowDown', 'ArrowUp'].includes(event.key) || event.target !== this.host) return;
    event.preventDefault();
    void this.present(event);
  }

  /** The same elements, with their state. What the page adds meanwhile goes to them. */
  private lendContent(container: HTMLElement): () => void {
    const { host } = this;
    container.append(...host.childNodes);
    const redirect = <T extends Node>(node: T, before: Node | null): T => container.insertBefore(node, before);
    Object.defineProperty(host, 'insertBefore', { value: redirect, configurable: true });
    return () => {
      delete (host as Partial<HTMLElement>).insertBefore;
      host.append(...container.childNodes);
    };
  }

  private async createPopover(component: HTMLElement, event?: Event): Promise<Overlay> {
    const around = this.host.closest<HTMLElement>('orvo-item, orvo-input-container');
    const popover = await popoverController.create(
      {
        targetSource: around?.localName === 'orvo-item' ? around : this.host,
        event: { target: this.host, keyCode: (event as KeyboardEvent | undefined)?.keyCode } as unknown as Event,
        component,
        componentProps: { focusOnPresent: true },
        contentType: 'select',
        cssClass: ['orvo-menu', 'orvo-match-width'],
        enterAnimation: positionSelectPopover,
      },
      true,
    );
    popover.setAttribute('aria-label', this.labelText);
    return popover;
  }

  private async createDialog(component: HTMLElement): Promise<Overlay> {
    const dialog = document.createElement('orvo-dialog');
    dialog.classList.add('orvo-overlay-controller');
    const done = text('SELECT.OK_STRING.message', 'Done');
    Object.assign(dialog, {
      contentType: 'menu',
      header: this.labelText,
      component,
      targetSource: this.host,
      withButtonGroup: this.multiple,
      hasCancel: false, // the tree keeps its own checks
      readyOk: true,
      okString: done,
      buttonsHandler: () => void dialog.dismiss(),
      headerDivider: true,
      footerDivider: true,
      enterAnimation: treeDialogEnterAnimation,
    });
    getOverlayAppRoot(document).append(dialog);
    await dialog.componentOnReady();
    return dialog;
  }

  /** A branch that opens makes the tree higher. */
  private keepPlaced(overlay: Overlay, container: HTMLElement): () => void {
    const anchor = this.host.closest('orvo-input-container') ?? this.host;
    const changes = new MutationObserver(() => adjustTreePopoverHeight(overlay, anchor));
    changes.observe(container, { childList: true, subtree: true, attributeFilter: ['aria-expanded'] });
    return () => changes.disconnect();
  }

  private async focusOnFirstChild(container: HTMLElement, viaKeyboard: boolean): Promise<void> {
    await container.querySelector('orvo-tree-item')?.select(viaKeyboard);
  }

  /** One choice closes the tree; of several each is shown at once. */
  private async takeSelection(root: HTMLElement): Promise<void> {
    const tree = root.querySelector('orvo-tree');
    await tree?.componentOnReady();
    const value = await tree?.getTreeValue();
    if (!tree || value === null) return;
    this.value = value;
    const checked = [...tree.querySelectorAll('orvo-tree-item')].filter(
      (item) => String(item.checked) === 'true' && !item.selectableGroup,
    );
    const label = (item: Element) => item.querySelector(':scope > [slot="item"]') ?? item;
    this.checkedText = checked.map((item) => label(item).textContent?.trim()).join(', ');
    if (this.overlay && tree.singleSelectable && checked.length) await this.overlay.dismiss();
  }

  private get isInvalid(): boolean {
    return !this.disabled && (this.selectState === 'error' || this.error);
  }

  private get labelText(): string {
    const id = labelId(this.host, this.host.id || this.inputId) ?? this.host.getAttribute('aria-labelledby');
    const root = this.host.getRootNode() as Document | ShadowRoot;
    return (id && root.getElementById?.(id)?.textContent?.trim()) || '';
  }

  render() {
    const shown = this.selectText ?? this.checkedText;
    const { labelText } = this;
    const value = Array.isArray(this.value) ? this.value.join(',') : String(this.value ?? '');
    this.formValue.set(this.name, value, this.disabled);
    return (
      <Host
        {...selectHost({
          host: this.host,
          name: labelText ? [labelText, shown].filter(Boolean).join(': ') : null,
          opensDialog: this.multiple || this.filter || this.isNarrow,
          isExpanded: this.isExpanded,
          hasFocus: this.hasFocus,
          hasValue: !isEmpty(this.value),
          hasPlaceholder: !!this.placeholder,
          disabled: this.disabled,
          invalid: this.isInvalid,
          smallFont: this.smallFont,
        })}
        onFocus={() => (this.hasFocus = true)}
        onBlur={() => (this.hasFocus = false)}
      >
        <div class="orvo-select-value" aria-hidden="true">
          <div class={{ 'select-text': true, 'select-placeholder': !shown }}>{shown || this.placeholder}</div>
        </div>
        <orvo-icon class="arrow" name="expand-more" size="sm"></orvo-icon>
        <div class="internal">
          <slot></slot>
        </div>
      </Host>
    );
  }
}
