import { Component, Element, Host, Listen, Method, Prop, Watch, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';

/** A header of the page's own, and below it a content that comes and goes. */
@Component({ tag: 'orvo-expansion-panel', styleUrl: 'expansion.css', shadow: true })
export class OrvoExpansionPanel {
  @Element() host!: HTMLOrvoExpansionPanelElement;

  @Prop({ mutable: true }) expanded = false;

  private isFollowing = false;

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  private get content(): HTMLOrvoExpansionContentElement | null {
    return this.host.querySelector('orvo-expansion-content');
  }

  @Watch('expanded')
  protected moveContent(expanded: boolean): void {
    if (this.isFollowing) return; // an order back would cross the page's next one, and so on for ever
    void (expanded ? this.content?.expand?.() : this.content?.collapse?.());
  }

  /** The content can also be moved directly. */
  @Listen('orvoExpansionContentWillTrigger')
  protected followContent(event: CustomEvent<{ open: boolean }>): void {
    if (event.target !== this.content) return;
    this.isFollowing = true;
    this.expanded = !event.detail.open;
    this.isFollowing = false;
  }

  @Method()
  async isOpen(): Promise<boolean> {
    return this.expanded;
  }

  @Method()
  async expand(): Promise<void> {
    this.expanded = true;
  }

  @Method()
  async collapse(): Promise<void> {
    this.expanded = false;
  }

  render() {
    return (
      <Host>
        <slot></slot>
      </Host>
    );
  }
}
