import { Component, Element, Event, type EventEmitter, Host, Method, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { collapseHeight, expandHeight } from '../../foundation/height-transition';

/** The part of a panel that comes and goes. It also stands alone, moved by whoever placed it. */
@Component({ tag: 'orvo-expansion-content', styleUrl: 'expansion.css', shadow: true })
export class OrvoExpansionContent {
  @Element() host!: HTMLOrvoExpansionContentElement;

  /** Tells the state that is about to change. */
  @Event() orvoExpansionContentWillTrigger!: EventEmitter<{ open: boolean }>;
  @Event() orvoExpansionContentIsExpanding!: EventEmitter<void>;
  @Event() orvoExpansionContentIsCollapsing!: EventEmitter<void>;
  /** Tells the new state. */
  @Event() orvoExpansionContentWasTriggered!: EventEmitter<{ open: boolean }>;

  private open = false;
  private box?: HTMLElement;

  componentWillLoad() {
    this.open = !!this.host.closest('orvo-expansion-panel')?.expanded;
  }

  componentDidLoad() {
    if (!this.open) this.box!.style.display = 'none';
    this.host.classList.toggle('orvo-expansion-open', this.open);
    trackElementUsage(this.host);
  }

  @Method()
  async isOpen(): Promise<boolean> {
    return this.open;
  }

  @Method()
  async expand(): Promise<void> {
    this.move(true);
  }

  @Method()
  async collapse(): Promise<void> {
    this.move(false);
  }

  private move(open: boolean): void {
    if (open === this.open) return;
    this.open = open; // first: the panel around it answers the event by asking for the same
    this.host.classList.toggle('orvo-expansion-open', open);
    this.orvoExpansionContentWillTrigger.emit({ open: !open });
    const report = () => this.orvoExpansionContentWasTriggered.emit({ open });
    if (open) {
      this.orvoExpansionContentIsExpanding.emit();
      expandHeight(this.box, true, report);
    } else {
      this.orvoExpansionContentIsCollapsing.emit();
      collapseHeight(this.box, report);
    }
  }

  render() {
    return (
      <Host class="orvo-expansion-content">
        <div class="box" ref={(element) => (this.box = element)}>
          <slot></slot>
        </div>
      </Host>
    );
  }
}
