import { Component, Element, Host, Prop, State, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';

@Component({ tag: 'orvo-dialog-header', styleUrl: 'dialog-header.css', shadow: true })
export class OrvoDialogHeader {
  @Element() host!: HTMLOrvoDialogHeaderElement;

  @Prop() headerTitle = '';
  @Prop() headerType?: string;
  @Prop() divider = false;
  @Prop() removeHeaderTop = false;

  @State() hasBottomSlot = false;

  componentWillRender() {
    this.hasBottomSlot = !!this.host.querySelector(':scope > [slot="bottom-content"]');
  }

  componentDidLoad() {
    trackElementUsage(this.host);
    this.host.querySelector('orvo-searchbar')?.classList.add('orvo-menu-search');
  }

  private top() {
    const { headerTitle, headerType } = this;
    const canClose = headerType === 'menu' || (headerType === 'custom' && !!headerTitle);
    if (!headerTitle && !canClose) return undefined;
    return (
      <div class="header-top">
        <h2 class="dialog-title">{headerTitle}</h2>
        {canClose && (
          <div class={{ 'cancel-button': true, 'cancel-button-no-title': !headerTitle }}>
            <slot name="cancel-noTitle"></slot>
          </div>
        )}
      </div>
    );
  }

  render() {
    const classes = {
      'orvo-dialog-header': true,
      'orvo-dialog-horizontal-rule': this.divider,
      'orvo-dialog-has-bottom-slot': this.hasBottomSlot,
    };
    return (
      <Host class={classes}>
        <div class="dialog-header-wrapper">
          {!this.removeHeaderTop && this.top()}
          <div class="bottom-slot-wrapper">
            <slot name="bottom-content"></slot>
          </div>
        </div>
      </Host>
    );
  }
}
