import { Component, Element, Event, type EventEmitter, Host, Listen, Method, Prop, State, h } from '@stencil/core';
import { automationName } from '../../foundation/automation-name';
import { cssClassMap } from '../../foundation/class-maps';
import { uniqueId } from '../../foundation/device';
import { trackElementUsage } from '../../foundation/element-usage';
import { wrapFocusOnTab } from '../../foundation/focus';
import { takeAriaLabel } from '../../foundation/host-attributes';
import { KeyCode } from '../../foundation/key-codes';
import { ModalLayer } from '../../foundation/modal-layer';
import type { AnimationBuilder, RunningAnimation } from '../../foundation/overlay-animation';
import { type FrameworkDelegate, attachContent, contentReady, detachContent } from '../../foundation/overlay-content';
import {
  BACKDROP_ROLE,
  type Overlay,
  type OverlayDismissal,
  countOverlaysBeneath,
  dialogViewEventMap,
  dismissOverlay,
  forwardToContent,
  isTopmost,
  presentOnce,
  presentOverlay,
  waitForOverlayEvent,
} from '../../foundation/overlay-controller';
import { pressHandlers } from '../../foundation/press-handler';
import { text } from '../../foundation/translation';
import { dialogEnterAnimation, dialogLeaveAnimation } from './dialog-animation';

@Component({ tag: 'orvo-dialog', styleUrl: 'dialog.css', scoped: true })
export class OrvoDialog implements Overlay {
  @Element() el!: HTMLOrvoDialogElement;

  @Prop() header = '';
  /** "text" has no close button, "menu" always has one, "custom" beside a title. */
  @Prop() contentType: 'text' | 'menu' | 'custom' = 'text';
  @Prop() text = '';
  @Prop() component?: string | HTMLElement;
  @Prop() componentProps?: Record<string, unknown>;
  @Prop() delegate?: FrameworkDelegate;
  @Prop() hasHeader = true;
  @Prop() removeHeaderTop = false;
  @Prop() headerDivider = false;
  @Prop() footerDivider = false;
  /** Buttons under the content; a text dialog brings its own. */
  @Prop({ mutable: true }) withButtonGroup = false;
  @Prop() hasCancel = true;
  @Prop() cancelString = 'Cancel';
  @Prop() hasOk = true;
  @Prop() okString = 'Ok';
  /** OK can be pressed. */
  @Prop({ mutable: true }) readyOk = false;
  /** Called with the text of the pressed button. */
  @Prop() buttonsHandler?: (label: string, event?: Event) => void;
  @Prop() closeAriaLabel = 'close';
  /** What the close button hands to `dismiss`. */
  @Prop() dataOK?: unknown;
  @Prop() showBackdrop = true;
  @Prop() backdropDismiss = true;
  @Prop() keyboardClose = true;
  @Prop() animated = true;
  @Prop() enterAnimation?: AnimationBuilder;
  @Prop() leaveAnimation?: AnimationBuilder;
  @Prop() trapFocus = false;
  /** Tab goes round between the first and the last, given by id or as elements. */
  @Prop() firstElementId?: string;
  @Prop() lastElementId?: string;
  @Prop() firstChildElement?: HTMLElement;
  @Prop() lastChildElement?: HTMLElement;
  @Prop() maxWidth?: string;
  @Prop() cssClass?: string | string[];
  /** Stays where it is declared instead of moving to the body while it is open. */
  @Prop() disableAppend = false;
  /** The page behind stays usable. */
  @Prop() disableInert = false;
  @Prop() indexModifier = 0;
  @Prop() overlayIndex?: number;
  /** What opened the dialog, unless the presenting event tells. */
  @Prop() targetSource?: HTMLElement;
  @Prop() da = '';
  @Prop({ mutable: true }) presented = false;

  @Event({ eventName: 'orvoDialogWillPresent' }) willPresent!: EventEmitter<void>;
  @Event({ eventName: 'orvoDialogDidPresent' }) didPresent!: EventEmitter<void>;
  @Event({ eventName: 'orvoDialogWillDismiss' }) willDismiss!: EventEmitter<OverlayDismissal>;
  @Event({ eventName: 'orvoDialogDidDismiss' }) didDismiss!: EventEmitter<OverlayDismissal>;
  @Event() orvoDialogAnimationEnter!: EventEmitter<void>;
  @Event() orvoDialogAnimationLeave!: EventEmitter<void>;

  /** From the start of the enter animation to the end of the leave animation. */
  @State() shown = false;
  @State() overlays = 0;
  @State() label?: string;
  @State() describedBy?: string;
  @State() hasSlot = false;
  @State() hasHeaderSlot = false;

  animation?: RunningAnimation;

  private opener?: Element | null;
  private usersElement?: HTMLElement;
  private layer?: ModalLayer;
  private endLabelWatch?: () => void;
  private readonly cancel = pressHandlers((event) => this.buttonsHandler?.(this.cancelString, event));
  private readonly ok = pressHandlers(
    (event) => this.buttonsHandler?.(this.okString, event),
    () => !this.readyOk,
  );

  connectedCallback() {
    this.endLabelWatch = takeAriaLabel(this.el, (label) => (this.label = label));
  }

  disconnectedCallback() {
    this.endLabelWatch?.();
    queueMicrotask(() => !this.el.isConnected && this.layer?.release()); // not when it only moves
  }

  componentWillLoad() {
    this.hasSlot = !this.el.classList.contains('orvo-overlay-controller');
    this.hasHeaderSlot = !!this.el.querySelector(':scope > [slot="header-bottom-content"]');
  }

  componentDidLoad() {
    trackElementUsage(this.el);
    this.layer = new ModalLayer(this.el, this.wrapper!, () => ({
      disableAppend: this.disableAppend || !this.hasSlot,
      disableInert: this.disableInert,
      trapFocus: this.wantsTrap,
      opener: this.opener,
    }));
  }

  @Method()
  present(event?: Event): Promise<void> {
    return presentOnce(this, async () => {
      this.opener = this.targetSource ?? (event?.target as Element | null | undefined);
      const { wrapper } = this;
      if (!wrapper) throw new Error('container is undefined');
      this.usersElement = await this.attach(wrapper);
      const footer = wrapper.querySelector(':scope > orvo-dialog-footer');
      if (this.usersElement !== this.slotWrapper) footer?.before(this.usersElement); // Tab reaches the buttons last
      await contentReady(this.usersElement);
      this.describeBy(this.usersElement);
      const presentation = presentOverlay(this, dialogEnterAnimation);
      this.orvoDialogAnimationEnter.emit();
      await presentation;
    });
  }

  @Method()
  async dismiss(data?: unknown, role?: string): Promise<boolean> {
    this.orvoDialogAnimationLeave.emit();
    const dismissed = await dismissOverlay(this, data, role, dialogLeaveAnimation, undefined, this.hasSlot);
    if (dismissed && this.usersElement !== this.slotWrapper) await detachContent(this.delegate, this.usersElement);
    return dismissed;
  }

  @Method()
  onWillPresent(): Promise<void> {
    return waitForOverlayEvent(this.el, 'orvoDialogWillPresent');
  }

  @Method()
  onDidPresent(): Promise<void> {
    return waitForOverlayEvent(this.el, 'orvoDialogDidPresent');
  }

  @Method()
  onWillDismiss(): Promise<OverlayDismissal> {
    return waitForOverlayEvent(this.el, 'orvoDialogWillDismiss');
  }

  @Method()
  onDidDismiss(): Promise<OverlayDismissal> {
    return waitForOverlayEvent(this.el, 'orvoDialogDidDismiss');
  }

  private get wrapper(): HTMLElement | null {
    return this.el.querySelector('.dialog-wrapper');
  }

  private get slotWrapper(): HTMLElement | null {
    return this.el.querySelector('.dialog-slot-wrapper');
  }

  private get wantsTrap(): boolean {
    const { firstElementId, lastElementId, firstChildElement, lastChildElement } = this;
    return this.trapFocus || !!(firstElementId || lastElementId || firstChildElement || lastChildElement);
  }

  private attach(wrapper: HTMLElement): Promise<HTMLElement> {
    const { slotWrapper, delegate } = this;
    const classes = ['orvo-page'];
    const props = { ...this.componentProps, dialog: this.el };
    // a page may also declare `<orvo-dialog text="…">` with nothing inside
    const isEmpty = !slotWrapper || (!slotWrapper.childElementCount && !slotWrapper.textContent?.trim());
    if (slotWrapper && !(isEmpty && (this.text || this.component))) {
      return attachContent(undefined, wrapper, slotWrapper, classes, props);
    }
    if (!this.text && this.contentType !== 'text') {
      return attachContent(delegate, wrapper, this.component ?? 'div', classes, props);
    }
    this.withButtonGroup = false;
    this.readyOk = true;
    return attachContent(undefined, wrapper, 'orvo-dialog-text', classes, {
      content: this.text,
      cancelString: this.hasCancel ? this.cancelString : '',
      okString: this.okString,
      buttonsHandler: this.buttonsHandler,
      interface: this.el,
    });
  }

  /** The focus lands on a button: the question itself must be read out too. */
  private describeBy(content: HTMLElement): void {
    const question = content.querySelector<HTMLElement>('.dialog-text');
    if (question) question.id ||= uniqueId('orvo-dialog-text');
    this.describedBy = question?.id;
  }

  @Listen('orvoDialogWillPresent')
  @Listen('orvoDialogDidPresent')
  @Listen('orvoDialogWillDismiss')
  @Listen('orvoDialogDidDismiss')
  protected lifecycle(event: CustomEvent): void {
    if (event.target !== this.el) return; // of a dialog inside
    if (event.type === 'orvoDialogWillPresent') this.dialogWillPresent();
    else if (event.type === 'orvoDialogWillDismiss') this.layer?.release();
    else if (event.type === 'orvoDialogDidDismiss') {
      this.shown = false;
      this.layer?.leave();
    }
    forwardToContent(event, this.usersElement, dialogViewEventMap);
  }

  private dialogWillPresent(): void {
    this.overlays = countOverlaysBeneath(this.el);
    this.shown = true;
    if (this.maxWidth) this.wrapper!.style.maxWidth = this.maxWidth;
    this.layer?.enter();
  }

  /** The content asks to be closed. */
  @Listen('orvoDismiss')
  protected onDismiss(event: CustomEvent): void {
    event.stopPropagation();
    void this.dismiss(event.detail, 'DISMISS');
  }

  @Listen('orvoBackdropTap')
  protected onBackdropTap(event: CustomEvent): void {
    event.stopPropagation();
    void this.dismiss(undefined, BACKDROP_ROLE);
  }

  /** On the body too: the element that had the focus may have gone. */
  @Listen('keydown')
  @Listen('keydown', { target: 'body' })
  protected onKeyDown(event: KeyboardEvent): void {
    if (!this.presented || event.defaultPrevented) return;
    if (!this.el.contains(event.target as Node) && (event.target !== document.body || !isTopmost(this.el))) return;
    if (event.keyCode === KeyCode.ESCAPE) {
      event.stopPropagation(); // what lies beneath stays open
      if (this.keyboardClose) void this.dismiss();
      return;
    }
    const byId = (id: string | undefined) => (id ? document.getElementById(id) : undefined);
    const first = this.firstChildElement ?? byId(this.firstElementId);
    const last = this.lastChildElement ?? byId(this.lastElementId);
    if (first && last) void wrapFocusOnTab(event, first, last, event.shiftKey);
  }

  private headerPart() {
    const close = text('DIALOG.CLOSE_BUTTON_TEXT.message', 'Close');
    const isNamedByPage = this.closeAriaLabel !== 'close'; // the default would stay English in every language
    return (
      <orvo-dialog-header
        removeHeaderTop={this.removeHeaderTop}
        headerTitle={this.header}
        headerType={this.contentType}
        divider={this.headerDivider}
      >
        <orvo-button
          slot="cancel-noTitle"
          emphasis="low"
          iconOnly
          parentIcon="close"
          aria-label={isNamedByPage ? this.closeAriaLabel : close}
          tooltipText={close}
          onClick={() => void this.dismiss(this.dataOK)}
        ></orvo-button>
        {this.hasHeaderSlot && (
          <div slot="bottom-content">
            <slot name="header-bottom-content"></slot>
          </div>
        )}
      </orvo-dialog-header>
    );
  }

  private footerPart() {
    return (
      <orvo-dialog-footer divider={this.footerDivider}>
        {this.hasCancel && (
          <orvo-button
            slot="button1"
            emphasis="mid"
            aria-label={this.cancelString}
            data-automation="orvo-dialog-button-cancel"
            {...this.cancel}
          >
            {this.cancelString}
          </orvo-button>
        )}
        {this.hasOk && (
          <orvo-button
            slot="button2"
            aria-label={this.okString}
            data-automation="orvo-dialog-button-ok"
            disabled={!this.readyOk}
            {...this.ok}
          >
            {this.okString}
          </orvo-button>
        )}
      </orvo-dialog-footer>
    );
  }

  render() {
    return (
      <Host
        data-automation={automationName(this.da || this.targetSource, 'dialog')}
        class={{ ...cssClassMap(this.cssClass), 'orvo-dialog-hidden': !this.shown }}
        style={{ zIndex: String(20000 + this.overlays + this.indexModifier) }}
      >
        {this.shown && (
          <orvo-backdrop
            class="orvo-dialog-backdrop"
            visible={this.showBackdrop}
            tappable={this.backdropDismiss}
          ></orvo-backdrop>
        )}
        <div
          class="dialog-wrapper"
          role="dialog"
          aria-modal="true"
          aria-label={this.label || this.header || undefined}
          aria-describedby={this.describedBy}
          tabindex="0"
        >
          {this.hasHeader && this.headerPart()}
          {this.hasSlot && (
            <div class="dialog-slot-wrapper">
              <slot></slot>
            </div>
          )}
          {this.withButtonGroup && this.footerPart()}
        </div>
      </Host>
    );
  }
}
