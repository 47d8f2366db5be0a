import { Component, Element, Host, Prop, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';

/** At most two buttons at the foot of a dialog or modal. */
@Component({ tag: 'orvo-dialog-footer', styleUrl: 'dialog-footer.css', shadow: true })
export class OrvoDialogFooter {
  @Element() host!: HTMLOrvoDialogFooterElement;

  @Prop() divider = false;

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  render() {
    return (
      <Host class={{ 'orvo-dialog-footer-container': true, 'orvo-dialog-horizontal-rule': this.divider }}>
        <orvo-button-group noMargin rightAlign>
          <slot name="button1"></slot>
          <slot name="button2"></slot>
        </orvo-button-group>
      </Host>
    );
  }
}
