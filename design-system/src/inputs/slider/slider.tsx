import {
  Component,
  Element,
  Event,
  type EventEmitter,
  Host,
  Method,
  Prop,
  State,
  Watch,
  forceUpdate,
  h,
} from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { delegateFocus } from '../../foundation/focus';
import { type HostAttributes, mergeHostAttributes } from '../../foundation/host-attributes';
import { KeyCode } from '../../foundation/key-codes';
import { createDesignSystemLogger } from '../../foundation/logger';
import { watchAriaAttributes } from '../field/aria-attributes';
import { applyFocusVisible } from '../focus-visible/focus-visible';

type Thumb = 'start' | 'end';

/** In pixels: a finger that has gone less hasn't said yet where it wants to go. */
const restingFinger = 4;

const logger = createDesignSystemLogger('slider');

const passedAttributes: HostAttributes = {
  'aria-describedby': null,
  'aria-label': null,
  'aria-labelledby': null,
  'aria-valuetext': null,
};

/** Steps of 0.1 must not add up to 0.30000000000000004. */
const decimalsOf = (...numbers: number[]) =>
  Math.max(...numbers.map((number) => (String(number).split('.')[1] ?? '').length));

/** Picks a number, or the two ends of a range, on a track. */
@Component({ tag: 'orvo-slider', styleUrl: 'slider.css', shadow: { delegatesFocus: true } })
export class OrvoSlider {
  @Element() private readonly host!: HTMLOrvoSliderElement;
  private readonly thumbs: Partial<Record<Thumb, HTMLElement>> = {};
  private track?: HTMLElement;
  private dragged?: Thumb;
  /** Where a finger came down that may still want to scroll the page: until it goes sideways, or is lifted, nothing moves. */
  private resting?: { x: number; y: number; value: number };
  private stopWatchingAria?: () => void;

  @Prop() readonly min: number = 0;
  /** 100 while the page sets none */
  @Prop() readonly max?: number;
  /** a number, or a pair for a range */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  @Prop({ mutable: true }) value?: any;
  /** number of equal parts, told apart by marks */
  @Prop() readonly ticks: number = 0;
  @Prop() readonly snapToTick: boolean = false;
  @Prop() readonly step: number = 1;
  @Prop() readonly disabled: boolean = false;
  @Prop() readonly reducedPadding: boolean = false;

  @State() private sliderMin = 0;
  @State() private sliderMax = 100;
  @State() private startValue = 0;
  @State() private endValue = 0;
  @State() private isRange = false;
  @State() private tickRange = 1;

  @Event() orvoFocus!: EventEmitter<void>;
  /** with each step that the user makes */
  @Event() orvoChange!: EventEmitter<{ value: number | [number, number] }>;

  @Watch('min')
  @Watch('max')
  protected recalculateSlider(): void {
    this.sliderMin = Number(this.min) || 0;
    this.sliderMax = Math.max(this.sliderMin, Number(this.max ?? 100));
    this.initializeTicksSteps();
    this.initializeValue();
  }

  @Watch('value')
  protected initializeValue(): void {
    this.isRange = Array.isArray(this.value);
    const [start, end] = (this.isRange ? this.value : [this.sliderMin, this.value]) as unknown[];
    this.startValue = this.clamp(Number(start ?? this.sliderMin) || 0);
    this.endValue = this.clamp(Number(end ?? this.sliderMin) || 0);
  }

  @Watch('ticks')
  @Watch('step')
  @Watch('snapToTick')
  protected initializeTicksSteps(): void {
    const snaps = this.ticks > 1 && this.snapToTick;
    this.tickRange = snaps ? (this.sliderMax - this.sliderMin) / this.ticks : Number(this.step) || 1;
  }

  connectedCallback(): void {
    document.addEventListener('mouseup', this.endDrag);
    document.addEventListener('touchend', this.endDrag);
    document.addEventListener('touchcancel', this.endDrag);
    this.stopWatchingAria = watchAriaAttributes(this.host, () => forceUpdate(this));
  }

  disconnectedCallback(): void {
    document.removeEventListener('mouseup', this.endDrag);
    document.removeEventListener('touchend', this.endDrag);
    document.removeEventListener('touchcancel', this.endDrag);
    this.endDrag();
    this.stopWatchingAria?.();
  }

  componentWillLoad(): void {
    if (this.max === undefined || this.max === null) {
      logger.warn('max is not defined and has been set to 100 as a default value. Please set a value for max prop');
    }
    this.recalculateSlider();
  }

  componentDidLoad(): void {
    // by hand: the renderer names the event wrongly where the browser thinks that it has no touch screen
    this.track!.parentElement!.addEventListener('touchstart', this.startDrag, { passive: true });
    applyFocusVisible(this.host.shadowRoot!, true);
    trackElementUsage(this.host);
  }

  @Method()
  async getValue(): Promise<number | [number, number]> {
    return this.current;
  }

  private get current(): number | [number, number] {
    return this.isRange ? [this.startValue, this.endValue] : this.endValue;
  }

  private clamp(value: number): number {
    return Math.min(this.sliderMax, Math.max(this.sliderMin, value));
  }

  /** In percent of the track. */
  private positionOf(value: number): number {
    const range = this.sliderMax - this.sliderMin;
    return range ? ((this.clamp(value) - this.sliderMin) / range) * 100 : 0;
  }

  private moveTo(thumb: Thumb, wanted: number): void {
    const steps = Math.round((wanted - this.sliderMin) / this.tickRange);
    const decimals = Math.min(10, decimalsOf(this.sliderMin, this.tickRange));
    const value = this.clamp(Number((this.sliderMin + steps * this.tickRange).toFixed(decimals)));
    const before = String(this.current);
    if (thumb === 'start') this.startValue = Math.min(value, this.endValue);
    else this.endValue = this.isRange ? Math.max(value, this.startValue) : value;
    if (String(this.current) === before) return;
    this.value = this.current;
    this.orvoChange.emit({ value: this.current });
  }

  private valueAt(event: MouseEvent | TouchEvent): number {
    const { clientX } = 'touches' in event ? event.touches[0] : event;
    const { left, width } = this.track!.getBoundingClientRect();
    return this.sliderMin + ((clientX - left) / (width || 1)) * (this.sliderMax - this.sliderMin);
  }

  /** The nearer thumb; of two in one place the one that can go there. */
  private thumbFor(value: number): Thumb {
    if (!this.isRange) return 'end';
    const toStart = Math.abs(value - this.startValue);
    const toEnd = Math.abs(value - this.endValue);
    return toStart < toEnd || (toStart === toEnd && value < this.startValue) ? 'start' : 'end';
  }

  private readonly startDrag = (event: MouseEvent | TouchEvent) => {
    if (this.disabled || ('button' in event && event.button !== 0)) return;
    if (!('touches' in event)) event.preventDefault(); // else the browser selects text, and the thumb loses its focus
    const value = this.valueAt(event);
    this.dragged = this.thumbFor(value);
    if ('touches' in event) {
      const [{ clientX, clientY }] = event.touches;
      this.resting = { x: clientX, y: clientY, value };
    } else this.dragTo(value);
    document.addEventListener('mousemove', this.drag);
    document.addEventListener('touchmove', this.drag, { passive: true });
  };

  private readonly drag = (event: MouseEvent | TouchEvent) => {
    if (this.resting && 'touches' in event) {
      const [{ clientX, clientY }] = event.touches;
      const [across, down] = [Math.abs(clientX - this.resting.x), Math.abs(clientY - this.resting.y)];
      if (Math.max(across, down) < restingFinger) return;
      this.resting = undefined;
      if (down > across) return this.endDrag();
    }
    this.dragTo(this.valueAt(event));
  };

  private dragTo(value: number): void {
    if (!this.dragged) return;
    this.thumbs[this.dragged]?.focus({ preventScroll: true });
    this.moveTo(this.dragged, value);
  }

  private readonly endDrag = (event?: Event) => {
    if (this.resting && event?.type === 'touchend') this.dragTo(this.resting.value);
    this.resting = undefined;
    this.dragged = undefined;
    document.removeEventListener('mousemove', this.drag);
    document.removeEventListener('touchmove', this.drag);
  };

  private readonly moveByKey = (thumb: Thumb, event: KeyboardEvent) => {
    if (this.disabled) return;
    const value = thumb === 'start' ? this.startValue : this.endValue;
    const leap = Math.max(this.tickRange, (this.sliderMax - this.sliderMin) / 10);
    const targets: Record<number, number> = {
      [KeyCode.LEFT]: value - this.tickRange,
      [KeyCode.DOWN]: value - this.tickRange,
      [KeyCode.RIGHT]: value + this.tickRange,
      [KeyCode.UP]: value + this.tickRange,
      [KeyCode.PAGE_DOWN]: value - leap,
      [KeyCode.PAGE_UP]: value + leap,
      [KeyCode.HOME]: this.sliderMin,
      [KeyCode.END]: this.sliderMax,
    };
    if (!(event.keyCode in targets)) return;
    event.preventDefault();
    this.moveTo(thumb, targets[event.keyCode]);
  };

  private readonly takeFocus = (event: FocusEvent) => {
    if (!this.disabled && !delegateFocus(event, this.thumbs.end)) this.orvoFocus.emit();
  };

  /** Ids of the page mean nothing inside the shadow root: the thumb is told the words. */
  private thumbAttributes(): HostAttributes {
    const aria = mergeHostAttributes(passedAttributes, this.host, {});
    const words = (ids: string | null) =>
      (ids ?? '')
        .split(/\s+/)
        .map((id) => (id && document.getElementById(id)?.textContent?.trim()) || '')
        .filter(Boolean)
        .join(' ');
    return {
      'aria-label': words(aria['aria-labelledby']) || aria['aria-label'] || 'slider',
      'aria-description': words(aria['aria-describedby']) || null,
      'aria-valuetext': aria['aria-valuetext'],
    };
  }

  private renderThumb(thumb: Thumb, aria: HostAttributes) {
    const isStart = thumb === 'start';
    const value = isStart ? this.startValue : this.endValue;
    return (
      <div
        {...aria}
        key={thumb}
        ref={(element) => (this.thumbs[thumb] = element)}
        class={`slider-thumb slider-thumb-${thumb}`}
        role="slider"
        tabindex={this.disabled ? '-1' : '0'}
        aria-valuemin={String(isStart || !this.isRange ? this.sliderMin : this.startValue)}
        aria-valuemax={String(isStart ? this.endValue : this.sliderMax)}
        aria-valuenow={String(value)}
        aria-disabled={this.disabled ? 'true' : null}
        style={{ left: `${this.positionOf(value)}%` }}
        onKeyDown={(event) => this.moveByKey(thumb, event)}
      ></div>
    );
  }

  private renderTicks(from: number, to: number) {
    const marks = this.ticks > 1 ? Array.from({ length: this.ticks - 1 }, (_, index) => index + 1) : [];
    return marks.map((mark) => {
      const position = (mark / this.ticks) * 100;
      return (
        <div
          key={mark}
          class={{ tick: true, 'active-tick': position >= from && position < to }}
          data-index={String(mark)}
          style={{ left: `${position}%` }}
        ></div>
      );
    });
  }

  render() {
    const ends = [this.positionOf(this.startValue), this.positionOf(this.endValue)];
    const [from, to] = [Math.min(...ends), Math.max(...ends)];
    const aria = this.thumbAttributes();
    return (
      <Host onFocus={this.takeFocus}>
        <slot name="left"></slot>
        <div
          class={{ 'slider-container': true, 'slider-container-reduced-padding': this.reducedPadding }}
          data-disabled={this.disabled ? '' : null}
          onMouseDown={this.startDrag}
        >
          <div class="slider-track" ref={(track) => (this.track = track)}>
            <div
              class="slider-selected-track"
              data-disabled={this.disabled ? '' : null}
              style={{ left: `${from}%`, width: `${to - from}%` }}
            ></div>
            {this.renderTicks(from, to)}
            {this.isRange && this.renderThumb('start', aria)}
            {this.renderThumb('end', aria)}
          </div>
        </div>
        <slot name="right"></slot>
      </Host>
    );
  }
}
