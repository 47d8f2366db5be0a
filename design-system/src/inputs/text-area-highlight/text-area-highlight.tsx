import { Component, Element, Event, type EventEmitter, Host, Method, Prop, h } from '@stencil/core';
import { uniqueId } from '../../foundation/device';
import { trackElementUsage } from '../../foundation/element-usage';
import { cutAtFlaggedWords, type Flag, type FlaggedWords } from './flagged-words';

type Notice = Flag | 'length';

const noticeIcons: Record<Notice, { icon: string; color: string }> = {
  length: { icon: 'error', color: 'important' },
  block: { icon: 'error', color: 'important' },
  warn: { icon: 'warning', color: 'warning' },
};

/** A field of several lines that marks the words which a screening has flagged. */
@Component({ tag: 'orvo-text-area-highlight', styleUrl: 'text-area-highlight.css', scoped: true })
export class OrvoTextAreaHighlight {
  @Element() host!: HTMLOrvoTextAreaHighlightElement;

  @Prop({ mutable: true }) value?: string | null = '';
  @Prop() newFlaggedWords?: FlaggedWords | null;
  /** Mark the words that keep a text from being sent. */
  @Prop() blockEnabled?: boolean = false;
  /** Mark the words to think over. */
  @Prop() warnEnabled?: boolean = false;
  @Prop() label?: string;
  /** The id of the question, where the label doesn't tell it from others. */
  @Prop() labelledBy?: string;
  /** Something else is wrong with it: whoever places it says what. */
  @Prop() error = false;
  @Prop() maxChars = 4000;
  /** What is said below the field when something is wrong with the text. */
  @Prop() lengthNotice = 'This text is too long.';
  @Prop() blockNotice = 'Some words can’t be sent. Please change what is marked in red.';
  @Prop() warnNotice = 'Some words could hurt. Please think over what is marked.';

  /** Carries the whole new text. */
  @Event() handleOnChange!: EventEmitter<string>;

  private readonly id = uniqueId('orvo-text-area-highlight');
  private native?: HTMLTextAreaElement;

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  componentDidRender() {
    if (this.native && this.native.value !== this.text) this.native.value = this.text;
  }

  @Method()
  async setFocus(): Promise<void> {
    this.native?.focus();
  }

  private get text(): string {
    return (this.value ?? '').replace(/\r\n?/g, '\n');
  }

  private readonly change = () => {
    this.value = this.native!.value;
    this.handleOnChange.emit(this.value);
  };

  private notice(which: Notice, content: string) {
    return (
      <div key={which} class={{ notice: true, [which]: true }}>
        <orvo-icon name={noticeIcons[which].icon} color={noticeIcons[which].color} size="s"></orvo-icon>
        {content}
      </div>
    );
  }

  render() {
    const { flaggedBlockWords, flaggedWarnWords } = this.newFlaggedWords ?? {};
    const blocking = this.blockEnabled ? (flaggedBlockWords ?? []) : [];
    const warning = this.warnEnabled ? (flaggedWarnWords ?? []) : [];
    const pieces = cutAtFlaggedWords(this.text, blocking, warning);
    const has = (flag: Flag) => pieces.some((piece) => piece.flag === flag);
    const isTooLong = this.text.length > this.maxChars;
    const isInvalid = this.error || isTooLong || has('block');
    const { id, label, labelledBy } = this;
    return (
      <Host class={{ 'orvo-invalid': isInvalid }}>
        {label && (
          <label id={`${id}-label`} htmlFor={id}>
            {label}
          </label>
        )}
        <div class="field">
          <div class="layer" aria-hidden="true">
            {pieces.map(({ text, flag }) => (flag ? <mark class={flag}>{text}</mark> : text))}
            {'\n'}
          </div>
          <textarea
            id={id}
            aria-label={label ? undefined : this.host.getAttribute('aria-label')}
            aria-labelledby={labelledBy && `${labelledBy} ${id}-label`}
            aria-invalid={isInvalid ? 'true' : undefined}
            aria-describedby={`${id}-notices`}
            spellcheck={true}
            value={this.text}
            onInput={this.change}
            ref={(element) => (this.native = element)}
          ></textarea>
        </div>
        <div id={`${id}-notices`} role="status">
          {isTooLong && this.notice('length', this.lengthNotice)}
          {has('block') && this.notice('block', this.blockNotice)}
          {has('warn') && this.notice('warn', this.warnNotice)}
        </div>
      </Host>
    );
  }
}
