import { Component, Element, Event, type EventEmitter, Prop, Watch, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';

/** Makes one of its children the control that opens and closes a panel. */
@Component({ tag: 'orvo-expansion-trigger', styleUrl: 'expansion.css', shadow: true })
export class OrvoExpansionTrigger {
  @Element() host!: HTMLOrvoExpansionTriggerElement;

  /** Selector of the child that is pressed. */
  @Prop() triggerElement?: string;

  @Event() orvoExpansionTriggered!: EventEmitter<void>;

  private trigger: HTMLElement | null = null;

  componentDidLoad() {
    this.attach();
    trackElementUsage(this.host);
  }

  @Watch('triggerElement')
  protected attach(): void {
    this.trigger?.removeEventListener('click', this.report);
    this.trigger?.removeEventListener('keydown', this.clickByKey);
    this.trigger = this.triggerElement ? this.host.querySelector(this.triggerElement) : null;
    this.trigger?.addEventListener('click', this.report);
    this.trigger?.addEventListener('keydown', this.clickByKey);
  }

  private readonly report = () => this.orvoExpansionTriggered.emit();

  /** A button or a link turns its keys into a click by itself: only what isn't one needs help. */
  private readonly clickByKey = (event: KeyboardEvent) => {
    const pressed = event.composedPath()[0] as HTMLElement;
    if (event.target !== this.trigger || pressed.matches('button, a[href], summary')) return;
    if ((event.key !== 'Enter' && event.key !== ' ') || event.repeat) return;
    event.preventDefault();
    this.trigger?.click();
  };

  render() {
    return <slot></slot>;
  }
}
