/*
 * Groups panels, hands its look down to them and, in single mode, closes the others when one
 * opens. The panels are slotted and act for themselves; this element works through their bubbling
 * events and their methods. A panel that loads gets the look through `welcome`, and later changes
 * reach the panels through `passLook`.
 */
import { Component, Element, Listen, Prop, Watch, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';

/** Panels below each other. What it says about their look holds for each of them. */
@Component({ tag: 'orvo-accordion', styleUrl: 'accordion.css', shadow: true })
export class OrvoAccordion {
  @Element() host!: HTMLOrvoAccordionElement;

  /** At most one panel is open. */
  @Prop() single = false;
  @Prop() leadingIcon?: boolean;
  @Prop() fullWidth?: boolean;
  @Prop() grayBg?: boolean;
  @Prop() removeDivider?: boolean;
  @Prop() headingLevel?: string;
  @Prop() headingStyle?: string;

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  /** Not those of an accordion inside a panel. */
  private get panels(): HTMLOrvoAccordionPanelElement[] {
    const all = Array.from(this.host.querySelectorAll('orvo-accordion-panel'));
    return all.filter((panel) => panel.closest('orvo-accordion') === this.host);
  }

  @Watch('leadingIcon')
  @Watch('fullWidth')
  @Watch('grayBg')
  @Watch('removeDivider')
  @Watch('headingLevel')
  @Watch('headingStyle')
  protected passLook(): void {
    for (const panel of this.panels) this.passLookTo(panel);
  }

  @Listen('orvoAccordionPanelWillLoad')
  protected welcome(event: Event): void {
    const panel = event.target as HTMLOrvoAccordionPanelElement;
    // Events of panels in a nested accordion bubble up to here too and are ignored.
    if (this.panels.includes(panel)) this.passLookTo(panel);
  }

  private passLookTo(panel: HTMLOrvoAccordionPanelElement): void {
    const { leadingIcon, fullWidth, grayBg, removeDivider, headingLevel, headingStyle } = this;
    void panel.setState({ leadingIcon, fullWidth, grayBg, removeDivider, headingLevel, headingStyle });
  }

  @Listen('orvoAccordionPanelWillOpen')
  protected closeOthers(event: Event): void {
    // Reacts to the opening itself, so a panel opened through its `active` property counts as
    // well. `collapsePanel` does nothing on a closed panel, so the open one needn't be looked for.
    const { panels } = this;
    if (!this.single || !panels.includes(event.target as HTMLOrvoAccordionPanelElement)) return;
    for (const panel of panels) if (panel !== event.target) void panel.collapsePanel();
  }

  render() {
    return <slot></slot>;
  }
}
