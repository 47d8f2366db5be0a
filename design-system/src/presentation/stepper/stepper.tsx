/*
 * Shows one child of the host by hiding the others, with a line above that tells the position. The
 * prop, setStep and the two stepper events change step, whose watcher updates the children and
 * moves the focus. Children that come or go run the same update through slotchange, without moving
 * the focus.
 */
import { Component, Element, Host, Listen, Method, Prop, State, Watch, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { text } from '../../foundation/translation';

/** Steps of which one is shown. Buttons marked as stepper buttons lead to the next and the one before. */
@Component({ tag: 'orvo-stepper', styleUrl: 'stepper.css', shadow: true })
export class OrvoStepper {
  @Element() host!: HTMLOrvoStepperElement;

  /** Counted from 1. */
  @Prop({ mutable: true }) step = 1;

  /**
   * Stays 0 until the first slotchange, so the position line is missing until the children were
   * counted.
   */
  @State() count = 0;

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  @Method()
  async setStep(step: number): Promise<void> {
    // Numbers outside the children are ignored: with three steps, 0 and 4 change nothing. goOn and
    // goBack rely on this at both ends.
    if (step >= 1 && step <= this.host.children.length) this.step = step;
  }

  @Listen('orvoStepperNext')
  protected goOn(): void {
    void this.setStep(this.step + 1);
  }

  @Listen('orvoStepperPrev')
  protected goBack(): void {
    void this.setStep(this.step - 1);
  }

  /** Who moves on reads on at the top of the new step. */
  @Watch('step')
  protected changeStep(): void {
    this.showStep();
    const shown = this.host.children[this.step - 1] as HTMLElement | undefined;
    if (!shown) return;
    // Lets a plain element such as a section take the focus from code without joining the tab
    // order.
    shown.tabIndex = -1;
    shown.focus({ preventScroll: true });
    this.host.scrollIntoView({ block: 'nearest' });
  }

  private readonly showStep = () => {
    const steps = [...this.host.children] as HTMLElement[];
    for (const [index, step] of steps.entries()) step.hidden = index !== this.step - 1;
    this.count = steps.length;
  };

  render() {
    const words = [text('PROCESS_MENU.STEP_LABEL.message', 'Step'), text('PROCESS_MENU.OF.message', 'of')];
    return (
      <Host>
        {this.count > 1 && (
          <div class="position">
            {`${words[0]} ${this.step} ${words[1]} ${this.count}`}
            <div class="bars" aria-hidden="true">
              {Array.from({ length: this.count }, (_, index) => (
                <i class={{ done: index < this.step }}></i>
              ))}
            </div>
          </div>
        )}
        <slot onSlotchange={this.showStep}></slot>
      </Host>
    );
  }
}
