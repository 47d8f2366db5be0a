import { Component, Element, Listen, h } from '@stencil/core';
import { uniqueId } from '../../foundation/device';
import { trackElementUsage } from '../../foundation/element-usage';
import type { SelectedTab } from './tab-bar';

/** Shows, of the containers inside it, the one whose id is the selected tab's identifier. */
@Component({ tag: 'orvo-tab-bar-panel', styleUrl: 'tab-bar-panel.css', shadow: true })
export class OrvoTabBarPanel {
  @Element() host!: HTMLOrvoTabBarPanelElement;

  private current?: HTMLElement;

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  private containerOf(identifier: string | undefined): HTMLElement | null {
    return identifier ? this.host.querySelector(`#${CSS.escape(identifier)}:not(orvo-tab)`) : null;
  }

  /** A container may hold a panel of its own, with its own tabs. */
  private isOwn(event: Event): boolean {
    return (event.target as Element).closest('orvo-tab-bar-panel') === this.host;
  }

  @Listen('orvoTabStated')
  protected followTab(event: Event): void {
    if (this.isOwn(event)) this.showOrHide(event.target as HTMLOrvoTabElement);
  }

  private showOrHide(tab: HTMLOrvoTabElement): void {
    const container = this.containerOf(tab.identifier);
    if (!container) return;
    tab.id ||= uniqueId('orvo-tab');
    tab.setAttribute('aria-controls', container.id);
    if (!container.hasAttribute('role')) container.setAttribute('role', 'tabpanel');
    if (!container.hasAttribute('aria-label')) container.setAttribute('aria-labelledby', tab.id);
    if (tab.isActive) this.show(container);
    else if (container !== this.current) container.style.display = 'none';
  }

  @Listen('orvoTabSelected')
  protected followBar(event: CustomEvent<SelectedTab>): void {
    const container = this.isOwn(event) ? this.containerOf(event.detail.identifier) : null;
    if (container) this.show(container);
  }

  private show(container: HTMLElement): void {
    if (this.current && this.current !== container) this.current.style.display = 'none';
    container.style.display = '';
    this.current = container;
  }

  /** Containers may come after their tabs. */
  private readonly lookAgain = () => {
    for (const tab of this.host.querySelectorAll('orvo-tab')) {
      if (tab.closest('orvo-tab-bar-panel') === this.host) this.showOrHide(tab);
    }
  };

  render() {
    return <slot onSlotchange={this.lookAgain}></slot>;
  }
}
