/*
 * Keeps the order of the steps and decides which one is shown. collectSteps reads the steps from
 * the page, writes their role onto them and rebuilds the list that next, goToItem and the other
 * index methods work on; step events, a changed isNonLinear and toggled sub-steps lead back to it.
 * Moving to a step goes through show, which flips the selection on the old and new step and emits
 * one event. The selection itself lives on the steps, with lastSelected as the fallback when none
 * has it.
 */
import { Component, Element, Event, type EventEmitter, Host, Listen, Method, Prop, Watch, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { placeAfterKey, setTabStop } from '../../foundation/roving-focus';
import { closedContentAround, endsSection, isHiddenStep, placeStep, type Step, stepsToWalk } from './process-steps';

/** The steps of a longer task, below each other: which is shown, which can be gone to, which are done. */
@Component({ tag: 'orvo-process', styleUrl: 'process.css', scoped: true })
export class OrvoProcess {
  @Element() host!: HTMLOrvoProcessElement;

  /** Each step can be gone to at any time. */
  @Prop() isNonLinear = false;

  /** Carries the `step` of the one that is shown now. */
  @Event() orvoProcessItemSelected!: EventEmitter<{ step: string }>;

  /**
   * In walking order; the indexes given to the methods count in this list from 0. Steps that
   * stepsToWalk leaves out are missing, so a position can differ from the one in the page.
   */
  private items: Step[] = [];
  private lastSelected?: Step;
  private currentFinalItem?: Step;
  private isLookingAgain = false;

  componentDidLoad() {
    this.collectSteps();
    void this.reveal(this.currentItem);
    trackElementUsage(this.host);
  }

  /** Pages select steps too, such as after going back. */
  private get currentItem(): Step | undefined {
    return this.items.find((step) => step.isSelected) ?? this.lastSelected;
  }

  /** Steps come and change one by one: one look at all of them is enough. */
  @Listen('orvoProcessItemLoaded')
  @Listen('orvoProcessItemUpdated')
  protected lookAgain(): void {
    if (this.isLookingAgain) return;
    this.isLookingAgain = true;
    // The flag is cleared before collecting, so a change made by collectSteps may ask for one more
    // look. That comes to rest, since writing the same value again triggers no watcher.
    queueMicrotask(() => {
      this.isLookingAgain = false;
      this.collectSteps();
    });
  }

  @Watch('isNonLinear')
  protected collectSteps(): void {
    for (const step of this.host.querySelectorAll('orvo-process-item')) {
      // Has to come before stepsToWalk, which reads the hasExpansionContent set here.
      placeStep(step);
      step.isNonLinear = this.isNonLinear;
      if (this.isNonLinear) step.isActive = true;
    }
    this.items = stepsToWalk(this.host, this.isNonLinear);
    const farthest = this.items.filter((step) => step.isActive).at(-1);
    for (const step of this.items) {
      step.farthest = step === farthest;
      step.isFinal = endsSection(step);
    }
    this.currentFinalItem = this.items.at(-1);
    const all = this.host.querySelectorAll('orvo-process-item');
    // Takes all steps rather than items, because the arrow keys also reach steps that merely open
    // others.
    setTabStop(all, this.currentItem ?? this.items.find((step) => step.isActive) ?? this.items[0]);
  }

  private async show(step: Step): Promise<void> {
    const { currentItem } = this;
    // Set before the flips: the old step is deselected first, and a look in between must already
    // find the new one as current.
    this.lastSelected = step;
    // selectItem toggles, so a step is listed only if its flag has to change. When the step is
    // selected already nothing flips, but the event is still emitted.
    const flips = [currentItem !== step && currentItem?.isSelected && currentItem, !step.isSelected && step];
    await Promise.all(flips.map((flip) => flip && flip.selectItem()));
    void this.reveal(step);
    this.orvoProcessItemSelected.emit({ step: step.step });
  }

  /** Steps without an order go on through closed sub-steps too: who arrives there sees where they are. */
  private async reveal(step: Step | undefined): Promise<void> {
    if (step?.isSelected) await closedContentAround(step)?.expand();
  }

  @Listen('orvoProcessItemClicked')
  protected async showClicked(event: Event): Promise<void> {
    await this.show(event.target as Step);
  }

  @Method()
  async next(): Promise<void> {
    // A look may still be waiting in its microtask, so the list is brought up to date first.
    this.collectSteps();
    const { currentItem, items } = this;
    if (!currentItem) return;
    // No step in the list is selected, as when resetSucceedingSteps took the selection away: the
    // remembered step is shown, not the one after it.
    if (!currentItem.isSelected) {
      await this.show(currentItem);
      return;
    }
    const next = items.at(items.indexOf(currentItem) + 1) as Step | undefined;
    // Nothing happens at the end, or when the steps have an order and the current one is not
    // completed.
    if (!next || !(currentItem.isCompleted || this.isNonLinear)) return;
    currentItem.farthest = false;
    next.isActive = true; // what is shown can be gone back to
    await this.show(next);
  }

  @Method()
  async goToItem(index: number): Promise<void> {
    const step = this.items[index] as Step | undefined;
    if (step?.isActive) await this.show(step);
  }

  @Method()
  async setCurrentItemComplete(): Promise<void> {
    const { currentItem, items } = this;
    if (!currentItem) return;
    await currentItem.completeItem();
    const next = items[items.indexOf(currentItem) + 1] as Step | undefined;
    if (next) next.isActive = true;
  }

  @Method()
  async setItemState(
    index: number,
    isActive: boolean | Promise<boolean>,
    inProgress: boolean | Promise<boolean>,
    completed: boolean | Promise<boolean>,
  ): Promise<void> {
    const step = this.items[index] as Step | undefined;
    if (!step) return;
    step.isActive = await isActive;
    // Progress goes first: completeItem then clears it, while incompleteItem keeps it.
    if (await inProgress) await step.setItemInProgress();
    await ((await completed) ? step.completeItem() : step.incompleteItem());
  }

  @Method()
  async resetSucceedingSteps(index: number): Promise<void> {
    const step = this.items[index] as Step | undefined;
    const later = this.items.slice(index + 1).reverse();
    // The selection goes with the later steps, so the step at the index becomes the one that next
    // shows.
    if (this.currentItem && later.includes(this.currentItem)) this.lastSelected = step;
    await Promise.all([...later.map((one) => one.resetItem()), step?.incompleteItem()]);
  }

  @Method()
  async resetItems(): Promise<void> {
    for (const step of this.items) await step.resetItem();
    const first = this.items[0] as Step | undefined;
    this.lastSelected = first;
    if (!first) return;
    // With an order the loop has locked the first step too. Its selection was cleared as well, so
    // the toggle selects it; no selection event goes out.
    first.isActive = true;
    await first.selectItem();
  }

  private stepBefore(event: Event): Step | undefined {
    const before = (event.target as Element).previousElementSibling;
    return before?.localName === 'orvo-process-item' ? (before as Step) : undefined;
  }

  @Listen('orvoExpansionContentWillTrigger')
  protected beforeSubSteps(event: CustomEvent<{ open: boolean }>): void {
    const step = this.stepBefore(event);
    if (!step) return;
    // The event carries the state before the change, so the step takes the opposite. With an
    // order, opened sub-steps follow the step, which then no longer ends its section.
    step.isOpen = !event.detail.open;
    if (!this.isNonLinear && step.isOpen) step.isFinal = false;
  }

  @Listen('orvoExpansionContentWasTriggered')
  protected async afterSubSteps(event: CustomEvent<{ open: boolean }>): Promise<void> {
    const step = this.isNonLinear ? undefined : this.stepBefore(event);
    // currentFinalItem dates from the last look, so it is compared before collectSteps, which can
    // put a sub-step at the end.
    if (step && !event.detail.open && step === this.currentFinalItem && step.isActive) await step.completeItem();
    this.collectSteps();
  }

  @Listen('keydown')
  protected moveByKey(event: KeyboardEvent): void {
    const step = event.target as Step;
    if (step.localName !== 'orvo-process-item') return;
    if (event.key === 'Enter' || event.key === ' ') {
      event.preventDefault();
      // A held key counts once; otherwise the sub-steps would keep opening and closing.
      if (!event.repeat) step.click();
      return;
    }
    // Unlike items, this keeps the steps that open sub-steps, so that they can be reached and
    // opened by key.
    const shown = Array.from(this.host.querySelectorAll('orvo-process-item')).filter((one) => !isHiddenStep(one));
    const next = placeAfterKey(event, shown.indexOf(step), shown.length, { wrap: true });
    // A key that leads to no place keeps its usual effect in the browser.
    if (next === undefined) return;
    event.preventDefault();
    shown[next].focus();
  }

  render() {
    return (
      <Host>
        <div class="orvo-process-container" role="tablist" aria-orientation="vertical">
          <slot></slot>
        </div>
      </Host>
    );
  }
}
