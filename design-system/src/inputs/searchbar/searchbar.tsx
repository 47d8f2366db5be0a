import { Component, Element, Event, type EventEmitter, Host, Method, Prop, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { text } from '../../foundation/translation';
import { ChangeReport } from '../field/change-report';

/** A tap on the clear button leaves the focus in the field, and the phone's keyboard open. */
const keepFocus = (event: Event) => event.preventDefault();

/** The search field of lists. What stands inside it, such as a filter button, is shown at its end. */
@Component({ tag: 'orvo-searchbar', styleUrl: 'searchbar.css', scoped: true })
export class OrvoSearchbar {
  @Element() private readonly host!: HTMLOrvoSearchbarElement;
  private native?: HTMLInputElement;
  private readonly changeReport = new ChangeReport(() => this.orvoChange.emit({ value: this.value ?? '' }));

  @Prop({ mutable: true }) value?: string | null = '';
  @Prop() readonly placeholder?: string;
  @Prop() readonly inputAriaLabel?: string;
  /** milliseconds of pause in typing before `orvoChange` */
  @Prop() readonly debounce: number = 0;
  @Prop() readonly height?: 'large';
  @Prop() readonly isBorderless: boolean = false;
  /** room for a filter button */
  @Prop() readonly hasFilter: boolean = false;
  /** a line before the filter button */
  @Prop() readonly hasDivider: boolean = false;
  @Prop() readonly disabled: boolean = false;

  /** The user changed the text. Setting `value` from outside is silent. */
  @Event() orvoChange!: EventEmitter<{ value: string }>;
  @Event() orvoClear!: EventEmitter<void>;

  disconnectedCallback(): void {
    this.changeReport.cancel();
  }

  componentDidLoad(): void {
    trackElementUsage(this.host);
  }

  componentDidRender(): void {
    const value = this.value ?? '';
    if (this.native && this.native.value !== value) this.native.value = value;
  }

  @Method()
  async setFocus(_viaKeyboard?: boolean): Promise<void> {
    this.native?.focus();
  }

  @Method()
  async hasFocus(): Promise<boolean> {
    return !!this.native?.matches(':focus');
  }

  private readonly takeTypedText = () => {
    this.value = this.native!.value;
    this.changeReport.after(this.debounce);
  };

  private readonly searchOnEnter = (event: KeyboardEvent) => {
    if (event.key === 'Enter') this.changeReport.flush();
  };

  private readonly clear = () => {
    this.value = '';
    this.changeReport.after(0);
    this.orvoClear.emit();
    this.native?.focus();
  };

  render() {
    return (
      <Host
        class={{
          'orvo-searchbar-large': this.height === 'large',
          'orvo-searchbar-borderless': this.isBorderless,
          'orvo-searchbar-has-filter': this.hasFilter,
          'orvo-searchbar-has-divider': this.hasDivider,
        }}
      >
        <orvo-icon class="search-icon" name="search" size="sm"></orvo-icon>
        <input
          class="search-input"
          ref={(native) => (this.native = native)}
          type="search"
          enterKeyHint="search"
          autoComplete="off"
          autoCapitalize="none"
          spellcheck={false}
          value={this.value ?? ''}
          disabled={this.disabled}
          placeholder={this.placeholder ?? text('SEARCH.PLACEHOLDER.message', 'Search')}
          aria-label={this.inputAriaLabel ?? this.placeholder ?? text('SEARCHBAR.SEARCH.message', 'Search')}
          onInput={this.takeTypedText}
          onKeyDown={this.searchOnEnter}
          onBlur={() => this.changeReport.flush()}
        />
        {this.value && !this.disabled && (
          <div class="clear-div" onMouseDown={keepFocus} onClick={this.clear}>
            <orvo-button aria-label={text('SEARCH.CLEAR.message', 'Clear')} emphasis="low" iconOnly smallHover>
              <orvo-icon slot="icon-only" name="clear-empty"></orvo-icon>
            </orvo-button>
          </div>
        )}
        <div class="search-filter">
          <slot></slot>
        </div>
      </Host>
    );
  }
}
