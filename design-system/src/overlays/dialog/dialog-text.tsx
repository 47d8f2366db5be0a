import { Component, Element, Event, type EventEmitter, Host, Prop, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { pressHandlers } from '../../foundation/press-handler';

/** A text with the buttons that answer it. */
@Component({ tag: 'orvo-dialog-text', styleUrl: 'dialog-text.css', scoped: true })
export class OrvoDialogText {
  @Element() host!: HTMLOrvoDialogTextElement;

  @Prop() hasFooter = true;
  @Prop() divider = false;
  /** Shown in place of what the page put inside. */
  @Prop() content?: string;
  /** No cancel button without it. */
  @Prop() cancelString?: string;
  @Prop() okString?: string;
  @Prop() buttonsHandler?: (label: string) => void;
  /** The dialog around it. */
  @Prop() interface?: HTMLElement;

  /** Closes the dialog around it; the detail is the text of the pressed button. */
  @Event() orvoDismiss!: EventEmitter<string>;

  private readonly cancel = pressHandlers(() => this.answer(this.cancelString ?? ''));
  private readonly ok = pressHandlers(() => this.answer(this.okLabel));

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  private get okLabel(): string {
    return this.okString || 'Ok';
  }

  private answer(label: string): void {
    this.buttonsHandler?.(label);
    this.orvoDismiss.emit(label);
  }

  private footer() {
    return (
      <orvo-dialog-footer class="dialog-text-footer" divider={this.divider}>
        {this.cancelString && (
          <orvo-button
            id="orvo-dialog-text-cancel-button"
            emphasis="mid"
            slot="button1"
            data-automation="orvo-dialog-button-cancel"
            {...this.cancel}
          >
            {this.cancelString}
          </orvo-button>
        )}
        <orvo-button slot="button2" data-automation="orvo-dialog-button-ok" {...this.ok}>
          {this.okLabel}
        </orvo-button>
      </orvo-dialog-footer>
    );
  }

  render() {
    return (
      <Host>
        <div class="orvo-dialog-text-container">
          <div class={{ 'dialog-text': true, 'dialog-text-divider': this.divider }}>
            {this.content ? this.content : <slot></slot>}
          </div>
          {this.hasFooter && this.footer()}
        </div>
      </Host>
    );
  }
}
