import { Component, Element, Host, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';

/** A row that holds a control, with an avatar or a label beside it. */
@Component({ tag: 'orvo-item', styleUrl: 'item.css', scoped: true })
export class OrvoItem {
  @Element() private readonly host!: HTMLOrvoItemElement;

  componentDidLoad(): void {
    trackElementUsage(this.host);
  }

  render() {
    return <Host />;
  }
}
