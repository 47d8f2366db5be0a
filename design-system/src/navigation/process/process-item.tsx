/*
 * Draws one step and keeps its state in mutable flags that its own methods and the surrounding
 * process both write. A press does not select the step: it toggles the sub-steps or emits a click
 * event, and the process answers by calling selectItem. Changes to the watched flags go out as
 * update events, on which the process and the menu look at the steps again. In a process without
 * an order, a sub-step also writes its completion, progress and selection onto the step around it.
 */
import {
  Component,
  Element,
  Event,
  type EventEmitter,
  Host,
  Listen,
  Method,
  Prop,
  Watch,
  forceUpdate,
  h,
} from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { beginsSection, familyOf } from './process-steps';

/** One step of a process. */
@Component({ tag: 'orvo-process-item', styleUrl: 'process-item.css', shadow: true })
export class OrvoProcessItem {
  @Element() host!: HTMLOrvoProcessItemElement;

  /** Names the step; its number unless it has an icon. */
  @Prop() step = '';
  @Prop() label = '';
  @Prop() icon?: string;
  @Prop({ mutable: true }) isSelected = false;
  /** The step can be gone to. */
  @Prop({ mutable: true }) isActive = false;
  @Prop({ mutable: true }) isInProgress = false;
  @Prop({ mutable: true }) isCompleted = false;
  /** The last step of its section */
  @Prop() isFinal = false;
  @Prop() isFinalSectionItem = false;
  /** No step further on was reached yet. */
  @Prop() farthest = false;
  @Prop() isSubStep = false;
  @Prop() hasExpansionContent = false;
  @Prop() isNonLinear = false;
  /** Its sub-steps can be seen. */
  @Prop() isOpen = false;

  @Event() orvoProcessItemLoaded!: EventEmitter<void>;
  @Event() orvoProcessItemClicked!: EventEmitter<void>;
  @Event() orvoProcessItemStatusChanged!: EventEmitter<void>;
  /** For what shows the whole process: something about the step is new. */
  @Event() orvoProcessItemUpdated!: EventEmitter<void>;

  componentDidLoad() {
    trackElementUsage(this.host);
    this.orvoProcessItemLoaded.emit();
  }

  /**
   * isInProgress is not watched, since neither the process nor the menu derives anything from it;
   * the menu needs isCompleted for its share and step for its button text.
   */
  @Watch('step')
  @Watch('isSelected')
  @Watch('isActive')
  @Watch('isCompleted')
  protected tellUpdate(): void {
    this.orvoProcessItemUpdated.emit();
  }

  /**
   * A toggle, so the caller must know the present state: on a selected step it deselects.
   */
  @Method()
  async selectItem(): Promise<void> {
    this.isSelected = !this.isSelected;
    // Without this wait, moving from 2a to 2b would work out the parent while neither is selected,
    // and step 2 would lose its selection for a moment.
    await Promise.resolve(); // two steps change places together
    this.selectParent();
  }

  @Method()
  async completeItem(): Promise<void> {
    this.isCompleted = true;
    this.isInProgress = false;
    this.summariseParent();
  }

  @Method()
  async setItemInProgress(): Promise<void> {
    this.change({ isActive: true, isInProgress: true, isCompleted: false });
  }

  @Method()
  async incompleteItem(): Promise<void> {
    // isInProgress is left untouched, so setItemState can call setItemInProgress first and this
    // afterwards without losing the progress.
    this.change({ isActive: true, isCompleted: false });
  }

  @Method()
  async resetItem(): Promise<void> {
    // Without an order a step can still be gone to after a reset; with one it is locked until
    // isActive is set again.
    this.change({ isActive: this.isNonLinear, isInProgress: false, isCompleted: false, isSelected: false });
    this.selectParent();
  }

  @Method()
  async isActivated(): Promise<boolean> {
    return this.isActive;
  }

  @Method()
  async forceRender(): Promise<void> {
    forceUpdate(this);
  }

  private change(
    state: Partial<Pick<OrvoProcessItem, 'isActive' | 'isInProgress' | 'isCompleted' | 'isSelected'>>,
  ): void {
    // The flags come first, so that the parent's summary and whoever hears the event see the new
    // state.
    Object.assign(this, state);
    this.summariseParent();
    this.orvoProcessItemStatusChanged.emit();
  }

  private get isExpandable(): boolean {
    return this.hasExpansionContent && this.isNonLinear;
  }

  private summariseParent(): void {
    if (!this.isSubStep || !this.isNonLinear) return;
    const { parent, children } = familyOf(this.host);
    if (!parent) return;
    // The children include this step, so the list is not empty. With 2b done out of 2a, 2b and 2c
    // the parent is in progress; once all three are done it is completed and no longer in
    // progress.
    parent.isCompleted = children.every((child) => child.isCompleted);
    parent.isInProgress = !parent.isCompleted && children.some((child) => child.isInProgress || child.isCompleted);
  }

  /** Who is at a sub-step is at the step around it. */
  private selectParent(): void {
    if (!this.isSubStep || !this.isNonLinear) return;
    const { parent, children } = familyOf(this.host);
    if (parent?.isActive) parent.isSelected = children.some((child) => child.isSelected);
  }

  @Listen('click')
  protected async press(): Promise<void> {
    if (!this.isActive) return;
    // A selected step that is not expandable also takes this branch; toggleSubSteps then returns
    // at once, so the step is not announced again.
    if (this.isExpandable || this.isSelected) await this.toggleSubSteps();
    else this.orvoProcessItemClicked.emit();
  }

  private async toggleSubSteps(): Promise<void> {
    const content = this.host.nextElementSibling;
    // placeStep sets hasExpansionContent but does not clear it, so the sibling itself is checked
    // before it is used as content.
    if (!this.isExpandable || content?.localName !== 'orvo-expansion-content') return;
    const subSteps = content as HTMLOrvoExpansionContentElement;
    await ((await subSteps.isOpen()) ? subSteps.collapse() : subSteps.expand());
  }

  private mark() {
    const { isActive, isCompleted, isNonLinear } = this;
    // Completed wins over in progress, and the outline is what remains. It is drawn only without
    // an order, and an icon given by the page replaces it.
    const state = isCompleted ? 'success' : this.isInProgress ? 'status-in-progress' : 'ellipse-outline';
    return (
      <span class={{ 'step-container': true, 'is-active': isActive }}>
        <span class="line top"></span>
        {isNonLinear ? (
          <orvo-icon class="state" name={this.icon ?? state} size="sm"></orvo-icon>
        ) : (
          <orvo-step-button
            class={{ 'orvo-selected': this.isSelected }}
            isCompleted={isCompleted}
            isActive={isActive}
            disabled={!isActive}
          >
            {this.icon ? <orvo-icon size="s" name={this.icon}></orvo-icon> : this.step}
          </orvo-step-button>
        )}
        <span class="line bottom"></span>
      </span>
    );
  }

  render() {
    // beginsSection reads the siblings during rendering. A change among them sets no property
    // here, so the class stays as it was until the next render, which forceRender can ask for.
    const classes = {
      'orvo-is-active': this.isActive,
      'orvo-begins-section': beginsSection(this.host),
      'orvo-is-final': this.isFinal || this.isFinalSectionItem,
      'orvo-is-completed': this.isCompleted,
      'orvo-is-selected': this.isSelected,
      'orvo-is-sub-step': this.isSubStep,
      'orvo-is-non-linear': this.isNonLinear,
      'orvo-farthest': this.farthest,
      'orvo-expandable-process-item': this.isExpandable,
    };
    return (
      <Host
        role="tab"
        aria-selected={String(this.isSelected)}
        aria-disabled={this.isActive ? undefined : 'true'}
        aria-expanded={this.isExpandable ? String(this.isOpen) : undefined}
        class={classes}
      >
        {this.mark()}
        <span class="title">
          <slot name="label">
            <orvo-label class="process-label">{this.label}</orvo-label>
          </slot>
        </span>
        {this.isExpandable && (
          <orvo-icon
            class={{ 'orvo-process-expansion-icon': true, 'orvo-process-expanded': this.isOpen }}
            size="s"
            name="expand-more"
          ></orvo-icon>
        )}
      </Host>
    );
  }
}
