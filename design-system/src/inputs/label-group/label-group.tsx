import { Component, Element, Host, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';

/** Labels that belong together, one below the other. */
@Component({ tag: 'orvo-label-group', styleUrl: 'label-group.css', scoped: true })
export class OrvoLabelGroup {
  @Element() private readonly host!: HTMLOrvoLabelGroupElement;

  componentDidLoad(): void {
    trackElementUsage(this.host);
  }

  render() {
    return <Host />;
  }
}
