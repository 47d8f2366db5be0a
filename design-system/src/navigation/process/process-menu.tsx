import { Component, Element, Event, type EventEmitter, Host, Method, Prop, State, forceUpdate, h } from '@stencil/core';
import { breakpoints } from '../../foundation/breakpoints';
import { uniqueId } from '../../foundation/device';
import { trackElementUsage } from '../../foundation/element-usage';
import { text } from '../../foundation/translation';
import { type Step, stepsToWalk } from './process-steps';

export interface ChosenStep {
  step: string;
  /** Its place among the steps. */
  index: number;
  processItem: Step;
}

/** Stands for a whole process where there is no room for it: a press shows that in a popover or a dialog. */
@Component({ tag: 'orvo-process-menu', styleUrl: 'process-menu.css', scoped: true })
export class OrvoProcessMenu {
  @Element() host!: HTMLOrvoProcessMenuElement;

  /** Title of the dialog, and what stands on the button when the steps have no order. */
  @Prop() header = '';
  @Prop() isNonLinear = false;
  /** A dialog instead of a popover; unless told, in narrow windows. */
  @Prop() isMobile?: boolean;

  /** The process was opened from the keyboard. */
  @Event() orvoProcessOpened!: EventEmitter<void>;
  @Event() orvoProcessMenuItemSelected!: EventEmitter<ChosenStep>;

  @State() isVisible = false;
  @State() showTopPadding = true;

  private readonly textId = uniqueId('orvo-process-menu');
  private didOpenViaKeyboard = false;
  private button?: HTMLElement;
  private process?: HTMLElement;
  private popover?: HTMLOrvoPopoverElement;
  private dialog?: HTMLOrvoDialogElement;

  componentDidLoad() {
    const { process } = this;
    for (const name of ['orvoProcessItemLoaded', 'orvoProcessItemUpdated']) {
      process?.addEventListener(name, () => forceUpdate(this));
    }
    // here, as the process leaves this element while a dialog shows it
    process?.addEventListener('orvoProcessItemSelected', (event) => void this.close(event as CustomEvent));
    forceUpdate(this); // the steps are there now
    trackElementUsage(this.host);
  }

  /** The dialog stands outside while it is open: it would stay when the page goes. */
  disconnectedCallback() {
    if (this.dialog?.presented) void this.dialog.dismiss();
  }

  /** Focuses the button; the flag of other elements' `setFocus` has no meaning here. */
  @Method()
  async setFocus(_viaKeyboard?: boolean): Promise<void> {
    this.button?.focus();
  }

  private get items(): Step[] {
    return this.process ? stepsToWalk(this.process, this.isNonLinear) : [];
  }

  private readonly openByKey = (event: KeyboardEvent) => {
    if (!['Enter', ' ', 'ArrowDown'].includes(event.key)) return;
    event.preventDefault();
    if (event.repeat) return;
    this.didOpenViaKeyboard = true;
    this.button?.click();
  };

  private readonly open = async (event: MouseEvent) => {
    this.showTopPadding = !this.beginsWithLabel();
    if (this.isMobile ?? innerWidth < breakpoints.XS) await this.openDialog(event);
    else await this.openPopover();
  };

  private beginsWithLabel(): boolean {
    const first = this.process?.querySelector('.orvo-process-container')?.firstElementChild;
    return first?.localName === 'orvo-label' || this.process?.firstElementChild?.localName === 'orvo-label';
  }

  private async openPopover(): Promise<void> {
    const { popover, process, button } = this;
    if (!popover || !process || popover.presented) return;
    process.style.width = `${button?.offsetWidth}px`;
    await popover.present(button);
  }

  /** The dialog shows the process itself, not a copy: its steps keep their state. */
  private async openDialog(event: MouseEvent): Promise<void> {
    const { dialog, process } = this;
    const wrapper = dialog?.querySelector('.dialog-slot-wrapper');
    if (!dialog || !process || !wrapper || dialog.presented) return;
    const place = document.createComment('process');
    process.replaceWith(place);
    wrapper.append(process);
    dialog.addEventListener('orvoDialogDidDismiss', () => place.replaceWith(process), { once: true });
    await dialog.present(event);
  }

  private readonly presented = () => {
    this.isVisible = true;
    for (const item of this.items) void item.forceRender();
    if (this.didOpenViaKeyboard) {
      this.orvoProcessOpened.emit();
      this.items.find((item) => item.isSelected)?.focus();
    }
    this.didOpenViaKeyboard = false;
  };

  private readonly dismissed = () => {
    this.isVisible = false;
    this.process?.style.removeProperty('width');
  };

  private async close({ detail }: CustomEvent<{ step: string }>): Promise<void> {
    const index = this.items.findIndex((item) => item.step === detail.step);
    const processItem = this.items[index] as Step | undefined;
    if (this.popover?.presented) await this.popover.dismiss();
    if (this.dialog?.presented) await this.dialog.dismiss();
    if (processItem) this.orvoProcessMenuItemSelected.emit({ step: processItem.step, index, processItem });
  }

  private progress(): { label: string; done: number } {
    const { items } = this;
    const count = items.length;
    if (this.isNonLinear) {
      return { label: this.header, done: count && items.filter((item) => item.isCompleted).length / count };
    }
    const at = items.findIndex((item) => item.isSelected);
    const current = count ? ((items[at] as Step | undefined)?.step ?? '') : '0';
    const words = [
      text('PROCESS_MENU.STEP_LABEL.message', 'Step'),
      current,
      text('PROCESS_MENU.OF.message', 'of'),
      items.at(-1)?.step ?? '0',
    ];
    return { label: words.join(' '), done: count && (at + 1) / count };
  }

  render() {
    const { label, done } = this.progress();
    const classes = {
      'process-container': true,
      'process-container-is-visible': this.isVisible,
      'process-container-has-top-padding': this.isVisible && this.showTopPadding,
    };
    return (
      <Host>
        <div
          class="orvo-menu-container"
          role="button"
          tabindex="0"
          aria-haspopup="dialog"
          aria-expanded={String(this.isVisible)}
          aria-labelledby={this.textId}
          onClick={this.open}
          onKeyDown={this.openByKey}
          ref={(element) => (this.button = element)}
        >
          <div class="lines">
            <orvo-label class="label" id={this.textId}>
              {label}
            </orvo-label>
            <orvo-progress-linear class="progress" value={done} default aria-hidden="true"></orvo-progress-linear>
          </div>
          <orvo-icon class="menu-icon" name="menu-caret-down" size="m"></orvo-icon>
        </div>
        <div>
          {/* what marks its place while it is open mustn't pass for a step of the page */}
          <orvo-dialog
            class="process-menu"
            header={this.header}
            headerDivider
            contentType="custom"
            ref={(element) => (this.dialog = element)}
            onOrvoDialogDidPresent={this.presented}
            onOrvoDialogDidDismiss={this.dismissed}
          ></orvo-dialog>
        </div>
        <orvo-popover
          class="process-menu"
          position="bottom-start"
          positionStrategy="fixed" // an app bar or a card would cut it off
          padding="none"
          offset={3}
          aria-label={this.header || label}
          ref={(element) => (this.popover = element)}
          onOrvoPopoverDidPresent={this.presented}
          onOrvoPopoverDidDismiss={this.dismissed}
        >
          <div class={classes} ref={(element) => (this.process = element)}>
            <slot></slot>
          </div>
        </orvo-popover>
      </Host>
    );
  }
}
